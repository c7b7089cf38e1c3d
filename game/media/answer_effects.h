// What all effects of a manager's answers to the press go by.
#pragma once

#include "game/media/media.h"

/// What the squad hears in an answer. Only the first six moods exclude each other.
enum HEARD : uint32_t {
    PLEASES_SQUAD = 0x1,
    LETS_SQUAD_DOWN = 0x2,
    LEAVES_SQUAD_DIVIDED = 0x4,
    OWNS_UP_TO_FAILURE = 0x8,
    SPEAKS_UP_FOR_SQUAD = 0x10,
    PROMISES_RESULTS = 0x20, ///< no answer says that yet
    UNSETTLES_SQUAD = 0x40,
    CRITICISM_OF_PLAYER = 0x80,
    DEFENCE_OF_PLAYER = 0x100,
    BLAMES_HIS_TEAM_MATES = 0x200,
    JUDGED_BY_HIS_FOOTBALL = 0x400, ///< the supporters and the board look at how he plays
};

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
