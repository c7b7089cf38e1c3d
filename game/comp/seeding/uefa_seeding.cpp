// Ranks the European nations, and works out the number of their places.
#include "game/comp/seeding/uefa_seeding.h"

#include "engine/files/saved_game.h"
#include "engine/steps.h"
#include "game/comp/cups/cup.h"
#include "game/comp/seeding/seeding_list.h"
#include "game/comp/seeding/uefa_seeding_news.h"
#include "game/comp/squad_manager.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"

using namespace key;

namespace {

constexpr DAY SEEDING_DAY = "21 Jun";
constexpr int INVITATION_DAY = 100; ///< day of the year
constexpr DAY REGISTRATION_DAYS[] = {"Fri 4 Aug", "Fri 1 Sep", "Tue 2 Feb"};

bool is_first_year() { return game_date.year == get_initial_game_date().year; }

// These are each nation's totals, which leagues and boards use. The clubs get their places by the tables in uefa_allocation.cpp.
// Change both together. `rank` counts from 0.

int champions_cup_places(int rank) { return by_steps(rank, {{47, 0}, {14, 1}, {5, 2}, {2, 3}}, 4); }

/// A nation with fewer places in the Champions Cup can have more here, but never more in total.
int uefa_cup_places(int rank) { return by_steps(rank, {{49, 0}, {47, 1}, {20, 2}, {14, 3}, {7, 2}, {5, 4}}, 3); }

/// Some nations have no place or a fixed number of them, in part only in the first year. The others have places by their rank:
/// `before` is the number of these nations that came earlier, and grows if this is one of them. Belgium always counts as one.
int intertoto_places(ref<NATION> nation, int &before)
{
    if (is_one_of(nation, {SCOTLAND, MOLDOVA, SAN_MARINO, ANDORRA, BOSNIA_HERZEGOVINA, LIECHTENSTEIN})) return 0;
    if (!is_first_year() && is_one_of(nation, {ENGLAND, TURKEY})) return 1;
    if (is_first_year() && nation == FRANCE) return 3;
    const int number = before++;
    if (is_first_year() && nation == BELGIUM) return 2;
    return by_steps(number, {{42, 0}, {15, 1}}, 2);
}

} // namespace

UEFA_SEEDING::UEFA_SEEDING(SAVED_GAME *save)
{
    if (save) save->load("uefa_seeding.dat", *this);
    else
        for (const NATION &nation : all_nations())
            if (nation.continent && nation.continent == EUROPE) entries.push_back({ref(&nation)});
}

void UEFA_SEEDING::save_to_disk(SAVED_GAME &save) { save.store("uefa_seeding.dat", *this); }

void UEFA_SEEDING::fields(SECTION &section) { section(entries, last_year, applicants, cup_pairs); }

void UEFA_SEEDING::update()
{
    if (!get_comp(ref<COMP_RECORD>(EUROPEAN_CHAMPIONS_CUP))) return;
    if (last_year == 0 || game_date >= SEEDING_DAY.date(game_date.year)) give_out_places();

    const COMP *premier = get_comp(ref<COMP_RECORD>(ENGLISH_PREMIER_DIVISION));
    // In the first year the places have been given out before this day, so nobody is invited.
    if (game_date.day == INVITATION_DAY && premier && last_year < game_date.year)
        for (const CLUB *club : premier->collect_teams()) send_intertoto_invitation(club);
    // In February of the first year, no European cup is being played yet.
    for (const REGISTRATION_PHASE phase : {FOR_QUALIFYING, FOR_FIRST_ROUNDS, FOR_LATER_STAGES})
        if (game_date == REGISTRATION_DAYS[phase - 1].date(game_date.year) && !(phase == FOR_LATER_STAGES && is_first_year()))
            squad_manager->request_registration(phase);
    squad_manager->register_for_silent_managers();
}

void UEFA_SEEDING::update_coefficients()
{
    constexpr int SEASONS = 5;
    for (UEFA_NATION_ENTRY &entry : entries) {
        NATION &nation = *entry.nation;
        if (!is_first_year()) {
            for (int season = 0; season < SEASONS; season++)
                nation.season_coefficients[season] = nation.season_coefficients[season + 1];
            nation.season_coefficients[SEASONS] = entry.clubs ? double(entry.points) / entry.clubs : 0;
        }
        entry = {entry.nation};
        for (int season = 0; season < SEASONS; season++) entry.coefficient += float(nation.season_coefficients[season]);
    }
    std::ranges::stable_sort(entries, std::greater(), [](const UEFA_NATION_ENTRY &entry) { return float(entry.coefficient); });
}

std::vector<int> UEFA_SEEDING::assign_nation_places()
{
    constexpr size_t FAIR_PLAY_PLACES = 3;
    std::vector<int> fair_play;
    int with_intertoto_places = 0;
    for (int rank = 0; rank < int(entries.size()); rank++) {
        UEFA_NATION_ENTRY &entry = entries[rank];
        entry.champions_cup_places = entry.nation == LIECHTENSTEIN ? 0 : champions_cup_places(rank);
        entry.uefa_cup_places = is_one_of(entry.nation, {LIECHTENSTEIN, SAN_MARINO}) ? 0 : uefa_cup_places(rank);
        entry.intertoto_places = intertoto_places(entry.nation, with_intertoto_places);
        // Three nations get one more place in the UEFA Cup for fair play. In the first year they are known. Later they are drawn
        // by lot. The game's rule: Italy is never among them.
        if (is_first_year() ? is_one_of(entry.nation, {BELGIUM, NORWAY, ESTONIA}) : entry.nation != ITALY)
            fair_play.push_back(rank);
    }
    draw_lots(fair_play);
    fair_play.resize(std::min(fair_play.size(), FAIR_PLAY_PLACES));
    for (int rank : fair_play) entries[rank].uefa_cup_places++;
    return fair_play;
}

void UEFA_SEEDING::add_nation_points(const CLUB *club, int points)
{
    for (UEFA_NATION_ENTRY &entry : entries)
        if (entry.nation == seeding_nation(club)) entry.points += points;
}

EUROPEAN_PLACES UEFA_SEEDING::get_nation_places(const NATION *nation) const
{
    for (const UEFA_NATION_ENTRY &entry : entries)
        if (entry.nation == nation) return {entry.champions_cup_places, entry.uefa_cup_places};
    return {1, 1};
}

void UEFA_SEEDING::add_intertoto_applicant(const CLUB *club)
{
    if (!std::ranges::count(applicants, ref(club))) applicants.emplace_back(club);
}

void UEFA_SEEDING::record_cup_pair(const COMP_RECORD *cup, const CLUB *first, const CLUB *second)
{
    if (!cup->nation || cup->nation->continent != EUROPE) return;
    std::erase_if(cup_pairs, [&](const CUP_PAIR &pair) { return pair.cup == cup; });
    cup_pairs.push_back({ref(cup), ref(first), ref(second)});
}
