#include "game/media/media.h"

MEDIA::MEDIA(SAVED_GAME *) {}
void MEDIA::save_to_disk(SAVED_GAME &) {}
void MEDIA::process_player_event(STAFF *, CLUB *, int, const FIXTURE *) {}
void MEDIA::process_player_reaction(STAFF *, CLUB *, int, const FIXTURE *) {}
void MEDIA::process_player_statement(const MATCH_INCIDENT &, const FIXTURE *) {}
void MEDIA::add_incident_story(STAFF *, CLUB *, const FIXTURE &) {}
bool MEDIA::has_person_item(const STAFF *) const { return false; }
void MEDIA::process_speculation_links() {}
void MEDIA::expire_press_items() {}
void MEDIA::add_story(CLUB *, int, STAFF *, const FIXTURE *, int, int) {}
void MEDIA::post_club_finance_story(const CLUB *) {}
void MEDIA::remove_person_links(const STAFF *) {}
bool MEDIA::story_exists(const STAFF *, const CLUB *, int, int, DATE) const { return false; }
bool MEDIA::has_active_person_item(const STAFF *) const { return false; }
void MEDIA::find_or_add_speculation_link(STAFF *, CLUB *, int32_t) {}
void MEDIA::find_or_add_speculation_link(const STAFF *, const CLUB *, int32_t, double) {}
STAFF *MEDIA::pick_pundit(const CLUB *, const STAFF *) { return nullptr; }
STAFF *MEDIA::pick_rival_manager(const CLUB *) { return nullptr; }
