// Discontent that shows around a match, and what a match does to reputations.
#pragma once

#include "game/database/records.h"
#include "game/media/press_codes.h"

#include <vector>

class FBK_MATCH_ENGINE;
class MATCH_PLAYER;
struct FIXTURE;

struct MATCH_INCIDENT {
    STAFF *person = nullptr;
    CLUB *club = nullptr;
    uint32_t unhappiness = 0; ///< the reasons in his contract
    bool is_captain = false;
    int side = 0;
    STAFF *assistant = nullptr; ///< the assistant manager, when it is he who tells
    PRESS_CODE code = TOO_OLD;  ///< what the press would make of it
};

/// Before kick-off: fills the engine's `incidents`. Nothing in quick results, friendlies and internationals.
void find_possible_incidents(FBK_MATCH_ENGINE &engine);
/// After the final whistle, once the players have their display ratings: settles the incidents and works out the new
/// reputations of players, managers and clubs. They stay in the engine until the result is processed.
void after_match_updates(FBK_MATCH_ENGINE &engine);

/// What a rating (1..10) does to a player's reputations and morale: in the match player, or, for who did not play, in the
/// database. The standing of the match itself holds up those who did.
void update_player_reputations(MATCH_PLAYER *match_player, STAFF *person, const CLUB *club, const CLUB *opponent,
                               const FIXTURE &fixture, float rating);
/// The same for a side's mean rating and its manager, and its club; the results stay in the engine.
void update_manager_reputations(FBK_MATCH_ENGINE &engine, int side, float rating);
void update_club_reputation(FBK_MATCH_ENGINE &engine, int side, float rating);
