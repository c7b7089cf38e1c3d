// The screens that the menu bar, the links and the day loop open, one function for each. The classes of the screens stay in their
// own sources.
//
// The functions show their screen to the `current_human`, who may sit at another machine. Those that take a `human` show it at
// that person's own seat. The screens that a piece of news opens are in news_actions.h.
#pragma once

#include "engine/display/screen.h"
#include "game/database/records.h"
#include "game/news/news_actions.h"

#include <functional>

// The shell

/// With `for_released_control`, the screen closes by itself as soon as every manager who has released control is back.
std::unique_ptr<SCREEN> make_manager_status_screen(bool for_released_control = false);
constexpr bool FOR_RELEASED_CONTROL = true;
void open_new_manager_screen();
/// True if the current human has no club yet and may take one.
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

/// Shows it at the seat of `human`.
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
/// Lets the manager choose the opponent of a friendly. `category` decides whether clubs or national sides are listed.
void open_opponent_chooser(FIND_CATEGORY category, const NATION *nation);
enum NAME_SEARCH_KIND { SEARCH_NATIONS = 1, SEARCH_CLUBS, SEARCH_NON_PLAYERS, SEARCH_PLAYERS };
void open_name_search_screen(NAME_SEARCH_KIND kind);

// Clubs, people and competitions

/// If `club` is null: the current human's club, or else his national side.
void open_club_screen(const CLUB *club, bool reserves = false);
/// Opens the club screen at the accounts, or at the order of the penalty takers.
void open_club_finances_screen(const CLUB *club);
void open_penalty_takers_screen(const CLUB *club, bool reserves);
/// Opens the club screen at the seat of `human`. If `club` is null: his club, or else his national side, or else his news.
void open_person_club_screen(const STAFF *human, const CLUB *club = nullptr, bool reserves = false);
/// `link` is LINK_PERSON or another link to a person, and decides which page is shown.
void open_staff_profile_screen(const STAFF *person, int link);
/// Opens the competition at the stage that is being played.
void open_competition_screen(const COMP_RECORD *comp);
/// The main table of a league has the stage code 0. With `round_code` 0, the round that is being played is shown.
void open_competition_stage(const COMP_RECORD *comp, int stage_code, int round_code);
struct FIXTURE;
/// Opens the results or the fixtures of the day on which `match` is played.
void open_competition_screen_at_date(const FIXTURE &match);
void open_club_history_screen(const CLUB *club);
/// Opens the club's history at the fans' players of the year.
void open_club_awards_screen(const CLUB *club);
void open_club_training_screen(const CLUB *club);
/// With `reserves`, the matches between the clubs' reserves.
void open_past_meetings_screen(const CLUB *club, const CLUB *opponent, bool reserves);
class LEAGUE;
/// Opens a chart of how one or two clubs have moved through the table, with the table beside it.
void open_league_progress(const LEAGUE &league, const CLUB *first, const CLUB *second = nullptr);
void open_competition_history(const COMP_RECORD *comp);
/// Opens the written history of a club, competition or person. `has_history_text(name)` must be true.
void open_history_screen(const std::string &name);
/// `tournament` is the `slot` of a FRIENDLY_TOURNAMENT.
void open_tournament_invitations_screen(int tournament);

// A manager's dealings with one person

struct TRANSFER_OFFER;
void open_withdraw_bid_screen(TRANSFER_OFFER &bid);
enum APPROACH_KIND { APPROACH_TO_BUY, APPROACH_TO_LOAN, APPROACH_FOR_TRIAL, APPROACH_TO_SIGN };
/// `reason` is a TRANSFER_REASON.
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
/// Asks to add the player to a squad of the manager's nation, or to remove him from it. `squad` is a SQUAD_INDEX.
void open_national_squad_screen(STAFF *player, int squad, bool add);

// Matches

/// If the current human doesn't manage the team, he can only look at its tactics.
void open_tactics_screen(const CLUB *club, bool reserves);
/// Shows how the club lined up in a match that is over. `match_stats_place` is the match's place in `match_stats`.
void open_match_tactics_screen(const CLUB *club, int match_stats_place, bool reserves = false);
void open_latest_scores_screen();
/// If a player in the match squad has no registered number, opens the screen for the numbers and returns true. `go_on` runs when
/// everybody has one.
bool check_squad_numbers_before_match(const CLUB *club, const FIXTURE &fixture, const std::function<SCREEN::CODE()> &go_on);
/// Does what Continue means while matches are being played. Returns STAY if it has its usual meaning.
SCREEN::CODE handle_match_day_continue();

// Other entries of the menu bar

void show_manager_stats_screen();
void show_job_information_screen();
void show_confidence_screen(const CLUB *side);
void show_resign_confirmation(const CLUB *side);
void show_apply_job_confirmation(CLUB *club);
void open_nation_awards_screen(const NATION *nation);
void open_competition_awards_screen(const STAFF_COMP *award);
/// Asks the current human to vote for `person`, whose profile he has opened from the nominations for an award.
void open_award_vote_screen(const STAFF *person);
void open_world_rankings();
void open_coefficients();
/// `slot` is one of his ten searches, or -1 for the one that he looked at last.
void open_search_screen(int slot);
void open_transfers_screen();
void open_history_browser();
void open_hall_of_fame_screen();
