// What all effects of a manager's answers to the press go by.
#pragma once

#include "game/media/media.h"

/// What his club, or its chairman, thinks of somebody.
enum class LIKING { NEITHER, FAVOURED, DISLIKED };
template <class VALUE> VALUE by_liking(LIKING liking, VALUE favoured, VALUE disliked, VALUE neither = VALUE())
{
    if (liking == LIKING::NEITHER) return neither;
    return liking == LIKING::FAVOURED ? favoured : disliked;
}
LIKING liking_of_club(const STAFF *person, const CLUB *club);
LIKING liking_of_chairman(const STAFF *person, const CLUB *club);
/// How much the chairman's own ambition tells; `without_one`: where there is no chairman.
double chairmans_weight(const CLUB *club, double without_one);
/// The club's form in its division; 0 for a national side.
double get_club_form(const CLUB *club);
/// It has a manager, and plays where a table says how well.
bool can_be_judged(const CLUB *club);
/// Towards 0, within the range of a change of confidence.
int as_change(double change);
