#include "game/player_stats.h"

PLAYER_STATS::PLAYER_STATS(SAVED_GAME *) {}
void PLAYER_STATS::save_to_disk(SAVED_GAME &) {}
void PLAYER_STATS::record_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
double PLAYER_STATS::get_player_stat(const PLAYER *, int, int type, float fallback) const { return type > STAT_AVERAGE_RATING ? fallback : 0; }
int PLAYER_STATS::get_recent_form(const PLAYER *) const { return 33; }
int PLAYER_STATS::get_nation_years(const STAFF *, const CLUB *, int, bool) const { return 10; }
double PLAYER_STATS::get_mean_rating(bool) const { return 6.8; }
void PLAYER_STATS::start_new_season(const KEY_NATION &) {}
void PLAYER_STATS::increase_nation_years(const STAFF *, int) {}
void PLAYER_STATS::archive_player_stats(const STAFF *, const CLUB *) {}
