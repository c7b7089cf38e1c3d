#include "game/records/club_records.h"

CLUB_RECORDS::CLUB_RECORDS(SAVED_GAME *) {}
void CLUB_RECORDS::save_to_disk(SAVED_GAME &) {}
void CLUB_RECORDS::record_match(const FIXTURE &, const MATCH_STATS_RECORD &) {}
void CLUB_RECORDS::record_league_positions(const LEAGUE &, bool) {}
void CLUB_RECORDS::end_season(const KEY_NATION &) {}
void CLUB_RECORDS::post_record_news() {}
void CLUB_RECORDS::record_transfer(const TRANSFER_OFFER &) {}
void CLUB_RECORDS::record_transfer_fee(int32_t, const CLUB *, const CLUB *) {}
