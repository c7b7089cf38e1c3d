// Functions that competitions share: draws, honours, the strength of clubs, sort orders.
#pragma once

#include "game/comp/comp.h"

/// Makes three times as many random exchanges as the list has entries.
void shuffle_array(std::span<CLUB *> clubs);
void shuffle_array(std::span<int32_t> numbers);
/// Sorts by reputation, the highest first and null last, then shuffles the best tenth. Reports an error if there are fewer
/// clubs than `needed`. Does nothing if `needed` is 0.
void seed_teams_loosely(CLUB_LIST &clubs, int needed = 1);
/// Removes the clubs with a reputation below 5,000. While fewer than six would be left, the limit falls by 1,500.
void keep_well_known_clubs(CLUB_LIST &clubs);

/// Adds an entry for the edition that ends today to the competition's history.
void record_comp_winners(COMP &comp, const CLUB *winner, const CLUB *runner_up, const CLUB *third = nullptr,
                         const CLUB *fourth = nullptr);
/// Returns the winner (`place` 0), runner-up (1) or third (2) of the latest season on record, or null.
CLUB *get_comp_winner(const COMP_RECORD *comp, int place = 0);
/// Returns the history entries in which `club` or `other` was among the first three. World competitions come first,
/// then continental ones, national cups and leagues; within each kind the greatest competition, then the best
/// place, then the earliest year. A league that does not run in this game counts as a cup. `other` is a side whose honours
/// count too, as West Germany's count for Germany.
std::vector<COMP_HISTORY> get_club_honours(const CLUB *club, const CLUB *other = nullptr);

/// Rates a club by its money, its reputation and its best fifteen players.
int32_t get_club_strength(const CLUB *club);
/// Sorts by `get_club_strength`, the strongest first.
void sort_team_array(CLUB_LIST &clubs);

struct TEAM_STATS;
/// Returns the place in which a club is likely to finish, from 1. Early in the season this is mostly the place expected before it;
/// later the present place counts more, with the best and worst places that the club can still reach.
double get_likely_place(const TEAM_STATS &row);

enum LEAGUE_STAKE { NO_STAKE = 0, TOP_OF_TABLE = 1, RELEGATION_BATTLE = 2, PROMOTION_BATTLE = 3 };
/// Returns what a league match between the two clubs is about.
LEAGUE_STAKE get_league_match_stake(const CLUB *a, const CLUB *b);
/// True if one of the clubs counts the other as a rival, or if much depends on their league matches.
bool are_rivals(const CLUB *a, const CLUB *b);
/// True if the club's division is played in this game.
bool plays_in_running_division(const CLUB *club);
/// True for a senior club in a running division, and for the main side of a nation with enough players.
bool club_is_in_active_competition(const CLUB *club);
/// True if clubs play their league season in this competition. False for a league that does not run in this game, except for
/// three that never have a table.
bool is_club_league_comp(const COMP_RECORD *comp);
/// Returns `low` for the first of `count` rounds, `high` for the last, and values in between for the others. All are 0 to 100.
int interpolate_by_round(int low, int high, int index, int count);
/// Sorts by stage, round and the name of the home club.
void sort_fixture_list(std::vector<FIXTURE> &fixtures);

// Orders for std::stable_sort: true if `a` comes before `b`. Null comes last.

bool compare_club_by_reputation(const CLUB *a, const CLUB *b); ///< unlike orderings.h, leaves equal clubs as they are
/// Orders by date, then the more important competition, then the title of stage and round.
bool compare_match_dates(const MATCH_DATE &a, const MATCH_DATE &b);

// Part of the interface; unused.

bool compare_club_by_reputation_asc(const CLUB *a, const CLUB *b);
/// Orders by last season's league place, the lowest club first.
bool compare_club_last_position(const CLUB *a, const CLUB *b);
/// Orders by last season's division, the highest first, then by the place in it.
bool compare_club_by_last_division(const CLUB *a, const CLUB *b);
