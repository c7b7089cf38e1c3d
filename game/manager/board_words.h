// Words and figures that the texts of boards and managers share.
#pragma once

#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/news/words.h"

/// "English", as in "the English Football Association"; leads to the side.
WORD association_of(const CLUB *side);

/// How long he has been manager of this club or national side.
inline int days_as_manager(const STAFF *manager, const CLUB *club)
{
    return game_date.days_between(is_national_team(club) ? manager->national_job_start : manager->club_joined);
}
