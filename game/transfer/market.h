// What the source files of the market share. Other modules use transfer_manager.h and shortlist_manager.h.
#pragma once

#include "engine/random.h"
#include "engine/report.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/position.h"
#include "game/database/runtime_data.h"
#include "game/finance/finance.h"
#include "game/manager/current_human.h"
#include "game/manager/holiday_options.h"
#include "game/national/national_sides.h"
#include "game/transfer/clubs/shortlist_manager.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>
#include <utility>

/// The value by which clubs compare deals.
constexpr int DEAL_VALUE = EXCHANGE_AT_CONTRACT_VALUE | WITH_SELL_ON | WITH_INSTALLMENT_DISCOUNT;
/// No sum in the market is larger, so that a few of them can be added safely.
constexpr int32_t LARGEST_AMOUNT = 500'000'000;
inline int32_t to_amount(double pounds) { return int32_t(std::clamp<double>(pounds, 0, LARGEST_AMOUNT)); }

/// A human decides for the club, and is there to do it.
inline bool is_human_run(const CLUB *club) { return club && is_club_run_by_human(club); }
/// On holiday or not.
inline bool is_human_managed(const CLUB *club) { return club && is_club_run_by_human(club, {.even_if_away = true}); }

/// What the club's human has asked for while he is away; 0 for any other club.
int get_holiday_policy(const CLUB *club, HOLIDAY_OPTION option);
/// A human with a club follows his own nation and his club's; England and Scotland count as one.
bool reads_papers_of(const STAFF &human, const NATION *nation);
/// The club's manager is a human, and has him on his own shortlist.
bool is_on_human_shortlist(const STAFF *player, const CLUB *club);

inline STAFF_CONTRACT *contract_of(const STAFF *person) { return contract_manager->get_staff_contract(person); }
inline STAFF_CONTRACT *contract_with(const STAFF *person, const CLUB *club)
{
    return contract_manager->get_staff_contract_for_club(person, club);
}
inline bool is_on_loan(const STAFF *person) { return contract_manager->get_second_staff_contract(person); }
inline bool is_on_trial(const STAFF *person) { return contract_of(person) && contract_of(person)->is_trial(); }
inline bool is_retiring(const STAFF *person) { return runtime_data(person).retirement != STAFF_RUNTIME_DATA::NOT_RETIRING; }
inline bool is_natural_goalkeeper(const STAFF *player) { return player->player->goalkeeper == NATURAL; }
inline int days_at_club(const STAFF *person) { return game_date.days_between(person->club_joined); }
/// How long his injury will yet keep him out; 0 when he is fit.
int days_out(const STAFF *person);
/// As the given club values him; the club may be none.
int32_t value_at(const STAFF *player, const CLUB *club);
/// The day on which a club that waits for his contract to end can have him.
DATE get_contract_end(const STAFF *person);
/// His contract may be left to run out, and does so soon: clubs can agree the next one with him alone.
bool may_talk_to_others(const STAFF *player);

/// The senior club of a reserve side, else the club itself.
inline CLUB *senior_club_of(CLUB *club) { return club && is_reserve_side(club) ? get_parent_club(club) : club; }
inline int division_reputation(const CLUB *club) { return club->current_division ? club->current_division->comp_rank_value : 0; }
bool plays_in_named_division(const CLUB *club);
bool plays_in_running_division(const CLUB *club);
/// The job whose places somebody takes beside the pitch.
inline JOB get_backroom_job(JOB job)
{
    return job == JOB_PLAYER_ASSISTANT_MANAGER ? JOB_ASSISTANT_MANAGER : job == JOB_PLAYER_COACH ? JOB_COACH : job;
}
/// The real people in the club's own squad places.
std::vector<STAFF *> list_squad(const CLUB *club);
bool has_as_rival(const CLUB *club, const CLUB *other);

/// The club has a bid open for the target of this place.
inline bool has_live_offer(const CLUB *club, const SHORTLIST_ENTRY &entry)
{
    return entry.target && transfer_manager->club_has_bid_for_player(entry.target, club);
}
/// The computer buys for the club: it has no human, or one who is away and has not forbidden it.
inline bool computer_may_buy(const CLUB *club)
{
    return club->nation && !is_representative_team(club) && !is_human_run(club) &&
           get_holiday_policy(club, HOLIDAY_BUYING) != BUY_NOBODY;
}
/// Deals that are still being talked about; one that only waits for its day does not count.
bool is_in_talks(const CLUB *club);

inline int days_in_talks(const TRANSFER_OFFER &offer) { return game_date.days_between(offer.talks_began); }
constexpr int LONGEST_OPEN_OFFER = 60;
/// The time that a human takes does not count against a deal.
inline void restart_talks_with_human(TRANSFER_OFFER &offer)
{
    if (is_human_managed(offer.buying_club) || is_human_managed(offer.selling_club())) offer.talks_began = game_date;
}

/// Closes an offer, takes back the contract offers that belong to it, and has it deleted after so many days.
void close_offer(TRANSFER_OFFER &offer, OFFER_STATE state, int days);
/// The contract offers of the deal are taken back, and the players' answers with them.
void withdraw_contract_offers(TRANSFER_OFFER &offer);
/// The buyer's entry lets go of the player and looks for another.
void give_up_target(const TRANSFER_OFFER &offer);
/// A player may take it badly that his club stands in the way of this move.
void unsettle_player(TRANSFER_OFFER &offer);
/// Or that it has asked for more than the buyer will pay.
void resent_asking_price(const TRANSFER_OFFER &offer, int32_t demanded);

/// For a player who may yet grow, a part of the fee is turned into an add-on. Returns how much the seller likes that, 0 when
/// none suits. Only a player above `least_reputation` is expected to win caps.
int convert_fee_to_add_on(TRANSFER_OFFER &offer, int least_reputation);
/// How the move will stand in the history, if it is one of a player.
PAST_TRANSFER::KIND get_move_kind(const TRANSFER_OFFER &offer);
/// Whether a computer buyer will meet these terms; it may turn exchange players into cash. If not, it withdraws its bid.
bool buyer_agrees_to_terms(TRANSFER_OFFER &bid, TRANSFER_OFFER &terms);
/// By a human seller. A computer buyer pays for him in cash, or calls its bid off.
void send_exchange_player_back(TRANSFER_OFFER &offer, const STAFF *player);

/// Gives up his places, and his part in the team selections, at the club where he works now.
void leave_present_club(STAFF *person);
/// Shares out the work of a human's scouts or coaches after somebody with this job has come or gone.
void rearrange_backroom(CLUB *club, JOB job);
/// Ends his loan without news: he is with the club that holds his contract again.
void return_from_loan(STAFF *person);
/// Two years on the usual wage, for a move that is made without talks.
STAFF_CONTRACT get_usual_contract(const STAFF *person, const CLUB *club, JOB job);
/// The fee once this exchange player is paid for in cash.
int32_t fee_without(const TRANSFER_OFFER &offer, const STAFF *exchange_player);
/// He could work in this nation, which may be none, only with a permit.
bool demands_permit_of(const STAFF *person, const NATION *nation);
/// The less keen he is, the more he asks.
inline double get_wage_factor(double keenness) { return std::max(CONTENT_TO_STAY / std::max(keenness, 0.1), 0.9); }
