#include "engine/files/file.h"
#include "game/tactics/formation.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

/// The built worlds are next to the builder. The programs that are built with sanitizers reach them through a link.
std::string small_data() { return program_folder() + "/world-small/data"; }

bool build(const std::string &arguments)
{
    return std::system(("'" + small_data() + "/../../build_world' --small " + arguments).c_str()) == 0;
}

std::string tables() { return "'" + program_folder() + "/../../world'"; }

} // namespace

TEST(WorldBuilder, OneSeedGivesOneWorld)
{
    ASSERT_TRUE(build("--seed 7 " + tables() + " first"));
    ASSERT_TRUE(build("--seed 7 " + tables() + " second"));
    const std::vector<FOLDER_ENTRY> files = list_folder("first/data");
    ASSERT_GT(files.size(), 22u);
    for (const FOLDER_ENTRY &file : files)
        EXPECT_TRUE(read_file("first/data/" + file.name) == read_file("second/data/" + file.name)) << file.name;
    EXPECT_FALSE(read_file("first/data/staff.dat") == read_file(small_data() + "/staff.dat"));
}

TEST(WorldBuilder, AMistypedLineStopsTheBuildAndIsNamed)
{
    const struct {
        const char *file, *added, *complaint;
    } cases[] = {
        {"/formations.txt", "shfit 2 3 without far 1-1: back 2\n",
         "/formations.txt: \"shfit 2 3 without far 1-1: back 2\": neither a player nor an order\n"},
        {"/history/more.tsv", "competition\tseason\twinner\trunner_up\tthird\tfourth\nDanish Cup\t1950\tArsenl\t\t\t\n",
         "/history/more.tsv:2: unknown name Arsenl\n"},
    };
    for (const auto &[file, added, complaint] : cases) {
        const std::string folder = file == cases[0].file ? "first" : "second";
        ASSERT_EQ(std::system(("cp -r " + tables() + " " + folder).c_str()), 0);
        ASSERT_TRUE(write_file(folder + file, read_file(folder + file).value_or("") + added));
        EXPECT_FALSE(build(folder + " out 2> errors"));
        EXPECT_EQ(read_file("errors"), "build_world: " + folder + complaint);
        EXPECT_FALSE(file_exists("out/data/index.dat"));
    }
}

// Loading computes the positions and the runs from the points, so a shift that goes too far would show here.
TEST(WorldBuilder, PresetFormationsLoadAsTheyWereWritten)
{
    constexpr size_t POSITIONS_AT = 258, RUNS_AT = 291; // in the file that `FORMATION::save_to_disk` writes
    const std::vector<FOLDER_ENTRY> files = list_folder(small_data(), "*.pct");
    ASSERT_EQ(files.size(), 36u);
    for (const FOLDER_ENTRY &file : files) {
        const std::string path = join_path(small_data(), file.name);
        FORMATION formation;
        ASSERT_TRUE(formation.load_from_disk(path, REPORT_FAULTS, PRESET_FORMATION)) << file.name;
        uint16_t written[FORMATION::SLOTS], runs[FORMATION::SLOTS];
        std::memcpy(written, read_file(path)->data() + POSITIONS_AT, sizeof written);
        std::memcpy(runs, read_file(path)->data() + RUNS_AT, sizeof runs);
        for (int slot = 0; slot < FORMATION::SLOTS; slot++) {
            EXPECT_EQ(formation.get_position(slot), written[slot]) << file.name << " " << slot + 1;
            EXPECT_EQ(formation.get_position(slot, EXTRA_POSITION), runs[slot]) << file.name << " " << slot + 1;
            EXPECT_EQ(formation.find_slot_by_position(written[slot]), slot) << file.name;
        }
    }
}

TEST(WorldBuilder, AFormationHasItsRunsOrdersAndShifts)
{
    FORMATION plain, defensive, deep;
    ASSERT_TRUE(plain.load_from_disk(small_data() + "/442_default.pct", REPORT_FAULTS, PRESET_FORMATION));
    ASSERT_TRUE(defensive.load_from_disk(small_data() + "/442_defensive_default.pct", REPORT_FAULTS, PRESET_FORMATION));
    ASSERT_TRUE(deep.load_from_disk(small_data() + "/defensive_counter.pct", REPORT_FAULTS, PRESET_FORMATION));
    EXPECT_EQ(defensive.get_position(5), ROLE_MIDFIELDER | LANE_CENTRE_LEFT);
    EXPECT_EQ(defensive.get_position(5, EXTRA_POSITION), ROLE_DEFENSIVE_MIDFIELDER | LANE_CENTRE_LEFT);
    EXPECT_TRUE(defensive.team_instructions & TEAM_MEN_BEHIND_BALL);
    EXPECT_TRUE(plain.get_player_instructions(8) & PLAYER_HOLD_UP_BALL);
    EXPECT_EQ(plain.get_marking_type(8), MARK_NONE | MARK_OPPOSITION);
    const auto deeper = [&](int along) {
        return plain.get_actual_position(3, WITHOUT_BALL, {1, along}).y - deep.get_actual_position(3, WITHOUT_BALL, {1, along}).y;
    };
    // Its line in formations.txt: shift 2 3 4 5 without any 2-3: back 3
    EXPECT_EQ(deeper(1), 0);
    EXPECT_EQ(deeper(2), 3);
}
