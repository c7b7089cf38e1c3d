// The people of the world: that clubs and people agree, and how old the players are.
#include "game/database/database.h"
#include "tools/simulate/survey.h"

namespace {

class PEOPLE_SURVEY : public SURVEY
{
    std::vector<std::string> check() const override { return check_world(); }

    void report(REPORT &report) const override
    {
        constexpr std::pair<int, int> AGES[] = {{0, 20}, {21, 24}, {25, 28}, {29, 32}, {33, 36}, {37, 99}};
        for (const auto &[youngest, oldest] : AGES) {
            int players = 0;
            for (const STAFF &person : computer_staff())
                players += person.player && person.age >= youngest && person.age <= oldest;
            report.add("players_aged_" + std::to_string(youngest) + "_to_" + std::to_string(oldest), players);
        }
    }
};

} // namespace

std::unique_ptr<SURVEY> make_people_survey() { return std::make_unique<PEOPLE_SURVEY>(); }
