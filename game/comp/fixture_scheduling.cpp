// How fixtures enter the calendar, and who gives way to whom.
#include "engine/report.h"
#include "game/comp/comp_news.h"
#include "game/comp/cup.h"
#include "game/comp/fix_man.h"
#include "game/comp/friendly.h"
#include "game/comp/reserve_comp.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/game_state.h"
#include "game/injury.h"
#include "game/national_teams.h"

#include <algorithm>
#include <utility>

/// After so many clashes that one fixture has caused, the rest takes the first days on which its teams are rested.
constexpr int MOST_RESOLUTIONS = 10;
/// A national side's match outweighs that of any club.
constexpr int INTERNATIONAL_WEIGHT = 21;
constexpr int WORST_TRAVEL_CLASS = 3, TRAVEL_ILLNESS = 3;

int choose_time_of_day(const COMP_RECORD *comp, int weekday)
{
    const bool saturday_evenings =
        comp && is_one_of(comp->nation, {key::HOLLAND, key::REPUBLIC_OF_IRELAND, key::BELGIUM, key::FRANCE});
    return weekday == SUNDAY || (weekday == SATURDAY && !saturday_evenings) ? AFTERNOON : EVENING;
}

static void put_on(FIXTURE &fixture, DATE date)
{
    fixture.set_date(date);
    fixture.time_of_day = uint8_t(choose_time_of_day(fixture.comp, date.get_weekday()));
}

static DATE nearest(DATE date, int weekday)
{
    date.move_to_weekday(weekday);
    return date;
}

/// A long journey can make players ill.
static void notify_travel(const FIXTURE &fixture)
{
    const NATION *nation = fixture.stadium && fixture.stadium->city ? fixture.stadium->city->nation : ref<NATION>();
    if (!nation || nation->travel_class != WORST_TRAVEL_CLASS) return;
    for (CLUB *club : {fixture.home, fixture.away})
        if (club->nation != nation) injury->add_illness_outbreak(fixture.date().add_days(-1), TRAVEL_ILLNESS, club, nation);
}

/// An international may bring a match of the juniors with it, and needs squads.
static void prepare_international(FIXTURE &fixture)
{
    if (!is_national_team(fixture.home) || !is_national_team(fixture.away) || !fixture.unplayed()) return;
    const bool junior = is_one_of(fixture.comp, {key::_B__INTERNATIONAL, key::UNDER_21_INTERNATIONAL});
    const bool accompanied = fixture.match_flags & (FIXTURE::WITH_B_MATCH | FIXTURE::WITH_UNDER_21_MATCH);
    const bool finals = national_teams->is_international_tournament(fixture.comp) && !friendly->is_friendly_comp(fixture.comp);
    if (!junior && !accompanied && !finals) reserve_comp->schedule_minor_international(fixture);
    national_teams->prepare_squads_for_fixture(fixture);
}

/// Enters one fixture, with all the moves that follow from it.
class FIX_MAN::SCHEDULER
{
public:
    explicit SCHEDULER(FIX_MAN &fixtures) : calendar(fixtures) {}

    /// Leaves the fixture with the date that it got.
    bool add(FIXTURE &fixture)
    {
        fixture.referee = -1;
        fixture.serial = 0;
        if (fixture.unplayed() && fixture.date() <= game_date) calendar.reschedule_fixture(fixture);
        try_club_weekday(fixture);
        // The search for clashes is given up, or for a friendly looks at its own day only.
        if (resolutions >= MOST_RESOLUTIONS || is_single_club_friendly(fixture)) wait_for_rest(fixture);

        const CLASHES clashes = resolutions < MOST_RESOLUTIONS ? calendar.find_clashes(fixture) : CLASHES();
        if (clashes.level != CLASHES::NONE) {
            resolutions++;
            if (clashes.level == CLASHES::SAME_PLACE && !clashes.fixtures.empty()) return swap_days(fixture, clashes.fixtures[0]);
            if (is_refused(fixture)) return false;
            if (clashes.level >= fixture.priority) return give_way(fixture);
        }
        notify_travel(fixture);
        prepare_international(fixture);
        calendar.store_fixture(fixture);
        for (const FIXTURE &other : clashes.fixtures) push_aside(other, fixture);
        if (is_continental_club_fixture(fixture) && !friendly->is_friendly_comp(fixture.comp)) make_rest_days(fixture);
        return true;
    }

    /// Takes a stored fixture to the next date that suits it. One that an earlier move has taken away is left alone.
    void move(FIXTURE fixture, const FIXTURE *cause)
    {
        const DATE old_date = fixture.date();
        if (!calendar.remove_fixture(fixture)) return;
        calendar.reschedule_fixture(fixture);
        if (add(fixture)) calendar.post_rearrangement_news(fixture, cause, old_date);
    }

private:
    /// Some clubs play their weekend league matches on a day of their own.
    void try_club_weekday(FIXTURE &fixture) const
    {
        const CLUB *home = fixture.home;
        if (fixture.match_flags & FIXTURE::DATE_SETTLED || fixture.stage_code || fixture.round_code || fixture.fixed_marker != -1)
            return;
        if (fixture.comp != home->current_division && fixture.comp != home->regional_division) return;
        fixture.match_flags |= FIXTURE::DATE_SETTLED;

        const int weekday = fixture.date().get_weekday();
        if (home->match_weekday < FRIDAY || home->match_weekday > SUNDAY || home->match_weekday == weekday || weekday < SATURDAY)
            return;
        FIXTURE moved = fixture;
        put_on(moved, nearest(fixture.date(), home->match_weekday));
        if (moved.date() > game_date && calendar.find_clashes(moved).level == CLASHES::NONE) fixture = moved;
    }

    static bool is_single_club_friendly(const FIXTURE &fixture)
    {
        return fixture.comp == key::FRIENDLY && fixture.priority == FIXTURE::FRIENDLY_PRIORITY;
    }

    /// Puts it off until neither team has a match from the day before to the day after.
    void wait_for_rest(FIXTURE &fixture) const
    {
        const auto is_busy = [&](const CLUB *club) {
            const FIXTURE_FILTER own{.club = club, .team = fixture.team_of(club)};
            return !calendar.get_fixtures(fixture.date().add_days(-1), fixture.date().add_days(1), own).empty();
        };
        while (is_busy(fixture.home) || is_busy(fixture.away) || is_barred_date(fixture.comp->nation, fixture.date()))
            put_on(fixture, fixture.date().add_days(1));
    }

    static bool is_refused(const FIXTURE &fixture)
    {
        if (fixture.priority != FIXTURE::FRIENDLY_PRIORITY && fixture.priority != FIXTURE::NATIONAL_FRIENDLY_PRIORITY)
            return false;
        COMP *comp = get_comp(fixture.comp);
        return comp && !comp->accept_fixture(fixture);
    }

    bool give_way(FIXTURE &fixture)
    {
        if (is_reserve_or_minor_comp(fixture.comp)) return false;
        calendar.reschedule_fixture(fixture);
        return add(fixture);
    }

    void drop(const FIXTURE &fixture)
    {
        if (friendly->is_friendly_comp(fixture.comp)) friendly->cancel_clashing_fixture(fixture, nullptr);
        calendar.remove_fixture(fixture);
    }

    void push_aside(const FIXTURE &other, const FIXTURE &cause)
    {
        if (!calendar.find_fixture(other) || is_under_way(other)) return;
        if (friendly->is_friendly_comp(other.comp) || other.priority == FIXTURE::NATIONAL_FRIENDLY_PRIORITY) drop(other);
        else if (!is_reserve_or_minor_comp(cause.comp)) move(other, &cause);
    }

    /// The match day may hold its address.
    static bool is_under_way(const FIXTURE &fixture)
    {
        return fixture.date() == game_date && fixture.time_of_day <= game_time_of_day;
    }

    static std::pair<int, int> weight(const FIXTURE &fixture)
    {
        return {fixture.comp->comp_rank_value + (is_national_team(fixture.home) ? INTERNATIONAL_WEIGHT : 0),
                int(fixture.home->reputation)};
    }

    /// Two matches want one ground or one club on a day: the lesser one goes to the day beside it.
    bool swap_days(FIXTURE &fixture, FIXTURE other)
    {
        static constexpr int DAY_BESIDE[] = {SUNDAY, WEDNESDAY, TUESDAY, WEDNESDAY, SATURDAY, SUNDAY, SATURDAY};
        const DATE target = nearest(other.date(), DAY_BESIDE[other.date().get_weekday()]);
        if (weight(fixture) <= weight(other) || is_under_way(other)) return step_aside(fixture, target, other);

        calendar.remove_fixture(other);
        const bool stored = add(fixture);
        const FIXTURE as_it_was = other;
        if (!step_aside(other, target, fixture)) drop(as_it_was);
        return stored;
    }

    bool step_aside(FIXTURE &fixture, DATE target, const FIXTURE &cause)
    {
        const DATE old_date = fixture.date();
        fixture.set_date(target);
        if (calendar.find_clashes(fixture).level != CLASHES::NONE) {
            if (fixture.priority == FIXTURE::FRIENDLY_PRIORITY) return false;
            calendar.reschedule_fixture(fixture);
        }
        if (!add(fixture)) return false;
        calendar.post_rearrangement_news(fixture, &cause, old_date);
        return true;
    }

    /// Clubs get two free days before and after a continental match where that can be had.
    void make_rest_days(const FIXTURE &fixture)
    {
        for (const CLUB *club : {fixture.home, fixture.away})
            if (club->nation && club->nation->league_status)
                for (const int direction : {-1, 1}) move_a_day_further(club, fixture, direction);
    }

    void move_a_day_further(const CLUB *club, const FIXTURE &cause, int direction)
    {
        const DATE old_date = cause.date().add_days(2 * direction), new_date = old_date.add_days(direction);
        if (std::min(old_date, new_date) <= game_date) return;
        const auto found = calendar.get_fixtures(old_date, old_date, {.club = club, .team = FIXTURE::FIRST_TEAM});
        if (found.empty() || !found[0].unplayed() || friendly->is_friendly_comp(found[0].comp)) return;
        if (found[0].comp == cause.comp) return; // a tournament keeps its own pace

        FIXTURE moved = found[0];
        moved.set_date(new_date);
        if (resolutions >= MOST_RESOLUTIONS || !calendar.find_clashes(moved).fixtures.empty()) return;
        calendar.remove_fixture(found[0]);
        if (is_continental_club_fixture(moved)) resolutions++; // it will want rest days of its own
        if (add(moved)) calendar.post_rearrangement_news(moved, &cause, old_date);
    }

    FIX_MAN &calendar;
    int resolutions = 0;
};

bool FIX_MAN::add_fixture(FIXTURE fixture)
{
    if (!fixture.comp || !fixture.home || !fixture.away) {
        report_error("a fixture without its clubs or its competition");
        return false;
    }
    if (!friendly->is_friendly_comp(fixture.comp) || friendly->is_own_record(fixture.comp)) return SCHEDULER(*this).add(fixture);

    // A friendly tournament ends when one of its matches finds no room.
    if (!get_comp(fixture.comp)) return false;
    const bool stored = SCHEDULER(*this).add(fixture);
    if (!stored) friendly->cancel_clashing_fixture(fixture, nullptr);
    return stored;
}

void FIX_MAN::clear_club_fixtures_near(const CLUB *club, DATE date)
{
    const FIXTURE_FILTER filter{.club = club, .team = FIXTURE::FIRST_TEAM, .played = FIXTURE_FILTER::UNPLAYED};
    for (const FIXTURE &fixture : get_fixtures(std::max(date.add_days(-1), game_date.add_days(1)), date.add_days(1), filter))
        SCHEDULER(*this).move(fixture, nullptr);
}

/// The first and the last day to which a fixture may be moved; the first is the later one when there are none.
static std::pair<DATE, DATE> get_moving_window(const FIXTURE &fixture)
{
    const DATE date = fixture.date();
    switch (fixture.priority) {
    case FIXTURE::LEAGUE_PRIORITY: {
        if (!fixture.deadline_year) report_error("a league fixture without a deadline");
        const DATE deadline = fixture.deadline_year ? DATE(fixture.deadline_day, fixture.deadline_year) : date.add_weeks(2);
        return {deadline > date.add_weeks(20) ? date.add_weeks(4) : date.add_days(3), deadline};
    }
    case 4:
    case 6: return {date.add_days(3), date.add_weeks(2)};
    case 5: return {date, date.add_weeks(1)};
    case 7:
    case 8:
    case 10: return {date.add_days(-3), date.add_weeks(1)};
    default: return {date, date};
    }
}

void FIX_MAN::reschedule_fixture(FIXTURE &fixture)
{
    const int leg = round_code_leg(fixture.round_code);
    if (leg == FIRST_LEG || leg == SECOND_LEG)
        moved_legs.push_back({fixture.comp, fixture.stage_index, fixture.round_index, fixture.home, fixture.away});
    fixture.set_abandon_reason(0);

    const auto [earliest, latest] = get_moving_window(fixture);
    const DATE soonest = game_date.add_days(2);
    FIXTURE moved = fixture;
    for (const bool wide : {false, true})
        for (const int weekday : {WEDNESDAY, TUESDAY, SATURDAY, SUNDAY, MONDAY, THURSDAY, FRIDAY})
            for (DATE about = earliest; about < latest; about = about.add_days(4)) {
                const DATE date = nearest(about, weekday);
                if (date < soonest || date > latest) continue;
                put_on(moved, date);
                const int level = find_clashes(moved, wide).level;
                if (level > CLASHES::MINOR && level >= fixture.priority) continue;
                fixture = moved;
                return;
            }
    fixture.set_date(std::max(fixture.date(), game_date).add_days(2));
}

void FIX_MAN::post_rearrangement_news(const FIXTURE &moved, const FIXTURE *cause, DATE old_date)
{
    for (MOVE &move : moves) {
        const FIXTURE &told = move.moved;
        if (told.home != moved.home || told.away != moved.away || told.comp != moved.comp) continue;
        if (told.home_team != moved.home_team || told.away_team != moved.away_team) continue;
        return move.moved.set_date(moved.date());
    }
    MOVE &move = moves.emplace_back(MOVE{moved, cause ? *cause : FIXTURE()});
    if (!cause) move.cause.set_date(old_date);
}

void FIX_MAN::update_day()
{
    const int weekday = game_date.get_weekday();
    if (weekday == WEDNESDAY || weekday == THURSDAY) reserve_comp->schedule_reserve_fixtures(game_date.add_days(3));
    if (weekday == THURSDAY) reserve_comp->schedule_reserve_fixtures(game_date.add_days(1));
    send_rearrangement_news();
    if (weekday >= SATURDAY) forget_reserve_matches(game_date.add_days(-1));
    relabel_moved_legs();
}

void FIX_MAN::send_rearrangement_news()
{
    for (const MOVE &move : moves) post_fixture_moved_news(move.moved, move.cause);
    moves.clear();
}

/// Only humans ever look up their reserves' results.
void FIX_MAN::forget_reserve_matches(DATE date)
{
    const COMP_RECORD *reserves = named<COMP_RECORD>(key::RESERVE);
    if (!reserves) return;
    for (const FIXTURE &fixture : get_fixtures(date, date, {.comp = reserves, .postponed = true}))
        if (fixture.priority == FIXTURE::FRIENDLY_PRIORITY && !is_human_staff(fixture.home->manager) &&
            !is_human_staff(fixture.away->manager))
            remove_fixture(fixture);
}

void FIX_MAN::relabel_moved_legs()
{
    for (const MOVED_LEG &leg : std::exchange(moved_legs, {})) {
        const COMP *comp = get_comp(leg.comp);
        if (CUP *cup = comp ? comp->get_tree(leg.stage_index) : nullptr) cup->relabel_legs(leg.round_index, leg.home, leg.away);
    }
}
