// The jobs at a club, and the people who do them.
//
// A club has one place for a manager and one for an assistant, five for coaches, fifty for its squad, and so on (see CLUB in
// records.h). A person's own record names his club and his job. `add_staff_to_club_job` and `remove_staff_from_club_job` change
// both sides together. They do not touch contracts.
//
// Where a club's reserve side plays in the leagues (clubs.h), the two clubs share one staff. The functions that list and count
// people then look at both.
//
// A club that is short of players gets fill-in players (people/virtual_staff.h). They take free places in its squad, but have no
// contracts.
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
/// Returns an empty text for a job without a title.
std::string get_job_title(JOB job, JOB_TITLE_FORM form = JOB_TITLE);
/// Returns "Manager", "Assistant Manager" or "Coach", also if the person plays as well. Empty for every other job.
std::string get_short_job_title(JOB job);
/// The grammar codes of these titles in the current language.
int8_t get_job_title_code(JOB job);
int8_t get_short_job_title_code(JOB job);

/// Part of the interface; unused. Despite the name: also true for player-managers and player-coaches.
inline bool is_non_playing_job(JOB job) { return job != JOB_PLAYER; }

/// True for everybody who plays, whatever else he does.
inline bool is_playing_job(JOB job)
{
    return job == JOB_PLAYER || job == JOB_PLAYER_MANAGER || job == JOB_PLAYER_ASSISTANT_MANAGER || job == JOB_PLAYER_COACH;
}

/// One job for each kind of place outside the squad.
constexpr JOB JOBS_WITH_OWN_PLACES[] = {
    JOB_CHAIRMAN, JOB_MANAGING_DIRECTOR, JOB_MANAGER, JOB_ASSISTANT_MANAGER, JOB_COACH, JOB_SCOUT, JOB_PHYSIO};
/// Returns the club's places for people with this job, without those in the squad. Empty for JOB_PLAYER.
std::span<ref<STAFF>> get_non_playing_places(CLUB &club, JOB job);

/// True if the club has a free place for this job, or the person already has one.
bool club_job_slot_available(const CLUB *club, JOB job, const STAFF *person);
/// Gives the person a place for this job and notes the club and the job in his record. A player who becomes coach or assistant
/// goes on playing if there is room in the squad. Returns false and changes nothing if there is no place.
bool add_staff_to_club_job(CLUB *club, STAFF *person, JOB job, std::optional<DATE> date = {});
/// Takes the person out of the club's places, and the club out of his record. His job code stays. Returns false and changes
/// nothing if he does not have these places.
bool remove_staff_from_club_job(CLUB *club, STAFF *person, std::optional<DATE> date = {});

/// The values are STAFF::FLAG bits.
enum SQUAD_PART { WHOLE_SQUAD = 0, FIRST_TEAM_ONLY = 1, RESERVES_ONLY = 2 };
/// Counts the squad without fill-in players.
int count_club_squad_players(const CLUB *club, SQUAD_PART part = WHOLE_SQUAD);
int count_club_coaches(const CLUB *club);

/// Returns the club's manager or, if it has none, that of its senior club or reserve side. A nation's second side without a
/// manager of its own has that of the main side.
STAFF *get_club_manager(const CLUB *club);
/// The same for the assistant manager, but a nation's second side has only its own.
STAFF *get_club_assistant_manager(const CLUB *club);

/// Returns the backroom job whose places a person in this job takes: a player-coach counts as a coach. A player and a player-manager
/// keep their own.
inline JOB get_backroom_job(JOB job)
{
    if (job == JOB_PLAYER_ASSISTANT_MANAGER) return JOB_ASSISTANT_MANAGER;
    return job == JOB_PLAYER_COACH ? JOB_COACH : job;
}

// These lists have no gaps.
std::vector<STAFF *> list_club_coaches(const CLUB *club); ///< at most five
std::vector<STAFF *> list_club_scouts(const CLUB *club);  ///< at most seven
/// Includes fill-in players, unless the club shares its staff with a senior club or reserve side.
std::vector<STAFF *> copy_club_squad(const CLUB *club);
/// The players in the club's own squad, without fill-in players and without those of its senior club or reserve side.
std::vector<STAFF *> list_squad(const CLUB *club);
/// The chairman, directors, manager, assistant, coaches, scouts and physios of the club, then those of its senior club or reserve
/// side.
std::vector<STAFF *> list_club_staff(const CLUB *club);

/// Puts the person into the squad that `value`, a STAFF::FLAG, names. A club squad replaces his club squad and a national squad
/// his national one; 0 takes him out of the national squad.
void set_staff_flags(STAFF *person, int value);

/// The reputation by which an observer knows a person. It depends on where the two of them live and work.
enum REPUTATION_SCOPE { CURRENT_SCOPE = 0, HOME_SCOPE = 2, HOME_AND_WORLD_SCOPE = 3, WORLD_SCOPE = 4 };
REPUTATION_SCOPE get_reputation_scope(const STAFF *person, const STAFF *observer);
enum REPUTATION_SIDE { AS_PLAYER, AS_NON_PLAYER };
int get_reputation_seen_by(const STAFF *person, const STAFF *observer, REPUTATION_SIDE side = AS_PLAYER);

// Part of the interface; unused.
int count_club_physios(const CLUB *club);
