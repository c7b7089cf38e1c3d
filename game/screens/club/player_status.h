// What keeps a player out of a match or marks him in the market, as the lists show it.
#pragma once

#include "game/screens/browsing.h"

struct FIXTURE;

/// Lists sort by these numbers.
// clang-format off
enum PLAYER_STATUS : uint8_t {
    MARK_NO_PERMIT = 1, MARK_CUP_TIED, MARK_INELIGIBLE, MARK_ON_DUTY, MARK_SUSPENDED, MARK_INJURED, MARK_FOREIGN,
    MARK_LIGHT_TRAINING, MARK_NON_EU, MARK_ONE_CARD_FROM_BAN, MARK_BID, MARK_WANTED, MARK_REQUESTED_TRANSFER, MARK_LISTED,
    MARK_LOAN_LISTED, MARK_ROLLING_CONTRACT, MARK_RETIRING, MARK_LEAVING, MARK_UNHAPPY, MARK_FUTURE_OPEN, MARK_ABSENT, MARK_TIRED,
    MARK_SCOUTED, MARK_TRANSFER_AGREED, NO_MARK,
};
// clang-format on

/// All that apply to him, the most pressing first. Club and fixture may be none.
std::vector<PLAYER_STATUS> get_player_statuses(const STAFF *person, const CLUB *club, const FIXTURE *fixture);
/// The first of them, or NO_MARK.
PLAYER_STATUS get_player_status_code(const STAFF *person, const CLUB *club, const FIXTURE *fixture);
/// Three letters in a coloured box that leads to the page of his profile which says more.
CELL status_cell(PLAYER_STATUS status, const STAFF *person, const CLUB *club);
/// The same in words.
std::string describe_player_status(PLAYER_STATUS status);

/// A page of his profile, as a member of this team, which may be none. A fill-in player has no profile.
HOT_SPOT link_to_page(const STAFF *person, const CLUB *club, LINK_KIND page);
/// Those that are after him, but for the current human's own.
std::vector<CLUB *> list_interested_clubs(const STAFF *person);
