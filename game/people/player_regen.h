#pragma once

#include "game/database/records.h"

#include <optional>
#include <string>
#include <vector>

class SAVED_GAME;

/// A record of non-playing data that belongs to nobody.
struct SPARE_NON_PLAYER {
    ref<NON_PLAYER> record;
    ref<NATION> nation;
    int32_t mark = -1;
};

class PLAYER_REGEN
{
public:
    explicit PLAYER_REGEN(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// An injury of so many days ends his career.
    void plan_injury_retirement(STAFF *person, int days);
    /// For a person who is offered his first job beside the pitch; none when there is none to spare.
    std::optional<SPARE_NON_PLAYER> take_spare_non_player();
    /// Gives it back.
    void add_pending_entry(const SPARE_NON_PLAYER &spare);
    /// Four times a year.
    void plan_retirements();
    void process_retirements();
    void process_regens();
    /// On the first day of the humans: the changes that "player_setup.cfg" asks for.
    void read_player_setup_config();
};

inline PLAYER_REGEN *player_regen = nullptr; ///< none until a game runs

/// The lines of "player_setup.cfg" that can't be carried out, in words.
std::vector<std::string> verify_player_setup_config();
