// The board's words on a match, and the protests of angry supporters.
#pragma once

struct CLUB;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// Marks of a match from the board's point of view: its mood, the opponent and the result.
enum MATCH_MARK {
    BOARD_FURIOUS = 0x1,
    BOARD_UNHAPPY = 0x2,
    BOARD_UNEASY = 0x4,
    BOARD_DELIGHTED = 0x8,
    BOARD_SATISFIED = 0x10,
    BOARD_PLEASED = 0x20,
    MATCH_WAS_DERBY = 0x40,
    MATCH_WITH_NOTABLE_OPPONENT = 0x80,
    TIE_LOST = 0x100, ///< a tie that this match has decided, as its second leg or on penalties
    TIE_WON = 0x200,
    MATCH_DRAWN = 0x400,
    MATCH_WON = 0x800,
    MATCH_LOST = 0x1000,
};

/// Sends a human manager the board's words on the match. `marks` are MATCH_MARK bits. Nothing is sent if there is no text for
/// them. If the chairman names players, the board's confidence changes too.
void create_match_reaction_news(const CLUB *club, const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int marks);
void create_supporter_protest_news(const CLUB *club);
