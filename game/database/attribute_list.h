// The attributes of a person as a numbered list, for rules that treat many of them alike.
#pragma once

#include "game/database/records.h"

#include <algorithm>

/// A player's list begins with nine positions, three sides and two feet. The relative attributes (see attributes.h) follow, then
/// the others.
constexpr int FIRST_SIDE_ENTRY = 9, FIRST_FOOT_ENTRY = 12, FIRST_RELATIVE_ENTRY = 14, END_OF_RELATIVE_ENTRIES = 32;
constexpr int PLAYER_ENTRIES = 55;
/// A non-player's list has the relative attributes last.
constexpr int FIRST_RELATIVE_NON_PLAYER_ENTRY = 13, NON_PLAYER_ENTRIES = 21;

/// The players who need an attribute. Where the database has no value, the others get a low one. The game's rule: goalkeepers don't
/// need acceleration, although they need pace, and outfield players need reflexes, but no handling.
enum ENTRY_KIND { FOR_ALL = 0, GOALKEEPING_ONLY = 1, OUTFIELD_ONLY = 2 };

struct PLAYER_LIST_ENTRY {
    int8_t PLAYER::*field; ///< null for Determination, the last entry, which is in the STAFF record
    ENTRY_KIND kind = FOR_ALL;
};

inline constexpr PLAYER_LIST_ENTRY PLAYER_LIST[PLAYER_ENTRIES] = {
    {&PLAYER::goalkeeper},
    {&PLAYER::sweeper},
    {&PLAYER::defender},
    {&PLAYER::defensive_midfielder},
    {&PLAYER::midfielder},
    {&PLAYER::attacking_midfielder},
    {&PLAYER::forward},
    {&PLAYER::wing_back},
    {&PLAYER::free_role},
    {&PLAYER::right_side},
    {&PLAYER::left_side},
    {&PLAYER::centre},
    {&PLAYER::left_foot},
    {&PLAYER::right_foot},
    {&PLAYER::anticipation},
    {&PLAYER::crossing, OUTFIELD_ONLY},
    {&PLAYER::decisions},
    {&PLAYER::dribbling, OUTFIELD_ONLY},
    {&PLAYER::finishing, OUTFIELD_ONLY},
    {&PLAYER::handling, GOALKEEPING_ONLY},
    {&PLAYER::heading, OUTFIELD_ONLY},
    {&PLAYER::long_shots, OUTFIELD_ONLY},
    {&PLAYER::marking, OUTFIELD_ONLY},
    {&PLAYER::off_the_ball, OUTFIELD_ONLY},
    {&PLAYER::calm_near_goal},
    {&PLAYER::passing, OUTFIELD_ONLY},
    {&PLAYER::penalties, OUTFIELD_ONLY},
    {&PLAYER::positioning},
    {&PLAYER::reflexes},
    {&PLAYER::tackling, OUTFIELD_ONLY},
    {&PLAYER::throw_ins},
    {&PLAYER::creativity, OUTFIELD_ONLY},
    {&PLAYER::flair, OUTFIELD_ONLY},
    {&PLAYER::corners, OUTFIELD_ONLY},
    {&PLAYER::set_pieces},
    {&PLAYER::technique, OUTFIELD_ONLY},
    {&PLAYER::strength},
    {&PLAYER::stamina},
    {&PLAYER::pace},
    {&PLAYER::jumping},
    {&PLAYER::influence},
    {&PLAYER::volatility},
    {&PLAYER::balance},
    {&PLAYER::bravery},
    {&PLAYER::reliability},
    {&PLAYER::acceleration, OUTFIELD_ONLY},
    {&PLAYER::aggression},
    {&PLAYER::agility},
    {&PLAYER::crowd_tolerance},
    {&PLAYER::injury_proneness},
    {&PLAYER::versatility},
    {&PLAYER::teamwork, OUTFIELD_ONLY},
    {&PLAYER::work_rate, OUTFIELD_ONLY},
    {&PLAYER::recovery},
    {nullptr},
};

inline constexpr int8_t NON_PLAYER::*NON_PLAYER_LIST[NON_PLAYER_ENTRIES] = {
    &NON_PLAYER::attacking,
    &NON_PLAYER::business_acumen,
    &NON_PLAYER::ball_work,
    &NON_PLAYER::directness,
    &NON_PLAYER::discipline,
    &NON_PLAYER::free_roles,
    &NON_PLAYER::interference,
    &NON_PLAYER::marking,
    &NON_PLAYER::offside_trap,
    &NON_PLAYER::patience,
    &NON_PLAYER::pressing,
    &NON_PLAYER::resources,
    &NON_PLAYER::working_with_youngsters,
    &NON_PLAYER::coaching_goalkeepers,
    &NON_PLAYER::coaching_outfield,
    &NON_PLAYER::judging_ability,
    &NON_PLAYER::judging_potential,
    &NON_PLAYER::man_management,
    &NON_PLAYER::motivating,
    &NON_PLAYER::physiotherapy,
    &NON_PLAYER::tactical_knowledge,
};

/// Returns a reference into the person's records. The person must have a PLAYER record.
inline int8_t &player_entry(STAFF &person, int entry)
{
    PLAYER &player = *person.player;
    return PLAYER_LIST[entry].field ? player.*PLAYER_LIST[entry].field : person.determination;
}
inline int8_t &non_player_entry(NON_PLAYER &non_player, int entry) { return non_player.*NON_PLAYER_LIST[entry]; }

inline bool is_valid_attribute(int value) { return value >= 1 && value <= 20; }

/// Returns how a relative attribute is stored. `value` is that of the data files, 1 to 20. On the screens it becomes 7 to 20 (see
/// `to_rating` in attributes.cpp).
inline int8_t to_relative_attribute(int value, int ability) { return int8_t(std::clamp(10 * value - ability, -200, 200) / 2); }
