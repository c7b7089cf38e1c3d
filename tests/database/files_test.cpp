// The database in its own folder and in a saved game, whole and damaged.
#include "engine/files/file.h"
#include "engine/files/saved_game.h"
#include "engine/language/characters.h"
#include "engine/random.h"
#include "game/database/clubs.h"
#include "game/database/index_file.h"
#include "game/database/jobs.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/database/runtime_data.h"
#include "game/database/tables.h"
#include "tests/support/saved_values.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

namespace {

/// Returns the memory of all tables.
std::vector<std::string> snapshot()
{
    std::vector<std::string> tables;
    const auto add = [&](auto &records) {
        tables.emplace_back(reinterpret_cast<const char *>(records.data()), records.size() * sizeof records[0]);
    };
    for_each_table(add);
    add(staff_runtime_data);
    add(club_continental_entry);
    add(clubs_by_reputation);
    return tables;
}

/// Puts the small world into files in the test's own folder.
class DatabaseFiles : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(load_database_from_files(untrimmed_small_world_folder()));
        ASSERT_TRUE(make_folder("db") && save_database("db"));
        ASSERT_EQ(index.parse(*read_file("db/index.dat")), "");
    }

    /// Loads the database with one file changed, then restores the file.
    static bool load_with(const std::string &file, const std::string &bytes)
    {
        const std::string sound = *read_file("db/" + file);
        EXPECT_TRUE(write_file("db/" + file, bytes));
        const bool loaded = load_database_from_files("db");
        EXPECT_TRUE(write_file("db/" + file, sound));
        return loaded;
    }

    static void expect_refused(const std::string &file, const std::string &bytes, const std::string &blamed)
    {
        EXPECT_FALSE(load_with(file, bytes)) << file << ", " << bytes.size() << " bytes";
        EXPECT_NE(database_failure().find('"' + blamed + '"'), std::string::npos) << database_failure();
        EXPECT_EQ(db_club_count, 0);
    }

    DATABASE_INDEX index;
};

DATABASE_INDEX_ENTRY &entry(DATABASE_INDEX &index, TABLE_TYPE type) { return index.entries[index.find(type) - index.entries]; }

} // namespace

TEST(DatabaseSave, ComesBackByteForByteAndDrawsNoChance)
{
    load_small_world();
    CLUB *club = named<CLUB>(key::ARSENAL);
    STAFF &fill_in = virtual_staff_records()[5];
    fill_in.player->pace = 17;
    club->squad[49] = &fill_in;
    runtime_data(club->manager).unsettled = 33;
    club_continental_entry[club->id] = key::UEFA_CUP;
    copy_text(extra_comps()[3].name, "Summer Trophy");
    copy_text(human_staff()[2].first_name->text, "Typed");
    grow_comp_history(20);
    free_staff_history();
    KEY_NATION &england = *find_key_nation(club->nation);
    england.advance_season();

    const std::vector<std::string> before = snapshot();
    const int position = random_state.position, category = england.category;
    SAVED_GAME save;
    save_database_to_archive(save);
    free_database();
    ASSERT_TRUE(load_database_from_archive(save)) << database_failure();

    const std::vector<std::string> after = snapshot();
    for (size_t table = 0; table < before.size(); table++) EXPECT_TRUE(after[table] == before[table]) << "table " << table;
    EXPECT_EQ(england.season_year, 2000);
    EXPECT_EQ(england.category, category);
    EXPECT_EQ(random_state.position, position);
}

TEST(DatabaseSave, BuiltInNamesAreFoundInAnotherLanguage)
{
    load_small_world();
    keep_english_names();
    copy_text(named<NATION>(key::ENGLAND)->name, "Angleterre");
    db_language = 2;
    SAVED_GAME save;
    save_database_to_archive(save);
    ASSERT_TRUE(load_database_from_archive(save));
    EXPECT_EQ(get_nation_name(named<NATION>(key::ENGLAND)), "Angleterre");
    EXPECT_EQ(get_english_nation_name(named<NATION>(key::ENGLAND)), "England");
}

TEST(DatabaseSave, ADamagedSectionIsNamed)
{
    load_small_world();
    SAVED_GAME sound;
    save_database_to_archive(sound);
    for (const auto &[name, section] : sound.sections) {
        const std::string &bytes = section.open();
        if (bytes.empty()) continue;
        SAVED_GAME save = sound;
        save.sections[name] = bytes.substr(0, bytes.size() - 1);
        EXPECT_FALSE(load_database_from_archive(save));
        EXPECT_EQ(save.damaged(), name);
    }
}

TEST_F(DatabaseFiles, AFolderComesBackByteForByte)
{
    const std::vector<std::string> before = snapshot();
    ASSERT_TRUE(load_database_from_files("db"));
    EXPECT_TRUE(snapshot() == before);
    EXPECT_FALSE(save_database("nowhere"));
}

TEST_F(DatabaseFiles, CutFilesAreRefusedByName)
{
    for (const std::string file : {"index.dat", "club.dat", "staff.dat", "nation_comp.dat", "second_names.dat"}) {
        const std::string bytes = *read_file("db/" + file);
        for (size_t length : {size_t(0), size_t(7), bytes.size() / 2, bytes.size() - 1})
            expect_refused(file, bytes.substr(0, length), file);
    }
}

TEST_F(DatabaseFiles, AnIndexThatLiesIsRefused)
{
    const std::pair<const char *, void (*)(DATABASE_INDEX &)> lies[] = {
        {"staff.dat", [](DATABASE_INDEX &i) { entry(i, STAFF_TABLE).count = INT32_MAX; }},
        {"staff.dat", [](DATABASE_INDEX &i) { entry(i, STAFF_TABLE).offset = INT32_MAX; }},
        // The table begins with the second city, which then has the wrong number.
        {"city.dat",
         [](DATABASE_INDEX &i) {
             entry(i, CITIES_TABLE).offset = 56; // the second city
             entry(i, CITIES_TABLE).count--;
         }},
        {"gone.dat", [](DATABASE_INDEX &i) { copy_text(entry(i, CLUBS_TABLE).file, "gone.dat"); }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, PLAYERS_TABLE).count = -1; }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, PLAYERS_TABLE).offset = -70; }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, STAFF_TABLE).version = 1; }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, NATION_CLUBS_TABLE).count--; }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, COLOURS_TABLE).type = CITIES_TABLE; }},
        {"index.dat", [](DATABASE_INDEX &i) { entry(i, COLOURS_TABLE).type = NO_TABLE; }},
        {"index.dat", [](DATABASE_INDEX &i) { copy_text(entry(i, CLUBS_TABLE).file, "../db/club.dat"); }},
        {"index.dat", [](DATABASE_INDEX &i) { copy_text(entry(i, CLUBS_TABLE).file, "/db/club.dat"); }},
        {"index.dat", [](DATABASE_INDEX &i) { std::memset(entry(i, CLUBS_TABLE).file, 'x', 51); }}, // a name without an end
        {"index.dat", [](DATABASE_INDEX &i) { i.human_staff_count = 17; }},                         // more than there can be
        {"index.dat", [](DATABASE_INDEX &i) { i.extra_comp_count = 128; }},                         // more than there can be
        {"index.dat",
         [](DATABASE_INDEX &i) {
             i.club_source_numbers = {1, 2, 3};
         }},
    };
    for (const auto &[blamed, lie] : lies) {
        DATABASE_INDEX changed = index;
        lie(changed);
        expect_refused("index.dat", changed.bytes(), blamed);
    }
}

TEST_F(DatabaseFiles, OnlyHistoriesOfPeopleMayBeMissing)
{
    ASSERT_TRUE(delete_file("db/staff_history.dat"));
    ASSERT_TRUE(load_database_from_files("db"));
    EXPECT_EQ(db_staff_history_count, 0);
}

/// Not every changed byte can be noticed. If the game accepts the file, it must be safe to use.
TEST(DatabaseSave, ChangedBytesAreRefusedOrMended)
{
    ASSERT_TRUE(load_database_from_files(untrimmed_small_world_folder()));
    SAVED_GAME sound;
    save_database_to_archive(sound);
    uint32_t chance = 7;
    int refused = 0, accepted = 0;
    for (const auto &[name, section] : sound.sections)
        for (int round = 0; round < (name == "index.dat" ? 30 : 3); round++) {
            SAVED_GAME save = sound;
            std::string values = values_of(sound, name);
            // `next_rand` gives at most 32767, and some sections are longer.
            for (int i = 0; i <= round % 3 * 2; i++)
                values[next_rand(chance) * 31 % values.size()] ^= char(1 + next_rand(chance) % 255);
            put_values(save, name, values);
            if (!load_database_from_archive(save)) {
                EXPECT_NE(database_failure().find('"' + save.damaged() + '"'), std::string::npos);
                refused++;
                continue;
            }
            accepted++;
            int broken = 0;
            for_each_table([&](auto &records) {
                for (size_t i = 0; i < records.size(); i++)
                    for_each_link(records[i], [&](auto link) { broken += link && !link.sound(); });
            });
            EXPECT_EQ(broken, 0) << name;
        }
    EXPECT_GT(refused, 0);
    EXPECT_GT(accepted, 0);
}

TEST_F(DatabaseFiles, PeopleWhoContradictThemselvesAreRepaired)
{
    CLUB *club = named<CLUB>(key::ARSENAL);
    club->squad[0]->player = nullptr;
    club->squad[1]->club_job = JOB_PLAYER_MANAGER;
    club->squad[1]->non_player = nullptr;
    club->squad[2]->first_name = ref<FIRST_NAME>::numbered(1'000'000);
    club->squad[2]->international_caps = 0;
    club->squad[2]->international_goals = 4;
    club->assistant_manager->club_job = JOB_RESERVE_TEAM_MANAGER;
    club->stadium = ref<STADIUM>::numbered(db_stadium_count);
    std::memset(club->short_name, 'x', sizeof club->short_name);
    const ref<STAFF> no_player = club->squad[0], no_manager = club->squad[1], nameless = club->squad[2];
    ASSERT_TRUE(save_database("db") && load_database_from_files("db"));

    club = named<CLUB>(key::ARSENAL);
    EXPECT_EQ(no_player->club_job, JOB_UNEMPLOYED);
    EXPECT_EQ(std::count(std::begin(club->squad), std::end(club->squad), no_player), 0);
    EXPECT_EQ(no_manager->club_job, JOB_PLAYER);
    EXPECT_EQ(std::count(std::begin(club->squad), std::end(club->squad), no_manager), 1);
    EXPECT_FALSE(nameless->first_name);
    EXPECT_EQ(nameless->international_goals, 0);
    EXPECT_EQ(club->assistant_manager->club_job, JOB_ASSISTANT_MANAGER);
    EXPECT_FALSE(club->stadium);
    EXPECT_EQ(format_club_name(club).size(), 25u);
}
