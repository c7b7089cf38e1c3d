// Formations and their files.
#include "engine/files/file.h"
#include "engine/files/saved_game.h"
#include "game/shell/modules.h"
#include "game/tactics/tactics.h"
#include "tests/support/reports.h"
#include "tests/support/saved_values.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

namespace {

constexpr uint16_t LEFT_BACK = ROLE_DEFENDER | LANE_LEFT, LEFT_MIDFIELD = ROLE_MIDFIELDER | LANE_LEFT;
/// Where these parts begin in the file that `FORMATION::save_to_disk` writes.
constexpr size_t POSITIONS_AT = 258, DISPLAY_ORDER_AT = 280, POINTS_AT = 313, TEAM_ORDERS_AT = 1369, PLAYER_ORDERS_AT = 1373,
                 MARKING_AT = 1461;

std::string bytes_of(const FORMATION &formation) { return {reinterpret_cast<const char *>(&formation), sizeof formation}; }

FORMATION own_idea()
{
    FORMATION formation;
    formation.set_position(2, LEFT_MIDFIELD, EXTRA_POSITION);
    formation.set_actual_position(8, WITH_BALL, {1, 3}, {12, 35});
    formation.set_team_instruction(TEAM_PASS_LONG);
    formation.set_player_instruction(6, PLAYER_RUN_WITH_BALL);
    formation.set_marking_type(3, MARK_MAN);
    formation.build_zone_grids();
    std::strcpy(formation.password, "k\xFFy");
    std::strcpy(formation.creator, "Somebody");
    return formation;
}

std::string file_of(FORMATION formation)
{
    EXPECT_TRUE(formation.save_to_disk("idea.tct"));
    return *read_file("idea.tct");
}

bool load_bytes(FORMATION &formation, const std::string &bytes)
{
    return write_file("idea.tct", bytes) && formation.load_from_disk("idea.tct", KEEP_SILENT);
}

} // namespace

TEST(Formation, PlayersFollowTheBallAndTheGridsMirrorEachOther)
{
    const FORMATION plain;
    EXPECT_EQ(plain.formation_shape, TACTICS::get_favoured_shape(3)); // 4-4-2
    EXPECT_EQ(plain.get_actual_position(1, WITHOUT_BALL, {0, 0}), (PITCH_POINT{16, 2}));
    EXPECT_EQ(plain.get_actual_position(1, WITH_BALL, {2, 3}), (PITCH_POINT{24, 21}));
    EXPECT_EQ(plain.get_actual_position(0, WITH_BALL, {0, 3}), (PITCH_POINT{12, 6}));
    // The zones of slot 1, each as row << 4 | column.
    EXPECT_EQ(plain.zone_grid[1 * 2 + WITH_BALL][8][11], 7 << 4 | 8);
    EXPECT_EQ(plain.mirrored_zone_grid[1 * 2 + WITH_BALL][0][0], 4 << 4 | 0);
}

TEST(Formation, APositionIsRecognisedFromItsPoints)
{
    FORMATION running, dragged;
    running.set_position(2, LEFT_MIDFIELD, EXTRA_POSITION);
    EXPECT_FALSE(running.has_custom_positions(2));
    dragged.set_phase_positions(WITH_BALL, running.get_phase_positions(WITH_BALL));
    EXPECT_EQ(dragged.get_position(2), LEFT_BACK);
    EXPECT_EQ(dragged.get_position(2, EXTRA_POSITION), LEFT_MIDFIELD);
    EXPECT_FALSE(dragged.saved);
}

TEST(Formation, AMirroredZoneKeepsEverybodyOnHisSide)
{
    FORMATION formation;
    formation.set_actual_position(2, WITH_BALL, {0, 2}, {0, 25});
    formation.reflect_zone(WITH_BALL, {0, 2});
    EXPECT_EQ(formation.get_actual_position(1, WITH_BALL, {2, 2}), (PITCH_POINT{26, 25}));
    EXPECT_LT(formation.get_actual_position(2, WITH_BALL, {2, 2}).x, 13);
}

TEST(Formation, PlayersInOnePlaceShareOneMarkerEvenAfterOneHasLeft)
{
    FORMATION formation;
    const uint16_t place = formation.get_position(5), elsewhere = formation.get_position(8);
    const auto count_markers = [&] {
        int markers = 0;
        for (int slot = 0; slot < FORMATION::SLOTS; slot++) {
            bool shared;
            markers += formation.get_position(slot) == place && formation.follows_same_position(slot, shared);
        }
        return markers;
    };
    for (const int slot : {7, 8}) formation.set_position(slot, place);
    EXPECT_EQ(count_markers(), 1);
    formation.set_position(8, elsewhere);
    EXPECT_EQ(count_markers(), 1);
}

TEST(Formation, BadArgumentsChangeNothing)
{
    FORMATION formation;
    EXPECT_FALSE(formation.set_team_instruction(TEAM_PASS_MIXED | TEAM_PASS_SHORT));
    EXPECT_FALSE(formation.set_position(11, LEFT_BACK));
    EXPECT_FALSE(formation.set_position(1, ROLE_DEFENDER));
    EXPECT_FALSE(formation.set_actual_position(1, WITH_BALL, {0, 0}, {27, 0}));
    EXPECT_EQ(take_error_reports(), 4);
    EXPECT_EQ(bytes_of(formation), bytes_of(FORMATION()));
}

TEST(FormationFile, ComesBackAsItWasSaved)
{
    FORMATION saved = own_idea(), loaded;
    ASSERT_TRUE(saved.save_to_disk("My idea.tct"));
    EXPECT_EQ(read_file("My idea.tct")->size(), 1476u);
    ASSERT_TRUE(loaded.load_from_disk("My idea.tct"));
    EXPECT_EQ(bytes_of(loaded), bytes_of(saved));
    EXPECT_STREQ(loaded.name, "My idea");
    EXPECT_EQ(classify_formation_file("My idea.tct", "k\xFFy"), FORMATION_OWN_LOCK);
    EXPECT_EQ(classify_formation_file("My idea.tct", "other"), FORMATION_LOCKED);
    EXPECT_EQ(classify_preset_file("My idea.tct", ""), NOT_A_FORMATION);
    EXPECT_FALSE(saved.save_to_disk("no such folder/idea.tct", KEEP_SILENT));
}

TEST(FormationFile, ADamagedOneIsRefusedAndChangesNothing)
{
    const std::string whole = file_of(own_idea());
    FORMATION formation;
    for (size_t length = 0; length < whole.size(); length += length < 1450 ? 13 : 1)
        ASSERT_FALSE(load_bytes(formation, whole.substr(0, length))) << length;
    for (size_t at : {size_t(0), POSITIONS_AT, POINTS_AT + 1, TEAM_ORDERS_AT, PLAYER_ORDERS_AT, MARKING_AT})
        EXPECT_FALSE(load_bytes(formation, std::string(whole).replace(at, 1, "\x7F"))) << at;
    EXPECT_EQ(bytes_of(formation), bytes_of(FORMATION()));
}

TEST(FormationFile, OlderVersionsAndTheOtherByteOrderAreRead)
{
    FORMATION expected = own_idea();
    const std::string current = file_of(expected);
    // Takes out what each version did not have yet, and adds what it still had: see `VERSION` in formation_file.cpp.
    std::map<std::string, std::string> files;
    for (char version = 0x59; version <= 0x5D; version++) {
        std::string old =
            version + current.substr(1, 253) + current.substr(254, version >= 0x5A ? 4 : 0) + current.substr(258, 22);
        old += current.substr(DISPLAY_ORDER_AT, version >= 0x5C ? 11 : 0) + current.substr(291, TEAM_ORDERS_AT - 291);
        old += std::string(version <= 0x5A ? 264 : 0, 1) + current.substr(TEAM_ORDERS_AT, 4);
        for (int slot = 0; slot < 11; slot++) old += current.substr(PLAYER_ORDERS_AT + 8 * slot, 4);
        files[std::to_string(version)] = old + current.substr(MARKING_AT);
    }
    std::string &swapped = files["swapped"] = current.substr(0, 1472) + "\xF1\xFF\xFF\xF1";
    // Reverses the bytes of every number that is longer than one byte.
    for (auto [from, to, width] : {std::array{0, 4, 4}, {254, 258, 4}, {258, 280, 2}, {291, 1369, 2}, {1369, 1461, 4}})
        for (int at = from; at < to; at += width) std::reverse(swapped.begin() + at, swapped.begin() + at + width);

    for (const auto &[name, bytes] : files) {
        FORMATION loaded;
        ASSERT_TRUE(load_bytes(loaded, bytes)) << name;
        const size_t from = offsetof(FORMATION, extra_positions), length = offsetof(FORMATION, saved) - from;
        EXPECT_EQ(bytes_of(loaded).substr(from, length), bytes_of(expected).substr(from, length)) << name;
        EXPECT_EQ(loaded.get_player_instructions(6), expected.get_player_instructions(6)) << name;
    }
}

TEST(Tactics, KeepsPresetsAndSelectionsThroughASave)
{
    load_small_world();
    TACTICS original(nullptr);
    ASSERT_EQ(original.preset_count(), 38); // from 36 files: two are in both lists of tactics.cpp
    EXPECT_STREQ(original.get_preset_formation(2)->name, "4-4-2 Attacking");
    EXPECT_STREQ(original.get_preset_formation(17)->name, "352_v1");

    const CLUB *club = db_clubs;
    original.set_squad_player(club, 4, db_staff + 1);
    original.set_captain_from_slot(club, 4);
    original.set_set_piece_taker(club, CORNERS_LEFT, 0, db_staff + 1);
    original.set_set_piece_taker(club, CORNERS_LEFT, 1, db_staff + 2);
    SAVED_GAME save;
    original.save_to_disk(save);

    TACTICS loaded(&save);
    EXPECT_EQ(loaded.get_captain_slot(club), 4);
    EXPECT_TRUE(loaded.remove_player_from_selection(club, db_staff + 1));
    EXPECT_EQ(loaded.get_captain_slot(club), -1);
    EXPECT_EQ(loaded.get_set_piece_taker(club, CORNERS_LEFT, 0), db_staff + 2);

    std::string values = values_of(save, "tactics.dat"); // first the counts of three lists, then the presets
    values[3 * sizeof(uint32_t) + offsetof(FORMATION, zone_grid)] = char(0xFF);
    put_values(save, "tactics.dat", values);
    TACTICS damaged(&save);
    EXPECT_EQ(save.damaged(), "tactics.dat");
}
