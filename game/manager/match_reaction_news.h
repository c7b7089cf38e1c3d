// What the board says of a match, and the supporters who have had enough.
#pragma once

struct CLUB;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// A match as the board sees it: its mood, what was at stake and how it ended.
enum MATCH_MARK {
    BOARD_FURIOUS = 0x1,
    BOARD_UNHAPPY = 0x2,
    BOARD_UNEASY = 0x4,
    BOARD_DELIGHTED = 0x8,
    BOARD_SATISFIED = 0x10,
    BOARD_PLEASED = 0x20,
    MATCH_WAS_DERBY = 0x40,
    MATCH_WITH_NOTABLE_OPPONENT = 0x80,
    TIE_LOST = 0x100, ///< of two legs, decided by this match
    TIE_WON = 0x200,
    MATCH_DRAWN = 0x400,
    MATCH_WON = 0x800,
    MATCH_LOST = 0x1000,
};

/// To a human manager. Nothing when the board has no words for these marks.
void create_match_reaction_news(const CLUB *club, const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int marks);
void create_supporter_protest_news(const CLUB *club);
