// Players learn a position or a side, and forget it when no schedule teaches it any more.
#include "engine/random.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/people/happenings.h"
#include "game/training/training_manager.h"

namespace {

struct PLACE {
    uint16_t bit;
    int8_t PLAYER::*rating;
};
constexpr PLACE ROLES[] = {
    {ROLE_GOALKEEPER, &PLAYER::goalkeeper}, {ROLE_SWEEPER, &PLAYER::sweeper},
    {ROLE_DEFENDER, &PLAYER::defender},     {ROLE_DEFENSIVE_MIDFIELDER, &PLAYER::defensive_midfielder},
    {ROLE_MIDFIELDER, &PLAYER::midfielder}, {ROLE_ATTACKING_MIDFIELDER, &PLAYER::attacking_midfielder},
    {ROLE_FORWARD, &PLAYER::forward},
};
constexpr PLACE SIDES[] = {{LANE_LEFT, &PLAYER::left_side}, {LANE_CENTRE, &PLAYER::centre}, {LANE_RIGHT, &PLAYER::right_side}};

bool plays(const PLAYER &player, uint16_t bit)
{
    const auto is_his = [&](const PLACE &place) { return place.bit == bit && player.*place.rating >= PLAYABLE; };
    return std::ranges::any_of(ROLES, is_his) || std::ranges::any_of(SIDES, is_his);
}

/// How near a position is to those that the player knows. The first row that fits counts.
struct NEARNESS {
    uint16_t taught, played;
    int points;
};
// clang-format off
constexpr NEARNESS NEARNESSES[] = {
    {ROLE_FORWARD, ANY_ROLE, 20},
    {ROLE_ATTACKING_MIDFIELDER, ROLE_MIDFIELDER | ROLE_FORWARD, 100},
    {ROLE_ATTACKING_MIDFIELDER, ANY_ROLE, 30},
    {ROLE_MIDFIELDER, ROLE_FORWARD, 80},
    {ROLE_MIDFIELDER, MIDFIELD_ROLES, 130},
    {ROLE_MIDFIELDER, ANY_ROLE, 40},
    {ROLE_DEFENSIVE_MIDFIELDER, ROLE_FORWARD, 50},
    {ROLE_DEFENSIVE_MIDFIELDER, ROLE_ATTACKING_MIDFIELDER, 70},
    {ROLE_DEFENSIVE_MIDFIELDER, ROLE_DEFENSIVE_MIDFIELDER | ROLE_MIDFIELDER, 130},
    {ROLE_DEFENSIVE_MIDFIELDER, ANY_ROLE, 50},
    {ROLE_DEFENDER, ROLE_FORWARD | ROLE_ATTACKING_MIDFIELDER, 40},
    {ROLE_DEFENDER, ROLE_MIDFIELDER, 60},
    {ROLE_DEFENDER, ROLE_DEFENSIVE_MIDFIELDER, 100},
    {ROLE_DEFENDER, ANY_ROLE, 120},
    {ROLE_SWEEPER, ROLE_FORWARD, 30},
    {ROLE_SWEEPER, ROLE_ATTACKING_MIDFIELDER, 50},
    {ROLE_SWEEPER, ROLE_MIDFIELDER, 60},
    {ROLE_SWEEPER, ROLE_DEFENSIVE_MIDFIELDER, 120},
    {ROLE_SWEEPER, ANY_ROLE, 130},
    {ANY_LANE, ANY_ROLE, 60},
};

/// The `slowness` with which a player learns or forgets a position, if his talent is above `above` points.
/// With a slowness of 5 he masters a position in seven weeks, with 80 in about two years.
struct PACE {
    int above, learning, forgetting;
};
constexpr PACE PACES[] = {
    {150, 5, -80}, {120, 7, -40}, {90, 10, -30}, {60, 20, -20}, {40, 30, -10}, {20, 40, -7}, {INT_MIN, 80, -5},
};
// clang-format on

int get_nearness(const PLAYER &player, uint16_t bit)
{
    const uint16_t played = get_player_position_flags(&player) & ANY_ROLE;
    if (bit == ROLE_GOALKEEPER || played == ROLE_GOALKEEPER) return 0;
    for (const NEARNESS &row : NEARNESSES)
        if (row.taught & bit && row.played & played) return row.points;
    return 0;
}

int get_age_bonus(int age)
{
    // The game's rule: only players who are 22 lose 20 points. Older ones lose 60 at once.
    constexpr struct {
        int up_to, points;
    } BONUSES[] = {{16, 50}, {18, 40}, {21, 30}, {22, -20}};
    for (const auto &bonus : BONUSES)
        if (age <= bonus.up_to) return bonus.points;
    return -60;
}

/// The player's talent for a position or side, 1 to 20.
int get_position_aptitude(const STAFF &person, uint16_t bit)
{
    const PLAYER &player = *person.player;
    const auto sum_of = [&player](std::initializer_list<int8_t PLAYER::*> relative_attributes) {
        int sum = 0;
        for (const auto attribute : relative_attributes) sum += rating_from_player_ability(&player, player.*attribute);
        return sum;
    };
    switch (bit) {
    case ROLE_GOALKEEPER:
        return (sum_of({&PLAYER::positioning, &PLAYER::handling, &PLAYER::calm_near_goal}) + person.adaptability) / 4;
    case ROLE_SWEEPER:
    case ROLE_DEFENDER: return (sum_of({&PLAYER::tackling, &PLAYER::positioning, &PLAYER::marking}) + person.adaptability) / 4;
    case ROLE_DEFENSIVE_MIDFIELDER:
    case ROLE_MIDFIELDER:
    case ROLE_ATTACKING_MIDFIELDER:
        return (sum_of({&PLAYER::passing, &PLAYER::marking}) + person.adaptability + player.technique + player.teamwork) / 5;
    case ROLE_FORWARD:
        return (sum_of({&PLAYER::off_the_ball, &PLAYER::finishing}) + person.adaptability + player.technique + player.pace) / 5;
    case LANE_LEFT: return (person.adaptability + player.left_foot) / 2;
    case LANE_RIGHT: return (person.adaptability + player.right_foot) / 2;
    default: return person.adaptability;
    }
}

void set_position_rate(POSITION_TRAINING &record, const STAFF &person, bool learning)
{
    const int talent =
        get_nearness(*person.player, record.bit) + get_age_bonus(person.age) + 2 * get_position_aptitude(person, record.bit) - 20;
    const auto pace = std::ranges::find_if(PACES, [talent](const PACE &row) { return talent > row.above; });
    record.slowness = int8_t(learning ? pace->learning : pace->forgetting);
}

/// A player who learns a position more slowly than this, or has less talent for it, may lose patience.
constexpr int HARD_TO_LEARN = 50, LITTLE_TALENT = 12;

bool is_still_learning(const POSITION_TRAINING &record)
{
    return record.slowness > 0 && record.progress < POSITION_TRAINING::MASTERED;
}

/// Draws whether a player with little talent or will loses patience.
bool tires_of_it(const STAFF &person, const POSITION_TRAINING &record)
{
    if (!is_still_learning(record)) return false;
    const int aptitude = get_position_aptitude(person, record.bit);
    const bool struggles = (record.slowness > HARD_TO_LEARN && random(100 - record.slowness) < 10) ||
                           (aptitude < LITTLE_TALENT && random(aptitude) < 2);
    return struggles && person.professionalism < 15 && random(person.professionalism) < 10 &&
           injury->get_injury_status(&person) == INJURY::FIT;
}

void complain_about_training(STAFF &person)
{
    STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(&person, person.club);
    if (!contract || contract->unhappiness_reasons & UNHAPPY_WITH_RETRAINING) return;
    contract->add_unhappiness_reason(UNHAPPY_WITH_RETRAINING);
    contract->change_happiness(-5);
    create_unhappy_with_training_news(&person);
}

/// Sets the ratings of the positions that are being trained. A position counts only when it is mastered, but the player always
/// keeps one role and one side.
void enforce_ratings(PLAYER &player, const std::vector<POSITION_TRAINING> &records, std::span<const PLACE> places)
{
    auto at_home = std::ranges::count_if(places, [&](const PLACE &place) { return player.*place.rating >= PLAYABLE; });
    for (const POSITION_TRAINING &record : records)
        for (const PLACE &place : places) {
            if (place.bit != record.bit) continue;
            if (record.progress >= POSITION_TRAINING::MASTERED) player.*place.rating = NATURAL;
            else if (at_home > 1) {
                at_home -= player.*place.rating >= PLAYABLE;
                player.*place.rating = 1;
            }
        }
}

} // namespace

/// Call it when the schedule has changed: the player begins to learn what the new one teaches, and to forget what the old one
/// taught.
void TRAINING_MANAGER::update_position_training(const STAFF &person)
{
    const TRAINING_SCHEDULE &schedule = schedule_of(players[person.id]);
    std::vector<POSITION_TRAINING> records = get_position_records(&person);
    for (const auto &[group, taught] : {std::pair{ANY_ROLE, schedule.new_position()}, {ANY_LANE, schedule.new_side()}}) {
        bool found = false;
        for (POSITION_TRAINING &record : records) {
            if (!(record.bit & group)) continue;
            const bool wanted = record.bit == taught;
            found |= wanted;
            if (wanted != (record.slowness > 0)) set_position_rate(record, person, wanted);
        }
        if (found || !taught || plays(*person.player, taught)) continue;
        set_position_rate(records.emplace_back(POSITION_TRAINING{taught}), person, true);
    }
    if (!records.empty()) positions[int32_t(person.id)] = records;
}

/// Trains the positions for a week.
void TRAINING_MANAGER::train_positions(STAFF &person)
{
    const auto found = positions.find(int32_t(person.id));
    if (found == positions.end()) return;
    std::vector<POSITION_TRAINING> &records = found->second;
    bool complains = false;
    for (POSITION_TRAINING &record : records) {
        const int step = random(std::abs(record.slowness)) < 5 ? 2 : 0;
        if (record.slowness > 0) {
            record.progress = int8_t(std::min<int>(record.progress + step, POSITION_TRAINING::COMPLETE));
            complains = complains || tires_of_it(person, record);
        } else record.progress = int8_t(record.progress - step);
    }
    enforce_ratings(*person.player, records, ROLES);
    enforce_ratings(*person.player, records, SIDES);
    std::erase_if(records, [](const POSITION_TRAINING &record) { return record.progress < 1; });
    if (records.empty()) positions.erase(found);
    if (complains) complain_about_training(person);
}

bool TRAINING_MANAGER::has_strong_retraining(const STAFF *person) const
{
    return std::ranges::any_of(get_position_records(person), [](const POSITION_TRAINING &record) {
        return is_still_learning(record) && record.slowness > HARD_TO_LEARN;
    });
}

std::vector<POSITION_TRAINING> TRAINING_MANAGER::get_position_records(const STAFF *person) const
{
    const auto found = person ? positions.find(int32_t(person->id)) : positions.end();
    return found == positions.end() ? std::vector<POSITION_TRAINING>() : found->second;
}
