// Discontent that shows around a match, and what a match does to reputations.
#pragma once

#include "game/database/records.h"

#include <vector>

class FBK_MATCH_ENGINE;
class MATCH_PLAYER;
struct FIXTURE;

struct MATCH_INCIDENT {
    /// The media know these by their numbers.
    // clang-format off
    enum KIND : uint8_t {
        PAST_HIS_BEST = 4, NOT_READY_YET = 5, LOST_HIS_HEAD = 6,
        ANGRY_AT_SUBSTITUTION = 10, MISCONDUCT = 11, DRESSING_ROOM_ROW = 30,
    };
    // clang-format on

    STAFF *person = nullptr;
    CLUB *club = nullptr;
    uint32_t unhappiness = 0; ///< the reasons in his contract
    bool is_captain = false;
    int side = 0;
    STAFF *assistant = nullptr; ///< the assistant manager, when it is he who tells
    KIND kind = PAST_HIS_BEST;
};

/// Before kick-off: fills the engine's `incidents`. Nothing in quick results, friendlies and internationals.
void find_possible_incidents(FBK_MATCH_ENGINE &engine);
/// After the final whistle, once the players have their display ratings: settles the incidents and works out the new
/// reputations of players, managers and clubs. They stay in the engine until the result is processed.
void after_match_updates(FBK_MATCH_ENGINE &engine);

/// What a rating (1..10) does to a player's reputations and morale: in the match player, or without one in the database.
/// With `use_floor` the standing of the match itself holds him up.
void update_player_reputations(MATCH_PLAYER *match_player, STAFF *person, const CLUB *club, const CLUB *opponent,
                               const FIXTURE &fixture, float rating, bool quick, bool use_floor);
/// The same for a side's mean rating and its manager, and its club; the results stay in the engine.
void update_manager_reputations(FBK_MATCH_ENGINE &engine, int side, float rating);
void update_club_reputation(FBK_MATCH_ENGINE &engine, int side, float rating);
