// Creates, runs, renews and saves all competitions of a game.
#pragma once

#include "game/comp/comp.h"

struct KEY_NATION;

/// Creates the competitions of all key-nation entries that are in use, and fills `comp_table`. With a save it loads them; ask
/// `save` afterwards whether it was damaged. Without one their first season begins in the year of the game date. The modules
/// that competitions use must exist already.
void create_competitions(SAVED_GAME *save);
void destroy_competitions();
void save_competitions(SAVED_GAME &save);

/// Returns the competitions of an entry: its divisions from the top, then its cups.
std::vector<COMP *> get_key_nation_comps(const KEY_NATION &entry);
/// Calls `COMP::update` for all competitions.
void update_competitions(COMP::PHASE_OF_DAY phase);
/// To be called every evening. Closes the season of the entries whose roll-over day it is, and begins the next season of all
/// competitions that are due and complete. True if the season of a nation was closed.
bool start_new_seasons();

/// For tests and simulations. Describes what is wrong with the competitions; empty if nothing is.
std::vector<std::string> check_competitions();
/// For tests. Describes today's matches that were played too close to another one: two matches of a first team on successive
/// days, or two domestic matches on one ground. A crowded calendar may force that, so it is not always a fault.
std::vector<std::string> check_fixture_spacing();
