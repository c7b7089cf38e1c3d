// Matches between the clubs of the small world, outside any competition's calendar.
#pragma once

#include "game/match/match_engine.h"

#include <memory>
#include <vector>

/// The small world with its modules; every player is fit.
void start_match_world();
std::vector<CLUB *> clubs_of_division(NAME division);
/// England's Premier Division.
std::vector<CLUB *> clubs_of_division();
/// A league match with a referee, five substitutes named and three allowed.
FIXTURE league_fixture(CLUB *home, CLUB *away);

/// This evening, and in the fixture list.
FIXTURE arrange_friendly(CLUB &home, CLUB &away, int tie_rules = 0);
/// The best who may play, as the staff would pick them.
void pick_team(const CLUB *club, const FIXTURE &fixture);

/// Before the first step. The fixture must outlive the engine.
std::unique_ptr<FBK_MATCH_ENGINE> start_match(FIXTURE &fixture, MATCH_MODE mode);
FBK_MATCH_ENGINE::RESULT play_to_end(FBK_MATCH_ENGINE &match);
std::unique_ptr<FBK_MATCH_ENGINE> play_match(FIXTURE &fixture, MATCH_MODE mode);

/// The mean ability of the club's best sixteen.
double squad_ability(const CLUB *club);
/// The clubs' points after everybody has played everybody twice. `observe` sees each finished match.
std::vector<int> play_season(const std::vector<CLUB *> &clubs, MATCH_MODE mode,
                             const std::function<void(FBK_MATCH_ENGINE &)> &observe = {});
/// Of the two orders: 1 when they agree, -1 when they are opposite.
double rank_correlation(const std::vector<double> &a, const std::vector<double> &b);
