// Checks that clubs, people and records agree, and counts how the generations follow each other.
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/generations/player_regen.h"
#include "game/shell/check_world.h"
#include "tools/simulate/survey.h"

#include <utility>

namespace {

constexpr int GREAT_PLAYER = 160;

struct YEAR_FIGURES {
    int players = 0, under_21 = 0, great_players = 0;
    double ages = 0;
    int retirements = 0, newcomers = 0; ///< in the last year
};

class PEOPLE_SURVEY : public SURVEY
{
public:
    PEOPLE_SURVEY() : plays(size_t(db_staff_count))
    {
        for (const STAFF &person : computer_staff()) plays[size_t(person.id)] = person.player != nullptr;
        count_players();
    }

private:
    /// Notes every evening who has begun or stopped to play. Counts all players once a year, on the date on which the human
    /// managers began.
    void observe() override
    {
        if (game_time_of_day != EVENING) return;
        for (const STAFF &person : computer_staff()) {
            const bool plays_now = person.player != nullptr, played = plays[size_t(person.id)];
            coming_year.retirements += played && !plays_now;
            coming_year.newcomers += plays_now && !played;
            plays[size_t(person.id)] = plays_now;
        }
        if (game_date.day == game_start_date.day && game_date.year > game_start_date.year) count_players();
    }

    void count_players()
    {
        for (const STAFF &person : computer_staff()) {
            if (!person.player) continue;
            coming_year.players++;
            coming_year.ages += person.age;
            coming_year.under_21 += person.age < 21;
            coming_year.great_players += person.player->current_ability >= GREAT_PLAYER;
        }
        years[game_date.year] = std::exchange(coming_year, {});
    }

    std::vector<std::string> check() const override
    {
        std::vector<std::string> faults = check_world();
        for (std::string &fault : player_regen->check_records()) faults.push_back(std::move(fault));
        return faults;
    }

    void report(REPORT &report) const override
    {
        for (const auto &[year, figures] : years) {
            const auto add = [&, start = "world." + std::to_string(year) + "."](const char *name, double value) {
                report.add(start + name, value);
            };
            add("players", figures.players);
            add("mean_age", share(figures.ages, figures.players));
            add("share_under_21", share(figures.under_21, figures.players));
            add("great_players", figures.great_players);
            if (year == game_start_date.year) continue;
            add("retirements", figures.retirements);
            add("newcomers", figures.newcomers);
        }
        constexpr std::pair<int, int> AGES[] = {{0, 20}, {21, 24}, {25, 28}, {29, 32}, {33, 36}, {37, 99}};
        for (const auto &[youngest, oldest] : AGES) {
            int players = 0;
            for (const STAFF &person : computer_staff())
                players += person.player && person.age >= youngest && person.age <= oldest;
            report.add("players_aged_" + std::to_string(youngest) + "_to_" + std::to_string(oldest), players);
        }
    }

    std::vector<bool> plays; ///< by person, as of last evening
    YEAR_FIGURES coming_year;
    std::map<int, YEAR_FIGURES> years;
};

} // namespace

std::unique_ptr<SURVEY> make_people_survey() { return std::make_unique<PEOPLE_SURVEY>(); }
