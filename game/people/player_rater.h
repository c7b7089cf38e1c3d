// Rates one player for many positions, as seen by one judge. ratings.h has the functions that others use.
#pragma once

#include "game/people/ratings.h"

struct STAFF_CONTRACT;

/// Returns how well a player knows a position: 200 for a natural, about 0 if he knows only the role or only the
/// side of the pitch, and far below 0 if he knows neither.
int get_position_score(const PLAYER &player, uint16_t position);

/// A rating is the player's quality times how well he knows the position. Everything that does not depend on the position is
/// worked out once, in the constructor.
class PLAYER_RATER
{
public:
    /// Some things count differently when a team is picked for a match and when players are judged for a squad.
    enum PURPOSE { FOR_A_MATCH, FOR_A_SQUAD };

    /// `rated` must have a PLAYER record, and `seen_by` must outlive the rater.
    PLAYER_RATER(const STAFF &rated, const RATING_VIEW &seen_by, PURPOSE rated_for = FOR_A_MATCH);
    int rate(const TEAM_PLACE &place, bool any_lane = false) const;

private:
    bool asks(uint32_t flag) const { return view.flags & flag; }
    bool is_goalkeeper() const { return own_positions & ROLE_GOALKEEPER; }
    bool presses(const TEAM_PLACE &place) const;
    /// If it returns true, `days` receives the days since the player joined the judge's club.
    bool is_new_to_judge(int &days) const;

    /// `second` is true if `position` is the `second_position` of a place.
    int role_score(uint16_t position, bool second) const;
    int position_score(const TEAM_PLACE &place, bool any_lane) const;

    bool find_base_quality();
    int match_form() const;
    int judged_potential(int prior) const;
    // Form is added to the average of the other figures, so these two multiply it by `weight`, the number of those figures.
    int recent_form(int weight) const;
    int club_form(int standing, int weight) const;
    void find_fitness();
    void find_standing_bonus();
    int permit_share() const;
    int squad_status_bonus(const STAFF_CONTRACT &contract) const;
    int availability_bonus(const STAFF_CONTRACT &contract) const;
    int fade_with_the_clock(int bonus) const;

    int instructions_bonus(const TEAM_PLACE &place) const;
    int after_age(int quality, uint16_t position) const;
    int after_settling_in(int quality) const;
    int style_opinion(uint16_t position) const;
    int after_opinion(int quality, uint16_t position) const;
    int with_saved_selection(int rating, int suitability, uint16_t position, int match_fitness) const;

    const STAFF &person;
    const PLAYER &player;
    const RATING_VIEW &view;
    const PURPOSE purpose;
    const STAFF *judge = nullptr;
    const MATCH_PLAYER *in_match = nullptr; ///< null if he is not in the squad for the match
    const uint16_t own_positions;
    const bool real; ///< false for a fill-in player

    int verdict = 0; ///< if not 0, this is his rating for every position
    int base_quality = 0;
    int ingredients = 0;                                    ///< number of figures that `base_quality` is the average of
    int fitness = 10000, fitness_percent = 100, strain = 0; ///< the higher `strain`, the more he needs a rest
    int days_out = 0, days_still_out = 0;                   ///< the whole length of his injury, and what is left of it
    int years_in_nation = -1;                               ///< -1 if he speaks the language
    int standing_bonus = 0;
};
