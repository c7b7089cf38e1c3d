// What draws players and backroom staff alike to a club.
#pragma once

#include "game/database/records.h"

#include <cstdint>

/// A score of willingness while it is worked out, with the MOVE_REASON bits that explain it.
struct KEENNESS {
    double score = 0;
    uint32_t reasons = 0;

    void scale(double factor, uint32_t reason = 0)
    {
        score *= factor;
        reasons |= reason;
    }
    /// The reason counts only when the factor is as low as this.
    void scale_down(double factor, uint32_t reason, double below = 0.6) { scale(factor, factor < below ? reason : 0); }
};

/// How much a person cares for the place, the league and the continental cup.
struct PRIORITIES {
    explicit PRIORITIES(const STAFF *person)
        : town(1.4 - 0.025 * person->ambition - 0.025 * person->professionalism), league(0.02 * person->ambition + 0.8),
          cup(0.05 * person->ambition + 0.5)
    {
    }
    double town, league, cup;
};

/// 1, 4 or 9: the higher, the less developed its football.
int get_nation_level(const NATION *nation);
double get_town_value(const CLUB *club);
double get_league_value(const CLUB *club);
/// The cup that it plays in, else the one that it has qualified for; with `summer_cup_counts` a small club's summer cup too.
const COMP_RECORD *get_continental_cup(const CLUB *club, bool summer_cup_counts = false);
constexpr bool WITH_SUMMER_CUP = true;
/// A manager counts for less while his job is in danger. `standing` is 1..10000.
double weigh_manager_by_standing(double reputation, double standing);
/// How much at home he would feel at a club of this appeal: about 1.2 for a native.
double get_nation_factor(int years_there, double appeal);
/// Where a move between the two is across a closed border, the factor for that; else 1.
double get_border_factor(const STAFF *person, const CLUB *from, const CLUB *to);
bool are_glasgow_rivals(const CLUB *a, const CLUB *b);
/// His likes and dislikes among the two clubs' managers. `own_club` may be none.
void weigh_managers(KEENNESS &keenness, const STAFF *person, const CLUB *club, const CLUB *own_club);
/// A move to a nation of another level, or out of Europe. `ratio` compares the two leagues where the levels differ.
void weigh_continents(KEENNESS &keenness, const STAFF *person, const CLUB *club, const CLUB *own_club, double ratio);
