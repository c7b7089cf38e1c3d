// News from a board to its manager about money and the ground.
#pragma once

#include "game/database/records.h"

enum BOARD_MONEY_KIND { TRANSFER_FUNDS = 1, TAKEOVER, DEBTS_PAID, RUNNING_COSTS_MET, SHARE_ISSUE, SPONSORSHIP, FLOTATION };
enum STADIUM_NEWS_KIND {
    SEATS_BUILT = 1,
    TERRACES_BUILT,
    SEATS_INSTALLED,
    GROUND_BOUGHT,
    GROUND_SOLD,
    HEATING_INSTALLED,
    HEATING_GIVEN_UP
};

/// News of a takeover or a flotation goes to the whole nation.
void post_board_money_news(const CLUB *club, BOARD_MONEY_KIND kind, int64_t amount, int64_t transfer_budget);
void post_receivership_news(const CLUB *club);
void post_receivers_appeased_news(const CLUB *club);
void post_dividend_news(const CLUB *club, int64_t amount);
void post_stadium_news(const CLUB *club, STADIUM_NEWS_KIND kind, int places = 0);
/// `places` is the number of places that are closed. `seats` is false if they are on the terraces. Call it when the ground's
/// capacity has already been reduced, because the news says how many places are left.
void post_stand_closed_news(const CLUB *club, int places, bool seats);
void post_relocation_news(const CLUB *club);
/// The ground is changed as `comp` demands. `enlarged` is false if terraces get seats and no new ones are built.
void post_expansion_plan_news(const CLUB *club, const COMP_RECORD *comp, bool enlarged);
enum PLANNED_WORKS { LARGER_GROUND, BETTER_TRAINING };
void post_plans_cancelled_news(const CLUB *club, PLANNED_WORKS works);
