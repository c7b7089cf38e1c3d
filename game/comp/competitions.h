// All competitions of a game: their making, their day, their new seasons, their saving.
#pragma once

#include "game/comp/comp.h"

struct KEY_NATION;

/// Makes the competitions of every key-nation entry in use and fills `comp_table`. With a save they are read from it (ask it
/// whether it was damaged); without one their first season is that of the game date's year. The modules must be there.
void create_competitions(SAVED_GAME *save);
void destroy_competitions();
void save_competitions(SAVED_GAME &save);

/// The competitions of an entry: its divisions from the top, then its cups.
std::vector<COMP *> get_key_nation_comps(const KEY_NATION &entry);
/// `COMP::update` of all, for the game date.
void update_competitions(COMP::PHASE_OF_DAY phase);
/// Every evening: closes the season of the entries whose roll-over day it is, and renews what is due and complete.
/// True when a nation's season was closed.
bool start_new_seasons();

/// A cup of its nation that the club is still in plays from one date to the other, and has yet to draw that round.
bool awaits_cup_draw(const CLUB *club, DATE first, DATE last);

/// What must hold every evening, in words; empty when all is well. For tests and simulations.
std::vector<std::string> check_competitions();
/// Today's matches that were played too close to another: a first team's on two days running, or two domestic ones on one ground.
/// A crowded calendar may force that, so it is no fault in every game.
std::vector<std::string> check_fixture_spacing();
