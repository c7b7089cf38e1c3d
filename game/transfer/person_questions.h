// What the market asks about a person: his contract, and how he stands at his club.
#pragma once

#include "game/contract/contract_manager.h"
#include "game/database/game_state.h"
#include "game/database/position.h"
#include "game/database/runtime_data.h"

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
/// The club's manager is a human, and has him on his own shortlist.
bool is_on_human_shortlist(const STAFF *player, const CLUB *club);
