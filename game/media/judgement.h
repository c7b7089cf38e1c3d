// What the press thinks of clubs and their chances, and of a player's form. For the rest of its judgement of players see
// MEDIA::judge_player.
#pragma once

#include "game/comp/leagues/league.h"

struct CLUB_JOB_RECORD;

/// His last matches were far better than those of most players.
bool is_in_great_form(const STAFF *player);

// Once a week it looks at the clubs.

/// Before the first match. At most one story.
void tell_before_the_season(CLUB &club, const LEAGUE &division, int target);
/// At most one story. True when it is the supporters' complaint.
bool tell_during_the_season(CLUB &club, const LEAGUE &division, const CLUB_JOB_RECORD &job);

/// Before a tournament of nations: one favourite and one failure a week at most.
class TOURNAMENT_PRESS
{
public:
    void consider(CLUB &side);

private:
    bool favourite_named = false, failure_named = false;
};
