// Small questions about a club: who decides for it, where it plays, and who plays for it.
#pragma once

#include "game/database/clubs.h"
#include "game/manager/current_human.h"
#include "game/manager/holiday_options.h"

#include <vector>

/// Returns what the club's human has chosen for the time of his holiday. 0 for any other club, and while he isn't on holiday.
int get_holiday_policy(const CLUB *club, HOLIDAY_OPTION option);
/// True if the computer buys players for the club: it has no human manager, or he is on holiday and hasn't forbidden it.
bool computer_may_buy(const CLUB *club);

bool plays_in_running_division(const CLUB *club);

/// True if one of the clubs counts the other as a rival, or if much depends on their league matches.
bool are_rivals(const CLUB *a, const CLUB *b);

/// Returns the players in the club's own squad, without virtual players and without those of its reserve side.
std::vector<STAFF *> list_squad(const CLUB *club);
/// Returns the backroom job whose places a person in this job takes: a player-coach counts as a coach.
inline JOB get_backroom_job(JOB job)
{
    if (job == JOB_PLAYER_ASSISTANT_MANAGER) return JOB_ASSISTANT_MANAGER;
    return job == JOB_PLAYER_COACH ? JOB_COACH : job;
}
