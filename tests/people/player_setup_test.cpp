// Reads "player_setup.cfg", which says how certain people begin a new game. player_setup_config.h explains its lines.
#include "engine/files/file.h"
#include "game/contract/contract_manager.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/national/national_teams.h"
#include "game/people/player_setup_config.h"
#include "game/shell/check_world.h"
#include "tests/support/game.h"
#include "tests/support/reports.h"
#include "tests/support/world.h"

#include <cstdlib>
#include <gtest/gtest.h>

TEST(PlayerSetup, SomeBeginInjuredOnLoanOrRetiredFromTheirNationalSide)
{
    start_small_game();
    const auto has_never_been_hurt = [](const STAFF *person) { return person && injury->get_last_injury_type(person) < 0; };
    STAFF &hurt = **std::ranges::find_if(find_club("Arsenal").squad, has_never_been_hurt);
    STAFF &lent = **std::ranges::find_if(find_club("Chelsea").squad,
                                         [](const STAFF *p) { return p && p->player->goalkeeper < PLAYABLE && !p->non_player; });
    const auto has_likes = [](const STAFF *person) { return person && person->preferences; };
    STAFF &retired = **std::ranges::find_if(find_club("Everton").squad, has_likes);
    const CLUB &borrower = find_club("Barnet");
    const auto named = [](const char *section, const STAFF &person) {
        return '"' + std::string(section) + "\" \"" + person.first_name->text + "\" \"\" \"" + person.second_name->text +
               "\" \"" + person.club->name + '"';
    };
    // The line about managers must match only managers, and the last line may have no line end. The year 0 means 2000.
    const std::string file = "# remark\n\"MANAGER_CONF\" \"" + std::string(hurt.first_name->text) + "\" \"\" \"" +
                             hurt.second_name->text + "\" \"\" 5000\n" + named("INJURY", hurt) + " \"GASHED_LEG_2\"\n" +
                             named("INT_RETIREMENT", retired) + "\n" + named("LOAN", lent) + " \"" + borrower.name +
                             "\" 1 5 0 31 5 2001\n" + "\"INJURY\" \"No\" \"\" \"Body\" \"Arsenal\" \"COLD\"";
    setenv("FBK_DATA", ".", 1);
    const auto read = [](const std::string &text) {
        ASSERT_TRUE(write_file("player_setup.cfg", text));
        read_player_setup_config(SETUP_BEFORE_THE_SQUADS);
        read_player_setup_config(SETUP_ON_THE_FIRST_DAY);
    };

    // If the file is cut within a line, or has an unknown word, it changes nothing.
    for (size_t length = file.find("\"INJURY") + 2; length < file.size(); length += 7) {
        if (file[length - 1] == '\n' || file[length] == '\n') continue;
        read(file.substr(0, length));
        EXPECT_EQ(take_error_reports(), 1) << length;
        EXPECT_NE(last_box_text().find("player_setup.cfg"), std::string::npos) << last_box_text();
    }
    for (const auto &[word, changed] :
         {std::pair("LOAN", "LEND"), {"GASHED", "GUSHED"}, {" 31 5", " 32 5"}, {"\" 1 5", " 1 5"}}) {
        read(std::string(file).replace(file.find(word), strlen(word), changed));
        EXPECT_EQ(take_error_reports(), 1) << changed;
    }
    EXPECT_EQ(injury->get_injury_status(&hurt), INJURY::FIT);
    EXPECT_FALSE(contract_manager->get_second_staff_contract(&lent));
    EXPECT_FALSE(NATIONAL_TEAMS::is_retired_from_international(&retired));

    read(file);
    EXPECT_EQ(verify_player_setup_config(),
              (std::vector<std::string>{"Player config (CFG_MANAGER_CONF) - '" + std::string(hurt.first_name->text) + "' '' '" +
                                            hurt.second_name->text + "' found at club 'Arsenal'",
                                        "Player config (CFG_INJURY) - 'No' '' 'Body' 'Arsenal' not found"}));
    unsetenv("FBK_DATA");
    EXPECT_EQ(injury->get_last_injury_type(&hurt), 33); // GASHED_LEG_2
    EXPECT_EQ(lent.club, &borrower);
    EXPECT_TRUE(NATIONAL_TEAMS::is_retired_from_international(&retired));
    EXPECT_EQ(check_world(), std::vector<std::string>());
}
