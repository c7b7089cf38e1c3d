// Incidents with unhappy players around a match, and the new reputations after it.
#pragma once

#include "game/database/records.h"
#include "game/media/press_codes.h"

#include <vector>

class FBK_MATCH_ENGINE;
struct MATCH_PLAYER;
struct FIXTURE;

struct MATCH_INCIDENT {
    STAFF *person = nullptr;
    CLUB *club = nullptr;
    bool is_captain = false;
    int side = 0;
    STAFF *assistant = nullptr;          ///< the assistant manager, if he is the one who reports it
    PRESS_CODE code = PLAYER_CRITICISED; ///< the story for the press
};

/// Fills the engine's `incidents` with what may happen, before the kick-off. Quick results, friendlies and internationals are
/// left out.
void find_possible_incidents(FBK_MATCH_ENGINE &engine);
/// Settles these incidents and adds those that the match itself has caused, in quick results and friendlies too. Works out
/// the new reputations of players, managers and clubs, which stay in the engine until the result is processed. Call it after the
/// final whistle, when the players have their display ratings.
void after_match_updates(FBK_MATCH_ENGINE &engine);

/// Changes a player's reputations and morale after a `rating` of 1 to 10. They are stored in `match_player` or, if it is null
/// because the player did not play, in the database. For a player who took part, the importance of the match sets a lower limit
/// to the reputation toward which he moves.
void update_player_reputations(MATCH_PLAYER *match_player, STAFF *person, const CLUB *club, const CLUB *opponent,
                               const FIXTURE &fixture, float rating);
/// The same for a side's manager and its club, with the mean rating of the side. The results stay in the engine.
void update_manager_reputations(FBK_MATCH_ENGINE &engine, int side, float rating);
void update_club_reputation(FBK_MATCH_ENGINE &engine, int side, float rating);
