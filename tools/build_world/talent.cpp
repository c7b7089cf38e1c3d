#include "tools/build_world/talent.h"

#include "engine/steps.h"

#include <cmath>

namespace builder {

namespace {

using enum ROLE;

constexpr int NATURAL = 20;
constexpr int YOUNGEST = 16;
constexpr int FIRST_SENIOR_AGE = 23;

/// The relative number of players of each age from 16 to 36. No generation is larger than the others, or its stars would rule the
/// world for ten years. Newcomers appear until they are 20, and from 32 on players retire.
constexpr int AGE_WEIGHTS[] = {10, 28, 46, 54, 60, 62, 62, 62, 62, 62, 62, 62, 62, 62, 62, 62, 60, 50, 36, 22, 8};

/// The share of his potential that a player has at this age: first still growing, later declining.
double maturity(int age)
{
    constexpr double GROWING[] = {.50, .55, .63, .72, .80, .87, .92, .95, .97, .98};
    if (age < 26) return GROWING[age - YOUNGEST];
    if (age <= 30) return 1;
    return age == 31 ? .98 : 1 - 0.035 * (age - 30); // at 31 the decline has only just begun
}

/// How much the ability of players of one age and potential varies, as a share of it. From 26 to 30 all have reached their potential,
/// like most players of that age in a running game. Otherwise the number of great players would rise even more in its first years.
double variation(int age) { return by_steps(age, {{30, 0.02}, {25, 0.0}, {21, 0.02}}, 0.12); }

TALENT talent_at(int age, double gift, DICE &dice)
{
    const int potential = std::clamp(int(std::lround(gift)), 15, 195);
    const double ability = potential * maturity(age) * (1 + dice.noise(variation(age)));
    return {age, std::clamp(int(std::lround(ability)), 5, potential), potential};
}

/// A player's reputation at home follows his ability. Abroad most players have less than two thirds of it, but about thirty stars
/// are as famous there as at home. Clubs pay more than 15 million pounds only for them: without them the highest fee of 2000 is
/// 12 million. In the data files a player's reputations are 1 to 200; the game multiplies them by 50.
void set_reputations(PLAYER &player, const TALENT &talent, DICE &dice)
{
    constexpr double STAR = 150, KNOWN_AT_HOME_ONLY = 130, KNOWN_EVERYWHERE = 170;
    const double glamour = std::max(talent.ability - STAR, 0.0) / 2;
    const double fame = std::clamp(0.95 * talent.ability + glamour + dice.noise(5), 1.0, 195.0);
    const double share_abroad = 0.65 + 0.35 * (fame - KNOWN_AT_HOME_ONLY) / (KNOWN_EVERYWHERE - KNOWN_AT_HOME_ONLY);
    player.current_reputation = player.home_reputation = int(fame);
    player.world_reputation = std::max(1, int(fame * std::clamp(share_abroad, 0.63, 1.0)));
}

/// With the probability `share` a position that he plays well, otherwise one that he could play in an emergency.
int8_t maybe(double share, DICE &dice) { return dice.chance(share) ? dice.between(15, 19) : dice.between(5, 13); }

void set_positions(PLAYER &player, ROLE role, DICE &dice)
{
    player.goalkeeper = player.sweeper = player.defender = player.defensive_midfielder = player.midfielder = 1;
    player.attacking_midfielder = player.forward = player.wing_back = player.free_role = 1;
    switch (role) {
    case KEEPER: player.goalkeeper = NATURAL; break;
    case RIGHT_BACK:
    case LEFT_BACK:
        player.defender = NATURAL;
        player.wing_back = maybe(0.7, dice);
        player.defensive_midfielder = maybe(0.2, dice);
        player.midfielder = maybe(0.25, dice);
        break;
    case CENTRE_BACK:
        player.defender = NATURAL;
        player.sweeper = maybe(0.25, dice);
        player.defensive_midfielder = maybe(0.15, dice);
        break;
    case ANCHOR:
        player.defensive_midfielder = NATURAL;
        player.midfielder = maybe(1, dice);
        player.defender = maybe(0.25, dice);
        break;
    case CENTRE_MID:
        player.midfielder = NATURAL;
        player.defensive_midfielder = maybe(0.2, dice);
        player.attacking_midfielder = maybe(0.25, dice);
        player.free_role = maybe(0.15, dice);
        break;
    case RIGHT_MID:
    case LEFT_MID:
        player.midfielder = NATURAL;
        player.attacking_midfielder = maybe(0.55, dice);
        player.wing_back = maybe(0.3, dice);
        break;
    case PLAYMAKER:
    case WINGER:
        player.attacking_midfielder = NATURAL;
        player.midfielder = maybe(0.8, dice);
        player.forward = maybe(0.3, dice);
        player.free_role = maybe(role == PLAYMAKER ? 0.7 : 0.3, dice);
        break;
    case STRIKER:
        player.forward = NATURAL;
        player.attacking_midfielder = maybe(0.2, dice);
        player.free_role = maybe(0.15, dice);
        break;
    }
}

void set_sides_and_feet(PLAYER &player, ROLE role, DICE &dice)
{
    const bool left = role == LEFT_BACK || role == LEFT_MID || (role == WINGER && dice.chance(0.5));
    const bool right = role == RIGHT_BACK || role == RIGHT_MID || (role == WINGER && !left);
    double left_footers = right ? 0.03 : 0.16;
    if (left) left_footers = 0.85;
    const bool left_footed = dice.chance(left_footers);
    const int8_t weaker_foot = on_scale(9 + dice.noise(4));
    player.left_foot = left_footed ? NATURAL : weaker_foot;
    player.right_foot = left_footed ? weaker_foot : NATURAL;

    player.left_side = player.right_side = player.centre = 1;
    if (role == KEEPER) return;
    const double goes_left = left_footed ? 0.45 : 0.1, goes_right = left_footed ? 0.08 : 0.25;
    player.left_side = left ? NATURAL : maybe(goes_left, dice);
    player.right_side = right ? NATURAL : maybe(goes_right, dice);
    player.centre = left || right ? maybe(0.3, dice) : NATURAL;
}

using ATTRIBUTE = int8_t PLAYER::*;

/// The attributes that the game stores relative to a player's ability.
constexpr ATTRIBUTE SKILLS[] = {&PLAYER::anticipation, &PLAYER::crossing,     &PLAYER::decisions,      &PLAYER::dribbling,
                                &PLAYER::finishing,    &PLAYER::handling,     &PLAYER::heading,        &PLAYER::long_shots,
                                &PLAYER::marking,      &PLAYER::off_the_ball, &PLAYER::calm_near_goal, &PLAYER::passing,
                                &PLAYER::penalties,    &PLAYER::positioning,  &PLAYER::reflexes,       &PLAYER::tackling,
                                &PLAYER::throw_ins,    &PLAYER::creativity};

/// Attributes that are slightly better in good players.
constexpr ATTRIBUTE GIFTS[] = {&PLAYER::flair,       &PLAYER::corners,         &PLAYER::set_pieces,
                               &PLAYER::influence,   &PLAYER::balance,         &PLAYER::bravery,
                               &PLAYER::reliability, &PLAYER::crowd_tolerance, &PLAYER::versatility};

/// Attributes that are much better in good players. The game gives a player the more skill in everything, the less of his ability
/// these and his body explain (game/database/abilities.cpp).
constexpr ATTRIBUTE SCHOOLING[] = {&PLAYER::technique, &PLAYER::teamwork};

/// Attributes that do not depend on ability, because they don't in the newcomers of later years (game/generations/newcomers.cpp).
/// Otherwise talents would become weaker from year to year.
constexpr ATTRIBUTE BODY[] = {&PLAYER::strength, &PLAYER::stamina,      &PLAYER::pace,      &PLAYER::jumping,
                              &PLAYER::agility,  &PLAYER::acceleration, &PLAYER::work_rate, &PLAYER::recovery};

/// Attributes that do not depend on ability.
constexpr ATTRIBUTE TRAITS[] = {&PLAYER::aggression, &PLAYER::volatility, &PLAYER::injury_proneness};

/// The players in `roles` are better or worse by `by` in these attributes than their ability suggests. What they don't need is far
/// below the rest, at most three skills for each role: the game would raise more of them towards the others.
struct LEANING {
    std::vector<ROLE> roles;
    int by;
    std::vector<ATTRIBUTE> attributes;
};
const LEANING LEANINGS[] = {
    {{KEEPER}, +3, {&PLAYER::handling, &PLAYER::reflexes}},
    {{KEEPER}, +2, {&PLAYER::agility}},
    {{KEEPER}, -7, {&PLAYER::heading, &PLAYER::long_shots, &PLAYER::tackling}},
    {{KEEPER}, -5, {&PLAYER::corners, &PLAYER::set_pieces, &PLAYER::flair, &PLAYER::technique, &PLAYER::versatility}},
    {{RIGHT_BACK, LEFT_BACK, CENTRE_BACK}, +4, {&PLAYER::tackling, &PLAYER::marking}},
    {{RIGHT_BACK, LEFT_BACK, CENTRE_BACK}, +3, {&PLAYER::heading}},
    {{RIGHT_BACK, LEFT_BACK, CENTRE_BACK}, -7, {&PLAYER::finishing}},
    {{RIGHT_BACK, LEFT_BACK, CENTRE_BACK}, -3, {&PLAYER::creativity, &PLAYER::long_shots}},
    {{RIGHT_BACK, LEFT_BACK}, -3, {&PLAYER::dribbling, &PLAYER::off_the_ball}},
    {{RIGHT_BACK, LEFT_BACK}, +1, {&PLAYER::crossing, &PLAYER::throw_ins, &PLAYER::pace, &PLAYER::stamina}},
    {{RIGHT_BACK, LEFT_BACK}, -2, {&PLAYER::heading}},
    {{RIGHT_BACK, LEFT_BACK}, -1, {&PLAYER::positioning}},
    {{CENTRE_BACK}, +1, {&PLAYER::positioning}},
    {{CENTRE_BACK}, +3, {&PLAYER::jumping}},
    {{CENTRE_BACK}, +2, {&PLAYER::strength, &PLAYER::bravery}},
    {{CENTRE_BACK}, -7, {&PLAYER::dribbling, &PLAYER::off_the_ball}},
    {{CENTRE_BACK}, -2, {&PLAYER::crossing, &PLAYER::flair, &PLAYER::corners, &PLAYER::technique}},
    {{RIGHT_BACK, LEFT_BACK, CENTRE_BACK, ANCHOR}, +2, {&PLAYER::aggression}},
    {{ANCHOR}, +2, {&PLAYER::tackling, &PLAYER::marking, &PLAYER::passing, &PLAYER::work_rate}},
    {{ANCHOR}, -3, {&PLAYER::finishing, &PLAYER::off_the_ball}},
    {{CENTRE_MID}, +2, {&PLAYER::passing, &PLAYER::creativity, &PLAYER::decisions}},
    {{CENTRE_MID}, -2, {&PLAYER::positioning}},
    {{CENTRE_MID, PLAYMAKER}, +3, {&PLAYER::long_shots}},
    {{CENTRE_MID, PLAYMAKER}, +2, {&PLAYER::flair}},
    {{CENTRE_MID}, +1, {&PLAYER::dribbling}},
    {{RIGHT_MID, LEFT_MID}, +2, {&PLAYER::crossing, &PLAYER::dribbling}},
    {{RIGHT_MID, LEFT_MID}, +1, {&PLAYER::passing, &PLAYER::creativity}},
    {{CENTRE_MID, RIGHT_MID, LEFT_MID}, -1, {&PLAYER::finishing}},
    {{CENTRE_MID, RIGHT_MID, LEFT_MID, PLAYMAKER, WINGER}, -6, {&PLAYER::heading}},
    {{PLAYMAKER, WINGER}, +3, {&PLAYER::dribbling, &PLAYER::creativity, &PLAYER::off_the_ball}},
    {{PLAYMAKER, WINGER}, -7, {&PLAYER::tackling, &PLAYER::marking}},
    {{PLAYMAKER}, +4, {&PLAYER::passing}},
    {{PLAYMAKER}, +2, {&PLAYER::creativity, &PLAYER::flair, &PLAYER::technique, &PLAYER::set_pieces}},
    {{WINGER}, +3, {&PLAYER::crossing}},
    {{RIGHT_MID, LEFT_MID, WINGER}, +3, {&PLAYER::flair}},
    {{RIGHT_MID, LEFT_MID, WINGER}, +2, {&PLAYER::dribbling}},
    {{RIGHT_MID, LEFT_MID, WINGER}, +1, {&PLAYER::off_the_ball, &PLAYER::pace, &PLAYER::acceleration, &PLAYER::corners}},
    {{ANCHOR, CENTRE_MID, RIGHT_MID, LEFT_MID, WINGER, PLAYMAKER}, -4, {&PLAYER::jumping}},
    {{RIGHT_MID, LEFT_MID, WINGER, PLAYMAKER}, -2, {&PLAYER::strength}},
    {{RIGHT_MID, LEFT_MID, WINGER, PLAYMAKER, STRIKER}, -3, {&PLAYER::positioning}},
    {{STRIKER}, +5, {&PLAYER::finishing, &PLAYER::off_the_ball}},
    {{STRIKER}, +4, {&PLAYER::dribbling}},
    {{STRIKER}, +3, {&PLAYER::flair}},
    {{STRIKER}, +1, {&PLAYER::heading}},
    {{STRIKER}, -2, {&PLAYER::jumping}},
    {{STRIKER}, -8, {&PLAYER::tackling, &PLAYER::marking}},
};

int leaning(ROLE role, ATTRIBUTE attribute)
{
    int sum = 0;
    for (const LEANING &rule : LEANINGS)
        if (std::ranges::count(rule.roles, role) && std::ranges::count(rule.attributes, attribute)) sum += rule.by;
    return sum;
}

/// Skills depend on a player's current ability. Gifts depend on his potential: a young player must already have those of the
/// adult he will become, or the next generation would differ from today's. Body and traits depend on neither.
void set_attributes(PLAYER &player, ROLE role, const TALENT &talent, DICE &dice)
{
    for (ATTRIBUTE skill : SKILLS) {
        // In this skill poor players are closer to good ones. Without that their defences would be wide open. One point more for
        // all defenders takes a quarter of a goal from a match on the grid.
        const double levelling =
            skill == &PLAYER::positioning && role != KEEPER ? std::min((145 - talent.potential) / 20.0, 2.0) : 0;
        player.*skill = on_scale(talent.ability / 10.0 - 2 + leaning(role, skill) + levelling + dice.noise(2));
    }
    for (ATTRIBUTE gift : GIFTS) player.*gift = on_scale(7.8 + talent.potential / 32.0 + leaning(role, gift) + dice.noise(2.5));
    for (ATTRIBUTE gift : SCHOOLING) player.*gift = on_scale(4.5 + talent.potential / 15.0 + leaning(role, gift) + dice.noise(2));
    for (ATTRIBUTE part : BODY) player.*part = on_scale(11.2 + leaning(role, part) + dice.noise(2.5));
    for (ATTRIBUTE trait : TRAITS) player.*trait = on_scale(10 + leaning(role, trait) + dice.noise(3));
    player.injury_proneness = on_scale(player.injury_proneness - 3); // clubs rarely buy players who are often injured

    // Young players are quick, and older ones have influence. Fast players also accelerate fast.
    const double years = talent.age - 26;
    player.pace = on_scale(player.pace - years / 5);
    player.acceleration = on_scale((player.acceleration + 2 * player.pace) / 3.0 + dice.noise(1));
    player.influence = on_scale(player.influence + years / 4);
}

/// The player's deviation from his club's level. Players who are far too good for their club have mostly left it.
double draw_luck(double spread, double far, DICE &dice)
{
    const double luck = dice.noise(spread);
    return luck > far ? far + (luck - far) / 2 : luck;
}

} // namespace

ROLE role_of_place(int place)
{
    constexpr ROLE ROLES[] = {KEEPER,  RIGHT_BACK, LEFT_BACK,   CENTRE_BACK, CENTRE_BACK, ANCHOR, CENTRE_MID, RIGHT_MID, LEFT_MID,
                              STRIKER, STRIKER,    CENTRE_BACK, ANCHOR,      PLAYMAKER,   KEEPER, CENTRE_MID, LEFT_BACK, WINGER,
                              STRIKER, RIGHT_BACK, STRIKER,     CENTRE_MID,  KEEPER,      ANCHOR, STRIKER};
    constexpr ROLE FURTHER_ROLES[] = {CENTRE_BACK, RIGHT_MID, STRIKER, LEFT_MID,   CENTRE_BACK, PLAYMAKER, KEEPER,
                                      LEFT_BACK,   ANCHOR,    STRIKER, RIGHT_BACK, WINGER,      CENTRE_MID};
    const int count = int(std::size(ROLES));
    return place < count ? ROLES[place] : FURTHER_ROLES[(place - count) % std::size(FURTHER_ROLES)];
}

double prominence(ROLE role)
{
    switch (role) {
    case RIGHT_BACK:
    case LEFT_BACK: return 0;
    case STRIKER:
    case CENTRE_MID: return 2;
    default: return 1;
    }
}

double level_of_reputation(int reputation)
{
    struct POINT {
        int reputation;
        double level;
    };
    constexpr POINT CURVE[] = {{0, 28}, {1500, 50}, {3000, 72}, {4000, 88}, {5500, 108}, {7500, 135}, {10000, 156}};
    const POINT *high = CURVE + 1;
    while (high->reputation < std::min(reputation, 10000)) high++;
    const POINT *low = high - 1;
    return low->level + (high->level - low->level) * (reputation - low->reputation) / (high->reputation - low->reputation);
}

/// `level` is the ability of the club's average player. Adults have 96 percent of their potential on average, so the potential is
/// drawn a little above the level.
TALENT draw_senior(double level, DICE &dice)
{
    const int age = FIRST_SENIOR_AGE + dice.weighted(std::span(AGE_WEIGHTS).subspan(FIRST_SENIOR_AGE - YOUNGEST));
    return talent_at(age, level + 6 + draw_luck(15.5, 16, dice), dice);
}

/// Young players differ more than adults, because clubs have not selected them yet. For the same reason those of a small club are
/// not as far behind those of a great one. Some will outgrow their club.
TALENT draw_youngster(double level, DICE &dice)
{
    const int age = YOUNGEST + dice.weighted(std::span(AGE_WEIGHTS).first(FIRST_SENIOR_AGE - YOUNGEST));
    return talent_at(age, 0.85 * level + 21 + draw_luck(19, 28, dice), dice);
}

void shape_player(PLAYER &player, ROLE role, const TALENT &talent, DICE &dice)
{
    player.current_ability = talent.ability;
    player.potential_ability = talent.potential;
    player.morale = 10;
    set_reputations(player, talent, dice);
    set_positions(player, role, dice);
    set_sides_and_feet(player, role, dice);
    set_attributes(player, role, talent, dice);
}

int8_t on_scale(double value) { return int8_t(std::clamp(std::lround(value), 1L, 20L)); }

} // namespace builder
