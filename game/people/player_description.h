// Describes a player in the words of the press, such as "central defender" or "pacey hitman".
#pragma once

#include "engine/language/text.h"
#include "game/database/records.h"

enum PLAYER_QUALITY : uint32_t {
    QUALITY_GOALKEEPER = 0x1,
    QUALITY_FULL_BACK = 0x2,
    QUALITY_CENTRE_BACK = 0x4,
    QUALITY_HOLDING_MIDFIELDER = 0x8,
    QUALITY_CENTRAL_MIDFIELDER = 0x10,
    QUALITY_ATTACKING_MIDFIELDER = 0x20,
    QUALITY_FORWARD = 0x40,
    QUALITY_VERSATILE = 0x80,
    QUALITY_STAMINA = 0x100,
    QUALITY_PASSING = 0x200,
    QUALITY_DEFENDING = 0x400,
    QUALITY_JUMPING = 0x800,
    QUALITY_TECHNIQUE = 0x1000,
    QUALITY_WORK_RATE = 0x2000,
    QUALITY_ANTICIPATION = 0x4000,
    QUALITY_RELIABLE = 0x8000,
    QUALITY_DRIBBLING = 0x10000,
    QUALITY_FLAIR = 0x20000,
    QUALITY_GOALS = 0x40000,
    QUALITY_ACCURATE_SHOTS = 0x80000,
    QUALITY_OFF_THE_BALL = 0x100000,
    QUALITY_PACE = 0x200000,
    QUALITY_ACCELERATION = 0x400000,
    QUALITY_BALL_WINNING = 0x800000,
    QUALITY_SOUGHT_AFTER = 0x1000000, ///< computer clubs want to sign him
};

enum PLAYER_WEAKNESS : uint32_t {
    WEAKNESS_HOT_HEAD = 0x1,
    WEAKNESS_STAMINA = 0x2,
    WEAKNESS_OUT_OF_PLACE = 0x4, ///< in the team, but not good enough for his place there
    WEAKNESS_TIRED = 0x8,
    WEAK_FULL_BACK = 0x10, ///< this and the next five say where he plays
    WEAK_CENTRE_BACK = 0x20,
    WEAK_HOLDING_MIDFIELDER = 0x40,
    WEAK_CENTRAL_MIDFIELDER = 0x80,
    WEAK_ATTACKING_MIDFIELDER = 0x100,
    WEAK_FORWARD = 0x200,
    WEAKNESS_PASSING = 0x400,
    WEAKNESS_DEFENDING = 0x800,
    WEAKNESS_JUMPING = 0x1000,
    WEAKNESS_TECHNIQUE = 0x2000,
    WEAKNESS_WORK_RATE = 0x4000,
    WEAKNESS_ANTICIPATION = 0x8000,
    WEAKNESS_DISCIPLINE = 0x10000,
    WEAKNESS_UNRELIABLE = 0x20000,
    WEAKNESS_DRIBBLES_TOO_LITTLE = 0x40000,
    WEAKNESS_SHOWY = 0x80000,
    WEAKNESS_FINISHING = 0x100000,
    WEAKNESS_SHOOTS_TOO_LITTLE = 0x200000,
    WEAKNESS_OFF_THE_BALL = 0x400000,
    WEAK_UTILITY_PLAYER = 0x800000,
};

/// Returns PLAYER_QUALITY bits. Borderline cases are decided at random, so news must store the result to stay the same.
uint32_t get_player_quality_bits(const STAFF *person);
/// Returns PLAYER_WEAKNESS bits, with the same randomness. `club` is the club that he plays for.
uint32_t get_player_weakness_bits(const STAFF *person, const CLUB *club);
/// `positions` are POSITION_BIT bits.
WORD format_position_description(uint16_t positions);
/// Returns an empty word if nothing about the player stands out. `person` may be null.
WORD format_player_style_description(const STAFF *person, uint16_t positions, uint32_t qualities);
