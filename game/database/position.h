// Positions on the pitch.
//
// A position is one number with a bit for the role (defender, forward ...) and a bit for the lane (left, centre ...). With
// several bits it describes all positions that a player can fill.
#pragma once

#include <cstdint>
#include <string>

struct PLAYER;

/// A player's rating for a position or side, 1 to 20. From PLAYABLE on he can play there, and with NATURAL it is his own
/// position.
constexpr int PLAYABLE = 15, NATURAL = 20;

enum POSITION_BIT : uint16_t {
    ROLE_GOALKEEPER = 0x0001, ///< used without a lane, and counts as central
    ROLE_SWEEPER = 0x0002,
    ROLE_DEFENDER = 0x0004,
    ROLE_DEFENSIVE_MIDFIELDER = 0x0008,
    ROLE_MIDFIELDER = 0x0010,
    ROLE_ATTACKING_MIDFIELDER = 0x0020,
    ROLE_FORWARD = 0x0040,
    LANE_LEFT = 0x0080,
    LANE_CENTRE_LEFT = 0x0100,
    LANE_CENTRE = 0x0200,
    LANE_CENTRE_RIGHT = 0x0400,
    LANE_RIGHT = 0x0800,
    LANE_FREE_ROLE = 0x1000, ///< in no valid position; a free role is an order to the player, PLAYER_FREE_ROLE

    ANY_ROLE = 0x007F,
    ANY_LANE = 0x0F80,
    MIDFIELD_ROLES = ROLE_DEFENSIVE_MIDFIELDER | ROLE_MIDFIELDER | ROLE_ATTACKING_MIDFIELDER,
    WING_LANES = LANE_LEFT | LANE_RIGHT,
    CENTRAL_LANES = LANE_CENTRE_LEFT | LANE_CENTRE | LANE_CENTRE_RIGHT,
};

inline constexpr int ROLE_COUNT = 7, LANE_COUNT = 5;

/// Returns the first role of a position, from 0 (goalkeeper) to 6 (forward), or -1 if it has none.
inline int role_index(uint16_t word) { return word & ANY_ROLE ? __builtin_ctz(word) : -1; }
/// Returns the first lane of a position, from 0 (left) to 4 (right), or -1 if it has none. A goalkeeper is central.
inline int lane_index(uint16_t word)
{
    if (word & ROLE_GOALKEEPER) word |= LANE_CENTRE;
    return word & ANY_LANE ? __builtin_ctz((word & ANY_LANE) >> ROLE_COUNT) : -1;
}
/// Returns the position with this role and lane, given by index.
inline uint16_t position_word(int role, int lane)
{
    return role == 0 ? uint16_t(ROLE_GOALKEEPER) : 1 << role | LANE_LEFT << lane;
}
/// True for the 31 positions that a formation can use.
bool is_valid_position(uint16_t word);

/// Gives the first role bit and the first lane bit. Reports an error and returns false if one is missing.
bool split_position_flags(uint16_t word, uint16_t &role, uint16_t &lane);
/// Returns the position's bit in `FORMATION::formation_shape`, or 0 if a formation can't use it.
uint32_t get_position_shape_bit(uint16_t word);
/// Returns a text such as "Defender Centre Left". Reports a missing role or lane.
std::string get_position_text(uint16_t word);
/// Returns a text such as "DC". A role whose code has two letters stands alone: "DM".
std::string get_position_code_text(uint16_t word);
/// Returns the text for a single role or lane bit.
std::string get_position_part_text(uint16_t bit);
/// Returns the roles and lanes that a player can play in, but only one of the three midfield roles. A player who isn't good in any role
/// gets his best one, from a rating of 10.
uint16_t get_player_position_flags(const PLAYER *player);
