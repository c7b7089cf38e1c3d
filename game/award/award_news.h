// What the managers hear of the awards.
#pragma once

#include "game/award/award.h"

void post_month_award_news(const MONTH_AWARD &award, const MONTH_AWARD::MONTH &month);
void post_year_award_news(const YEAR_AWARD &award, const PAST_YEAR_AWARD &result);
/// To each manager whose players are in the team.
void post_team_award_news(const TEAM_AWARD &award, const AWARD_TEAM &team);
/// The invitation to vote.
void post_award_vote_news(const YEAR_AWARD &award);
