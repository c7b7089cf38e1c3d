// All awards of a game: those of each nation that is played, of the continents and of the world.
#pragma once

#include "game/award/award.h"
#include "game/award/award_ratings.h"

#include <memory>

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// The awards of one AWARD_SET.
class NATION_AWARDS
{
public:
    explicit NATION_AWARDS(int set_number);
    void fields(SECTION &section);
    void process_day(DATE today);

    const int number;
    const AWARD_SET &rules;
    /// In the order of their rules; an award that does not exist in this game is left out.
    std::vector<std::unique_ptr<AWARD>> awards;
    MONTH_RATINGS month_ratings;
    std::vector<const STAFF *> placed_today; ///< they have a place in an award of the year, see AWARD_SET::one_award_each
};

/// A nominee whose page a human manager has opened from the nominations of an award.
struct VOTE_CANDIDATE {
    ref<STAFF> nominee;
    YEAR_AWARD *award = nullptr;
};

class AWARD_MANAGER
{
public:
    explicit AWARD_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Called after every match.
    void add_match_ratings(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void process_day(DATE today);
    /// Called when the person's record is used for somebody else. Past awards keep his name.
    void forget_person(const STAFF *person);

    // These return null if the award does not exist in this game.

    AWARD *find_award(int set, int number) const;
    AWARD *find_award_by_record(const STAFF_COMP *record) const;
    /// The first award of a competition.
    const STAFF_COMP *find_award_by_competition(const COMP_RECORD *comp) const;
    const NATION_AWARDS *find_nation_awards(const NATION *nation) const;
    const NATION_AWARDS &set_of(const AWARD &award) const { return *sets[size_t(award.set)]; }
    /// Null for sets that do not exist in this game.
    const std::vector<std::unique_ptr<NATION_AWARDS>> &all_sets() const { return sets; }

    void set_vote_candidate(const STAFF *human, const STAFF *nominee, YEAR_AWARD *award);
    /// The award in which the manager can vote for this person now. Null unless he opened the person's page from its nominations.
    const VOTE_CANDIDATE *get_vote_candidate(const STAFF *human, const STAFF *person) const;

    FILE_LLIST<PAST_YEAR_AWARD> past_year_awards{"past_year_awards.tmp"};
    FILE_LLIST<AWARD_TEAM> past_team_awards{"past_team_awards.tmp"};
    YEAR_RATINGS season_ratings, calendar_year_ratings;

private:
    std::vector<std::unique_ptr<NATION_AWARDS>> sets;                     ///< indexed by set number
    std::array<VOTE_CANDIDATE, HUMAN_MANAGER_SLOTS> vote_candidates = {}; ///< reset every evening
};

inline AWARD_MANAGER *award_manager = nullptr; ///< null until a game runs
