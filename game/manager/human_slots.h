// Adding human managers to a game, giving them a club, and removing them.
#pragma once

#include "game/database/records.h"

#include <string>

struct NEW_MANAGER {
    static constexpr int LONGEST_NAME = 25, LONGEST_PASSWORD = 49;

    std::string first_name, second_name, password;
    ref<NATION> nation;
};

/// Adds a human manager without a club. Returns null if all slots are taken.
STAFF *add_human_manager(const NEW_MANAGER &manager);
/// Removes the club's manager and gives his job to the human.
void take_control(STAFF &human, CLUB &club);
/// Removes the human from his jobs and from the game. His slot is free again.
void retire_human_manager(STAFF &human);
