// Shared by the rules for what a manager's answers to the press do to the supporters, the board and the squad.
#pragma once

#include "game/media/media.h"

/// How the squad understands an answer, as bits. The first six and BLAMES_HIS_TEAM_MATES exclude each other, and so do
/// CRITICISM_OF_PLAYER and DEFENCE_OF_PLAYER.
enum HEARD : uint32_t {
    PLEASES_SQUAD = 0x1,
    LETS_SQUAD_DOWN = 0x2,
    LEAVES_SQUAD_DIVIDED = 0x4,
    OWNS_UP_TO_FAILURE = 0x8,
    SPEAKS_UP_FOR_SQUAD = 0x10,
    PROMISES_RESULTS = 0x20, ///< no answer has this effect yet
    UNSETTLES_SQUAD = 0x40,
    CRITICISM_OF_PLAYER = 0x80,
    DEFENCE_OF_PLAYER = 0x100,
    BLAMES_HIS_TEAM_MATES = 0x200,
    JUDGED_BY_HIS_FOOTBALL = 0x400, ///< the supporters and the board look at how the player has played
};

/// The opinion that a club or its chairman has of a person.
enum class LIKING { NEITHER, FAVOURED, DISLIKED };
template <class VALUE> VALUE by_liking(LIKING liking, VALUE favoured, VALUE disliked, VALUE neither = VALUE())
{
    if (liking == LIKING::NEITHER) return neither;
    return liking == LIKING::FAVOURED ? favoured : disliked;
}
LIKING liking_of_club(const STAFF *person, const CLUB *club);
LIKING liking_of_chairman(const STAFF *person, const CLUB *club);
/// How strongly the chairman's ambition affects him: 1 for average ambition. Returns `without_one` if the club has no chairman.
double influence_of_ambition(const CLUB *club, double without_one);
/// The club's form in its division from the last five results, -15 to 15; 0 for a national side and for a division that
/// is not played.
double get_club_form(const CLUB *club);
/// True if the club has a manager and is a national side or plays in a division with a table.
bool has_manager_and_table(const CLUB *club);
/// Rounds towards 0 and keeps the result within 16 bits, as a change of confidence needs.
int as_change(double change);
