// The store of fixtures and the questions that it answers.
#include "game/comp/fix_man.h"

#include "engine/report.h"
#include "engine/saved_game.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/key_nations.h"
#include "game/game_state.h"

#include <algorithm>

static const char SECTION_NAME[] = "fixtures.dat";
constexpr int TIMES_A_DAY = 3, TIMES_A_YEAR = 366 * TIMES_A_DAY;
constexpr int YEARS_SEARCHED = 5;

/// A number that grows with date and time of day.
static int moment(DATE date, int time_of_day) { return date.year * TIMES_A_YEAR + date.day * TIMES_A_DAY + time_of_day; }
static int moment(const FIXTURE &fixture)
{
    return fixture.year * TIMES_A_YEAR + fixture.day * TIMES_A_DAY + fixture.time_of_day;
}

/// The far end of a search that covers `years` calendar years, that of its start included.
static int search_limit(DATE from, bool forward, int years)
{
    return forward ? (from.year + years) * TIMES_A_YEAR - 1 : (from.year - years + 1) * TIMES_A_YEAR;
}

/// The first fixture of a time line at or after a moment.
template <class LINE> static auto first_from(LINE &line, int time)
{
    return std::partition_point(line.begin(), line.end(), [time](const FIXTURE *fixture) { return moment(*fixture) < time; });
}

bool FIXTURE_FILTER::matches(const FIXTURE &fixture) const
{
    if ((comp && fixture.comp != comp) || (stadium && fixture.stadium != stadium)) return false;
    if ((club && !fixture.involves(club)) || (opponent && !fixture.involves(opponent))) return false;
    if (stage_index != ANY_STAGE && fixture.stage_index != stage_index) return false;
    if (first_round >= 0 && (fixture.round_index < first_round || fixture.round_index > std::max(first_round, last_round)))
        return false;
    if (team >= 0 && (club ? fixture.team_of(club) != team : fixture.home_team != team || fixture.away_team != team))
        return false;
    if (fixture.unplayed()) return played != PLAYED;
    return fixture.played() ? played != UNPLAYED : postponed && played == BOTH;
}

FIX_MAN::FIX_MAN(SAVED_GAME *save) : of_club(size_t(db_club_count)), of_comp(size_t(db_comp_count))
{
    if (save) save->load(SECTION_NAME, *this);
}

void FIX_MAN::save_to_disk(SAVED_GAME &save) { save.store(SECTION_NAME, *this); }

void FIX_MAN::fields(SECTION &section)
{
    section.limited(last_serial, 0, INT32_MAX / 2);
    section(moved_legs, moves);

    size_t count = 0;
    for (const auto &[time, fixtures] : times) count += fixtures.size();
    count = section.count(count);
    if (!section.loading()) {
        for (auto &[time, fixtures] : times)
            for (FIXTURE &fixture : fixtures) section(fixture);
        return;
    }
    for (size_t i = 0; i < count && section.sound(); i++) {
        FIXTURE fixture;
        section(fixture);
        section.require(fixture.comp && fixture.home && fixture.away && fixture.serial <= last_serial);
        if (section.sound()) insert(fixture);
    }
}

FIXTURE &FIX_MAN::insert(const FIXTURE &fixture)
{
    FIXTURE &stored = times[moment(fixture)].emplace_back(fixture);
    const auto enter = [&](TIME_LINE &line) { line.insert(first_from(line, moment(stored) + 1), &stored); };
    enter(of_comp[stored.comp.number()]);
    enter(of_club[stored.home.number()]);
    if (stored.away != stored.home) enter(of_club[stored.away.number()]);
    return stored;
}

FIXTURE &FIX_MAN::store_fixture(const FIXTURE &fixture)
{
    FIXTURE &stored = insert(fixture);
    stored.serial = ++last_serial;
    return stored;
}

FIXTURE *FIX_MAN::find_fixture(const FIXTURE &fixture)
{
    if (!fixture.home) return nullptr;
    // Not by its date: the caller's copy may have been given another one.
    const TIME_LINE &line = of_club[fixture.home.number()];
    const auto found = std::find_if(line.rbegin(), line.rend(), [&](const FIXTURE *it) { return it->serial == fixture.serial; });
    return found == line.rend() ? nullptr : *found;
}

bool FIX_MAN::remove_fixture(const FIXTURE &fixture)
{
    const FIXTURE *stored = find_fixture(fixture);
    if (!stored) return false;

    const int time = moment(*stored);
    const auto take_out = [&](TIME_LINE &line) {
        const auto found = std::find(first_from(line, time), line.end(), stored);
        if (found != line.end()) line.erase(found);
    };
    take_out(of_comp[stored->comp.number()]);
    take_out(of_club[stored->home.number()]);
    take_out(of_club[stored->away.number()]);
    times[time].remove_if([stored](const FIXTURE &other) { return &other == stored; });
    return true;
}

void FIX_MAN::hand_over(const FIXTURE &fixture, const COMP_RECORD *comp)
{
    FIXTURE *stored = find_fixture(fixture);
    if (!stored) return;
    std::erase(of_comp[stored->comp.number()], stored);
    stored->comp = comp;
    stored->stage_index = -1;
    stored->stage_code = stored->round_code = stored->round_index = 0;
    TIME_LINE &line = of_comp[comp->id];
    line.insert(first_from(line, moment(*stored) + 1), stored);
}

/// Shows `visit` the matching fixtures from one moment to another, backwards when that is the earlier one, until it says false.
template <class VISIT> void FIX_MAN::walk(int from, int to, const FIXTURE_FILTER &filter, VISIT visit) const
{
    const bool forward = from <= to;
    const int first = std::min(from, to), end = std::max(from, to) + 1;
    const auto each = [forward](auto begin, auto stop, auto step) {
        if (forward) return std::all_of(begin, stop, step);
        return std::all_of(std::make_reverse_iterator(stop), std::make_reverse_iterator(begin), step);
    };
    const auto look = [&](const FIXTURE &fixture) { return !filter.matches(fixture) || visit(fixture); };

    const CLUB *club = filter.club ? filter.club : filter.opponent;
    if (club || filter.comp) {
        const TIME_LINE &line = club ? of_club[club->id] : of_comp[filter.comp->id];
        each(first_from(line, first), first_from(line, end), [&](const FIXTURE *fixture) { return look(*fixture); });
    } else
        each(times.lower_bound(first), times.lower_bound(end),
             [&](const auto &entry) { return each(entry.second.begin(), entry.second.end(), look); });
}

std::list<FIXTURE> &FIX_MAN::get_day_list(DATE date, int time_of_day) { return times[moment(date, time_of_day)]; }

std::vector<FIXTURE> FIX_MAN::get_day_fixtures(DATE date, int time_of_day, const FIXTURE_FILTER &filter) const
{
    std::vector<FIXTURE> found = get_fixtures(date, date, filter);
    std::erase_if(found, [time_of_day](const FIXTURE &fixture) { return fixture.time_of_day != time_of_day; });
    return found;
}

std::vector<FIXTURE> FIX_MAN::get_fixtures(DATE from, DATE to, const FIXTURE_FILTER &filter) const
{
    std::vector<FIXTURE> found;
    if (from > to) return found;
    walk(moment(from, MORNING), moment(to, EVENING), filter, [&](const FIXTURE &fixture) {
        found.push_back(fixture);
        return true;
    });
    return found;
}

std::vector<FIXTURE> FIX_MAN::find_next_fixtures(DATE from, int time_of_day, bool forward, int wanted,
                                                 const FIXTURE_FILTER &filter) const
{
    std::vector<FIXTURE> found;
    const int limit = search_limit(from, forward, wanted == FIRST_ONE ? 2 : YEARS_SEARCHED);
    walk(moment(from, time_of_day), limit, filter, [&](const FIXTURE &fixture) {
        if (wanted == FIRST_DAY && !found.empty() && fixture.date() != found.front().date()) return false;
        found.push_back(fixture);
        return wanted == FIRST_DAY || int(found.size()) < wanted;
    });
    return found;
}

FIXTURE *FIX_MAN::find_first_fixture(DATE from, int time_of_day, bool forward, const FIXTURE_FILTER &filter)
{
    const std::vector<FIXTURE> found = find_next_fixtures(from, time_of_day, forward, 1, filter);
    return found.empty() ? nullptr : find_fixture(found.front());
}

bool FIX_MAN::stadium_in_use(const STADIUM *stadium, DATE date, int time_of_day) const
{
    if (!stadium) return false;
    const FIXTURE_FILTER filter{.postponed = true, .stadium = stadium};
    return !(time_of_day < 0 ? get_fixtures(date, date, filter) : get_day_fixtures(date, time_of_day, filter)).empty();
}

bool FIX_MAN::comp_plays_on_date(DATE date, const COMP_RECORD *comp) const
{
    return comp && !get_fixtures(date, date, {.comp = comp, .postponed = true}).empty();
}

int FIX_MAN::get_first_fixture_year(const CLUB *club) const
{
    const TIME_LINE &line = of_club[club->id];
    return line.empty() ? game_date.year : line.front()->year;
}

int FIX_MAN::get_last_fixture_year(const CLUB *club) const
{
    const TIME_LINE &line = of_club[club->id];
    return line.empty() ? game_date.year : line.back()->year;
}

// Categories

static int get_nation_category(const NATION *nation, int otherwise)
{
    const KEY_NATION *entry = nation ? find_key_nation(nation) : nullptr;
    return entry && entry->category >= 0 ? entry->category : otherwise;
}

int get_fixture_category(const COMP_RECORD *comp, const FIXTURE *fixture)
{
    if (fixture && is_one_of(fixture->comp, {key::FRIENDLY, key::RESERVE})) {
        if (is_national_team(fixture->home) || is_national_team(fixture->away)) return INTERNATIONAL_CATEGORY;
        if (fixture->home->nation != fixture->away->nation) return EUROPEAN_CATEGORY;
        return get_nation_category(fixture->home->nation, EUROPEAN_CATEGORY);
    }
    if (comp->nation) return get_nation_category(comp->nation, EUROPEAN_CATEGORY);
    // The entries without a nation are always in use, so their categories are their indexes.
    const int index = comp_is_in_key_nation(comp);
    return index >= 0 && index < FIRST_KEY_NATION ? index : EUROPEAN_CATEGORY;
}

int get_club_nation_category(const CLUB *club)
{
    return get_nation_category(club->nation, is_national_team(club) ? WORLD_CUP_CATEGORY : EUROPEAN_CATEGORY);
}

int get_linked_nation_category(const CLUB *club)
{
    if (club->nation == key::ENGLAND) return get_nation_category(named<NATION>(key::WALES), NO_CATEGORY);
    if (club->nation == key::WALES) return get_nation_category(named<NATION>(key::ENGLAND), NO_CATEGORY);
    return NO_CATEGORY;
}

int get_stadium_category(const STADIUM *stadium)
{
    return stadium && stadium->city ? get_nation_category(stadium->city->nation, EUROPEAN_CATEGORY) : EUROPEAN_CATEGORY;
}

int get_key_nation_index_by_category(int category)
{
    for (const KEY_NATION &entry : key_nations)
        if (entry.category == category) return entry.index();
    report_error("no key nation has this fixture category");
    return KEY_EUROPE;
}
