// All plans, and the draws and texts that several of them share.
//
// How to read a plan. A line of entrants (ENTRY) says how the clubs are picked, how many, and from where. The
// weakest clubs come first.
//
//     {CLUBS, 16, {DANISH_FIRST_DIVISION}}
//
// A round (ROUND) has its name, the day of the draw, the day of the first match, the number of ties, the number of clubs that
// join here, and how a tie is played. The priority of its fixtures and other details follow only if they are not the usual ones.
//
//     {QUARTER_FINAL, "Fri 14 Sep", "Wed 19 Sep", 4, 0, one_match(), LATE_CUP, {.home = LOWER_RANKED}}
//
// Some cups begin with ROUND_2, because the game leaves out their first round.
//
// The match for third place stands after the final, although it is played earlier, because a knock-out finds it as its last round.
//
// The only round of a cup or stage may be written with 0 in place of a name. A `replay(0)` is played on a free day in the two
// weeks after the level match, a `replay(10)` ten days later than that; a second replay always as with 0.
//
// tournament_plan.h and rounds.h explain all other members, such as `slots` and `ties`.
#pragma once

#include "game/comp/tournament/tournament.h"
#include "game/database/names.h"

namespace plans {

using namespace key;
using enum FIXTURE::PRIORITY;

// clang-format off
extern const PLAN BEL_SUPER, CRO_SUPER, ENG_CHARITY, FRA_SUPER, GRE_SUPER, HOL_SUPER, IRE_PRES_CUP, IRE_SUPER_CUP, ITA_C1_SUPER,
    ITA_SUPER, JAP_SUPER, NIR_CHARITY, POL_SUPER, POR_SUPER, SPA_SUPER, TUR_SUPER_CUP;
extern const PLAN USA_MLS_ALL_STARS;
extern const PLAN ENG_FA_CUP, ENG_CC_CUP, ENG_AUTO_CUP, ENG_CONF_CUP, ENG_FA_TROPHY, SCO_FA_CUP, SCO_LGE_CUP, SCO_CHAL_CUP,
    WEL_CUP, WEL_LGE_CUP, WEL_PRM_CUP, IRE_CHAL_CUP, IRE_LGE_CUP, NIR_CUP, NIR_GOLD_CUP, NIR_LGE_CUP;
extern const PLAN DEN_CUP, SWE_CUP, NOR_CUP, FIN_CUP, POL_CUP, POL_LGE_CUP, RUS_CUP;
extern const PLAN FRA_CUP, FRA_LGE_CUP, GER_CUP, GER_LGE_CUP, BEL_FA_CUP, HOL_CUP;
extern const PLAN SPA_CUP, POR_CUP, ITA_CUP, ITA_C_CUP, CRO_CUP, GRE_CUP, TUR_CUP;
extern const PLAN BRA_CUP, JAP_EMP_CUP, JAP_J_CUP, USA_OPEN_CUP;
extern const PLAN EUROPEAN_CUP, UEFA_CUP, INTERTOTO_CUP, EUR_SUPER_CUP;
extern const PLAN EURO_CHAMP, EURO_CHAMP_QUAL;
extern const PLAN CON_CHAMP, CON_MERC_CUP, CONMEBOL_LIBER, CONMEBOL_MERC, INTER_AMER_CUP, WORLD_CLUB_CUP, WORLD_CLUB_CHAMP,
    OCEANIA_CLUB_CHAMP;
extern const PLAN AFRICAN_NATIONS, ASIA_NATIONS, GOLDCUP, OCEANIA_NATIONS, FIFA_CONFED, OLYMPICS;
extern const PLAN WORLD_CUP;
extern const PLAN WC_EUROPE_LEAGUE, WC_AFRICAN_CUP, WC_ASIA_LEAGUE, WC_CONCACAF_CUP, WC_OCEANIA_LEAGUE, WC_SOUTH_AMERICAN_LEAGUE;

/// Draws one of the best clubs, who are last in the list, into each group, then one of the next best, and so on.
void deal_pots(TOURNAMENT &comp, FIELD &field);
void pots_by_reputation(TOURNAMENT &comp, FIELD &field);
/// Deals the clubs to the groups by reputation: A, B, C, A, B, C ...
void deal_in_turn(TOURNAMENT &comp, FIELD &field);
void deal_by_lot(TOURNAMENT &comp, FIELD &field);
/// Neighbours play each other: the map is divided into bands, and two groups are drawn from each.
void west_to_east(TOURNAMENT &comp, FIELD &field);
/// Sorts the strongest first, and clubs of equal reputation by lot.
void by_reputation(TOURNAMENT &comp, FIELD &field);

/// Deals a field that has the best clubs first to the groups in turn. Afterwards each group is one block of the field.
void deal(FIELD &field, int groups);
/// Returns how much it matters if two clubs are drawn into these groups; 0: not at all.
using CLASH = std::function<int(const CLUB *club, int group, const CLUB *other, int other_group)>;
/// Like `deal`, but the order within each pot is drawn by lot. A pot is drawn again as long as that can
/// keep clubs apart that clash.
void deal_drawn_pots(FIELD &field, int groups, const CLASH &clash = {});
/// Sides that head a group of the finals, and the number of that group. ANY_GROUP: drawn by lot.
using HEADS = std::vector<std::pair<const CLUB *, int>>;
constexpr int ANY_GROUP = -1;
/// Lists the seeds of final tournaments: `heads` first, then the others in their pots. Without `pot_of` the
/// pots are made by reputation.
void list_seeds(TOURNAMENT &finals, const HEADS &heads, int (*pot_of)(const CLUB *) = nullptr);
/// Draws the groups from that list.
void deal_around_seeds(TOURNAMENT &finals, FIELD &field, const HEADS &heads);
void sort_south_to_north(std::span<CUP_TEAM> teams);
bool is_in(const FIELD &field, const CLUB *club);

/// The tables of a qualifying competition stay until its finals have been played. As a day for `PLAN::renew`, this is 1 August two
/// years before the next edition.
constexpr DAY AFTER_THE_FINALS = "1 Aug -2";

/// Mutual results are those of the matches between the clubs that are level on points.
constexpr TABLES::ORDER MUTUAL_FIRST = {LEAGUE::MUTUAL_RESULTS, LEAGUE::GOAL_DIFFERENCE, LEAGUE::GOALS_SCORED};
constexpr TABLES::ORDER MUTUAL_LAST = {LEAGUE::GOAL_DIFFERENCE, LEAGUE::GOALS_SCORED, LEAGUE::MUTUAL_RESULTS};
constexpr TABLES::ORDER MUTUAL_FIRST_AWAY_GOALS_LAST = {LEAGUE::MUTUAL_RESULTS, LEAGUE::GOAL_DIFFERENCE, LEAGUE::GOALS_SCORED,
                                                        LEAGUE::AWAY_GOALS};

constexpr TEXTS THROUGH_TO_FIRST_ROUND = {.through = "{}<%s - Team Name(e.g.Ajax)>{} through to first round"};
constexpr TEXTS THROUGH_TO_SECOND_ROUND = {.through = "{}<%s - Team Name(e.g.Ajax)>{} through to second round"};
constexpr TEXTS THROUGH_TO_QUARTER_FINALS = {.through = "{}<%s - Team Name(e.g.Ajax)>{} through to quarter finals"};
constexpr TEXTS THROUGH_TO_SEMI_FINALS = {.through = "{}<%s - Team Name(e.g.Ajax)>{} through to semi finals"};
// clang-format on

} // namespace plans
