// Who comments on clubs and players.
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
        if (!person) continue;
        int weight = random(person->international_caps * person->nation->reputation);
        if (!player) {
            if (!club || person->nation != club->nation) continue;
            weight *= 2;
        } else if (person->nation == player->nation) weight *= 2;
        else if (person->nation->reputation < 6500 + random(100) || person->non_player->world_reputation < 6000 ||
                 staff_dislikes_staff(person, player))
            continue;
        if (weight <= heaviest) continue;
        heaviest = weight;
        best = person;
    }
    return best;
}

STAFF *MEDIA::pick_rival_manager(const CLUB *club)
{
    constexpr int DRAWS = 50;
    if (!club || !club->manager || !club->manager->non_player || (!club->current_division && !is_national_team(club)))
        return nullptr;
    for (const CLUB *rival : club->rival_clubs)
        if (rival && speaks_his_mind(rival->manager) && rival->current_division == club->current_division &&
            rival->reputation > club->reputation + 750 && random(3))
            return rival->manager;
    const std::span<CLUB> clubs = ordinary_clubs();
    for (int i = 0; i < DRAWS; i++) {
        const CLUB &other = clubs[size_t(random(int(clubs.size())))];
        if (get_league_match_stake(club, &other) != NO_STAKE && speaks_his_mind(other.manager)) return other.manager;
    }
    return nullptr;
}
