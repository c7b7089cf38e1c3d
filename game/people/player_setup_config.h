// "player_setup.cfg": how named people begin a new game. A line is a keyword and words in quotes, then numbers:
//
//     "INJURY" "first name" "common name" "second name" "club" "BROKEN_TOE"
//     "LOAN" "first name" "common name" "second name" "club" "borrower" 1 6 2000 31 5 2001
//
// An empty name fits everybody, an empty club any club. Somebody whom this game does not have is passed over.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// What a line is about; a mask of these chooses lines.
enum PLAYER_SETUP_SECTION : uint8_t {
    CFG_INJURY = 1,
    CFG_MANAGER_CONF = 2,   ///< how safe the manager's post is
    CFG_INT_RETIREMENT = 4, ///< he no longer plays for his country
    CFG_FUTURE_TRANSFER = 8,
    CFG_LOAN = 16,
    CFG_ESTIMATED_ABILITY = 32, ///< every ability is only an estimate: in this invented world always so
    CFG_AWOL = 64,
};
/// Retirements from international football come first, before the national squads are picked.
constexpr int SETUP_BEFORE_THE_SQUADS = CFG_INT_RETIREMENT, SETUP_ON_THE_FIRST_DAY = 0xFF & ~CFG_INT_RETIREMENT;

/// Carries out the lines of these sections. A file that is cut or damaged is refused as a whole, with a message.
void read_player_setup_config(int sections);
/// The lines that can't be carried out, in words.
std::vector<std::string> verify_player_setup_config();
