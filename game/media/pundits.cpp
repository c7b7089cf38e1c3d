// Chooses the people who comment on clubs and players.
#include "engine/random.h"
#include "game/comp/comp_util.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/manager/job_rules.h"
#include "game/media/media.h"

namespace {

bool is_retired_international(const STAFF &person, const CLUB *club)
{
    return person.age >= 37 && person.international_caps >= 50 && person.non_player && person.nation &&
           !(person.club && person.player && is_playing_job(person.club_job)) && !(club && club->manager == &person);
}

STAFF *draw_retired_international(const CLUB *club)
{
    constexpr int DRAWS = 99;
    for (int i = 0; i < DRAWS; i++) {
        STAFF &person = db_staff[random(db_staff_count)];
        if (is_real_person(&person) && is_retired_international(person, club)) return &person;
    }
    return nullptr;
}

/// A random weight for the choice of a pundit. -1 if he does not comment on the player or the club.
/// The game's rule: a pundit from another nation is silent about a player who dislikes him, not about one whom he dislikes.
int draw_weight(const STAFF &pundit, const CLUB *club, const STAFF *player)
{
    constexpr int SILENT = -1, GREAT_FOOTBALL = 6500, KNOWN_ABROAD = 6000;
    const int weight = random(pundit.international_caps * pundit.nation->reputation);
    if (pundit.nation == (player ? player->nation : club->nation)) return 2 * weight;
    if (!player || pundit.nation->reputation < GREAT_FOOTBALL + random(100)) return SILENT;
    return pundit.non_player->world_reputation < KNOWN_ABROAD || staff_dislikes_staff(&pundit, player) ? SILENT : weight;
}

bool speaks_his_mind(const STAFF *manager)
{
    return manager && random(manager->sportsmanship) == 0 && random(manager->ambition) > 5;
}

} // namespace

STAFF *MEDIA::pick_pundit(const CLUB *club, const STAFF *player)
{
    constexpr int TRIES = 150;
    if (!club && !player) return nullptr;
    STAFF *best = nullptr;
    int heaviest = -1;
    for (int i = 0; i < TRIES; i++) {
        STAFF *person = draw_retired_international(club);
        const int weight = person ? draw_weight(*person, club, player) : heaviest;
        if (weight <= heaviest) continue;
        heaviest = weight;
        best = person;
    }
    return best;
}

STAFF *MEDIA::pick_rival_manager(const CLUB *club)
{
    constexpr int DRAWS = 50, CLEARLY_GREATER = 750;
    if (!club || !club->manager || !club->manager->non_player || (!club->current_division && !is_national_team(club)))
        return nullptr;
    for (const CLUB *rival : club->rival_clubs)
        if (rival && speaks_his_mind(rival->manager) && rival->current_division == club->current_division &&
            rival->reputation > club->reputation + CLEARLY_GREATER && random(3))
            return rival->manager;
    const std::span<CLUB> clubs = ordinary_clubs();
    for (int i = 0; i < DRAWS; i++) {
        const CLUB &other = clubs[size_t(random(int(clubs.size())))];
        if (get_league_match_stake(club, &other) != NO_STAKE && speaks_his_mind(other.manager)) return other.manager;
    }
    return nullptr;
}
