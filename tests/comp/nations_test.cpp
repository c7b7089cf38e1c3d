// The leagues of all nations, played with invented scores.
#include "engine/random.h"
#include "game/comp/competitions.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/comp/leagues/division.h"
#include "game/comp/leagues/pyramid.h"
#include "game/comp/tournament/tournament.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/people/staff_records.h"
#include "game/shell/game_world.h"
#include "game/shell/modules.h"
#include "game/shell/save_game.h"
#include "tests/support/dates.h"
#include "tests/support/seasons.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

#include <set>

using namespace key;

namespace {
struct RANGE {
    int least, most = least;
    bool holds(int value) const { return value >= least && value <= most; }
};

/// The expected figures of a season. `later`: the matches after the table is final. `up` and `down`: the clubs that change level.
const struct FIGURES {
    NAME comp;
    int clubs, matches;
    RANGE later, up, down;
    int first_season = 2000, last_season = 9999;
} SEASONS[] = {
    {AMERICAN_MAJOR_LEAGUE, 12, 192, {13, 19}, {0}, {0}},
    {ARGENTINE_PREMIER_DIVISION, 20, 380, {0}, {0}, {2, 4}},
    {ARGENTINE_SECOND_DIVISION, 30, 428, {30}, {2, 4}, {7}},
    {AUSTRALIAN_NATIONAL_SOCCER_LEAGUE, 16, 240, {9}, {0}, {0}},
    {BELGIAN_FIRST_DIVISION, 18, 306, {0}, {0}, {2}},
    {BELGIAN_SECOND_DIVISION, 18, 306, {12}, {2}, {2, 3}},
    {BELGIAN_THIRD_DIVISION, 32, 480, {24}, {2, 3}, {4, 6}},
    {BRAZILIAN_CENTRAL_SOUTH_REGIONAL_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {BRAZILIAN_NATIONAL_CHAMPIONSHIP, 22, 231, {39, 46}, {0}, {2}},
    {BRAZILIAN_NATIONAL_SECOND_DIVISION, 22, 231, {14, 21}, {2}, {2}},
    {BRAZILIAN_NATIONAL_THIRD_DIVISION, 22, 231, {14, 21}, {2}, {6}},
    {BRAZILIAN_NORTHEAST_REGIONAL_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {BRAZILIAN_NORTH_N_EAST_REGIONAL_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {BRAZILIAN_RIO_STATE_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {BRAZILIAN_SAO_PAULO_STATE_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {BRAZILIAN_SOUTH_REGIONAL_CHAMPIONSHIP, 12, 132, {6}, {0}, {2}},
    {CROATIAN_FIRST_DIVISION, 12, 192, {0}, {0}, {2}},
    {CROATIAN_SECOND_DIVISION, 18, 306, {0}, {2}, {5}},
    {DANISH_FIRST_DIVISION, 16, 240, {0}, {2}, {3}},
    {DANISH_PREMIER_DIVISION, 12, 198, {0}, {0}, {2}},
    {DANISH_SECOND_DIVISION, 16, 240, {0}, {3}, {4}},
    {DUTCH_FIRST_DIVISION, 18, 306, {24}, {1, 3}, {0}},
    {DUTCH_PREMIER_DIVISION, 18, 306, {0}, {0}, {1, 3}},
    {ENGLISH_CONFERENCE, 22, 462, {0}, {1}, {3}},
    {ENGLISH_FIRST_DIVISION, 24, 552, {5}, {3}, {3}},
    {ENGLISH_PREMIER_DIVISION, 20, 380, {0}, {0}, {3}},
    {ENGLISH_SECOND_DIVISION, 24, 552, {5}, {3}, {4}},
    {ENGLISH_THIRD_DIVISION, 24, 552, {5}, {4}, {1}},
    {FINNISH_FIRST_DIVISION, 20, 180, {91}, {1, 2}, {4, 6}},
    {FINNISH_PREMIER_DIVISION, 12, 198, {0}, {0}, {1, 2}},
    {FRENCH_FIRST_DIVISION, 18, 306, {0}, {0}, {3}},
    {FRENCH_NATIONAL, 20, 380, {0}, {3}, {4}},
    {FRENCH_SECOND_DIVISION, 20, 380, {0}, {3}, {3}},
    {GERMAN_FIRST_DIVISION, 18, 306, {0}, {0}, {3}},
    {GERMAN_REGIONAL, 36, 612, {0}, {4}, {8}},
    {GERMAN_SECOND_DIVISION, 18, 306, {0}, {3}, {4}},
    {GREEK_PREMIER_DIVISION, 14, 182, {0}, {0}, {1}, 2001},
    {GREEK_PREMIER_DIVISION, 16, 240, {0, 6}, {0}, {4}, 2000, 2000},
    {GREEK_SECOND_DIVISION, 14, 182, {0}, {1}, {2}, 2001},
    {GREEK_SECOND_DIVISION, 16, 240, {0, 6}, {2}, {6}, 2000, 2000},
    {IRISH_FIRST_DIVISION, 10, 180, {2}, {2, 3}, {0}},
    {IRISH_PREMIER_DIVISION, 12, 198, {0}, {0}, {2, 3}},
    {ITALIAN_SERIE_A, 18, 306, {0, 4}, {0}, {4}},
    {ITALIAN_SERIE_B, 20, 380, {0, 3}, {4}, {4}},
    {ITALIAN_SERIE_C1_A, 18, 306, {10}, {2}, {3}},
    {ITALIAN_SERIE_C1_B, 18, 306, {10}, {2}, {3}},
    {ITALIAN_SERIE_C2_A, 18, 306, {10}, {2}, {3}},
    {ITALIAN_SERIE_C2_B, 18, 306, {10}, {2}, {3}},
    {ITALIAN_SERIE_C2_C, 18, 306, {10}, {2}, {3}},
    {JAPANESE_J_LEAGUE_1, 16, 240, {0, 2}, {0}, {2}},
    {JAPANESE_J_LEAGUE_2, 11, 220, {0}, {2}, {0}},
    {NORTHERN_IRELAND_FIRST_DIVISION, 10, 180, {2}, {1, 2}, {0}},
    {NORTHERN_IRELAND_PREMIER_DIVISION, 10, 180, {0}, {0}, {1, 2}},
    {NORWEGIAN_FIRST_DIVISION, 16, 240, {2}, {2, 3}, {4}},
    {NORWEGIAN_PREMIER_DIVISION, 14, 182, {0}, {0}, {2, 3}},
    {POLISH_FIRST_DIVISION, 16, 240, {0}, {0}, {2, 3}},
    {POLISH_SECOND_DIVISION, 20, 380, {2}, {2, 3}, {4}},
    {PORTUGUESE_PREMIER_DIVISION, 18, 306, {0}, {0}, {3}},
    {PORTUGUESE_SECOND_DIVISION, 18, 306, {0}, {3}, {3}},
    {PORTUGUESE_SECOND_DIVISION_B, 59, 1102, {0}, {3}, {12}},
    {RUSSIAN_FIRST_DIVISION, 18, 306, {0}, {2}, {3}, 2001},
    {RUSSIAN_FIRST_DIVISION, 19, 342, {0}, {2}, {4}, 2000, 2000},
    {RUSSIAN_PREMIER_DIVISION, 16, 240, {0, 1}, {0}, {2}},
    {SCOTTISH_FIRST_DIVISION, 10, 180, {0}, {1}, {2}},
    {SCOTTISH_PREMIER_DIVISION, 12, 228, {0}, {0}, {1}},
    {SCOTTISH_SECOND_DIVISION, 10, 180, {0}, {2}, {2}},
    {SCOTTISH_THIRD_DIVISION, 10, 180, {0}, {2}, {0}},
    {SPANISH_FIRST_DIVISION, 20, 380, {0}, {0}, {3}},
    {SPANISH_SECOND_DIVISION, 22, 462, {0}, {3}, {4}},
    {SPANISH_SECOND_DIVISION_B, 80, 1520, {54}, {4}, {17}},
    {SWEDISH_FIRST_DIVISION, 16, 240, {2}, {2, 3}, {3}},
    {SWEDISH_PREMIER_DIVISION, 14, 182, {0}, {0}, {2, 3}},
    {SWEDISH_SECOND_DIVISION, 72, 792, {30}, {3}, {12, 18}},
    {TURKISH_FIRST_DIVISION, 18, 306, {0}, {0}, {3}},
    {TURKISH_SECOND_DIVISION, 51, 470, {393}, {3}, {5}},
    {WELSH_PREMIER_DIVISION, 18, 306, {0}, {0}, {0}},
};

void start_all_nations(bool lower_leagues, int seed = 1)
{
    load_small_world({});
    for (const KEY_NATION &entry : key_nations)
        if (entry.nation) entry.nation->league_status = NATION::FOREGROUND | (lower_leagues ? NATION::LOWER_DIVISIONS : 0);
    assign_key_nation_categories();
    game_seed = seed_random(seed);
    default_nation = named<NATION>(ENGLAND);
    create_modules();
}

/// The club's level, counted from the top. Parallel divisions have the same level, and the pool is below all of them.
int level_of(const PYRAMID_RULES &pyramid, const CLUB *club)
{
    int level = -1;
    for (const DIVISION *division : get_divisions(pyramid)) {
        level += !division->rules().beside;
        if (get_division_in(pyramid, *club) == division->comp_record) return level;
    }
    return level + 1;
}

/// In Argentina the clubs that should leave a zone are spared if no club is left to replace them.
bool has_a_zone_run_dry(const CLUB_LIST &last_season)
{
    return std::ranges::any_of(std::array{ARGENTINE_INTERIOR_ZONE, ARGENTINE_METROPOLITAN_ZONE}, [&](NAME zone) {
        return std::ranges::none_of(ordinary_clubs(), [&](const CLUB &club) {
            return club.current_division == ARGENTINE_THIRD_DIVISION && club.regional_division == zone &&
                   !std::ranges::count(last_season, &club);
        });
    });
}

/// Checks each division when its season is complete, and again when the next one has begun.
class NATIONS_JUDGE
{
public:
    std::map<NAME, int> seasons_judged;

    void before_rollover()
    {
        for (const FIGURES &figures : SEASONS) {
            const auto *division = dynamic_cast<const DIVISION *>(get_comp(named<COMP_RECORD>(figures.comp)));
            if (!division || !division->season_completed || finished.contains(figures.comp)) continue;
            if (division->season_year < figures.first_season || division->season_year > figures.last_season) continue;
            judge_matches(*division, figures);
            const CLUB_LIST clubs = division->get_team_list();
            finished[figures.comp] = {&figures, division, clubs, level_of(division->pyramid, clubs[0])};
        }
    }

    void after_day()
    {
        std::erase_if(finished, [this](const auto &entry) {
            const FINISHED &season = entry.second;
            if (season.division->season_completed) return false;
            judge_moves(season);
            seasons_judged[entry.first]++;
            return true;
        });
    }

private:
    struct FINISHED {
        const FIGURES *figures;
        const DIVISION *division;
        CLUB_LIST clubs;
        int level;
    };

    static void judge_matches(const DIVISION &division, const FIGURES &figures)
    {
        SCOPED_TRACE(division.comp_record->name + std::to_string(division.season_year));
        int matches = 0, later = 0;
        const FIXTURE_FILTER played{.comp = division.comp_record, .played = FIXTURE_FILTER::PLAYED};
        for (const FIXTURE &fixture : fixture_manager->get_fixtures(DATE(0, division.season_year), game_date, played)) {
            const int stage = fixture.stage_index;
            if (fixture.season_year != division.season_year) continue;
            if (stage == OWN || division.rules().stages[stage].kind == STAGE_RULES::GROUP) matches++;
            else later++;
        }
        EXPECT_EQ(int(division.get_team_list().size()), figures.clubs);
        EXPECT_EQ(matches, figures.matches);
        EXPECT_TRUE(figures.later.holds(later)) << later << " matches after the season";
    }

    static void judge_moves(const FINISHED &season)
    {
        const DIVISION &division = *season.division;
        SCOPED_TRACE(division.comp_record->name + std::to_string(division.season_year - 1));
        int up = 0, down = 0, forced_down = 0;
        for (const CLUB *club : season.clubs) {
            up += level_of(division.pyramid, club) < season.level;
            down += level_of(division.pyramid, club) > season.level;
            forced_down += club->senior && level_of(division.pyramid, club->senior) >= season.level;
        }
        // On the lowest level a reserve side that has to leave does not save another club. A champion may be refused because its
        // stadium is too small.
        RANGE wanted_up = season.figures->up, wanted_down = season.figures->down;
        wanted_down.most += division.link_below ? 0 : forced_down;
        wanted_down.least -= division.rules().refuses_small_grounds;
        wanted_up.least -= division.above() && division.above()->rules().refuses_small_grounds;
        if (division.comp_record == ARGENTINE_SECOND_DIVISION) {
            if (has_a_zone_run_dry(season.clubs)) wanted_down.least = 1;
            wanted_down.most++; // the Metropolitan Zone relegates three clubs, but may receive four and promote none
        }
        EXPECT_TRUE(wanted_up.holds(up)) << up << " up";
        EXPECT_TRUE(wanted_down.holds(down)) << down << " down";

        for (const CLUB *club : division.get_team_list()) {
            EXPECT_EQ(get_division_in(division.pyramid, *club), division.comp_record) << club->name;
            EXPECT_TRUE(!club->senior || level_of(division.pyramid, club->senior) < season.level) << club->name;
        }
    }

    std::map<NAME, FINISHED> finished;
};

void play_and_judge(bool lower_leagues, int seed, int years, int postponed_percent)
{
    start_all_nations(lower_leagues, seed);
    NATIONS_JUDGE judge;
    const STAND_IN_SEASONS seasons{.postponed_percent = postponed_percent,
                                   .before_rollover = [&] { judge.before_rollover(); },
                                   .after_day = [&] { judge.after_day(); }};
    ASSERT_TRUE(seasons.play_until(day(1, AUGUST, 2000 + years)));
    for (const PYRAMID_RULES *pyramid : all_pyramids())
        for (const DIVISION_RULES &row : pyramid->divisions)
            EXPECT_EQ(judge.seasons_judged[row.comp], lower_leagues || !row.lower_league ? years : 0)
                << named<COMP_RECORD>(row.comp)->name;
}
} // namespace

/// Otherwise the clubs of a forgotten division would miss the cup and no other test would notice. Brazil's cup is filled by other
/// competitions, and Italy's is not open to Serie C2.
TEST(Nations, InviteEveryDivisionToTheirCup)
{
    start_all_nations(true);
    for (const PYRAMID_RULES *pyramid : all_pyramids()) {
        const COMP_RECORD *record = find_key_nation(named<NATION>(pyramid->nation))->national_cup;
        const auto *cup = dynamic_cast<const TOURNAMENT *>(get_comp(record));
        if (!cup || pyramid->nation == BRAZIL) continue;
        std::set<NAME> invited;
        for (const ENTRY &line : cup->plan.entrants) invited.insert(line.from.begin(), line.from.end());
        for (const DIVISION_RULES &row : pyramid->divisions)
            EXPECT_TRUE(invited.contains(row.comp) || (row.lower_league && pyramid->nation == ITALY))
                << record->name << ": " << named<COMP_RECORD>(row.comp)->name;
    }
}

/// The clubs that go down lose as much reputation as those that come up gain. Otherwise the clubs sink a little every year, and in
/// the end their players want to leave for bigger ones.
TEST(Nations, KeepTheReputationOfTheirClubs)
{
    start_all_nations(true);
    const auto add_up = [] {
        int64_t sum = 0;
        for (const CLUB &club : ordinary_clubs()) sum += club.reputation;
        return sum;
    };
    const int64_t before = add_up();
    ASSERT_TRUE(STAND_IN_SEASONS{}.play_until(day(1, AUGUST, 2002)));
    EXPECT_NEAR(double(add_up()) / double(before), 1, 0.002);

    // A club goes up only once in a season, even if a group decides on the title and the promotion, as in Finland and Turkey.
    for (const CLUB &club : ordinary_clubs()) {
        std::set<std::pair<int, const COMP_RECORD *>> promotions;
        for (const CAREER_ENTRY &entry : staff_records->get_club_history(&club, CAREER_ENTRY::PROMOTION))
            EXPECT_TRUE(promotions.emplace(entry.date.year, entry.comp()).second) << club.name;
    }
}

TEST(LongNations, HaveTheirFiguresWithTheLowerLeagues) { play_and_judge(true, 1, 4, 0); }
TEST(LongNations, HaveTheirFiguresWithoutTheLowerLeagues) { play_and_judge(false, 2, 4, 0); }
TEST(LongNations, LastWhenMatchesArePutOff) { play_and_judge(true, 3, 10, 2); }

/// On these three days every kind of stage is being played.
TEST(LongNations, GoOnTheSameAfterASave)
{
    start_all_nations(true);
    const STAND_IN_SEASONS seasons{.postponed_percent = 1, .checked = false};
    seasons.expect_saves_to_go_on_alike({DATE(315, 2000), DATE(40, 2001), DATE(141, 2001)}, day(1, AUGUST, 2001));
}
