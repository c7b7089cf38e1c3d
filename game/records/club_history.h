#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

class SAVED_GAME;
class COMP;

class CLUB_HISTORY
{
public:
    explicit CLUB_HISTORY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// When a competition's season is complete.
    void record_positions(const COMP &comp);
};

inline CLUB_HISTORY *club_history = nullptr; ///< none until a game runs

/// There is a written history under the name of this club, competition or person, in the player's language.
bool has_history_text(const std::string &name);
/// What is wrong with the written histories (".his") of the history folder, in words.
std::vector<std::string> verify_history_files();
