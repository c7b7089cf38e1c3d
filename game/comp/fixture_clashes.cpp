// What stands in the way of a fixture.
#include "game/comp/comp.h"
#include "game/comp/fix_man.h"
#include "game/database/clubs.h"
#include "game/game_state.h"
#include "game/national_teams.h"

#include <algorithm>

using CLASHES = FIX_MAN::CLASHES;

/// Club matches from this priority on take no notice of internationals; nor do those of clubs without such a reputation.
constexpr int PRIORITY_OVER_INTERNATIONALS = 5, REPUTATION_WITH_INTERNATIONALS = 5000;

bool is_barred_date(const NATION *nation, DATE date)
{
    const int day = date.get_day_of_month(), month = date.get_month();
    if (month == DECEMBER && day == 25) return nation != key::JAPAN;
    if (nation == key::NORTHERN_IRELAND) return date.get_weekday() == SUNDAY;
    return nation == key::GREECE && month == APRIL && day > 10 && day < 20;
}

static bool is_norwegian_holiday(const FIXTURE &fixture)
{
    if (fixture.home->nation != key::NORWAY && fixture.away->nation != key::NORWAY) return false;
    return fixture.date().get_month() == MAY && fixture.date().get_day_of_month() == 17;
}

static bool has_american_league_club(const FIXTURE &fixture)
{
    return fixture.home->current_division == key::AMERICAN_MAJOR_LEAGUE ||
           fixture.away->current_division == key::AMERICAN_MAJOR_LEAGUE;
}

/// A club match that would miss its internationals and may be moved for them.
static bool yields_to_international(const FIXTURE &club_match, const FIXTURE &international)
{
    if (is_national_team(club_match.home) || club_match.priority >= PRIORITY_OVER_INTERNATIONALS) return false;
    if (std::max(club_match.home->reputation, club_match.away->reputation) <= REPUTATION_WITH_INTERNATIONALS) return false;
    if (national_teams->is_international_tournament(international.comp)) return false;
    const COMP *comp = get_comp(club_match.comp);
    return comp && comp->can_move_fixture(club_match, international);
}

namespace {
/// Collects the clashes of one fixture, day by day.
class CLASH_SEARCH
{
public:
    CLASH_SEARCH(const FIX_MAN &fixtures, const FIXTURE &new_fixture) : calendar(fixtures), fixture(new_fixture) {}

    void check_day(int offset)
    {
        if (offset == 0 && (is_barred_date(fixture.comp->nation, fixture.date()) || is_norwegian_holiday(fixture)))
            return raise(CLASHES::BARRED_DATE);
        day = fixture.date().add_days(offset);
        check_club(fixture.home, offset == 0);
        check_club(fixture.away, offset == 0);
        if (offset == 0) check_ground();
        if (std::abs(offset) < 2) is_national_team(fixture.home) ? check_club_matches() : check_internationals();
        check_all_star_game();
    }

    CLASHES found;

private:
    /// The day's fixtures without the one that is asked about.
    std::vector<FIXTURE> others(FIXTURE_FILTER filter) const
    {
        filter.postponed = true;
        std::vector<FIXTURE> fixtures = calendar.get_fixtures(day, day, filter);
        std::erase_if(fixtures, [this](const FIXTURE &other) { return other.serial == fixture.serial; });
        return fixtures;
    }

    void raise(int level) { found.level = std::max(found.level, level); }

    /// False when the other one is over, and so cannot be moved.
    bool list(const FIXTURE &other)
    {
        if (!other.unplayed()) {
            raise(CLASHES::ALREADY_PLAYED);
            return false;
        }
        const auto same = [&](const FIXTURE &listed) { return listed.serial == other.serial; };
        if (std::ranges::none_of(found.fixtures, same)) found.fixtures.push_back(other);
        return true;
    }

    void clash_by_priority(const FIXTURE &other)
    {
        if (list(other)) raise(other.priority);
    }

    /// Two matches of one club's two teams, or on one ground. Two friendlies at different times get along.
    void clash_for_room(const FIXTURE &other, bool same_ground)
    {
        if (!list(other) || found.level != CLASHES::NONE) return;
        const bool same_time = other.time_of_day == fixture.time_of_day;
        if (other.priority != FIXTURE::FRIENDLY_PRIORITY || (same_time && !same_ground)) found.level = CLASHES::SAME_PLACE;
        else if (same_time || fixture.priority != FIXTURE::FRIENDLY_PRIORITY) found.level = CLASHES::MINOR;
    }

    void check_club(const CLUB *club, bool same_day)
    {
        for (const FIXTURE &other : others({.club = club}))
            if (other.team_of(club) == fixture.team_of(club)) clash_by_priority(other);
            else if (same_day) clash_for_room(other, false);
    }

    /// Hosts that are short of grounds stage two matches of their tournament one after the other.
    bool is_double_bill(const FIXTURE &other) const
    {
        return other.comp == fixture.comp && !fixture.comp->nation && fixture.neutral_venue && other.neutral_venue &&
               other.time_of_day != fixture.time_of_day;
    }

    /// The Oceanian qualifiers have their ground whatever else is played there.
    void check_ground()
    {
        const NAME exempt = key::WORLD_CUP_OCEANIA_QUALIFYING_SECTION;
        if (!fixture.stadium || fixture.comp == exempt) return;
        for (const FIXTURE &other : others({.stadium = fixture.stadium}))
            if (other.comp != exempt && !is_double_bill(other)) clash_for_room(other, true);
    }

    void check_internationals()
    {
        for (const NATION *nation : {fixture.home->nation, fixture.away->nation}) {
            if (!nation) continue;
            for (const FIXTURE &other : others({.club = get_nation_main_team(nation)}))
                if (yields_to_international(fixture, other)) clash_by_priority(other);
        }
    }

    void check_club_matches()
    {
        const auto supplies_players = [this](const CLUB *club) {
            return club->nation && fixture.involves(get_nation_main_team(club->nation));
        };
        for (const FIXTURE &other : others({}))
            if ((supplies_players(other.home) || supplies_players(other.away)) && yields_to_international(other, fixture))
                clash_by_priority(other);
    }

    void check_all_star_game()
    {
        const COMP_RECORD *all_stars = named<COMP_RECORD>(key::AMERICAN_MLS_ALL_STARS);
        if (!all_stars) return;
        if (fixture.comp == all_stars) {
            for (const FIXTURE &other : others({}))
                if (has_american_league_club(other)) clash_by_priority(other);
        } else if (has_american_league_club(fixture) && !others({.comp = all_stars}).empty()) raise(CLASHES::BARRED_DATE);
    }

    const FIX_MAN &calendar;
    const FIXTURE &fixture;
    DATE day;
};
} // namespace

/// Continental cups have their rest days made for them instead.
static bool may_search_wide(const FIXTURE &fixture)
{
    return !is_continental_club_fixture(fixture) || fixture.comp == key::FIFA_CLUB_WORLD_CHAMPIONSHIP;
}

bool is_continental_club_fixture(const FIXTURE &fixture)
{
    const int category = get_fixture_category(fixture.comp, &fixture);
    return category == EUROPEAN_CATEGORY || category == SOUTH_AMERICAN_CATEGORY;
}

CLASHES FIX_MAN::find_clashes(const FIXTURE &fixture, bool wide) const
{
    const int reach = fixture.priority == FIXTURE::FRIENDLY_PRIORITY ? 0 : wide && may_search_wide(fixture) ? 2 : 1;

    CLASH_SEARCH search(*this, fixture);
    for (int offset = -reach; offset <= reach; offset++) search.check_day(offset);
    if (search.found.level != CLASHES::NONE) return std::move(search.found);

    const bool can_play = fixture.priority == FIXTURE::FRIENDLY_PRIORITY || national_teams->can_play_club_fixture(fixture);
    return {can_play ? CLASHES::NONE : CLASHES::PLAYERS_AWAY, {}};
}
