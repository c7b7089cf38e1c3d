// The lists of a search, and how it is run.
#include "game/search/player_search.h"

#include "engine/files/section.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/database/runtime_data.h"
#include "game/national/national_teams.h"
#include "game/people/workplace.h"
#include "game/search/grading.h"
#include "game/search/scout_manager.h"

#include <algorithm>

PLAYER_SEARCH::PLAYER_SEARCH(const STAFF &human, int in_slot)
    : title(get_slot_name(in_slot)), owner(&human), slot(int8_t(in_slot))
{
}

std::string PLAYER_SEARCH::get_slot_name(int slot)
{
    return format_message("[Short List|Player Search|Staff Search|Scout #<%d - number>]", std::min<int>(slot, FIRST_SCOUT_SLOT),
                          slot - FIRST_SCOUT_SLOT + 1);
}

void SCOUT_TARGET::fields(SECTION &section)
{
    section(nation);
    section(region);
    section.require(region == NO_REGION || (region >= 1 && region <= REGION_COUNT));
    section(comp, youth);
}

void PLAYER_SEARCH::fields(SECTION &section)
{
    if (!section.loading()) validate_list();
    bool without_meaning = false; // saved games have a byte here that nobody reads
    section(title, password, unchanged, without_meaning, has_file, filters, view);
    if (keeps_list()) section(list);
    section(scout, target, scouted_club, next_watch_date, next_report_date, steps_done, period_start, period_end);
    section(watched_players);
    section.require(scouted_club || watched_players.empty());
}

// ---- Its list

static int number_of(const SEARCH_ENTRY &entry) { return entry.person.staff.number(); }

static auto find_place(std::vector<SEARCH_ENTRY> &entries, int number)
{
    return std::ranges::lower_bound(entries, number, {}, number_of);
}

bool PLAYER_SEARCH::contains_person(const STAFF *person) const
{
    const auto place = std::ranges::lower_bound(list, person->id, {}, number_of);
    return place != list.end() && number_of(*place) == person->id && !place->is_hidden();
}

void PLAYER_SEARCH::put_entry(const SEARCH_ENTRY &entry)
{
    const auto place = find_place(list, number_of(entry));
    if (place != list.end() && number_of(*place) == number_of(entry)) *place = entry;
    else list.insert(place, entry);
    unchanged = false;
}

void PLAYER_SEARCH::add_person(const STAFF *person) { put_entry(SEARCH_ENTRY(*person, game_date)); }

bool PLAYER_SEARCH::remove_person(const STAFF *person)
{
    const bool found = std::erase_if(list, [&](const SEARCH_ENTRY &entry) { return number_of(entry) == person->id; });
    if (found) unchanged = false;
    return found;
}

void PLAYER_SEARCH::clear_list()
{
    list.clear();
    unchanged = false;
    set_scouted_club(nullptr);
}

/// True if the person can be on a list of this kind.
bool PLAYER_SEARCH::qualifies(const STAFF &person) const
{
    if (has_retired(&person)) return false;
    // The game's rule: a director of football can be found, unlike the others on the board.
    const bool runs_the_club = person.club_job >= JOB_CHAIRMAN && person.club_job <= JOB_GENERAL_MANAGER;
    return is_for_staff() ? person.non_player && !runs_the_club : person.player != nullptr;
}

/// Finds the person by his names and date of birth.
static const STAFF *find_again_in_tables(const STAFF_REF &person)
{
    for (const STAFF &other : computer_staff())
        if (other.birth_date == person.birth_date && other.second_name == person.second && other.first_name == person.first &&
            other.common_name == person.common)
            return &other;
    return nullptr;
}

void PLAYER_SEARCH::validate_list(bool find_again)
{
    for (SEARCH_ENTRY &entry : list) {
        const STAFF *person = entry.person.find();
        if (find_again) {
            entry.date = game_date;
            if (!person) person = find_again_in_tables(entry.person);
        }
        entry.person.staff = person;
    }
    std::erase_if(list, [this](const SEARCH_ENTRY &entry) {
        const STAFF *person = entry.person.staff;
        return !is_real_person(person) || is_human_staff(person) || !qualifies(*person);
    });
    if (!find_again) return;
    std::ranges::stable_sort(list, {}, number_of);
    const auto doubles = std::ranges::unique(list, {}, number_of);
    list.erase(doubles.begin(), doubles.end());
}

// ---- The people whom the manager knows

/// A manager knows famous players, and those whom his club has lately asked its scouts to watch. In his own region he also knows
/// players who are on a transfer or loan list or have no contract, and those who can play for his national side. He knows all staff.
bool PLAYER_SEARCH::knows(const STAFF &person, const SEARCH_VIEWER &viewer) const
{
    if (is_for_staff()) return person.non_player != nullptr;
    if (!person.player) return false;
    if (get_reputation_seen_by(&person, &viewer.manager) >= KNOWN_AT_HOME ||
        scout_manager->has_scouting_request(&person, viewer.club))
        return true;
    // A player on loan counts where his own club is.
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(&person);
    const NATION *nation = contract && contract->club ? contract->club->nation.get() : find_base(person);
    return nation && nation->region == viewer.home->region &&
           (is_staff_listed(&person) || is_staff_listed_for_loan(&person) || !contract ||
            national_teams->is_eligible(&person, viewer.manager.national_side));
}

void PLAYER_SEARCH::build_known_pool(const SEARCH_VIEWER &viewer, std::span<const PLAYER_SEARCH> own_searches)
{
    list.clear();
    pool_date = game_date;
    for (const STAFF &person : computer_staff()) {
        if (!knows(person, viewer) || !qualifies(person) || is_employed_by(person, viewer.club)) continue;
        list.emplace_back(person, game_date);
        if (person.non_player) list.back().estimate = get_reputation_seen_by(&person, &viewer.manager, AS_NON_PLAYER);
    }
    if (is_for_staff()) return; // he knows all staff already, and the lists of players don't have their reputation
    const bool was_unchanged = unchanged;
    // Players whom a scout has in mind but hasn't reported are unknown to the manager.
    for (const PLAYER_SEARCH &search : own_searches) {
        if (!search.keeps_list()) continue;
        for (const SEARCH_ENTRY &entry : search.list) {
            const STAFF *person = entry.person.find();
            if (!entry.is_hidden() && person && qualifies(*person) && !is_employed_by(*person, viewer.club)) put_entry(entry);
        }
    }
    unchanged = was_unchanged; // the file holds only the settings, and they are the same
}

// ---- Running the search

static void add_for_this_run(std::vector<SEARCH_ENTRY> &candidates, const STAFF &person)
{
    const auto place = find_place(candidates, person.id);
    if (place == candidates.end() || number_of(*place) != person.id)
        candidates.insert(place, SEARCH_ENTRY(person, game_date, SEARCH_ENTRY::TEMPORARY));
    else if (place->is_hidden()) *place = SEARCH_ENTRY(person, game_date, SEARCH_ENTRY::TEMPORARY);
}

void PLAYER_SEARCH::add_own_squad(std::vector<SEARCH_ENTRY> &candidates) const
{
    const CLUB *club = owner->club;
    if (filters.chosen(SEARCH_FILTERS::WITHOUT_OWN_SQUAD) || !club) return;
    const bool first = filters.chosen(SEARCH_FILTERS::WITH_FIRST_SQUAD),
               second = filters.chosen(SEARCH_FILTERS::WITH_SECOND_SQUAD);
    // The second squad is the club's reserves, or its partner club if it has no reserves of its own. The filter for one squad leaves
    // out the other.
    const bool has_reserves = club_special_status_check(club);
    const CLUB *partner = get_parent_club(club);
    for (const STAFF *member : copy_club_squad(club)) {
        const bool in_second = has_reserves ? member->flags & STAFF::RESERVE_SQUAD : partner && member->club == partner;
        const bool in_first = has_reserves ? member->flags & STAFF::FIRST_TEAM : partner && member->club == club;
        if ((first && in_second) || (second && in_first) || !is_real_person(member) || !qualifies(*member)) continue;
        add_for_this_run(candidates, *member);
    }
}

/// Players who have left the watched club are no longer reported on.
void PLAYER_SEARCH::forget_departed_players()
{
    std::erase_if(watched_players, [this](const SCOUTED_PLAYER &player) {
        return !is_real_person(player.person) || player.person->club != scouted_club;
    });
}

/// Each key is computed only once, because some are slow.
static void sort_entries(std::vector<SEARCH_ENTRY> &entries, const GET_SORT_KEY &get_key)
{
    struct KEYED {
        SORT_KEY key;
        std::string name;
        SEARCH_ENTRY entry;
    };
    std::vector<KEYED> keyed;
    keyed.reserve(entries.size());
    for (const SEARCH_ENTRY &entry : entries)
        keyed.push_back({get_key(entry), format_staff_name(entry.person.staff, SURNAME_FIRST), entry});
    std::ranges::stable_sort(keyed, [](const KEYED &a, const KEYED &b) {
        if (a.key.number != b.key.number) return a.key.number > b.key.number;
        if (const int order = compare_text_language(a.key.text, b.key.text, SAME_CASE)) return order < 0;
        return compare_text_language(a.name, b.name, SAME_CASE) < 0;
    });
    std::ranges::transform(keyed, entries.begin(), &KEYED::entry);
}

SEARCH_RESULTS PLAYER_SEARCH::run_search(std::span<const PLAYER_SEARCH> own_searches, const GET_SORT_KEY &get_key)
{
    const SEARCH_VIEWER viewer(*owner);
    if (!viewer.home) return {};
    if (!keeps_list() && pool_date != game_date) build_known_pool(viewer, own_searches);
    validate_list();
    forget_departed_players();

    // While a scout only watches a club, the players whom he has found on earlier tasks are not shown.
    std::vector<SEARCH_ENTRY> candidates;
    if (!scouted_club || target.is_set()) candidates = list;
    add_own_squad(candidates);
    for (const SCOUTED_PLAYER &player : watched_players) add_for_this_run(candidates, *player.person);

    SEARCH_RESULTS results{.has_stored = !watched_players.empty()};
    for (const SEARCH_ENTRY &entry : candidates) {
        if (entry.is_hidden()) continue;
        results.candidates++;
        if (!(entry.flags & SEARCH_ENTRY::TEMPORARY)) results.has_stored = true;
        if (filters.matches({*entry.person.staff, entry, viewer})) results.entries.push_back(entry);
    }
    if (get_key) sort_entries(results.entries, get_key);
    return results;
}

// ---- The scout and the club that he watches

void PLAYER_SEARCH::set_search_subject(const STAFF *person)
{
    const bool is_same_scout = person && get_search_subject() == person;
    const bool never_had_one = !person && !scout.staff; // a scout who has left is still stored, and is cleared below
    if (is_same_scout || never_had_one) return;
    scout = make_staff_ref(person);
    target = {};
    awaits_club = false;
    steps_done = 0;
    set_scouted_club(nullptr);
}

void PLAYER_SEARCH::set_scouted_club(const CLUB *club)
{
    awaits_club = false;
    if (scouted_club == club) return;
    scouted_club = club;
    watched_players.clear();
    unchanged = false;
}

void PLAYER_SEARCH::forget_person(const STAFF *person)
{
    std::erase_if(watched_players, [person](const SCOUTED_PLAYER &player) { return player.person == person; });
}

const SCOUTED_PLAYER *PLAYER_SEARCH::find_report(const STAFF *person) const
{
    if (!person || person->club != scouted_club) return nullptr;
    const auto found =
        std::ranges::find_if(watched_players, [&](const SCOUTED_PLAYER &player) { return player.person == person; });
    return found == watched_players.end() ? nullptr : &*found;
}
