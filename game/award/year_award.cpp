// The awards of the year, and the vote that decides one of them.
#include "engine/files/section.h"
#include "engine/language/characters.h"
#include "engine/random.h"
#include "engine/report.h"
#include "game/award/award_manager.h"
#include "game/award/award_news.h"
#include "game/database/clubs.h"
#include "game/database/person_names.h"
#include "game/people/staff_records.h"

#include <algorithm>
#include <utility>

constexpr size_t PLACES = 3;

// ---- The vote

void AWARD_SHORTLIST::fields(SECTION &section)
{
    section(nominees, publication, votes);
    section.require(nominees.size() <= CAPACITY);
}

void AWARD_SHORTLIST::publish(DATE today, std::vector<NOMINEE> chosen)
{
    nominees = std::move(chosen);
    // The order must not reveal the ratings.
    std::ranges::stable_sort(nominees, [](const NOMINEE &a, const NOMINEE &b) {
        const std::string first = format_staff_name(a.person, SURNAME_AND_INITIAL),
                          second = format_staff_name(b.person, SURNAME_AND_INITIAL);
        return compare_text_language(first, second, SAME_CASE) < 0;
    });
    publication = today;
    votes = {};
}

bool AWARD_SHORTLIST::is_entitled(const STAFF &human)
{
    return human.kind == STAFF::HUMAN_ACTIVE && human.national_side && !is_nation_second_team(human.national_side);
}

bool AWARD_SHORTLIST::may_vote(const STAFF *human) const
{
    return get_human_slot(human) >= 0 && !nominees.empty() && is_entitled(*human) && !get_vote(human);
}

void AWARD_SHORTLIST::vote(const STAFF *human, const STAFF *person)
{
    if (!may_vote(human) || std::ranges::count(nominees, ref(person), &NOMINEE::person) == 0)
        return void(report_error("no valid vote"));
    votes[size_t(get_human_slot(human))] = person;
}

const AWARD_SHORTLIST::NOMINEE *AWARD_SHORTLIST::get_vote(const STAFF *human) const
{
    const int slot = get_human_slot(human);
    if (slot < 0) return nullptr;
    for (const NOMINEE &nominee : nominees)
        if (nominee.person == votes[size_t(slot)]) return &nominee;
    return nullptr;
}

std::vector<STAFF *> AWARD_SHORTLIST::count_votes()
{
    std::vector<NOMINEE> ranked = std::exchange(nominees, {});
    if (ranked.empty()) return {};
    std::ranges::stable_sort(ranked, std::greater(), [](const NOMINEE &nominee) { return float(nominee.score); });
    std::vector<std::pair<int, STAFF *>> counts;
    for (const NOMINEE &nominee : ranked) counts.emplace_back(int(std::ranges::count(votes, nominee.person)), nominee.person);
    // Each nation's side, also one whose human manager has voted, votes at random for one of the first n nominees. n grows from side to
    // side and then starts again, so the top nominees get the most votes. The game's rule: the last one gets no vote.
    for (int side = 0; side < db_nation_count; side++) counts[size_t(random(side % int(ranked.size())))].first++;
    std::ranges::stable_sort(counts, std::greater(), &std::pair<int, STAFF *>::first);

    std::vector<STAFF *> order;
    for (const auto &[count, person] : counts) order.push_back(person);
    return order;
}

void AWARD_SHORTLIST::forget_person(const STAFF *person)
{
    std::erase_if(nominees, [&](const NOMINEE &nominee) { return nominee.person == person; });
}

// ---- The award

void YEAR_AWARD::fields(SECTION &section) { section(history, shortlist); }

std::vector<PAST_YEAR_AWARD> YEAR_AWARD::get_history() const { return award_manager->past_year_awards.get_nodes(history); }

void YEAR_AWARD::process_day(DATE today, NATION_AWARDS &awards)
{
    if (is_due(today, rules.only.vote)) {
        std::vector<AWARD_PLACE> places;
        for (STAFF *person : shortlist.count_votes()) places.push_back({.person = person, .club = person->club});
        give(today, places);
    }
    if (!is_due(today, award_day())) return;
    if (rules.only.vote.given()) return nominate(today);
    const std::vector<AWARD_PLACE> places = find_award_places(*this, awards);
    for (const AWARD_PLACE &place : places) awards.placed_today.push_back(place.person.staff);
    give(today, places);
}

void YEAR_AWARD::nominate(DATE today)
{
    const YEAR_RATINGS &ratings = award_manager->season_ratings;
    std::vector<AWARD_SHORTLIST::NOMINEE> chosen;
    for (STAFF *person : ratings.rank(rules.by, AWARD_SHORTLIST::CAPACITY, [](const STAFF &) { return true; }))
        chosen.push_back({.person = ref(person), .club = person->club, .score = float(ratings.get_world_rating(person))});
    if (chosen.size() < AWARD_SHORTLIST::CAPACITY) return;
    shortlist.publish(today, std::move(chosen));
    post_award_vote_news(*this);
}

void YEAR_AWARD::give(DATE today, const std::vector<AWARD_PLACE> &places)
{
    constexpr double SHARES[PLACES] = {1, 0.75, 0.5};
    if (places.size() < PLACES) return;
    const int first_year = spans_two_years() ? today.year - 1 : today.year;
    PAST_YEAR_AWARD result{.year = int16_t(today.year), .places = {places[0], places[1], places[2]}};
    award_manager->past_year_awards.add_node(history, result);
    post_year_award_news(*this, result);
    for (size_t place = 0; place < PLACES; place++) {
        STAFF *person = places[place].person.staff;
        const CLUB *club = places[place].club;
        apply_award_win(person, club, SHARES[place]);
        staff_records->record_award(person, club, record, first_year, spans_two_years(), int(place) + 1);
    }
}
