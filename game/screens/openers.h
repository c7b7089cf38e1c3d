// The ways into the screens that the menu bar, the links and the day loop lead to. Those that news may open too stand in
// news_actions.h.
#pragma once

#include "engine/display/screen.h"
#include "game/database/records.h"
#include "game/news/news_actions.h"

#include <functional>

// The shell

/// `for_released_control`: it ends the loop as soon as everybody is back.
std::unique_ptr<SCREEN> make_manager_status_screen(bool for_released_control = false);
constexpr bool FOR_RELEASED_CONTROL = true;
void open_new_manager_screen();
/// The current human has no club yet, and may take one.
bool is_new_manager_at_screen();
bool can_take_control(const CLUB *club);
void open_take_control_screen(CLUB *club);
void open_preferences_screen();
void open_host_network_screen();
void open_join_network_screen();
void open_credits_screen();
void show_holiday_settings();
void show_retire_confirmation();

// News

/// At that human's own seat.
void show_news_screen(const STAFF *human);
void send_message_to_all(const STAFF &sender, const std::string &words);

// Finding clubs and people

enum FIND_CATEGORY {
    FIND_NATIONS = 1,
    FIND_UNDER_21S,
    FIND_MAJOR_CLUBS,
    FIND_LEAGUE_CLUBS,
    FIND_NON_LEAGUE_CLUBS,
    FIND_OTHER_CLUBS
};
void open_find_screen(FIND_CATEGORY category, const CONTINENT *continent, const NATION *nation);
/// For a friendly match: only opponents of the category's kind, clubs or national sides, are offered.
void open_opponent_chooser(FIND_CATEGORY category, const NATION *nation);
enum NAME_SEARCH_KIND { SEARCH_NOTHING, SEARCH_NATIONS, SEARCH_CLUBS, SEARCH_NON_PLAYERS, SEARCH_PLAYERS };
void open_name_search_screen(NAME_SEARCH_KIND kind);

// Clubs, people and competitions

/// None: the current human's own.
void open_club_screen(const CLUB *club, bool reserves = false);
/// The same at its accounts, or at the order of its penalty takers.
void open_club_finances_screen(const CLUB *club);
void open_penalty_takers_screen(const CLUB *club, bool reserves);
/// For that human, at his own seat. Without a club: his own, else his national side.
void open_person_club_screen(const STAFF *human, const CLUB *club = nullptr, bool reserves = false);
/// `link`: LINK_PERSON or one of its kin, which says the page.
void open_staff_profile_screen(const STAFF *person, int link);
/// Where the competition stands today.
void open_competition_screen(const COMP_RECORD *comp);
/// A league's main table has the code 0. Without a round's code: where the stage stands today.
void open_competition_stage(const COMP_RECORD *comp, int stage_code, int round_code);
struct FIXTURE;
/// At the day of the match, among the results or the fixtures.
void open_competition_screen_at_date(const FIXTURE &match);
void open_club_history_screen(const CLUB *club);
/// The same at the players whom the fans have chosen.
void open_club_awards_screen(const CLUB *club);
void open_club_training_screen(const CLUB *club);
/// `reserves`: of the second teams.
void open_past_meetings_screen(const CLUB *club, const CLUB *opponent, bool reserves);
class LEAGUE;
/// The places of one or two clubs through the season, beside the table in which they stand.
void open_league_progress(const LEAGUE &league, const CLUB *first, const CLUB *second = nullptr);
void open_competition_history(const COMP_RECORD *comp);
/// The written history of a club, competition or person for whose name `has_history_text`.
void open_history_screen(const std::string &name);
void open_tournament_invitations_screen(int tournament);

// What a manager does about a person

struct TRANSFER_OFFER;
void open_withdraw_bid_screen(TRANSFER_OFFER &bid);
enum APPROACH_KIND { APPROACH_TO_BUY, APPROACH_TO_LOAN, APPROACH_FOR_TRIAL, APPROACH_TO_SIGN };
/// `reason`: a TRANSFER_REASON.
void open_cannot_sign_screen(STAFF *player, const CLUB *club, int reason, APPROACH_KIND kind);
void open_loan_offer_screen(STAFF *player);
void open_trial_offer_screen(STAFF *player);
void open_end_loan_screen(STAFF *player);
void open_transfer_status_screen(STAFF *player);
enum LISTED_FOR { LISTED_FOR_SALE, LISTED_FOR_LOAN };
void open_transfer_list_screen(STAFF *player, LISTED_FOR purpose);
void open_release_player_screen(STAFF *person);
void open_shortlist_change_screen(STAFF *player, bool add);
void open_discipline_screen(STAFF *player);
/// Puts him into a squad of the manager's nation, a SQUAD_INDEX, or takes him out of it.
void open_national_squad_screen(STAFF *player, int squad, bool add);

// Matches

/// Of a team that the current human runs.
void open_tactics_screen(const CLUB *club, bool reserves);
/// Only to look at: how the club lined up in a match that is over.
void open_match_tactics_screen(const CLUB *club, int match_stats_place, bool reserves = false);
void open_latest_scores_screen();
/// True when somebody in the match squad needs a number, and the screen for that has been opened; `go_on` runs when all have one.
bool check_squad_numbers_before_match(const CLUB *club, const FIXTURE &fixture, const std::function<SCREEN::CODE()> &go_on);
/// What Continue means while matches are being played; STAY when it has its usual meaning.
SCREEN::CODE handle_match_day_continue();

// The rest of the menu

void show_manager_stats_screen();
void show_job_information_screen();
void show_confidence_screen(const CLUB *side);
void show_resign_confirmation(const CLUB *side);
void show_apply_job_confirmation(CLUB *club);
void open_nation_awards_screen(const NATION *nation);
void open_competition_awards_screen(const STAFF_COMP *award);
/// Asks the current human for his vote in the award for which he came to this person.
void open_award_vote_screen(const STAFF *person);
void open_world_rankings();
void open_coefficients();
/// -1: the human's usual search.
void open_search_screen(int slot);
void open_transfers_screen();
void open_history_browser();
void open_hall_of_fame_screen();
