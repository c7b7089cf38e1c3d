// The preferences of this machine, which are kept in "game.cfg".
#pragma once

#include "game/contract/contract.h"
#include "game/database/new_game.h"

#include <map>
#include <optional>
#include <string>

struct GAME_CONFIG {
    GAME_SIZE game_size = NORMAL_GAME; ///< proposed for the next new game
    int stored_matches = 10000;        ///< 5000, 10000 or 20000; used from the next new game on
    /// While a match is watched, another one is played in the background, with a step on every 1st, 3rd or 6th tick.
    int background_ticks = 1;
    bool full_screen = false, truetype = true, pictures = true, sound = true;
    int language = -1; ///< -1: the machine's language
    int currency = 0;
    WAGE_PERIOD wages = WEEKLY_WAGES;

    /// Reads the file. Missing or impossible values keep their defaults, except an unknown language, which `apply` ignores.
    static GAME_CONFIG read();
    /// Returns false after a message if the file can't be written.
    bool write() const;
    /// Puts the preferences into effect. Returns false if no window can be opened.
    bool apply();
    /// Chooses a language and its currency. Returns false if the language isn't available.
    bool change_language(int id);
};

inline GAME_CONFIG game_config;

/// The "KEY=value" lines of a configuration file.
using CONFIG_VALUES = std::map<std::string, std::string>;
std::optional<CONFIG_VALUES> read_config_values(const std::string &path);
int config_number(const CONFIG_VALUES &values, const std::string &key, int otherwise);
