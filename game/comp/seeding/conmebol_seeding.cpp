#include "game/comp/seeding/conmebol_seeding.h"

#include "engine/files/saved_game.h"
#include "game/comp/comp_util.h"
#include "game/comp/rounds.h"
#include "game/comp/seeding/seeding_list.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"

namespace {

constexpr NAME LIBERTADORES = key::SOUTH_AMERICAN_COPA_LIBERTADORES;
constexpr DAY SEEDING_DAY = "13 Jan";
constexpr int AS_HOLDER = 1, BY_NATION = 2; ///< entry stages

/// Together with the holders, these are the 32 clubs of the cup's plan.
int places_of(ref<NATION> nation)
{
    if (nation == key::BRAZIL || nation == key::ARGENTINA) return 4;
    if (nation == key::VENEZUELA || nation == key::MEXICO) return 1;
    return nation->continent && nation->continent == key::SOUTH_AMERICA ? 3 : 0;
}

} // namespace

CONMEBOL_SEEDING::CONMEBOL_SEEDING(SAVED_GAME *save)
{
    if (save) save->load("conmebol_seeding.dat", *this);
}

void CONMEBOL_SEEDING::save_to_disk(SAVED_GAME &save) { save.store("conmebol_seeding.dat", *this); }

void CONMEBOL_SEEDING::fields(SECTION &section) { section(last_year, brazilian_entrant); }

void CONMEBOL_SEEDING::update()
{
    if (game_date >= SEEDING_DAY.date(game_date.year)) give_out_places();
}

void CONMEBOL_SEEDING::give_out_places()
{
    if (last_year == game_date.year || !get_comp(ref<COMP_RECORD>(LIBERTADORES))) return;
    last_year = game_date.year;
    // Creating a list takes away the places that its clubs had. So all lists are created before the first new place is given.
    std::vector<std::pair<ref<NATION>, SEEDING_LIST>> nations;
    for (const NATION &nation : all_nations())
        if (places_of(ref(&nation)) > 0) nations.emplace_back(ref(&nation), SEEDING_LIST(&nation));
    give_continental_place(get_comp_winner(ref<COMP_RECORD>(LIBERTADORES)), LIBERTADORES, AS_HOLDER);
    for (const auto &[nation, list] : nations)
        for (int given = nation == key::BRAZIL ? place_brazilian_winners() : 0; given < places_of(nation); given++)
            give_continental_place(list.next_club(), LIBERTADORES, BY_NATION);
    brazilian_entrant = nullptr;
}

/// Gives places to the cup winners or else the beaten finalists, the winners of the play-offs, the champions and the
/// runners-up. Returns how many it has given.
/// If the Brazilian league does not run, its history names no winners after the first year.
int CONMEBOL_SEEDING::place_brazilian_winners() const
{
    const ref<COMP_RECORD> cup(key::BRAZILIAN_CUP), league(key::BRAZILIAN_NATIONAL_CHAMPIONSHIP);
    if (!get_comp(league) && game_date.year > get_initial_game_date().year) return 0;
    const auto place = [](CLUB *club) { return give_continental_place(club, LIBERTADORES, BY_NATION); };
    int placed = place(get_comp_winner(cup, 0)) || place(get_comp_winner(cup, 1));
    for (CLUB *club : CLUB_LIST{brazilian_entrant, get_comp_winner(league, 0), get_comp_winner(league, 1)}) placed += place(club);
    return placed;
}
