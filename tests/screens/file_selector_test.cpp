#include "engine/files/file.h"
#include "game/screens/file_selector.h"
#include "tests/support/screen.h"

#include <gtest/gtest.h>

namespace {

const std::string FOLDER = "saves";

struct ASKING_SCREEN : GAME_SCREEN {
    void build_page() override {}
};

struct FileSelector : testing::Test {
    std::optional<SCREEN_DRIVER> player;
    std::string chosen;

    void open(FILE_CHOICE::MODE mode, const std::string &default_name = "")
    {
        player.reset();
        screen_manager.open<ASKING_SCREEN>();
        open_file_selector({.title = "Files",
                            .mode = mode,
                            .folder = FOLDER,
                            .extension = ".sav",
                            .default_name = default_name,
                            .describe = [](const std::string &path) { return read_file(path).value_or(""); },
                            .chosen =
                                [this](const std::string &path) {
                                    chosen = path;
                                    return SCREEN::STAY;
                                }});
        player.emplace();
    }
};

} // namespace

// The name of a friend's file may differ only in case, and letters that the game does not have all look the same.
TEST_F(FileSelector, TakesTheFileThatWasClickedThoughAnotherShowsTheSameName)
{
    ASSERT_TRUE(make_folder(FOLDER));
    for (const auto &[first, second] : {std::pair("season.SAV", "season.sav"), {"Зенит.sav", "Ротор.sav"}}) {
        const std::string paths[] = {join_path(FOLDER, first), join_path(FOLDER, second)};
        for (const std::string &clicked : paths) {
            for (const std::string &path : paths) ASSERT_TRUE(write_file(path, path == clicked ? "this one" : "the other"));
            for (const FILE_CHOICE::MODE mode : {FILE_CHOICE::CHOOSE, FILE_CHOICE::NAME}) {
                chosen.clear();
                open(mode, from_utf8(first == std::string("season.SAV") ? "season" : "Зенит"));
                player->click("Ok");
                EXPECT_TRUE(player->sees("this one")) << "both files show this name, so the selector stays open";
                player->click("this one");
                player->click("Ok");
                if (mode == FILE_CHOICE::NAME) player->click("Yes");
                EXPECT_EQ(chosen, clicked);
            }
            open(FILE_CHOICE::DELETE);
            for (const char *text : {"this one", "Ok", "Yes"}) player->click(text);
            EXPECT_FALSE(file_exists(clicked) && read_file(clicked) == "this one");
            EXPECT_TRUE(player->sees("the other"));
            player->click("Ok");
            EXPECT_FALSE(player->sees("Yes")) << "what is left was not clicked";
        }
        for (const std::string &path : paths) delete_file(path);
    }
}
