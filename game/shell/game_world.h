// Creates a new game, and ends one.
//
// First `load_database_for_new_game`, then the player chooses, then `create_new_game`.
#pragma once

#include "game/database/new_game.h"
#include "game/database/records.h"

#include <string>
#include <vector>

/// The choices for a new game, made by the player or by a set-up file.
struct NEW_GAME_CHOICES {
    struct RUNNING_NATION {
        ref<NATION> nation;
        bool foreground = true;
        bool lower_divisions = false;
    };

    std::vector<RUNNING_NATION> nations;
    ref<NATION> default_nation; ///< the game starts before its season; null: the first nation in the foreground
    GAME_SIZE size = NORMAL_GAME;
    int stored_matches = 10000;
    bool real_players = true, match_engine = true, computer_bids = true;
    int32_t seed = 0; ///< 0: taken from the clock

    /// Adds nations from a list of English names, such as "England+, Denmark". A "+" also runs the lower divisions, and "all"
    /// means every nation. Returns the names of which no nation can be played.
    std::vector<std::string> add_nations(std::string_view list, bool foreground = true);
};

/// Choices of the running game that screens need.
inline ref<NATION> default_nation;
inline GAME_SIZE game_size = NORMAL_GAME;

/// Ends the running game and loads the database, from which the nations of the new game are chosen. Returns false after a message
/// if that fails.
bool load_database_for_new_game(const std::string &folder);
/// Prepares the loaded database, creates the modules, and plays the days until the humans begin. At least one nation must have
/// been chosen.
void create_new_game(const NEW_GAME_CHOICES &choices);
/// Ends the running game, if there is one. It can be called at any time.
void destroy_game_world();
bool is_game_running();
