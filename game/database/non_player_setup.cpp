// Fills in what the data files leave open about managers, coaches and other staff.
#include "engine/random.h"
#include "game/database/attribute_list.h"
#include "game/database/database.h"
#include "game/database/names.h"
#include "game/database/nationality.h"
#include "game/database/person_setup.h"

#include <algorithm>

namespace {

void complete_reputations(const STAFF &person, NON_PLAYER &data)
{
    const auto given = [](int value) { return is_valid_ability(value) ? REPUTATION_SCALE * value : 0; };
    const auto on_scale = [](int value) { return int16_t(std::clamp(value, 1, 10000)); };
    const int home = given(data.home_reputation), world = given(data.world_reputation);

    int current = given(data.current_reputation);
    if (!current) current = home ? home : world;
    if (!current && person.club) current = person.club->reputation;
    else if (!current && person.national_side) current = person.national_side->reputation * 6 / 5; // the game's rule

    // The home reputation differs from the current one only for a person who works abroad.
    const bool works_abroad = person.club && person.club->nation != person.nation;
    data.current_reputation = on_scale(current);
    data.home_reputation = home && works_abroad ? on_scale(home) : on_scale(current);
    data.world_reputation = on_scale(world ? world : data.current_reputation / 2);
}

/// The younger he is, the more he may still learn.
void complete_abilities(const STAFF &person, NON_PLAYER &data)
{
    constexpr int LEARNS_NOTHING_NEW = 55; // years of age
    const CLUB *employer = person.club ? person.club : person.national_side;
    if (!is_valid_ability(data.current_ability))
        data.current_ability = int16_t(employer ? std::clamp(employer->reputation / REPUTATION_SCALE, 1, 200) : random(100) + 1);
    if (is_valid_ability(data.potential_ability)) return;
    const int room = random(1 + 2 * std::max(0, LEARNS_NOTHING_NEW - person.age));
    data.potential_ability = int16_t(std::min(data.current_ability + room, 200));
}

/// People from the British Isles and Norway prefer the long ball.
void complete_directness(const STAFF &person, NON_PLAYER &data)
{
    if (data.directness != 0) return;
    const bool long_ball = is_british_isles_nation(person.nation) || person.nation == key::NORWAY;
    const int base = long_ball ? 13 - random(14) : 5 - random(5);
    data.directness = int8_t(base + random(long_ball ? 8 : 7));
}

/// Returns how different two people are. Each value that `person` lacks makes him a worse model.
int unlikeness(NON_PLAYER &data, const STAFF &person)
{
    if (!person.non_player || !is_valid_ability(person.non_player->current_ability)) return CANT_BE_MODEL;
    NON_PLAYER &other = *person.non_player;
    int score = std::abs(data.current_ability - other.current_ability) * 5 / 2;
    for (int entry = 0; entry < NON_PLAYER_ENTRIES; entry++) {
        const int own = non_player_entry(data, entry), others = non_player_entry(other, entry);
        if (!is_valid_attribute(others)) score += 100;
        else if (is_valid_attribute(own)) score += 16 * std::abs(own - others);
    }
    return score;
}

/// Copies missing attributes from a similar person, with some luck, and adjusts them to the difference in ability.
void complete_attributes(NON_PLAYER &data)
{
    if (std::all_of(std::begin(NON_PLAYER_LIST), std::end(NON_PLAYER_LIST),
                    [&](auto field) { return is_valid_attribute(data.*field); }))
        return;
    const STAFF *similar = draw_model([&](const STAFF &other) { return unlikeness(data, other); });
    const NON_PLAYER *model = similar ? similar->non_player : ref<NON_PLAYER>();
    for (const auto field : NON_PLAYER_LIST) {
        if (is_valid_attribute(data.*field)) continue;
        const bool copied = model && is_valid_attribute(model->*field);
        const int base =
            copied ? model->*field + (data.current_ability - model->current_ability) / 10 : data.current_ability / 10;
        data.*field = put_on_attribute_scale(base + random(model ? 6 : 7) - 3);
    }
}

/// False once in a hundred times, so that a few people have a strength or weakness that does not suit their job.
bool is_no_exception() { return random(100) != 0; }

void keep_at_most(int most, std::initializer_list<int8_t *> attributes)
{
    for (int8_t *attribute : attributes)
        if (*attribute > most && is_no_exception()) *attribute = int8_t(random(most) + 1);
}

/// The game's rule: the new value may be one below `least`.
void keep_at_least(int least, int range, int8_t &attribute)
{
    if (attribute < least && is_no_exception()) attribute = int8_t(random(range) + least - 1);
}

void fit_to_job(JOB job, NON_PLAYER &data)
{
    if (job == JOB_COACH || job == JOB_SCOUT) keep_at_most(1, {&data.business_acumen, &data.physiotherapy});
    if (job == JOB_SCOUT) {
        keep_at_least(5, 5, data.judging_ability);
        keep_at_least(4, 5, data.judging_potential);
        keep_at_most(8, {&data.coaching_outfield, &data.coaching_goalkeepers});
        keep_at_most(5, {&data.ball_work, &data.directness, &data.marking});
    }
    if (job == JOB_PHYSIO) {
        keep_at_most(1, {&data.business_acumen});
        keep_at_least(5, 10, data.physiotherapy);
        keep_at_most(5, {&data.coaching_outfield, &data.coaching_goalkeepers, &data.ball_work, &data.directness,
                         &data.judging_ability, &data.judging_potential, &data.marking});
    }
}

/// Draws a favourite formation for a person who has none, by the numbers of `TACTICS::get_favoured_shape`. One in 26 still has
/// none afterwards (0), and nobody gets number 9, the 3-4-3.
void complete_formation(NON_PLAYER &data)
{
    static constexpr uint8_t BY_DRAW[26] = {0, 1, 1, 2, 2, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 5, 5, 5, 6, 6, 6, 7, 7, 8};
    if (data.favoured_formation == 0 || data.favoured_formation > 9) data.favoured_formation = BY_DRAW[random(26)];
}

JOB job_that_suits(const STAFF &person, const NON_PLAYER &data)
{
    if (person.player) return JOB_PLAYER;
    if (data.tactical_knowledge >= 11 && data.motivating >= 11) return JOB_MANAGER;
    if (data.coaching_outfield > 6 || data.coaching_goalkeepers > 6) return JOB_COACH;
    return data.physiotherapy < 11 ? JOB_SCOUT : JOB_PHYSIO;
}

} // namespace

void complete_non_player(STAFF &person)
{
    NON_PLAYER &data = *person.non_player;
    complete_reputations(person, data);
    complete_abilities(person, data);
    complete_directness(person, data);
    complete_attributes(data);
    fit_to_job(person.club_job, data);
    complete_formation(data);
    if (person.club_job == JOB_UNEMPLOYED && person.national_job == JOB_UNEMPLOYED)
        person.club_job = job_that_suits(person, data);
}
