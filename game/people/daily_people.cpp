#include "game/people/daily_people.h"

#include "engine/random.h"
#include "game/comp/comp.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/person_names.h"
#include "game/database/position.h"
#include "game/database/runtime_data.h"
#include "game/injury/injury.h"
#include "game/manager/current_human.h"
#include "game/media/judgement.h"
#include "game/media/media.h"
#include "game/people/awol_manager.h"
#include "game/people/club_rating.h"
#include "game/people/happenings.h"
#include "game/people/player_stats.h"
#include "game/people/ratings.h"
#include "game/training/training_manager.h"
#include "game/transfer/clubs/shortlist_manager.h"

static bool percent_chance(int percent) { return random(100) < percent; }

/// Slow changes come to each person once a fortnight.
static bool is_his_day(const STAFF &person) { return (game_date.day + person.id) % 14 == 0; }

static void once_a_year(STAFF &person)
{
    if (game_date.day != person.id % 365) return;
    fade_staff_preferences(&person);
    const NATION *abroad = person.player && person.club ? person.club->nation : ref<NATION>();
    if (abroad && person.nation && abroad->language != person.nation->language)
        player_stats->increase_nation_years(&person, abroad->language);
}

static int draw_ability_change(const STAFF &person)
{
    const PLAYER &player = *person.player;
    const int room = player.potential_ability - player.current_ability;
    if (person.age < 24) return room > 0 && percent_chance(30 + 2 * person.professionalism) ? 1 + random(room / 30 + 1) : 0;
    if (person.age <= 28) return room > 0 && percent_chance(10 + person.professionalism);
    const int years_past_his_best = person.age - (player.goalkeeper >= PLAYABLE ? 33 : 30);
    return years_past_his_best > 0 && percent_chance(std::min(12 * years_past_his_best, 80)) ? -1 - random(2) : 0;
}

static void develop_player(STAFF &person)
{
    if (runtime_data(&person).retirement == STAFF_RUNTIME_DATA::RETIRED) return;
    PLAYER &player = *person.player;
    const int change = draw_ability_change(person);
    if (change == 0) return;
    player.current_ability = int16_t(std::max(1, std::min<int>(player.current_ability + change, player.potential_ability)));
    refresh_player_abilities(&person);
    if (change > 0 && change > random(20) && player.current_ability > 80) report_on_training(&person, true);
}

static void develop_non_player(STAFF &person)
{
    NON_PLAYER &skills = *person.non_player;
    if (skills.current_ability >= skills.potential_ability || !one_in(26)) return;
    skills.current_ability++;
    refresh_non_player_abilities(&person);
}

static void update_unrest(STAFF &person, const STAFF_CONTRACT &contract)
{
    uint8_t &unsettled = runtime_data(&person).unsettled;
    if (is_his_day(person))
        unsettled = uint8_t(std::clamp(unsettled + (contract.unhappiness_reasons ? random(4) : -random(6)), 0, 100));
    if (unsettled >= person.player->current_ability / 10 || !one_in(50)) return;
    unsettled = uint8_t(unsettled + random(8));
    report_on_training(&person, false);
}

static void walk_out_after_a_refused_move(STAFF &person, const STAFF_CONTRACT &contract)
{
    const bool refused = contract.unhappiness_reasons & UNHAPPY_AT_REFUSED_MOVE;
    if (refused && game_date.days_between(game_start_date) > 6 && one_in(20 * person.professionalism))
        awol_manager->go_awol(&person);
}

static void let_himself_go(STAFF &person)
{
    if (person.professionalism >= 6 || !one_in(40)) return;
    awol_manager->lose_fitness(&person);
    awol_manager->post_fitness_worry(&person, person.club);
}

static void let_the_press_judge_him(STAFF &person)
{
    if (!get_comp(person.club->current_division)) return;
    if (!media->has_person_item(&person) && one_in(20)) {
        media->judge_player(&person);
        if (media->has_person_item(&person)) return;
    }
    if (is_in_great_form(&person) && favours(&person, get_club_manager(person.club)) && one_in((25 - person.loyalty) * 4))
        create_thanks_manager_news(&person, person.club);
}

static void offer_him_around_if_too_weak(STAFF &person)
{
    constexpr uint32_t AS_HE_IS_NOW = RATE_MORALE | RATE_JUDGED_ABILITY | RATE_IGNORE_LANE | RATE_IGNORE_ROLE |
                                      RATE_IGNORE_FITNESS | RATE_MANAGER_OPINION | RATE_RECENT_FORM;
    if (person.age <= 21 || is_club_run_by_human(person.club) || !one_in(10)) return;
    if (rate_player(&person, 0, AS_HE_IS_NOW) < 0.5 * compute_club_rating(person.club))
        shortlist_manager->offer_player_to_clubs(&person);
}

static void live_a_day_at_his_club(STAFF &person)
{
    STAFF_CONTRACT *contract = contract_manager->get_staff_contract(&person);
    if (!contract) return;
    if (person.club_job == JOB_PLAYER) update_unrest(person, *contract);
    if (contract->unhappiness_reasons & UNHAPPY_WITH_RETRAINING && !training_manager->has_strong_retraining(&person))
        contract->clear_unhappiness_reason(UNHAPPY_WITH_RETRAINING);
    if (!is_his_day(person)) return;
    walk_out_after_a_refused_move(person, *contract);
    let_himself_go(person);
    let_the_press_judge_him(person);
    offer_him_around_if_too_weak(person);
}

void rest_all_people()
{
    for (STAFF &person : all_staff()) injury->rest_person(&person);
}

void process_daily_people()
{
    for (STAFF &person : all_staff()) {
        injury->rest_person(&person);
        person.age = int16_t(get_staff_age(&person, game_date));
        if (is_human_staff(&person)) continue;
        once_a_year(person);
        if (is_his_day(person) && person.player) develop_player(person);
        if (is_his_day(person) && person.non_player) develop_non_player(person);
        if (person.player && person.club) live_a_day_at_his_club(person);
    }
}

static CLUB &draw_club() { return ordinary_clubs()[random(int(ordinary_clubs().size()))]; }

void process_dressing_room()
{
    for (int pair = 0; pair < 10; pair++) {
        const CLUB &club = draw_club();
        std::vector<STAFF *> members(std::begin(club.squad), std::end(club.squad));
        std::erase(members, nullptr);
        if (members.size() < 2) continue;
        STAFF *first = members[random(int(members.size()))];
        STAFF *second = members[random(int(members.size()))];
        if (first != second) create_feud_settled_news(first, second);
    }
    if (game_date.day % 50 == 0) {
        for (int count = db_club_count / 100; count > 0; count--) process_club_dressing_room(&draw_club());
        return;
    }
    for (STAFF &person : computer_staff())
        if (person.player && person.preferences) create_feud_news(&person);
}

/// About one player in 250 with a poor attitude, each day.
void process_missed_training()
{
    constexpr int ONE_IN = 250;
    for (size_t number = (ONE_IN - game_date.day % ONE_IN) % ONE_IN; number < computer_staff().size(); number += ONE_IN)
        if (STAFF &person = db_staff[number]; person.player && person.club && person.professionalism < 4)
            awol_manager->check_missed_training(&person);
}
