// The rules in which the five categories of training differ.
#pragma once

#include "game/database/attributes.h"
#include "game/training/training_schedule.h"

struct TRAINING_CATEGORY_RULES {
    const char *name;
    double load;                              ///< the strain for each unit of intensity
    int (*coaching)(const NON_PLAYER &coach); ///< how well a coach teaches it, before the result is limited to 1 to 20
    /// The attributes that a step of progress changes: the plain ones by 1, the relative ones by 6. For each plain one,
    /// training_manager.h has a place in `PLAYER_TRAINING::cut`, in the same order. Saved games contain these places, so another
    /// plain attribute changes their layout.
    std::array<int8_t PLAYER::*, 7> plain;
    std::array<int8_t PLAYER::*, 6> relative;
};

inline int teaching(const NON_PLAYER &coach) { return ability_to_rating(&coach, coach.coaching_outfield); }

// clang-format off
inline constexpr TRAINING_CATEGORY_RULES TRAINING_RULES[TRAINING_CATEGORIES] = {
    {"Fitness<%s - COMMENT - fitness training>", 1.3,
     [](const NON_PLAYER &coach) { return (teaching(coach) - coach.ball_work + 21) / 2; },
     {&PLAYER::acceleration, &PLAYER::agility, &PLAYER::jumping, &PLAYER::recovery, &PLAYER::pace, &PLAYER::stamina,
      &PLAYER::strength},
     {&PLAYER::reflexes}},
    {"Tactics<%s - COMMENT - tactics training>", 0.5,
     [](const NON_PLAYER &coach) {
         return (ability_to_rating(&coach, coach.tactical_knowledge) + teaching(coach) + coach.ball_work) / 3;
     },
     {&PLAYER::teamwork},
     {&PLAYER::decisions, &PLAYER::marking, &PLAYER::off_the_ball, &PLAYER::positioning}},
    {"Shooting<%s - COMMENT - shooting training>", 0.5,
     [](const NON_PLAYER &coach) { return (teaching(coach) + coach.ball_work + coach.attacking) / 3; },
     {},
     {&PLAYER::finishing, &PLAYER::long_shots, &PLAYER::penalties}},
    {"Skills<%s - COMMENT - skills training>", 0.5,
     [](const NON_PLAYER &coach) { return (teaching(coach) + coach.ball_work) / 2; },
     {&PLAYER::corners, &PLAYER::set_pieces, &PLAYER::technique},
     {&PLAYER::crossing, &PLAYER::dribbling, &PLAYER::heading, &PLAYER::passing, &PLAYER::tackling, &PLAYER::throw_ins}},
    {"Goalkeeping<%s - COMMENT - goalkeeping training>", 0.5,
     [](const NON_PLAYER &coach) { return ability_to_rating(&coach, coach.coaching_goalkeepers); },
     {},
     {&PLAYER::handling, &PLAYER::calm_near_goal}},
};
// clang-format on
