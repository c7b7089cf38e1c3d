// Shapes a freshly loaded database for a new game. The `league_status` of the chosen nations must be set before.
#pragma once

#include "engine/date.h"

/// A smaller game keeps fewer people and clubs.
enum GAME_SIZE { SMALL_GAME = 1, SMALLEST_GAME = 2, NORMAL_GAME = 4 };

/// Takes all the steps below in the right order, and numbers the key nations. The random generator must be seeded before.
void prepare_database_for_new_game(GAME_SIZE size, DATE start_date, bool real_players = true);

/// Turns blank people into staff for the clubs of the chosen nations, and adds a free manager for each vacancy. Returns false if
/// there are not enough blank people.
bool generate_extra_non_players();
/// Calls `generate_extra_non_players`, keeps the people who matter and adds some unknown young players. The numbers of people
/// change.
void trim_staff_for_new_game(GAME_SIZE size);
/// Keeps the clubs that matter. The numbers of clubs change.
void trim_clubs_for_new_game(bool small_game);
/// Draws every value that the data files leave open, and turns attributes into relative ones (attributes.h).
void initialise_players(DATE start_date);
/// For a game without real players: gives the people new names, and shuffles identities and talents.
void scramble_players();
/// Links senior clubs and their reserve sides, and leaves at most 48 players to each pair.
void set_up_reserve_pairs();
/// Moves the staff of each reserve side to its senior club, except an assistant manager. People for whom there is no place become
/// free, and so do players who are too many for one joint squad.
void merge_reserve_side_staff();
