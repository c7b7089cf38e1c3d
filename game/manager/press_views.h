// What the papers write once a week about clubs and their chances.
#pragma once

#include "game/comp/leagues/league.h"

struct CLUB_JOB_RECORD;

/// Codes of stories about clubs (MEDIA::add_story) that the judgement of managers gives rise to.
enum CLUB_STORY {
    SUPPORTERS_COMPLAIN = 60,
    SUPPORTERS_LOSE_PATIENCE = 61, ///< after a match
    SLIDING_DOWN = 62,
    TIPPED_FOR_THE_DROP = 63,
    PROMOTION_WRITTEN_OFF = 64,
    TITLE_WRITTEN_OFF = 65,
    SILVERWARE_WRITTEN_OFF = 66,
    CALLED_BORING = 67,
    NATION_WRITTEN_OFF = 68,
    NATION_TIPPED = 90,
    SPENDING_SPREE = 91,
    CONTINENT_WITHIN_REACH = 92, ///< after a match
    TITLE_FAVOURITES = 93,
    SURPRISE_OF_THE_SEASON = 94,
    TIPPED_FOR_PROMOTION = 95,
    TIPPED_TO_ESCAPE = 96,
    TITLE_FOR_AN_OUTSIDER = 97,
    TITLE_FOR_THE_LEADERS = 98,
    TITLE_FOR_A_CHALLENGER = 99,
};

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
