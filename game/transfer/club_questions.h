// What the market asks about a club: who decides for it, where it plays, and who plays for it.
#pragma once

#include "game/database/records.h"
#include "game/manager/current_human.h"
#include "game/manager/holiday_options.h"

#include <vector>

/// A human decides for the club, and is there to do it.
inline bool is_human_run(const CLUB *club) { return club && is_club_run_by_human(club); }
/// On holiday or not.
inline bool is_human_managed(const CLUB *club) { return club && is_club_run_by_human(club, {.even_if_away = true}); }

/// What the club's human has asked for while he is away; 0 for any other club.
int get_holiday_policy(const CLUB *club, HOLIDAY_OPTION option);
/// The computer buys for the club: it has no human, or one who is away and has not forbidden it.
bool computer_may_buy(const CLUB *club);

inline int division_reputation(const CLUB *club) { return club->current_division ? club->current_division->comp_rank_value : 0; }
bool plays_in_named_division(const CLUB *club);
bool plays_in_running_division(const CLUB *club);

/// The club counts the other, which may be none, among its rivals.
bool has_as_rival(const CLUB *club, const CLUB *other);
/// Either does, or much hangs on their matches in the league.
bool are_rivals(const CLUB *a, const CLUB *b);

/// The real people in the club's own squad places.
std::vector<STAFF *> list_squad(const CLUB *club);
/// The job whose places somebody takes beside the pitch.
inline JOB get_backroom_job(JOB job)
{
    if (job == JOB_PLAYER_ASSISTANT_MANAGER) return JOB_ASSISTANT_MANAGER;
    return job == JOB_PLAYER_COACH ? JOB_COACH : job;
}
