// What the competitions share: draws, honours, the strength of clubs, orders.
#pragma once

#include "game/comp/comp.h"

/// Exchanges two drawn places, three times as often as there are clubs.
void shuffle_array(std::span<CLUB *> clubs);
void shuffle_array(std::span<int32_t> numbers);
/// Orders by reputation, highest first and empty places last, then mixes the strongest tenth.
/// Fewer clubs than `needed` are reported; with none needed nothing happens.
void seed_teams_loosely(CLUB_LIST &clubs, int needed = 1);

/// Adds this year's entry to the competition's history.
void record_comp_winners(const COMP &comp, const CLUB *winner, const CLUB *runner_up, const CLUB *third = nullptr,
                         const CLUB *fourth = nullptr);
/// Of the latest entry: 0 the winner, 1 the runner-up, 2 the third. None without one.
CLUB *get_comp_winner(const COMP_RECORD *comp, int place = 0);
/// The entries in which one of the two clubs is among the first three: the greatest competitions first, then by place and year.
std::vector<COMP_HISTORY> get_club_honours(const CLUB *club, const CLUB *other = nullptr);

/// Money, reputation and the best fifteen players in one figure.
int32_t get_club_strength(const CLUB *club);
/// Strongest first.
void sort_team_array(CLUB_LIST &clubs);

enum LEAGUE_STAKE { NO_STAKE = 0, TOP_OF_TABLE = 1, RELEGATION_BATTLE = 2, PROMOTION_BATTLE = 3 };
/// What a league match between the two is about.
LEAGUE_STAKE get_league_match_stake(const CLUB *a, const CLUB *b);
/// It is a division, in which clubs play their league season.
bool is_club_league_comp(const COMP_RECORD *comp);
/// From `low` in the first of `count` rounds to `high` in the last; 0 to 100.
int interpolate_by_round(int low, int high, int index, int count);
/// By stage, round and the name of the home club.
void sort_fixture_list(std::vector<FIXTURE> &fixtures);

// Orders for std::stable_sort: true when the first club stands before the second. Empty places come last.

bool compare_club_by_reputation(const CLUB *a, const CLUB *b);
/// By date, then the greater competition, then the title of stage and round.
bool compare_match_dates(const MATCH_DATE &a, const MATCH_DATE &b);
/// A senior club in a running division, or the first side of a nation with enough players.
bool club_is_in_active_competition(const CLUB *club);

// Orders that stand ready, though nothing in the game asks for them yet

bool compare_club_by_reputation_asc(const CLUB *a, const CLUB *b);
/// By last season's place, the highest number first.
bool compare_club_last_position(const CLUB *a, const CLUB *b);
/// By last season's division, the best first, then by the place in it.
bool compare_club_by_last_division(const CLUB *a, const CLUB *b);
