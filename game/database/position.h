// The position word: one role bit and one lane bit say where a man plays.
#pragma once

#include <cstdint>
#include <string>

struct PLAYER;

/// What a player's positions and sides are worth: from PLAYABLE he can play there, at NATURAL he is at home there.
constexpr int PLAYABLE = 15, NATURAL = 20;

enum POSITION_BIT : uint16_t {
    ROLE_GOALKEEPER = 0x0001, ///< stands alone and counts as the centre lane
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
    LANE_FREE_ROLE = 0x1000,

    ANY_ROLE = 0x007F,
    ANY_LANE = 0x0F80,
    MIDFIELD_ROLES = ROLE_DEFENSIVE_MIDFIELDER | ROLE_MIDFIELDER | ROLE_ATTACKING_MIDFIELDER,
    WING_LANES = LANE_LEFT | LANE_RIGHT,
    CENTRAL_LANES = LANE_CENTRE_LEFT | LANE_CENTRE | LANE_CENTRE_RIGHT,
};

inline constexpr int ROLE_COUNT = 7, LANE_COUNT = 5;

/// 0 goalkeeper .. 6 forward: the first role of a word, -1 without one.
inline int role_index(uint16_t word) { return word & ANY_ROLE ? __builtin_ctz(word) : -1; }
/// 0 left .. 4 right: the first lane of a word, the centre for a goalkeeper, -1 without one.
inline int lane_index(uint16_t word)
{
    if (word & ROLE_GOALKEEPER) word |= LANE_CENTRE;
    return word & ANY_LANE ? __builtin_ctz((word & ANY_LANE) >> ROLE_COUNT) : -1;
}
/// The word of a role and a lane, both by index.
inline uint16_t position_word(int role, int lane)
{
    return role == 0 ? uint16_t(ROLE_GOALKEEPER) : 1 << role | LANE_LEFT << lane;
}
/// One of the 31 places that a formation can name.
bool is_valid_position(uint16_t word);

/// The first role bit and the first lane bit. A word that lacks one is reported.
bool split_position_flags(uint16_t word, uint16_t &role, uint16_t &lane);
/// The place's bit in `FORMATION::formation_shape`, 0 for a word that names no place.
uint32_t get_position_shape_bit(uint16_t word);
/// "Defender Centre Left". A missing role or lane is reported.
std::string get_position_text(uint16_t word);
/// "DC".
std::string get_position_code_text(uint16_t word);
/// The text of one role or lane bit.
std::string get_position_part_text(uint16_t bit);
/// All the roles and lanes in which a player is at home.
uint16_t get_player_position_flags(const PLAYER *player);
