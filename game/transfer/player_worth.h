// How a computer club rates a player for one of its places, and what it would have to pay.
#pragma once

#include "game/people/ratings.h"
#include "game/transfer/clubs/shortlist_manager.h"

/// What every rating of a squad starts from. A human's staff know nothing of his opinions.
constexpr uint32_t COMPUTER_RATING = RATE_IGNORE_FITNESS | RATE_MANAGER_OPINION | RATE_CLUB_FORM;
constexpr uint32_t HUMAN_RATING = RATE_IGNORE_FITNESS;

inline bool is_first_team_place(int importance) { return importance == STATUS_FIRST_TEAM || importance == STATUS_ROTATION; }

/// The first team is judged by what a player is, a backup also by what he may be, a prospect by that alone.
inline uint32_t get_slot_rating_flags(int importance, bool human_managed = false)
{
    constexpr uint32_t AS_HE_IS = RATE_JUDGED_ABILITY | RATE_CURRENT_REPUTATION;
    if (is_first_team_place(importance)) return human_managed ? AS_HE_IS | RATE_SQUAD_STATUS | RATE_NO_PERMIT_CHECK : AS_HE_IS;
    return importance == STATUS_BACKUP ? AS_HE_IS | RATE_JUDGED_POTENTIAL : RATE_JUDGED_POTENTIAL;
}

/// Who rates players for the club: its manager, or for a human the best of his staff. May be none.
const STAFF *get_judge(const CLUB *club);
/// The club means to replace him, or must reckon that he goes.
bool is_likely_to_leave(const STAFF_CONTRACT *contract);

/// Years at which a player is worth most; for a prospect they come sooner.
constexpr int PEAK_AGE = 28, PEAK_AGE_IN_GOAL = 32, LAST_YEAR_OF_PROMISE = 19, LAST_YEAR_OF_PROMISE_IN_GOAL = 23;
/// The share of his use that is left so many years later, at home.
inline double get_use_after_peak(int years) { return 1 / (0.3 * years + 0.8); }

/// What it takes to get a player away from his club.
struct PRICE_TAG {
    int32_t price = 0;
    bool by_payoff = false; ///< the buyer goes to the player himself
};
PRICE_TAG get_price_tag(const STAFF *person, const CLUB *buyer, const SHORTLIST_ENTRY &entry);
/// A club in receivership gets no more than his value.
int32_t limit_fee_in_forced_sale(const STAFF *player, int32_t fee);
/// His rating with the bargain, or the excess price, in it; `scale` is the sum that would make him worthless. Less for an injury.
int correct_rating_for_price(const STAFF *player, int rating, double excess, double scale);
/// The scale for a place with this much money.
double get_price_scale(const CLUB *club, const SHORTLIST_ENTRY &entry);
/// The club can pay about what he will ask.
bool can_afford_wage(const CLUB *club, const STAFF *player, const SHORTLIST_ENTRY &entry, int32_t fee);
/// The player is of those that clubs trade at all.
bool is_on_the_market(const STAFF *player);
/// He has only just come, and neither he nor his club regrets it.
bool is_settling_in(const STAFF *player);
/// He might take a job beside the pitch: he neither plays for a club nor manages or owns one.
bool is_free_for_backroom(const STAFF *person);
/// He is of those that this place could be filled with.
inline bool suits_kind_of_place(const STAFF *person, const SHORTLIST_ENTRY &entry)
{
    return entry.is_for_player() ? is_on_the_market(person) : is_free_for_backroom(person);
}
