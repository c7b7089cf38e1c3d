// "player_setup.cfg" says how certain people begin a new game, for example injured or on loan. tools/build_world/player_setup.cpp
// writes it.
//
// Each line has a keyword, words in quotes and then numbers:
//
//     "INJURY" "first name" "common name" "second name" "club" "BROKEN_TOE"
//     "FUTURE_TRANSFER" "first name" "common name" "second name" "club" "buyer" 1 6 2001 500000 -1 3
//     "LOAN" "first name" "common name" "second name" "club" "borrower" 1 6 2000 31 5 2001
//
// "PERMANENT_" before an injury means that it keeps coming back; a number follows, see `INJURY::mark_recurring`. "FUTURE_" before
// that means that the player doesn't have it yet.
//
// The last three numbers of a transfer are the fee, the wage and the years of the contract; see `setup_future_transfer`.
//
// An empty name matches everybody, and an empty club matches any club. Lines about people who are not in this game are ignored.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// The subject of a line. The bits can be combined to choose lines.
enum PLAYER_SETUP_SECTION : uint8_t {
    CFG_INJURY = 1,
    CFG_MANAGER_CONF = 2,   ///< how safe the manager's job is: one number, up to 10,000
    CFG_INT_RETIREMENT = 4, ///< the player has retired from international football
    CFG_FUTURE_TRANSFER = 8,
    CFG_LOAN = 16,
    /// Its keyword is "ARSE". The abilities in the database are only estimates, which is always true in this invented world.
    CFG_ESTIMATED_ABILITY = 32,
    CFG_AWOL = 64, ///< the player is absent without leave; a new game ignores such lines, and only the check reads them
};
/// Retirements from international football must be known before the national squads are picked.
constexpr int SETUP_BEFORE_THE_SQUADS = CFG_INT_RETIREMENT;
constexpr int SETUP_ON_THE_FIRST_DAY = CFG_INJURY | CFG_MANAGER_CONF | CFG_FUTURE_TRANSFER | CFG_LOAN | CFG_ESTIMATED_ABILITY;

/// Carries out the lines of these sections. If a line is damaged, the whole file is refused. The player is told so by the call for
/// SETUP_BEFORE_THE_SQUADS, which comes first.
void read_player_setup_config(int sections);
/// Returns a message for every line that cannot be carried out.
std::vector<std::string> verify_player_setup_config();
