// The abilities of invented players.
#pragma once

#include "game/database/records.h"
#include "tools/build_world/dice.h"

namespace builder {

enum class ROLE {
    KEEPER,
    RIGHT_BACK,
    LEFT_BACK,
    CENTRE_BACK,
    ANCHOR, ///< defensive midfielder
    CENTRE_MID,
    RIGHT_MID,
    LEFT_MID,
    PLAYMAKER, ///< attacking midfielder in the centre
    WINGER,
    STRIKER
};

/// The role of the n-th player of a squad, from 0. The first eleven form a team, and the players after them keep the squad
/// balanced.
ROLE role_of_place(int place);

/// How likely a team's best player is to have this role, from 0 to 2.
double prominence(ROLE role);

/// Abilities go from 1 to 200.
struct TALENT {
    int age;
    int ability;
    int potential;
};

/// The ability of an adult player at a club of this reputation.
double level_of_reputation(int reputation);

TALENT draw_senior(double level, DICE &dice);    ///< 23 to 36 years old
TALENT draw_youngster(double level, DICE &dice); ///< 16 to 22

/// Fills in abilities, reputations, positions, feet and all attributes.
void shape_player(PLAYER &player, ROLE role, const TALENT &talent, DICE &dice);

/// Rounds to the scale from 1 to 20.
int8_t on_scale(double value);

} // namespace builder
