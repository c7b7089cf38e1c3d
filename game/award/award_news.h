// The news that human managers get about awards.
#pragma once

#include "game/award/award.h"

void post_month_award_news(const MONTH_AWARD &award, const MONTH_AWARD::MONTH &month);
void post_year_award_news(const YEAR_AWARD &award, const PAST_YEAR_AWARD &result);
/// Sent to each manager who has players in the team.
void post_team_award_news(const TEAM_AWARD &award, const AWARD_TEAM &team);
void post_award_vote_news(const YEAR_AWARD &award);
