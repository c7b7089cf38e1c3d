#include "game/people/daily_people.h"

#include "game/comp/comp.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/fixture.h"
#include "game/database/game_state.h"
#include "game/database/position.h"
#include "game/match/play/incidents.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

TEST(DailyPeople, OldMenLoseTheirLegsBeforeTheirSkill)
{
    start_small_game();
    std::vector<STAFF *> veterans, keepers;
    for (STAFF &person : computer_staff()) {
        if (!person.player || !person.club || person.player->current_ability < 60) continue;
        person.birth_date = DATE(1, game_date.year - 34);
        (person.player->goalkeeper < PLAYABLE ? veterans : keepers).push_back(&person);
    }
    const auto mean = [](const std::vector<STAFF *> &people, int attribute) {
        double sum = 0;
        for (const STAFF *person : people) sum += get_player_attribute(person, attribute);
        return sum / double(people.size());
    };
    const struct {
        const std::vector<STAFF *> &people;
        int attribute;
        double least_change, most_change;
    } rows[] = {
        {veterans, ATTRIBUTE_PACE, -1, -0.5},    {veterans, ATTRIBUTE_STAMINA, -1, -0.5},
        {veterans, ATTRIBUTE_PASSING, -0.6, 0},  {veterans, ATTRIBUTE_ANTICIPATION, -0.5, 0},
        {keepers, ATTRIBUTE_STAMINA, -0.2, 0.2},
    };
    std::vector<double> before;
    for (const auto &row : rows) before.push_back(mean(row.people, row.attribute));
    for (int day = 0; day < 365; day++) {
        game_date = game_date.add_days(1);
        process_daily_people();
    }
    for (size_t i = 0; i < std::size(rows); i++) {
        const double change = mean(rows[i].people, rows[i].attribute) - before[i];
        EXPECT_TRUE(change >= rows[i].least_change && change <= rows[i].most_change) << i << ": " << change;
    }
}

TEST(DailyPeople, TheYoungImproveAsFastAsTheyAreWilling)
{
    constexpr int ABILITY = 60;
    start_small_game();
    for (STAFF &person : computer_staff()) {
        if (!person.player) continue;
        person.birth_date = DATE(1, game_date.year - 18);
        person.professionalism = person.id % 2 ? 20 : 1;
        person.player->current_ability = ABILITY;
        person.player->potential_ability = 150;
    }
    for (int day = 0; day < 100; day++, game_date = game_date.add_days(1)) process_daily_people();
    int idle = 0, willing = 0;
    for (const STAFF &person : computer_staff())
        if (person.player) (person.professionalism > 15 ? willing : idle) += person.player->current_ability - ABILITY;
    EXPECT_GT(idle, 0);
    EXPECT_GT(willing, 1.5 * idle);
}

TEST(DailyPeople, ABetterMatchNeverHurtsMoraleMore)
{
    start_small_game();
    CLUB &club = find_club("Arsenal"), &opponent = find_club("Chelsea");
    const FIXTURE match = {.comp = club.current_division, .home = ref(&club), .away = ref(&opponent)};
    STAFF &person = *club.squad[0];
    person.determination = 10;
    const PLAYER as_he_was = *person.player;
    const auto mean_morale_after = [&](float rating) {
        constexpr int TIMES = 1000;
        double sum = 0;
        for (int time = 0; time < TIMES; time++) {
            *person.player = as_he_was;
            person.player->morale = 10;
            update_player_reputations(nullptr, &person, &club, &opponent, match, rating);
            EXPECT_GE(person.player->morale, 3) << "one match doesn't make a contented player miserable";
            sum += person.player->morale;
        }
        return sum / TIMES;
    };
    double worse = 0;
    for (float rating = 3; rating <= 9; rating++) {
        const double morale = mean_morale_after(rating);
        EXPECT_GE(morale, worse - 0.2) << rating;
        worse = morale;
    }
    EXPECT_GT(mean_morale_after(6), 7.5) << "a slightly poor match is soon forgotten";
}
