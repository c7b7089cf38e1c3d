// Jobs, the places that clubs have for them, and squads. A senior club and its reserve side count as one staff.
#pragma once

#include "game/database/records.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

enum JOB_TITLE_FORM {
    JOB_TITLE,             ///< Player/Coach
    JOB_TITLE_IN_SENTENCE, ///< player/coach
    SHORT_JOB_TITLE,       ///< Pl/Coach
    SHORT_JOB_TITLE_IN_SENTENCE,
};
/// Empty for a code without a title.
std::string get_job_title(JOB job, JOB_TITLE_FORM form = JOB_TITLE);
/// "Manager", "Assistant Manager" or "Coach", playing or not; else empty.
std::string get_short_job_title(JOB job);
/// The grammar codes of those titles in the current language.
int8_t get_job_title_code(JOB job);
int8_t get_short_job_title_code(JOB job);

inline bool is_non_playing_job(JOB job) { return job != JOB_PLAYER; }
inline bool is_playing_job(JOB job)
{
    return job == JOB_PLAYER || job == JOB_PLAYER_MANAGER || job == JOB_PLAYER_ASSISTANT_MANAGER || job == JOB_PLAYER_COACH;
}

/// One job for each kind of place outside the squad.
constexpr JOB JOBS_WITH_OWN_PLACES[] = {
    JOB_CHAIRMAN, JOB_MANAGING_DIRECTOR, JOB_MANAGER, JOB_ASSISTANT_MANAGER, JOB_COACH, JOB_SCOUT, JOB_PHYSIO};
/// Where the club keeps those who have this job, the squad apart.
std::span<ref<STAFF>> get_non_playing_places(CLUB &club, JOB job);

/// The person has the places of this job, or they are free.
bool club_job_slot_available(const CLUB *club, JOB job, const STAFF *person);
/// Gives him the places of the job; a player who is made coach or assistant goes on playing if the squad has room.
/// False, and nothing changes, when there is no place.
bool add_staff_to_club_job(CLUB *club, STAFF *person, JOB job, std::optional<DATE> date = {});
/// Takes him out of the places of his job, and the club out of his record; his job code stays.
/// False, and nothing changes, when he does not hold them.
bool remove_staff_from_club_job(CLUB *club, STAFF *person, std::optional<DATE> date = {});

enum SQUAD_PART { WHOLE_SQUAD = 0, FIRST_TEAM_ONLY = 1, RESERVES_ONLY = 2 };
/// Fill-in players don't count.
int count_club_squad_players(const CLUB *club, SQUAD_PART part = WHOLE_SQUAD);
int count_club_coaches(const CLUB *club);

/// Its own, else its partner's; a second national side falls back on the first.
STAFF *get_club_manager(const CLUB *club);
STAFF *get_club_assistant_manager(const CLUB *club);

// The lists have no gaps.
std::vector<STAFF *> list_club_coaches(const CLUB *club); ///< at most five
std::vector<STAFF *> list_club_scouts(const CLUB *club);  ///< at most seven
/// Fill-in players are listed only for a club without a partner.
std::vector<STAFF *> copy_club_squad(const CLUB *club);
/// Chairman, directors, manager, assistant, coaches, scouts, physios; then the partner's.
std::vector<STAFF *> list_club_staff(const CLUB *club);

/// Sets his club squad or his national squad, whichever the STAFF::FLAG belongs to; 0 clears the national one.
void set_staff_flags(STAFF *person, int value);

/// Which of a person's reputations an observer goes by.
enum REPUTATION_SCOPE { CURRENT_SCOPE = 0, HOME_SCOPE = 2, HOME_AND_WORLD_SCOPE = 3, WORLD_SCOPE = 4 };
REPUTATION_SCOPE get_reputation_scope(const STAFF *person, const STAFF *observer);
enum REPUTATION_SIDE { AS_PLAYER, AS_NON_PLAYER };
int get_reputation_seen_by(const STAFF *person, const STAFF *observer, REPUTATION_SIDE side = AS_PLAYER);

// Nothing in the game asks for it yet.
int count_club_physios(const CLUB *club);
