#include "engine/files/file.h"
#include "game/database/game_state.h"
#include "game/people/staff_records.h"
#include "game/records/hall_of_fame.h"
#include "tests/support/game.h"
#include "tests/support/matches.h"
#include "tests/support/reports.h"

#include <gtest/gtest.h>

TEST(HallOfFame, KeepsAHumansPointsForTheNextGame)
{
    constexpr int YEAR = 0, ENGLAND = 7; // the numbers of two lists
    start_match_world();
    CLUB &club = *clubs_of_division()[0];
    const STAFF &human = add_human_at(club);
    hall_of_fame = std::make_unique<HALL_OF_FAME>();
    staff_records->get_manager_stats(&human, STAFF_RECORDS::MAKE_IF_NONE)->year_points = 4000;
    staff_records->get_manager_stats(club.squad[0], STAFF_RECORDS::MAKE_IF_NONE)->year_points = 9000;
    game_date = DATE(0, 2001);
    staff_records->process_day(game_date);
    hall_of_fame->add_season_points(&human, club.nation, 700);
    hall_of_fame->add_season_points(&human, club.nation, 900);
    hall_of_fame->add_season_points(&human, club.nation, 800);
    ASSERT_TRUE(hall_of_fame->save());

    HALL_OF_FAME next;
    EXPECT_EQ(next.get_entry(YEAR, 0).points, 4000u);
    EXPECT_STREQ(next.get_entry(YEAR, 0).name, "Alex Tester");
    EXPECT_EQ(next.get_entry(YEAR, 0).teams, std::string(club.short_name));
    EXPECT_EQ(next.get_entry(YEAR, 1).points, 0u) << "only humans have a place";
    EXPECT_EQ(next.get_entry(ENGLAND, 0).points, 900u) << "of two posts the better one counts";
    EXPECT_EQ(next.get_entry(ENGLAND, 1).points, 0u);

    EXPECT_TRUE(next.merge_file("hall_of_fame.bin"));
    EXPECT_EQ(next.get_entry(YEAR, 1).points, 0u) << "the same entry twice";
    ASSERT_TRUE(next.export_text("hall.txt"));
    EXPECT_NE(read_file("hall.txt")->find("English League\n\n1st,Alex Tester," + std::string(club.short_name)),
              std::string::npos);
    hall_of_fame.reset();
}

TEST(HallOfFame, ADamagedFileIsSetAsideAndThePlayerTold)
{
    HALL_OF_FAME().save();
    std::string bytes = *read_file("hall_of_fame.bin");
    bytes[1000] ^= 1;
    for (const std::string &damaged : {bytes, bytes.substr(0, 5000), std::string()}) {
        ASSERT_TRUE(write_file("hall_of_fame.bin", damaged));
        HALL_OF_FAME fresh;
        EXPECT_NE(last_box_text().find("hall_of_fame.damaged"), std::string::npos);
        EXPECT_TRUE(HALL_OF_FAME::is_hall_of_fame_file("hall_of_fame.bin"));
    }
    EXPECT_EQ(read_file("hall_of_fame.damaged1"), bytes);
    EXPECT_EQ(read_file("hall_of_fame.damaged2")->size(), 5000u);
}
