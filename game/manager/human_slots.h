// Human managers come, take a club, and go.
#pragma once

#include "game/database/records.h"

#include <string>

struct NEW_MANAGER {
    static constexpr int LONGEST_NAME = 25, LONGEST_PASSWORD = 49;

    std::string first_name, second_name, password;
    ref<NATION> nation;
};

/// Fills the first free slot with somebody who has no club yet. None when all are taken.
STAFF *add_human_manager(const NEW_MANAGER &manager);
/// The club's manager leaves, and he has the job.
void take_control(STAFF &human, CLUB &club);
/// He leaves his posts and the game; his slot is free again.
void retire_human_manager(STAFF &human);
