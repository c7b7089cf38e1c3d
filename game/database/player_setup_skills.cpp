// Fills in the positions, sides, feet and attributes that the data files leave open. `complete_player_skills` at the end has the
// steps. Missing attributes are copied from a similar player (`draw_model`) and changed a little.
#include "engine/random.h"
#include "game/database/attribute_list.h"
#include "game/database/database.h"
#include "game/database/person_setup.h"
#include "game/database/position.h"

#include <algorithm>

namespace {

constexpr int POSITIONS = 8;       ///< the first entries of PLAYER_LIST, without the free role
constexpr int PROFILE_DRAWS = 182; ///< the number of draws that PROFILES divides among the positions

using RATING = int8_t PLAYER::*;
constexpr RATING SW = &PLAYER::sweeper, D = &PLAYER::defender, DM = &PLAYER::defensive_midfielder, M = &PLAYER::midfielder,
                 AM = &PLAYER::attacking_midfielder, F = &PLAYER::forward, WB = &PLAYER::wing_back;

struct POSITION_PROFILE {
    int last_draw; ///< the profile is used for draws up to this number
    RATING natural[2];
    RATING playable[3] = {};
};

// clang-format off
constexpr POSITION_PROFILE PROFILES[] = {
    {0, {SW}},               {6, {D}, {SW}},          {10, {D}, {SW, DM}},     {14, {D}, {SW, WB}},
    {15, {D}, {SW, DM, M}},  {16, {D}, {SW, WB, M}},  {36, {D}},               {48, {D}, {DM}},
    {60, {D}, {WB}},         {72, {D}, {WB, M}},      {84, {D}, {DM, M}},      {85, {D}, {F}},
    {100, {M}, {DM}},        {102, {M}, {DM, AM}},    {105, {M}, {WB, AM}},    {125, {M}},
    {139, {M}, {AM}},        {141, {M}, {F, AM}},     {142, {M}, {F}},         {148, {M, AM}},
    {154, {AM}, {F}},        {160, {F}, {AM}},        {181, {F}},
};
// clang-format on

void raise_to(int8_t &rating, int least) { rating = int8_t(std::max<int>(rating, least)); }

/// The game's rule: his rating as a wing-back stays.
void make_goalkeeper(PLAYER &player)
{
    player.goalkeeper = NATURAL;
    for (RATING position : {SW, D, DM, M, AM, F}) player.*position = 1;
    player.right_side = player.left_side = player.centre = 1;
}

void draw_profile(PLAYER &player)
{
    const int draw = random(PROFILE_DRAWS);
    const POSITION_PROFILE *profile = PROFILES;
    while (draw > profile->last_draw) profile++;
    for (RATING position : profile->playable)
        if (position) player.*position = int8_t(random(6) + PLAYABLE);
    for (RATING position : profile->natural)
        if (position) player.*position = NATURAL;
}

void complete_natural_position(PLAYER &player)
{
    // The game's rule: a rating between these two wipes out his other positions. A natural goalkeeper keeps what the data say.
    if (player.goalkeeper > PLAYABLE && player.goalkeeper < NATURAL) make_goalkeeper(player);
    RATING best = PLAYER_LIST[0].field;
    for (int entry = 1; entry < POSITIONS; entry++)
        if (player.*PLAYER_LIST[entry].field > player.*best) best = PLAYER_LIST[entry].field;

    if (player.*best > 5) player.*best = NATURAL; // otherwise the data files say nothing about his position
    else if (random(20) == 0) make_goalkeeper(player);
    else draw_profile(player);
}

void complete_sides(PLAYER &player)
{
    if (player.sweeper >= PLAYABLE) player.centre = NATURAL;
    else if (player.wing_back >= PLAYABLE && player.right_side < PLAYABLE && player.left_side < PLAYABLE) {
        int8_t &side = random(10) < 7 ? player.right_side : player.left_side;
        side = NATURAL;
    }

    // The higher a rating is already, the likelier that side becomes his natural one.
    while (std::max({player.right_side, player.left_side, player.centre}) < NATURAL) {
        if (random(11) < 4 || random(player.centre) > 5) player.centre = NATURAL;
        if (random(11) > 8 || random(player.left_side) > 5) player.left_side = NATURAL;
        if (random(11) < 4 || random(player.right_side) > 5) player.right_side = NATURAL;
    }
}

/// A player also knows something of the neighbouring positions. Wide players know more.
void add_neighbouring_positions(PLAYER &player)
{
    const bool wide = player.centre < PLAYABLE;
    if (wide && player.attacking_midfielder >= PLAYABLE && player.midfielder < PLAYABLE)
        player.midfielder = player.attacking_midfielder;
    raise_to(player.midfielder, player.attacking_midfielder / 2);
    raise_to(player.defender, player.sweeper / 2);
    if (wide && player.forward >= PLAYABLE) {
        raise_to(player.midfielder, random(11) + 10);
        raise_to(player.attacking_midfielder, random(7) + 14);
    }
}

void complete_feet(PLAYER &player)
{
    int8_t &left = player.left_foot, &right = player.right_foot;
    if (left != NATURAL && right != NATURAL) {
        const bool left_given = is_valid_attribute(left), right_given = is_valid_attribute(right);
        // If only one foot has a value and it is below 20, it is the weaker foot.
        bool left_footed = right_given;
        if (left_given && right_given) left_footed = left >= right;
        if (!left_given && !right_given) left_footed = player.left_side > player.right_side;
        int8_t &stronger_foot = left_footed ? left : right;
        stronger_foot = NATURAL;
    }
    for (int8_t *foot : {&left, &right})
        if (!is_valid_attribute(*foot)) *foot = int8_t(random(random(20)) + 1);
}

/// Says how much a difference in this entry counts. Whether somebody is a goalkeeper counts most. Positions and sides count more
/// than feet and attributes.
int weight_of_entry(int entry)
{
    if (entry == 0) return 1000;
    return entry < FIRST_FOOT_ENTRY ? 25 : 16;
}

/// Returns how different two players are. Two goalkeepers always count as equal, so a goalkeeper copies the first other one who is
/// drawn.
int unlikeness(STAFF &person, STAFF &other)
{
    if (!other.player || !is_valid_ability(other.player->current_ability)) return CANT_BE_MODEL;
    if (person.player->goalkeeper == NATURAL && other.player->goalkeeper == NATURAL) return 0;
    int score = std::abs(person.player->current_ability - other.player->current_ability) * 5 / 2;
    for (int entry = 0; entry < PLAYER_ENTRIES; entry++) {
        const int own = player_entry(person, entry), others = player_entry(other, entry);
        if (!is_valid_attribute(others)) score += 100;
        else if (is_valid_attribute(own)) score += weight_of_entry(entry) * std::abs(own - others);
    }
    return score;
}

bool is_of_other_trade(const PLAYER &player, int entry)
{
    return PLAYER_LIST[entry].kind == (player.goalkeeper >= PLAYABLE ? OUTFIELD_ONLY : GOALKEEPING_ONLY);
}

int draw_like_model(STAFF &person, STAFF &model, int entry)
{
    const int ability = person.player->current_ability;
    int value = player_entry(model, entry);
    if (!is_valid_attribute(value)) return put_on_attribute_scale(random(11) + ability / 10 - 5);
    if (entry < END_OF_RELATIVE_ENTRIES) value += (ability - model.player->current_ability) / 10;
    else if (value <= 5) value += random(5);
    else if (value >= 15) value -= random(4);
    return put_on_attribute_scale(value + random(6) - 3);
}

/// Young players have yet to develop some attributes. Few professionals are lazy or regain their condition slowly.
int make_plausible(const STAFF &person, RATING field, int value)
{
    const bool comes_with_age = field == &PLAYER::strength || field == &PLAYER::stamina || field == &PLAYER::influence;
    if (comes_with_age && value > 15 && person.age < 22) return value - random(5);
    if ((field == &PLAYER::work_rate || field == &PLAYER::recovery) && value < 12) return value + random(13 - value);
    return value;
}

void complete_attributes(STAFF &person)
{
    bool complete = true;
    for (int entry = FIRST_FOOT_ENTRY; entry < PLAYER_ENTRIES; entry++)
        complete &= is_valid_attribute(player_entry(person, entry));
    if (complete) return;

    STAFF *model = draw_model([&](STAFF &other) { return unlikeness(person, other); });
    for (int entry = FIRST_FOOT_ENTRY; entry < PLAYER_ENTRIES; entry++) {
        int8_t &value = player_entry(person, entry);
        // An attribute that his kind of player does not need is low. If there is a model, even a given one is lowered.
        const bool other_trade = is_of_other_trade(*person.player, entry);
        if (is_valid_attribute(value)) {
            if (model && other_trade) value = int8_t(std::max(value - 10, 1));
        } else if (other_trade) value = int8_t(random(model ? 10 : 5) + 1);
        else if (model) value = int8_t(make_plausible(person, PLAYER_LIST[entry].field, draw_like_model(person, *model, entry)));
        else value = put_on_attribute_scale(random(7) + person.player->current_ability / 10 - 3);
    }
}

} // namespace

int8_t put_on_attribute_scale(int value) { return int8_t(value < 1 ? random(8) + 1 : std::min(value, 20)); }

void complete_player_skills(STAFF &person)
{
    PLAYER &player = *person.player;
    for (int entry = 0; entry < FIRST_FOOT_ENTRY; entry++)
        if (!is_valid_attribute(player_entry(person, entry))) player_entry(person, entry) = 0;
    complete_natural_position(player);
    if (player.goalkeeper != NATURAL) complete_sides(player);
    add_neighbouring_positions(player);
    complete_feet(player);
    complete_attributes(person);
    if (player.goalkeeper == NATURAL && player.jumping < 8) player.jumping = int8_t(random(6) + 5);
}
