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
    uint32_t categories = 0; ///< a bit for each list that he is in
    int32_t price = 0;       ///< 0 when his contract is running out
    int16_t nation = -1, club_nation = -1;
    int16_t fame = 0; ///< his world reputation
    /// By outlook, the best that anybody would say of his ability, or in the backroom the highest rating in steps; 0 when he is
    /// not to be had for that.
    std::array<uint8_t, OUTLOOK_COUNT> best_case = {};
    std::array<uint8_t, 3> languages = {}; ///< of his nations and of his club's
    uint8_t flags = 0;

    static constexpr int RATING_STEP = 200;

    bool sound() const;
};

class CANDIDATE_LISTS
{
public:
    void refresh();
    void fields(SECTION &section);
    /// The lists of those who could fill the place, the best first; somebody may be in several.
    std::span<const std::vector<CANDIDATE>> for_place(const SHORTLIST_ENTRY &entry) const;

private:
    void sort_into_lists();

    std::vector<CANDIDATE> everybody;
    std::vector<int8_t> forms;                                            ///< by person; each is looked at once a week
    std::array<std::vector<std::vector<CANDIDATE>>, OUTLOOK_COUNT> lists; ///< by outlook and category; derived
};
