// Shaping a freshly loaded database for a new game. The nations that run must have their `league_status`.
#pragma once

#include "engine/date.h"

enum GAME_SIZE { SMALL_GAME = 1, SMALLEST_GAME = 2, NORMAL_GAME = 4 };

/// All the steps below in their order, and the categories of the key nations. Seed the generator first.
void prepare_database_for_new_game(GAME_SIZE size, DATE start_date, bool real_players = true);

/// Fills the backrooms of the running nations from the blank people, and adds a free manager for each vacancy.
/// False when the blank people run out.
bool generate_extra_non_players();
/// Does that, keeps the people who matter and adds some unknown youngsters. Person numbers change.
void trim_staff_for_new_game(GAME_SIZE size);
/// Keeps the clubs that matter. Club numbers change.
void trim_clubs_for_new_game(bool small_game);
/// Draws every value that the data leave open, and makes the relative attributes relative.
void initialise_players(DATE start_date);
/// Shuffles identities, names and talents: the game without real players.
void scramble_players();
/// A senior club and its reserve side keep 48 players between them.
void set_up_reserve_pairs();
/// Drops the past seasons of nations that don't run.
void prune_comp_history();
/// The staff of a reserve side moves to its senior club, or leaves.
void merge_reserve_side_staff();
