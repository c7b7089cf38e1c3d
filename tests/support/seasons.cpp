#include "tests/support/seasons.h"

#include "engine/random.h"
#include "game/comp/competitions.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/host_country.h"
#include "game/comp/stadium_manager.h"
#include "game/database/game_state.h"
#include "game/match/match_engine.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

/// Each of the `chances` becomes a goal with a probability of `per_thousand` in a thousand.
static int8_t score_goals(int chances, int per_thousand)
{
    int8_t goals = 0;
    for (int chance = 0; chance < chances; chance++) goals += random(1000) < per_thousand;
    return goals;
}

void play_stand_in_match(FIXTURE &fixture)
{
    constexpr int CHANCES = 8, AT_HOME = 194, AWAY = 138;
    fixture.home_half_time = score_goals(CHANCES / 2, AT_HOME);
    fixture.away_half_time = score_goals(CHANCES / 2, AWAY);
    fixture.home_goals = fixture.home_half_time + score_goals(CHANCES / 2, AT_HOME);
    fixture.away_goals = fixture.away_half_time + score_goals(CHANCES / 2, AWAY);

    TIE_DECISION next = decide_tie(fixture, fixture.home_goals, fixture.away_goals, false);
    if (next == TIE_DECISION::EXTRA_TIME) {
        fixture.home_extra = fixture.home_goals + score_goals(2, AT_HOME);
        fixture.away_extra = fixture.away_goals + score_goals(2, AWAY);
        next = decide_tie(fixture, fixture.home_extra, fixture.away_extra, true);
    }
    if (next == TIE_DECISION::OVER) return;
    fixture.home_shoot_out = 4;
    fixture.away_shoot_out = random(2) ? 3 : 5;
}

static void postpone(FIXTURE &fixture)
{
    FIXTURE again = fixture;
    fixture.home_goals = FIXTURE::POSTPONED;
    fixture_manager->reschedule_fixture(again);
    fixture_manager->add_fixture(again);
}

bool STAND_IN_SEASONS::play_day() const
{
    for (game_time_of_day = MORNING;; game_time_of_day++) {
        for (FIXTURE &fixture : fixture_manager->get_day_list(game_date, game_time_of_day)) {
            if (!fixture.unplayed()) continue;
            if (postponed_percent && random(100) < postponed_percent) {
                postpone(fixture);
                continue;
            }
            play_match(fixture);
            if (COMP *comp = get_comp(fixture.comp)) comp->process_fixture(fixture, nullptr);
            if (after_match) after_match(fixture);
        }
        update_competitions(COMP::MAIN_PASS);
        if (game_time_of_day == EVENING) break;
    }
    update_competitions(COMP::EVENING_PASS);
    fixture_manager->update_day();
    host_country->update_day(game_date);
    if (before_rollover) before_rollover();
    start_new_seasons();
    stadium_manager->update_day(game_date);
    if (after_day) after_day();

    const std::vector<std::string> faults = checked ? check_competitions() : std::vector<std::string>();
    for (const std::string &fault : faults) ADD_FAILURE() << game_date.format_short() << ": " << fault;
    game_date = game_date.add_days(1);
    game_time_of_day = MORNING;
    return faults.empty();
}

bool STAND_IN_SEASONS::play_until(DATE date) const
{
    while (game_date < date)
        if (!play_day()) return false;
    return true;
}

void STAND_IN_SEASONS::expect_saves_to_go_on_alike(const std::vector<DATE> &days, DATE end) const
{
    std::vector<SAVED_GAME> saves;
    for (const DATE day : days) {
        play_until(day);
        saves.push_back(make_saved_game());
    }
    play_until(end);
    const SAVED_GAME unbroken = make_saved_game();

    for (SAVED_GAME &save : saves) {
        ASSERT_TRUE(restore_saved_game(save)) << save.damaged();
        play_until(end);
        EXPECT_EQ(differences_from(unbroken), "");
    }
}
