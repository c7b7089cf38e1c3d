#include "game/award/award_manager.h"

#include "engine/files/saved_game.h"
#include "engine/report.h"
#include "game/comp/comp_util.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"

#include <algorithm>

// ---- A set

static bool exists(const AWARD_SET &rules)
{
    if (const NATION *nation = named<NATION>(rules.nation)) return find_key_nation(nation) && find_key_nation(nation)->in_use();
    return rules.nation == NONE && (rules.continent == NONE || continent_has_key_nation(named<CONTINENT>(rules.continent)));
}

static std::unique_ptr<AWARD> make_award(int set, int number, NAME comp, const AWARD_RULES &row)
{
    switch (row.by) {
    case AWARD_BY::MONTH_RATING:
    case AWARD_BY::MONTH_POINTS: return std::make_unique<MONTH_AWARD>(set, number, comp, row);
    case AWARD_BY::ELEVEN:
    case AWARD_BY::WEEK: return std::make_unique<TEAM_AWARD>(set, number, comp, row);
    default: return std::make_unique<YEAR_AWARD>(set, number, comp, row);
    }
}

NATION_AWARDS::NATION_AWARDS(int set_number) : number(set_number), rules(*all_award_sets()[size_t(set_number)])
{
    int row = 0;
    for (const AWARD_GROUP &group : rules.groups)
        for (const AWARD_RULES &award : group.awards) {
            const bool runs = group.comp == NONE || get_comp(named<COMP_RECORD>(group.comp));
            if (runs && named<STAFF_COMP>(NAME(award.award))) awards.push_back(make_award(number, row, group.comp, award));
            row++;
        }
}

void NATION_AWARDS::fields(SECTION &section)
{
    for (const auto &award : awards) section(*award);
    section(month_ratings);
}

void NATION_AWARDS::process_day(DATE today)
{
    placed_today.clear();
    for (const auto &award : awards) award->process_day(today, *this);
    if (today.add_days(1).get_day_of_month() == 1) month_ratings.start_month();
}

// ---- All of them

AWARD_MANAGER::AWARD_MANAGER(SAVED_GAME *save) : sets(all_award_sets().size())
{
    for (size_t number = 0; number < sets.size(); number++)
        if (exists(*all_award_sets()[number])) sets[number] = std::make_unique<NATION_AWARDS>(int(number));
    if (save) save->load("awards.dat", *this);
    else free_staff_comp_history(); // a game only keeps the awards that are given during it
}

void AWARD_MANAGER::save_to_disk(SAVED_GAME &save) { save.store("awards.dat", *this); }

void AWARD_MANAGER::fields(SECTION &section)
{
    for (const auto &set : sets)
        if (set) section(*set);
    section(season_ratings, calendar_year_ratings, past_year_awards, past_team_awards);
}

void AWARD_MANAGER::process_day(DATE today)
{
    constexpr int END_OF_SEASON = 170, END_OF_YEAR = 364; // days of the year
    for (const auto &set : sets)
        if (set) set->process_day(today);
    vote_candidates = {};
    if (today.day == END_OF_SEASON) season_ratings.clear();
    if (today.day == END_OF_YEAR) calendar_year_ratings.clear();
}

void AWARD_MANAGER::add_match_ratings(const FIXTURE &fixture, const MATCH_STATS_RECORD &match)
{
    const COMP_RECORD *comp = fixture.comp;
    // The game's rule: matches of national sides count only in the World Cup and its qualifying sections, which have a category
    // of their own.
    if (comp && get_fixture_category(comp, &fixture) == INTERNATIONAL_CATEGORY) return;
    const NATION *nation = comp ? comp->nation.get() : nullptr;
    if (is_club_league_comp(comp))
        for (const auto &set : sets)
            if (set && nation && nation == set->rules.nation) set->month_ratings.add_match(match);

    season_ratings.add_match(fixture, match, [](const STAFF &person) {
        constexpr int KNOWN = 5000;
        // In some years these nations have fewer than three well-known players for their own awards.
        return is_one_of(person.nation, {key::GREECE, key::NORTHERN_IRELAND, key::REPUBLIC_OF_IRELAND}) ||
               (person.player && person.player->current_reputation > KNOWN);
    });
    // Only a few nations have awards for a calendar year. The first list is for players at their clubs: only the matches in these
    // nations' own competitions count. The second is for their citizens, whose matches count wherever their clubs play.
    const bool counts_for_all = is_one_of(nation, {key::BELGIUM, key::FRANCE, key::HOLLAND, key::SWEDEN});
    calendar_year_ratings.add_match(fixture, match, [&](const STAFF &person) {
        return counts_for_all || is_one_of(person.nation, {key::DENMARK, key::FRANCE, key::SWEDEN});
    });
}

void AWARD_MANAGER::forget_person(const STAFF *person)
{
    for (const auto &set : sets) {
        if (!set) continue;
        set->month_ratings.forget_person(person);
        for (const auto &award : set->awards) award->forget_person(person);
    }
    season_ratings.forget_person(person);
    calendar_year_ratings.forget_person(person);
}

// ---- Finding awards

template <class TEST> static AWARD *find_first(const std::vector<std::unique_ptr<NATION_AWARDS>> &sets, TEST is_wanted)
{
    for (const auto &set : sets)
        if (set)
            for (const auto &award : set->awards)
                if (is_wanted(*award)) return award.get();
    return nullptr;
}

AWARD *AWARD_MANAGER::find_award(int set, int number) const
{
    return find_first(sets, [&](const AWARD &award) { return award.set == set && award.number == number; });
}

AWARD *AWARD_MANAGER::find_award_by_record(const STAFF_COMP *record) const
{
    return find_first(sets, [&](const AWARD &award) { return award.record == record; });
}

const STAFF_COMP *AWARD_MANAGER::find_award_by_competition(const COMP_RECORD *comp) const
{
    const AWARD *found = comp ? find_first(sets, [&](const AWARD &award) { return award.comp == comp; }) : nullptr;
    return found ? found->record.get() : nullptr;
}

const NATION_AWARDS *AWARD_MANAGER::find_nation_awards(const NATION *nation) const
{
    for (const auto &set : sets)
        if (set && nation && nation == set->rules.nation) return set.get();
    return nullptr;
}

// ---- Votes

void AWARD_MANAGER::set_vote_candidate(const STAFF *human, const STAFF *nominee, YEAR_AWARD *award)
{
    if (const int slot = get_human_slot(human); slot >= 0) vote_candidates[size_t(slot)] = {ref(nominee), award};
    else report_error("not a human manager");
}

const VOTE_CANDIDATE *AWARD_MANAGER::get_vote_candidate(const STAFF *human, const STAFF *person) const
{
    const int slot = get_human_slot(human);
    if (slot < 0 || !person) return nullptr;
    const VOTE_CANDIDATE &candidate = vote_candidates[size_t(slot)];
    return candidate.nominee == person && candidate.award->shortlist.may_vote(human) ? &candidate : nullptr;
}
