// `choose_venue` decides whether a match is played at home. If not, `choose_neutral_ground` finds the nation, and `pick_stadium`
// the best of its largest grounds.
#include "game/comp/stadium_manager.h"

#include "engine/files/saved_game.h"
#include "engine/random.h"
#include "game/comp/host_country.h"
#include "game/comp/rounds.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/names.h"

#include <bit>

namespace {

constexpr int GROUP_GROUNDS = 9; ///< number of grounds over which the matches of a tournament are spread
constexpr int GROUNDS_LOOKED_AT = 30;
constexpr int SMALLEST_VENUE = 5000; ///< for nations whose leagues run
/// England's national stadium is being rebuilt. Until 2003 the national side tours the country. The game's rule: no match is
/// drawn to the stadium until 2004. Only the country's own finals, which are always held there, stay.
constexpr int ENGLAND_RETURNS_HOME = 2003, ENGLISH_STADIUM_REOPENS = 2004;

bool is_national_stadium(const STADIUM *stadium) { return stadium->city->nation->national_stadium == stadium; }

bool has_place_on_map(const STADIUM *stadium)
{
    return stadium->city && stadium->city->nation && stadium->city->nation->continent;
}

/// Returns the distance in units of 2.5 km, as if the earth were flat.
double distance(const STADIUM *from, const STADIUM *to)
{
    constexpr double PER_DEGREE = 400.0 / 9;
    return PER_DEGREE * std::hypot(from->city->latitude - to->city->latitude, from->city->longitude - to->city->longitude);
}

/// Rates how fair the journeys of the two clubs are, from 50,000 to 200,000. 100,000 if they do not count, because a town is not
/// known or the ground is small. Clubs that are 75 km or more apart want a ground between them, neighbours one that is near.
double score_journeys(const STADIUM *stadium, const FIXTURE &fixture)
{
    const STADIUM *home = fixture.home->stadium, *away = fixture.away->stadium;
    if (!home || !away || !home->city || !away->city || stadium->capacity <= 10000) return 100000;
    const double apart = distance(home, away), longer = std::max(distance(home, stadium), distance(away, stadium));
    if (apart >= 30 && longer < apart * 10 / 17) return 200000;
    if (apart >= 30) return longer < apart * 5 / 6 ? 100000 : 50000;
    if (longer <= 14) return 200000;
    if (longer < 30) return 180000;
    if (longer < 50) return 140000;
    return longer < 100 ? 100000 : 50000;
}

/// Rates how well the ground suits the expected crowd.
double size_factor(const STADIUM *stadium, const FIXTURE &fixture)
{
    const double seats = stadium->capacity;
    const double crowd = is_national_team(fixture.home)
                             ? 60000
                             : std::max(5000.0, double(fixture.home->average_attendance) + fixture.away->average_attendance);
    if (seats > crowd) return 1.2 / (1 + std::max(0.0, seats - crowd - 5000) / 12000);
    for (const double share : {0.3, 0.7, 0.9})
        if (seats < share * crowd) return share;
    return 1;
}

double score_stadium(const STADIUM *stadium, int flags, const FIXTURE &fixture)
{
    if (stadium->city->nation == key::ENGLAND && is_national_stadium(stadium) && game_date.year < ENGLISH_STADIUM_REOPENS)
        return 0;
    double score = flags & BETWEEN ? score_journeys(stadium, fixture) : 100000;
    if (flags & SIZED) score *= size_factor(stadium, fixture);
    else if (flags & NATIONAL) score = random(stadium->capacity); // without a host nation: any national stadium
    return score * (0.8 + 0.004 * random(100));
}

/// Returns 0 for GROUND_1, 1 for GROUND_2, and so on.
int group_ground_number(int flags) { return std::countr_zero(unsigned(flags & NUMBERED_GROUNDS) / GROUND_1); }

} // namespace

STADIUM_MANAGER::STADIUM_MANAGER(SAVED_GAME *save)
{
    if (save) save->load("stadiums.dat", *this);
    else build_venue_list();
}

void STADIUM_MANAGER::save_to_disk(SAVED_GAME &save) { save.store("stadiums.dat", *this); }

void STADIUM_MANAGER::fields(SECTION &section)
{
    section(bookings, venues);
    section.require(std::ranges::all_of(venues, [](const STADIUM *stadium) { return stadium && has_place_on_map(stadium); }));
}

void STADIUM_MANAGER::build_venue_list()
{
    venues.clear();
    for (const STADIUM &stadium : all<STADIUM>())
        if (has_place_on_map(&stadium) && (!stadium.city->nation->league_status || stadium.capacity >= SMALLEST_VENUE))
            venues.emplace_back(&stadium);
    std::ranges::stable_sort(venues, [](const STADIUM *a, const STADIUM *b) { return a->capacity > b->capacity; });
}

void STADIUM_MANAGER::update_day(DATE today)
{
    if (today.day == 0) build_venue_list();
    if (today.day % 30 == 0) std::erase_if(bookings, [&](const BOOKING &booking) { return booking.date < today; });
}

bool STADIUM_MANAGER::is_free(const STADIUM *stadium, DATE date) const
{
    return std::ranges::none_of(bookings,
                                [&](const BOOKING &booking) { return booking.date == date && booking.stadium == stadium; });
}

void STADIUM_MANAGER::add_booking(const STADIUM *stadium, DATE date) { bookings.push_back({date, ref(stadium)}); }

void STADIUM_MANAGER::choose_venue(FIXTURE &fixture, int flags, ref<STADIUM> named)
{
    if (flags & MONACO) {
        const CLUB *monaco = ref<CLUB>(key::AS_MONACO);
        if (monaco && monaco->stadium && !fixture.involves(monaco)) {
            fixture.stadium = monaco->stadium;
            fixture.neutral_venue = true;
            return;
        }
        flags = NATIONAL;
    }
    if (flags == OWN_GROUND) {
        if (choose_home_ground(fixture)) return;
        flags = SIZED;
    }
    // A national side without a ground of its own is at home everywhere in its country.
    fixture.neutral_venue = !(flags == SIZED && is_national_team(fixture.home));
    if (flags & NAMED_GROUND) fixture.stadium = named;
    else if (flags == NO_GROUND) fixture.stadium = nullptr;
    else fixture.stadium = choose_neutral_ground(fixture, flags);
}

/// Returns false for a national side that has no ground of its own at present.
bool STADIUM_MANAGER::choose_home_ground(FIXTURE &fixture)
{
    constexpr int LARGE_ENOUGH_FOR_CHAMPIONS = 40000;
    const CLUB *home = fixture.home;
    const bool rebuilding = home->nation == key::ENGLAND && fixture.year < ENGLAND_RETURNS_HOME;
    if (is_national_team(home) && (rebuilding || !home->stadium)) return false;
    fixture.stadium = home->stadium;
    fixture.neutral_venue = false;

    // After the qualifying rounds of the Champions Cup, a Finnish club with a small ground plays in the national stadium if that
    // is free.
    const bool finnish_champions = home->nation && home->nation == key::FINLAND && fixture.comp == key::EUROPEAN_CHAMPIONS_CUP;
    if (finnish_champions && fixture.stage_index >= 0 && home->stadium && home->stadium->capacity < LARGE_ENOUGH_FOR_CHAMPIONS) {
        const STADIUM *national = home->nation->national_stadium;
        if (national && is_free(national, fixture.date())) {
            add_booking(national, fixture.date());
            fixture.stadium = national;
        }
    }
    return true;
}

STADIUM *STADIUM_MANAGER::choose_neutral_ground(const FIXTURE &fixture, int flags)
{
    const HOST_NATIONS hosts = host_country->find_host(fixture.comp, fixture.year);
    const NATION *nation = hosts.host ? hosts.host : fixture.comp->nation, *other_host = nullptr;
    if (hosts.co_host && flags & NUMBERED_GROUNDS) {
        // Two hosts take turns, as VENUE says.
        const int number = group_ground_number(flags);
        nation = number % 2 ? hosts.host : hosts.co_host;
        other_host = number % 2 ? hosts.co_host : hosts.host;
        flags = number == 0 ? NATIONAL : GROUND_1 << (number - 1) / 2;
    }
    if (flags == SIZED && is_national_team(fixture.home)) nation = fixture.home->nation;
    if (flags == NATIONAL && nation) {
        if (nation->national_stadium) {
            add_booking(nation->national_stadium, fixture.date());
            return nation->national_stadium;
        }
        flags = is_national_team(fixture.home) ? SIZED : GROUND_1;
    }
    STADIUM *stadium = pick_stadium(flags, nation, fixture);
    // Besides the national stadium, each host uses its four largest grounds. So the other one can help out with its next four.
    if (!stadium && other_host) stadium = pick_stadium(flags << 4, other_host, fixture);
    // A small nation has fewer grounds than a tournament asks for; its matches are played all the same.
    if (!stadium && flags & NUMBERED_GROUNDS) stadium = pick_stadium(SIZED, nation, fixture);
    return stadium ? stadium : fixture.home->stadium;
}

/// Chooses among the largest grounds of `nation` and books the one that it returns. If `nation` is null, those of the competition's
/// continent count, or of the world.
STADIUM *STADIUM_MANAGER::pick_stadium(int flags, const NATION *nation, const FIXTURE &fixture)
{
    const CONTINENT *continent = fixture.comp->continent;
    const bool by_number = flags & NUMBERED_GROUNDS;
    // In this section several matches are played on one ground on the same day.
    const bool shared = fixture.comp == key::WORLD_CUP_OCEANIA_QUALIFYING_SECTION;
    STADIUM *best = nullptr;
    double best_score = 0;
    int counted = 0;
    for (STADIUM *stadium : venues) {
        const NATION *country = stadium->city->nation;
        const bool in_area = nation ? country == nation : !continent || country->continent == continent;
        if (!in_area) continue;
        if (!is_national_team(fixture.home) && (fixture.home->stadium == stadium || fixture.away->stadium == stadium)) continue;
        // The national stadium has no number. With NATIONAL it is the only one that is looked at.
        if (is_national_stadium(stadium) && (by_number || flags & NO_NATIONAL)) continue;
        if (!is_national_stadium(stadium) && !by_number && flags & NATIONAL) continue;
        const int number = counted++;
        if (number == GROUNDS_LOOKED_AT) break;
        // If the ground with this number is booked, the ninth one after it takes its place.
        if (by_number && number % GROUP_GROUNDS != group_ground_number(flags)) continue;
        if (!is_free(stadium, fixture.date()) && !(by_number && shared)) continue;
        const double score = by_number ? 1 : score_stadium(stadium, flags, fixture);
        if (score > best_score) {
            best = stadium;
            best_score = score;
        }
    }
    if (best) add_booking(best, fixture.date());
    // If no ground is free, the match is played at the national stadium all the same.
    else if (nation && !(flags & NO_NATIONAL) && flags & (NATIONAL | BETWEEN | SIZED)) return nation->national_stadium;
    return best;
}
