// The preferences of this machine, kept in "game.cfg".
#pragma once

#include "game/contract/contract.h"
#include "game/database/new_game.h"

#include <map>
#include <optional>
#include <string>

struct GAME_CONFIG {
    GAME_SIZE game_size = NORMAL_GAME; ///< proposed for the next new game
    int stored_matches = 10000;        ///< 5000, 10000 or 20000; counts from the next new game on
    int background_ticks = 1;          ///< other matches advance on one tick in 1, 3 or 6
    bool full_screen = false, truetype = true, pictures = true, sound = true;
    int language = -1; ///< -1: the machine's
    int currency = 0;
    WAGE_PERIOD wages = WEEKLY_WAGES;

    /// A missing file and values that can't be leave the defaults.
    static GAME_CONFIG read();
    /// False after a message.
    bool write() const;
    /// Makes language, money, wages, window, fonts, pictures and sound follow. False when no window can be opened.
    bool apply();
    /// Takes a language that the database has, and its currency.
    bool change_language(int id);
};

inline GAME_CONFIG game_config;

/// The "KEY=value" lines of a configuration file.
using CONFIG_VALUES = std::map<std::string, std::string>;
std::optional<CONFIG_VALUES> read_config_values(const std::string &path);
int config_number(const CONFIG_VALUES &values, const std::string &key, int otherwise);
