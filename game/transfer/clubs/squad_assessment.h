// The club whose squad is being assessed (squad_assessment.cpp), as all parts of the assessment see it. Only they use this header.
#pragma once

#include "game/transfer/clubs/shortlist_manager.h"

struct ASSESSED_CLUB {
    /// `rebuilds` is true if the club has a new manager. He plans all places anew, and a computer manager also dismisses weak
    /// staff.
    ASSESSED_CLUB(CLUB *assessed, ASSESSMENT_KIND kind, bool rebuilds);

    /// The player's contract with the club, which he must have.
    STAFF_CONTRACT &contract(const STAFF *player) const;
    /// Gives the player a squad status. While a human manager is on holiday, his players keep the status that he gave them.
    void give_status(const STAFF *player, int status) const;
    /// Lets other clubs borrow the player. A human decides that himself.
    void list_for_loan(const STAFF *player) const;
    /// Sends the player to the reserves. A well-known player is spared this if the reserve side is a club that plays in the lower
    /// leagues.
    void send_down(STAFF *player) const;

    CLUB *club;
    const bool periodic;                       ///< false: the plan is new, and no news is sent
    const bool reset;                          ///< true: all places are planned anew
    const bool human_run;                      ///< true: its manager is a human who is present
    const bool human_managed;                  ///< true: its manager is a human, present or on holiday
    const bool on_holiday;                     ///< true: its manager is a human on holiday
    const bool new_manager;                    ///< true: a computer manager has just taken over the club
    const bool has_reserve_side;               ///< true: its reserves play in the leagues as a club of their own
    int standing;                              ///< the club's standing, on the scale of reputations
    const int quality;                         ///< the rating that the club's players should have
    std::vector<const STAFF *> already_listed; ///< players who were on the transfer list before the assessment
};

/// Writes the places that the squad and the backroom should have into the club's plan (squad_template.cpp).
void write_template(const ASSESSED_CLUB &assessed, CLUB_SHORTLIST &plan);
/// Decides what happens to a player who has no place in the plan (unplaced_players.cpp).
void deal_with_unplaced(const ASSESSED_CLUB &assessed, STAFF *player);
