// The awards of the nations that run, of Europe and of the world: given, kept and found.
#pragma once

#include "game/award/award.h"
#include "game/award/award_ratings.h"

#include <memory>

class SAVED_GAME;
struct FIXTURE;
struct MATCH_STATS_RECORD;

/// The awards of one set.
class NATION_AWARDS
{
public:
    explicit NATION_AWARDS(int set_number);
    void fields(SECTION &section);
    void process_day(DATE today);

    const int number;
    const AWARD_SET &rules;
    std::vector<std::unique_ptr<AWARD>> awards; ///< in the order of their rows, without those that don't exist in this game
    MONTH_RATINGS month_ratings;
    std::vector<const STAFF *> placed_today; ///< in awards of the year
};

/// The human has come to the nominee from the nominations of an award.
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

    /// After every match.
    void add_match_ratings(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void process_day(DATE today);
    /// His record goes to somebody else. The histories keep his name.
    void forget_person(const STAFF *person);

    // None when there is no such award in this game.

    AWARD *find_award(int set, int number) const;
    AWARD *find_award_by_record(const STAFF_COMP *record) const;
    /// The award with which the awards of a competition begin.
    const STAFF_COMP *find_award_by_competition(const COMP_RECORD *comp) const;
    const NATION_AWARDS *find_nation_awards(const NATION *nation) const;
    const NATION_AWARDS &set_of(const AWARD &award) const { return *sets[size_t(award.set)]; }
    const std::vector<std::unique_ptr<NATION_AWARDS>> &all_sets() const { return sets; } ///< with gaps

    void set_vote_candidate(const STAFF *human, const STAFF *nominee, YEAR_AWARD *award);
    /// What the human could vote in now, when he has come to this person from the nominations of an award; else none.
    const VOTE_CANDIDATE *get_vote_candidate(const STAFF *human, const STAFF *person) const;

    FILE_LLIST<PAST_YEAR_AWARD> past_year_awards{"past_year_awards.tmp"};
    FILE_LLIST<AWARD_TEAM> past_team_awards{"past_team_awards.tmp"};
    YEAR_RATINGS season_ratings, calendar_year_ratings;

private:
    std::vector<std::unique_ptr<NATION_AWARDS>> sets;                     ///< by number
    std::array<VOTE_CANDIDATE, HUMAN_MANAGER_SLOTS> vote_candidates = {}; ///< until the evening
};

inline AWARD_MANAGER *award_manager = nullptr; ///< none until a game runs
