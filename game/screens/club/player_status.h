// The marks of a player in lists: what keeps him out of a match, and what the market should know of him.
#pragma once

#include "game/screens/browsing.h"

struct FIXTURE;

/// Lists are sorted by these numbers. MARKS in player_status.cpp says in a sentence what each one means.
// clang-format off
enum PLAYER_STATUS : uint8_t {
    MARK_NO_PERMIT = 1, MARK_CUP_TIED, MARK_INELIGIBLE, MARK_ON_DUTY, MARK_SUSPENDED, MARK_INJURED, MARK_FOREIGN,
    MARK_LIGHT_TRAINING, MARK_NON_EU, MARK_ONE_CARD_FROM_BAN, MARK_BID, MARK_WANTED, MARK_REQUESTED_TRANSFER, MARK_LISTED,
    MARK_LOAN_LISTED, MARK_ROLLING_CONTRACT, MARK_RETIRING, MARK_LEAVING, MARK_UNHAPPY, MARK_FUTURE_OPEN, MARK_ABSENT, MARK_TIRED,
    MARK_SCOUTED, MARK_TRANSFER_AGREED, NO_MARK,
};
// clang-format on

/// Returns all marks of the person, the most important first. `club` and `fixture` may be null.
std::vector<PLAYER_STATUS> get_player_statuses(const STAFF *person, const CLUB *club, const FIXTURE *fixture);
/// Returns the first of these marks, or NO_MARK.
PLAYER_STATUS get_player_status_code(const STAFF *person, const CLUB *club, const FIXTURE *fixture);
/// Three letters in a coloured box. A click opens the page of his profile that tells more, or the side for which he is on duty.
CELL status_cell(PLAYER_STATUS status, const STAFF *person, const CLUB *club);
/// The same in a sentence.
std::string describe_player_status(PLAYER_STATUS status);

/// A link to a page of the person's profile. If `club` is a national side, it shows him as a member of that side. Empty for a
/// fill-in player.
HOT_SPOT link_to_page(const STAFF *person, const CLUB *club, LINK_KIND page);
/// The clubs that want the person, without the current human's own.
std::vector<CLUB *> list_interested_clubs(const STAFF *person);
