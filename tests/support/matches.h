// Matches between the clubs of the small world, played outside the calendar.
#pragma once

#include "game/match/match_engine.h"

#include <memory>
#include <vector>

/// Loads the small world with its modules and makes every player fit.
void start_match_world();
std::vector<CLUB *> clubs_of_division(NAME division);
/// The clubs of England's Premier Division.
std::vector<CLUB *> clubs_of_division();
/// A league match with a referee. Each side may name five substitutes and use three.
FIXTURE league_fixture(CLUB *home, CLUB *away);

/// Adds a friendly on this evening to the fixture list.
FIXTURE arrange_friendly(CLUB &home, CLUB &away, int tie_rules = 0);
/// Picks those who may play and know the positions of the club's formation best. Their ability doesn't count. The substitutes are
/// chosen as midfielders.
void pick_team(const CLUB *club, const FIXTURE &fixture);

/// Creates the engine before the first step of the match. `fixture` must outlive it.
std::unique_ptr<FBK_MATCH_ENGINE> start_match(FIXTURE &fixture, MATCH_MODE mode);
/// A league match before its first step, which `match->run(1)` takes. `match.fixture` has the result after `play_to_end(*match)`.
struct STARTED_MATCH {
    STARTED_MATCH(CLUB *home, CLUB *away, MATCH_MODE mode = ON_GRID)
        : fixture(league_fixture(home, away)), engine(start_match(fixture, mode))
    {
    }
    /// Each number from 0 to 19 gives another pair of clubs of England's Premier Division.
    explicit STARTED_MATCH(int number = 0, MATCH_MODE mode = ON_GRID)
        : STARTED_MATCH(clubs_of_division()[number % 20], clubs_of_division()[(number + 7) % 20], mode)
    {
    }
    STARTED_MATCH(const STARTED_MATCH &) = delete; // the engine has the address of the fixture

    FBK_MATCH_ENGINE *operator->() const { return engine.get(); }
    FBK_MATCH_ENGINE &operator*() const { return *engine; }

    FIXTURE fixture;
    std::unique_ptr<FBK_MATCH_ENGINE> engine;
};
FBK_MATCH_ENGINE::RESULT play_to_end(FBK_MATCH_ENGINE &match);
std::unique_ptr<FBK_MATCH_ENGINE> play_match(FIXTURE &fixture, MATCH_MODE mode);

/// The average ability of the club's best sixteen players.
double squad_ability(const CLUB *club);
/// The clubs' points after each has played every other one twice. `observe` is called after each match.
std::vector<int> play_season(const std::vector<CLUB *> &clubs, MATCH_MODE mode,
                             const std::function<void(FBK_MATCH_ENGINE &)> &observe = {});
/// How well two orders agree: 1 if they are the same, -1 if they are opposite.
double rank_correlation(const std::vector<double> &a, const std::vector<double> &b);
