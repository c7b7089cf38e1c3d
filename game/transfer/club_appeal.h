// The attraction of a club for players and backroom staff. player_willingness.cpp and staff_willingness.cpp share these
// functions.
//
// There, the values of a club's town, league, continental cup, money and manager make its appeal: about 10,000 for the greatest
// clubs, and less than 0 for small ones. PRIORITIES weighs the first three. The person's KEENNESS is a score that is
// multiplied by a factor for each thing that he considers: the appeal of the new club compared with his own, the nation, the
// managers and so on. A factor above 1 attracts him.
#pragma once

#include "game/database/records.h"

#include <cstdint>

/// A person's willingness to join a club while it is worked out, with the MOVE_REASON bits that explain the score.
struct KEENNESS {
    double score = 0;
    uint32_t reasons = 0;

    void scale(double factor, uint32_t reason = 0)
    {
        score *= factor;
        reasons |= reason;
    }
    /// Scales the score. The reason is noted only if the factor is lower than `below`.
    void scale_down(double factor, uint32_t reason, double below = 0.6) { scale(factor, factor < below ? reason : 0); }
};

/// The weights that a person gives to the town, the league and the continental cup.
struct PRIORITIES {
    explicit PRIORITIES(const STAFF *person)
        : town(1.4 - 0.025 * person->ambition - 0.025 * person->professionalism), league(0.02 * person->ambition + 0.8),
          cup(0.05 * person->ambition + 0.5)
    {
    }
    double town, league, cup;
};

/// Returns 1, 4 or 9. The higher the number, the less developed the nation's football.
int get_development_handicap(const NATION *nation);
double get_town_value(const CLUB *club);
double get_league_value(const CLUB *club);
/// Returns the continental cup in which the club plays, or else the one for which it has qualified; null without either. For a
/// club with a reputation of 5,000 or more, the summer cup (Intertoto Cup) counts only with `summer_cup_counts`.
const COMP_RECORD *get_continental_cup(const CLUB *club, bool summer_cup_counts = false);
constexpr bool WITH_SUMMER_CUP = true;
/// Returns the reputation of a club's manager as players and staff see it who compare clubs. `standing` is the confidence in him,
/// 1 to 10,000: above 5,000 his reputation counts for more, below for less.
double weigh_manager_by_standing(double reputation, double standing);
/// Returns a factor for how much at home a person feels at a club of this appeal after `years_there` years in the country (10 for
/// a native). It is 1.2 for a native, but about 1.7 at the greatest clubs, where even a newcomer has more than 1.4.
double get_nation_factor(int years_there, double appeal);
/// Returns a factor below 1 if the person would have to cross a closed border for the move, else 1.
double get_border_factor(const STAFF *person, const CLUB *from, const CLUB *to);
bool are_glasgow_rivals(const CLUB *a, const CLUB *b);
/// Weighs what the person thinks of the two clubs' managers. `own_club` may be null.
void weigh_managers(KEENNESS &keenness, const STAFF *person, const CLUB *club, const CLUB *own_club);
/// Weighs a move to a nation of another level, or a European's move to another continent than Europe. `ratio` compares the two
/// leagues; it counts only if the levels differ.
void weigh_continents(KEENNESS &keenness, const STAFF *person, const CLUB *club, const CLUB *own_club, double ratio);
