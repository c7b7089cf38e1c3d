// The histories and records of the game, as a manager reads them.
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/names.h"
#include "game/records/hall_of_fame.h"
#include "game/screens/openers.h"
#include "tests/support/dates.h"
#include "tests/support/game.h"
#include "tests/support/screen.h"

#include <gtest/gtest.h>

namespace {

const std::vector<CLICKS> CLUB_VIEWS = {{},
                                        {"View", "Modern Day"},
                                        {"Competitions"},
                                        {"Landmarks"},
                                        {"Positions"},
                                        {"Attendances"},
                                        {"Results"},
                                        {"Sequences"},
                                        {"Players"},
                                        {"View", "Fans Player Of The Year"},
                                        {"Transfers"}};
const std::vector<CLICKS> COMP_VIEWS = {{},          {"Records"},   {"View", "Current"}, {"Attendances"},
                                        {"Results"}, {"Sequences"}, {"Teams"},           {"Players"}};

void look_round(const std::string &name, CLUB &club)
{
    open_club_screen(&club);
    SCREEN_DRIVER player;
    player.click("History");
    visit(player, name + "_club", CLUB_VIEWS);
    if (name != "first")
        visit(player, name + "_comps", {{"Competitions"}, {"View", "Domestic Leagues"}, {"View", "English FA Cup"}});
    open_competition_history(club.current_division);
    player.wait(20);
    visit(player, name + "_league", COMP_VIEWS);
    open_competition_history(named<COMP_RECORD>(key::ENGLISH_FA_CUP));
    player.wait(20);
    visit(player, name + "_cup", COMP_VIEWS);
    open_past_meetings_screen(&club, &find_club("Leeds"), false);
    player.wait(20);
    visit(player, name + "_meetings", {{}, {"View", "Last 3 Years"}, {"Filter", "Ignore Friendlies"}});
    open_club_history_screen(&find_club("England"));
    player.wait(20);
    visit(player, name + "_nation", {{}, {"Competitions"}, {"Players"}});
    open_competition_screen(club.current_division);
    player.wait(20);
    if (name == "first") return;
    visit(player, name + "_progress", {{"1st"}, {"Leeds"}, {"Liverpool"}});
}

} // namespace

TEST(HistoryScreens, AreReadableOnTheFirstDay)
{
    start_small_game();
    CLUB &club = find_club("Arsenal");
    add_human_at(club);
    look_round("first", club);
}

TEST(HistoryScreens, NameAWinnerOnlyWhenHeHasWon)
{
    start_small_game();
    add_human_at(find_club("Arsenal"));
    const COMP_RECORD *championship = named<COMP_RECORD>(key::EUROPEAN_FOOTBALL_CHAMPIONSHIP);
    open_competition_history(championship);
    SCREEN_DRIVER player;
    EXPECT_TRUE(player.sees("1996"));
    EXPECT_FALSE(player.sees("2000"));
    game_date = day(3, JULY, 2000);
    open_competition_history(championship);
    player.wait(20);
    EXPECT_TRUE(player.sees("2000"));
}

TEST(LongHistoryScreens, AreReadableAfterASeason)
{
    start_small_game();
    play_until(day(10, NOVEMBER, 2001));
    CLUB &club = find_club("Arsenal");
    add_human_at(club);
    look_round("later", club);
}

TEST(HistoryScreens, ShowTheBestManagersAndTheWrittenHistories)
{
    start_small_game();
    CLUB &club = find_club("Arsenal");
    const STAFF &human = add_human_at(club);
    hall_of_fame = std::make_unique<HALL_OF_FAME>();
    hall_of_fame->add_season_points(&human, club.nation, 90'000);
    open_hall_of_fame_screen();
    SCREEN_DRIVER player;
    visit(player, "hall", {{}, {"View", "England"}});
    EXPECT_TRUE(player.sees("90000"));
    visit(player, "hall_files", {{"Save As Text"}, {"Cancel", "Merge"}});
    player.click("Cancel");
    open_history_browser();
    visit(player, "texts", {{}, {"Players"}, {"Clubs", "Arsenal"}, {"Ok", "Competitions", "The World Cup"}});
    hall_of_fame.reset();
}
