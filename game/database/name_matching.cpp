#include "game/database/name_matching.h"

#include "engine/language/characters.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/orderings.h"
#include "game/database/person_names.h"

#include <array>

bool text_contains(std::string_view text, std::string_view search)
{
    for (; text.size() >= search.size(); text.remove_prefix(1))
        if (compare_text_language(text.substr(0, search.size()), search) == 0) return true;
    return false;
}

static bool any_contains(std::initializer_list<std::string_view> texts, std::string_view search)
{
    return std::ranges::any_of(texts, [&](std::string_view text) { return text_contains(text, search); });
}

static bool continent_names_match(const CONTINENT *land, std::string_view search)
{
    return land &&
           any_contains({land->name, land->abbreviation, land->adjective, land->long_text, land->federation_name}, search);
}

static bool nation_names_match(const NATION *nation, std::string_view search, bool with_continent = true)
{
    if (!nation) return false;
    return any_contains({nation->name, nation->short_name, nation->abbreviation, nation->nationality}, search) ||
           (with_continent && continent_names_match(nation->continent, search));
}

static bool division_names_match(const COMP_RECORD *division, std::string_view search)
{
    return division && any_contains({division->name, division->short_name, division->abbreviation}, search);
}

static bool club_names_match(const CLUB &club, std::string_view search)
{
    return any_contains({club.name, club.short_name}, search) || division_names_match(club.current_division, search) ||
           nation_names_match(club.nation, search);
}

static std::vector<std::string> list_names(const STAFF &person)
{
    std::vector<std::string> names;
    for (int style = FULL_NAME; style <= FORMAL_NAME; style++) names.push_back(format_staff_name(&person, NAME_STYLE(style)));
    return names;
}

static bool person_names_match(const STAFF &person, std::string_view search)
{
    return std::ranges::any_of(list_names(person), [&](const std::string &name) { return text_contains(name, search); });
}

namespace {

/// How well a name matches a search, from the best to the worst.
enum MATCH { WHOLE_NAME, BEGINNING, PART, NO_MATCH, MATCHES };

MATCH rate_match(std::string_view name, std::string_view search)
{
    if (!text_contains(name, search)) return NO_MATCH;
    if (!text_contains(name.substr(0, search.size()), search)) return PART;
    return name.size() == search.size() ? WHOLE_NAME : BEGINNING;
}

/// Puts the records whose own names match best first. Otherwise "Gent" would begin with all clubs of Argentina.
void sort_by_match(std::vector<int32_t> &found, std::string_view search, auto names_of)
{
    std::array<std::vector<int32_t>, MATCHES> by_match;
    for (const int32_t number : found) {
        MATCH best = NO_MATCH;
        for (const std::string &name : names_of(number)) best = std::min(best, rate_match(name, search));
        by_match[best].push_back(number);
    }
    found.clear();
    for (const std::vector<int32_t> &numbers : by_match) found.insert(found.end(), numbers.begin(), numbers.end());
}

} // namespace

bool person_or_places_match(const STAFF &person, std::string_view search)
{
    return person_names_match(person, search) || nation_names_match(person.nation, search) ||
           (person.club && club_names_match(*person.club, search));
}

std::vector<int32_t> search_clubs(std::string_view search, bool national_sides)
{
    std::vector<int32_t> found;
    const auto without_second_sides = all_clubs().first(db_club_count - db_nation_count); // the nations' second sides come last
    for (const CLUB &club : without_second_sides)
        if (is_national_team(&club) == national_sides && club.nation && club.nation->continent && club_names_match(club, search))
            found.push_back(club.id);
    std::ranges::sort(found, [](int32_t a, int32_t b) { return compare_clubs_by_short_name(&db_clubs[a], &db_clubs[b]); });
    sort_by_match(found, search, [](int32_t number) {
        return std::vector<std::string>{db_clubs[number].name, db_clubs[number].short_name};
    });
    return found;
}

std::vector<int32_t> search_people(std::string_view search, bool non_players)
{
    std::vector<bool> club_matches, nation_matches;
    for (const CLUB &club : all_clubs()) club_matches.push_back(club_names_match(club, search));
    for (const NATION &nation : all_nations()) nation_matches.push_back(nation_names_match(&nation, search));
    std::vector<int32_t> found;
    for (const STAFF &person : all_staff()) {
        if (person.kind != STAFF::BOTH_KINDS && person.kind != (non_players ? STAFF::NON_PLAYER_KIND : STAFF::PLAYER_KIND))
            continue;
        if ((person.club && club_matches[person.club.number()]) || (person.nation && nation_matches[person.nation.number()]) ||
            nation_names_match(person.second_nation, search, false) || person_names_match(person, search))
            found.push_back(person.id);
    }
    sort_by_match(found, search, [](int32_t number) { return list_names(db_staff[number]); });
    return found;
}
