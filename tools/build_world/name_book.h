// The names of invented people.
#pragma once

#include "tools/build_world/dice.h"
#include "tools/build_world/world.h"

namespace builder {

/// Fills the world's three tables of names and chooses names from them.
class NAME_BOOK
{
public:
    explicit NAME_BOOK(WORLD &world);

    /// Chooses a name that fits the nation and belongs to no famous person. If the lists are long enough, nobody else in the
    /// world has it, and nobody at the person's club has his surname. Only players have a common name.
    void name(STAFF &person, ref<NATION> nation, DICE &dice);
    void name(OFFICIAL &official, DICE &dice);

private:
    /// The numbers of a nation's names. Frequent names are listed several times.
    struct LISTS {
        std::vector<int> first, second, common;
        double common_share = 0;
    };
    struct PAIR {
        ref<FIRST_NAME> first;
        ref<SECOND_NAME> second;
    };

    /// Gives the nation the names of `source`, usually its own. A borrower gets copies, from which the game names its newcomers. Single
    /// names aren't copied, because only one player in the world may have each.
    void read_lists(const NATION &nation, const NATION &source);
    void read_customs();
    PAIR draw_pair(const LISTS &lists, ref<CLUB> club, DICE &dice);
    ref<COMMON_NAME> draw_common_name(const LISTS &lists, ref<CLUB> club, DICE &dice);

    WORLD &world_;
    std::vector<LISTS> lists_; ///< indexed by nation
    std::set<std::string> famous_;
    std::set<std::string> given_;
    std::set<std::pair<int, std::string>> called_at_club_;
};

} // namespace builder
