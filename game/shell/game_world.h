// Making a new game, and ending one.
#pragma once

#include "game/database/new_game.h"
#include "game/database/records.h"

#include <string>
#include <vector>

/// What the player, or a set-up file, chooses for a new game.
struct NEW_GAME_CHOICES {
    struct RUNNING_NATION {
        ref<NATION> nation;
        bool foreground = true;
        bool lower_divisions = false;
    };

    std::vector<RUNNING_NATION> nations;
    ref<NATION> default_nation; ///< its season fixes the start; none: the first in the foreground
    GAME_SIZE size = NORMAL_GAME;
    int stored_matches = 10000;
    bool real_players = true, match_engine = true, computer_bids = true;
    int32_t seed = 0; ///< 0: the clock

    /// Adds nations from a list of English names, "England+, Denmark": "+" runs the lower divisions too, "all" is every nation.
    /// Returns the names that no playable nation has.
    std::vector<std::string> add_nations(std::string_view list, bool foreground = true);
};

/// The choices of the running game that screens ask for.
inline ref<NATION> default_nation;
inline GAME_SIZE game_size = NORMAL_GAME;

/// Ends the running game and loads the database from which the nations of a new one are chosen. False after a message.
bool load_database_for_new_game(const std::string &folder);
/// Shapes that database, makes the modules, and plays the days until the humans begin. At least one nation must run.
void create_new_game(const NEW_GAME_CHOICES &choices);
/// May be called at any moment, also twice.
void destroy_game_world();
bool is_game_running();
