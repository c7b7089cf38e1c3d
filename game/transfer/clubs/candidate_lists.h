// Everybody whom a club might sign.
//
// `refresh` describes each person in a small record (CANDIDATE) every evening and sorts the records into lists, one for each
// position and purpose. The next day's searches go through the list that `for_place` returns, which has the best first. Most
// candidates can be ruled out by the record alone, without the slow and exact rating.
#pragma once

#include "game/transfer/clubs/shortlist_manager.h"

/// The purpose for which a club wants a person: OUTLOOK for a player, BACKROOM_OUTLOOK for a job beside the pitch.
enum OUTLOOK { FOR_FIRST_TEAM, FOR_COVER, FOR_THE_FUTURE, FOR_A_LOAN, OUTLOOK_COUNT };
enum BACKROOM_OUTLOOK { AS_ASSISTANT, AS_COACH, AS_SCOUT, AS_PHYSIO };
int outlook_of(const SHORTLIST_ENTRY &entry);

struct [[gnu::packed]] CANDIDATE {
    enum FLAG : uint8_t { INTERNATIONAL = 1, UNKNOWN_YOUNGSTER = 2 };

    ref<STAFF> person;
    int32_t price = 0; ///< in pounds; 0 if he has no contract, or may already talk to other clubs
    int16_t nation = -1, club_nation = -1;
    int16_t world_reputation = 0, home_reputation = 0;
    /// Indexed by outlook: the highest ability that any club could see in him. 0 means that he is not available for this purpose.
    /// Clubs outside the nation of a player's own club use the other two arrays, since he is less known there. The last is for
    /// clubs whose language he does not speak, because he shows less of his ability there. For the backroom, all clubs use
    /// `best_case`: his highest rating, in units of RATING_STEP.
    std::array<uint8_t, OUTLOOK_COUNT> best_case = {}, best_case_abroad = {}, best_case_as_stranger = {};
    std::array<uint8_t, 3> languages = {}; ///< those of his two nations and of his club's nation
    uint8_t flags = 0;
    uint8_t position_score = 0; ///< how well he knows the position of the list that he is in; unused outside the lists

    static constexpr int RATING_STEP = 200;

    bool sound() const;
};

/// Returns the highest rating that a club usually gives to a player of this ability in a position that he knows this well. The
/// benefit of the doubt is for a manager whose taste he suits. A player who favours the club or its manager can be rated even
/// higher, so a search may miss him.
inline int get_best_rating(int ability, int position_score)
{
    constexpr int BENEFIT_OF_DOUBT = 15;
    const int most = ability + BENEFIT_OF_DOUBT;
    // Like PLAYER_RATER, this counts ability above 150 one and a half times.
    return position_score * (most + std::max(most - 150, 0) / 2);
}

class CANDIDATE_LISTS
{
    static constexpr size_t LIST_COUNT = 21;

    struct [[gnu::packed]] PROFILE {
        CANDIDATE candidate;
        std::array<uint8_t, LIST_COUNT> position_scores = {}; ///< indexed by list; 0 means that he is not in it

        bool sound() const;
    };

public:
    void refresh();
    void fields(SECTION &section);
    /// Returns the people who could fill the place, sorted by rating from the highest down. The order is exact to one
    /// RATING_STEP.
    std::span<const CANDIDATE> for_place(const SHORTLIST_ENTRY &entry) const;

private:
    PROFILE describe(const STAFF &person) const;
    void sort_into_lists();
    void sort_members(const std::vector<const PROFILE *> &members, size_t outlook, size_t category);

    std::vector<std::vector<PROFILE>> everybody;                          ///< in several parts, so that all cores can fill them
    std::vector<int8_t> forms;                                            ///< indexed by person; updated once a week
    std::array<std::vector<std::vector<CANDIDATE>>, OUTLOOK_COUNT> lists; ///< by outlook and category
};
