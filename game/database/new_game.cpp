#include "game/database/new_game.h"

#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/key_nations.h"
#include "game/database/orderings.h"
#include "game/database/position.h"
#include "game/database/repairs.h"
#include "game/database/runtime_data.h"
#include "game/database/tables.h"

#include <algorithm>

namespace {

bool is_goalkeeper(const STAFF *person) { return person->player && person->player->goalkeeper >= PLAYABLE; }

/// Null for a reserve side. For that, `get_parent_club` returns the senior club.
CLUB *reserve_side_of(const CLUB &club) { return is_reserve_side(&club) ? nullptr : get_parent_club(&club); }

/// Releases the players with the lowest reputation until 48 are left, but keeps two goalkeepers.
void limit_joint_squad(const CLUB &senior)
{
    constexpr int MOST_PLAYERS = 48, FEWEST_GOALKEEPERS = 2;
    std::vector<STAFF *> players = copy_club_squad(&senior);
    std::sort(players.begin(), players.end(), compare_by_current_reputation);
    auto left = std::ssize(players), goalkeepers = std::count_if(players.begin(), players.end(), is_goalkeeper);
    for (auto next = players.rbegin(); next != players.rend() && left > MOST_PLAYERS; ++next) {
        STAFF *player = *next;
        if (is_goalkeeper(player) && goalkeepers <= FEWEST_GOALKEEPERS) continue;
        if (!player->club || !remove_staff_from_club_job(player->club, player)) continue;
        goalkeepers -= is_goalkeeper(player);
        left--;
    }
}

/// Releases the youngest players until there is room for both squads in one. Usually there is, because `limit_joint_squad` has
/// left 48 players to both clubs together.
void limit_reserve_squad(const CLUB &senior, CLUB &reserve)
{
    std::vector<STAFF *> players(std::begin(reserve.squad), std::end(reserve.squad));
    std::sort(players.begin(), players.end(), compare_by_birth_date);
    auto count = std::count_if(std::begin(senior.squad), std::end(senior.squad), is_real_person);
    for (STAFF *player : players)
        if (is_real_person(player) && ++count > CLUB::SQUAD_PLACES) remove_staff_from_club_job(&reserve, player);
}

void merge_staff(CLUB &senior, CLUB &reserve)
{
    for (JOB job : {JOB_COACH, JOB_SCOUT, JOB_PHYSIO})
        for (STAFF *person : get_non_playing_places(reserve, job))
            if (person && remove_staff_from_club_job(&reserve, person)) add_staff_to_club_job(&senior, person, job, game_date);

    STAFF *manager = reserve.manager;
    if (manager && remove_staff_from_club_job(&reserve, manager) && !senior.manager)
        add_staff_to_club_job(&senior, manager, manager->club_job); // the removal has left his job code
    // If the senior club has no assistant manager, that of the reserve side stays there: `get_club_assistant_manager` finds him.
    if (senior.assistant_manager && reserve.assistant_manager) remove_staff_from_club_job(&reserve, reserve.assistant_manager);
}

} // namespace

void set_up_reserve_pairs()
{
    link_reserve_pairs();
    for (const CLUB &club : ordinary_clubs())
        if (reserve_side_of(club)) limit_joint_squad(club);
}

void merge_reserve_side_staff()
{
    for (CLUB &senior : ordinary_clubs())
        if (CLUB *reserve = reserve_side_of(senior)) {
            limit_reserve_squad(senior, *reserve);
            merge_staff(senior, *reserve);
        }
}

void prepare_database_for_new_game(GAME_SIZE size, DATE start_date, bool real_players)
{
    assign_key_nation_categories();
    trim_staff_for_new_game(size);
    trim_clubs_for_new_game(size != NORMAL_GAME);
    // The trimming reads the values of the data files, which this step replaces.
    initialise_players(start_date);
    if (!real_players) scramble_players();
    // Releases the players with the lowest reputation, so everybody must have one.
    set_up_reserve_pairs();
    sort_comp_history();
    merge_reserve_side_staff();
    sort_club_index();
}
