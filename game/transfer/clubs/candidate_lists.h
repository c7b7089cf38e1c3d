// Everybody whom a club might sign, as of last evening, in records small enough to be searched by the thousand.
#pragma once

#include "game/transfer/clubs/shortlist_manager.h"

/// What somebody is wanted for: a player, or one for the backroom.
enum OUTLOOK { FOR_FIRST_TEAM, FOR_COVER, FOR_THE_FUTURE, FOR_A_LOAN, OUTLOOK_COUNT };
enum BACKROOM_OUTLOOK { AS_ASSISTANT, AS_COACH, AS_SCOUT, AS_PHYSIO };
int outlook_of(const SHORTLIST_ENTRY &entry);

struct [[gnu::packed]] CANDIDATE {
    enum FLAG : uint8_t { INTERNATIONAL = 1, UNKNOWN_YOUNGSTER = 2 };

    ref<STAFF> person;
    int32_t price = 0; ///< 0 when his contract is running out
    int16_t nation = -1, club_nation = -1;
    int16_t fame = 0, home_reputation = 0; ///< the first is his world reputation
    /// By outlook, the best that anybody would say of his ability, or in the backroom the highest rating in steps; 0 when he is
    /// not to be had for that. In other nations than his club's he has less of a name, and shows less where he is new to the
    /// language.
    std::array<uint8_t, OUTLOOK_COUNT> best_case = {}, best_case_abroad = {}, best_case_as_stranger = {};
    std::array<uint8_t, 3> languages = {}; ///< of his nations and of his club's
    uint8_t flags = 0;
    uint8_t position_score = 0; ///< in a list, for its position

    static constexpr int RATING_STEP = 200;

    bool sound() const;
};

/// The most that a kind judge would make of somebody who shows this ability, in a position that he knows so well.
inline int get_best_rating(int ability, int position_score)
{
    constexpr int BENEFIT_OF_DOUBT = 15;
    const int most = ability + BENEFIT_OF_DOUBT;
    return position_score * (most + std::max(most - 150, 0) / 2);
}

class CANDIDATE_LISTS
{
    static constexpr size_t LIST_COUNT = 21;

    struct [[gnu::packed]] PROFILE {
        CANDIDATE candidate;
        std::array<uint8_t, LIST_COUNT> position_scores = {}; ///< by list; 0: he is not in it

        bool sound() const;
    };

public:
    void refresh();
    void fields(SECTION &section);
    /// Those who could fill the place: the highest rating comes first, to within a step.
    std::span<const CANDIDATE> for_place(const SHORTLIST_ENTRY &entry) const;

private:
    PROFILE describe(const STAFF &person) const;
    void sort_into_lists();
    void sort_for(size_t outlook);

    std::vector<PROFILE> everybody;
    std::vector<int8_t> forms;                                            ///< by person; each is looked at once a week
    std::array<std::vector<std::vector<CANDIDATE>>, OUTLOOK_COUNT> lists; ///< by outlook and category; derived
};
