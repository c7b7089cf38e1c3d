// Counts the awards of months and years that are given in a year, and the awards of the year that found no winner.
#include "game/award/award_manager.h"
#include "game/database/game_state.h"
#include "game/database/place_names.h"
#include "tools/simulate/survey.h"

#include <algorithm>

namespace {

class AWARDS_SURVEY : public SURVEY
{
    struct FIGURES {
        int of_the_year = 0, of_a_month = 0, teams = 0, without_winner = 0;
    };

    void observe() override
    {
        if (game_time_of_day != EVENING) return;
        for (const auto &set : award_manager->all_sets())
            if (set)
                for (const auto &award : set->awards) count(*award);
    }

    void count(const AWARD &award)
    {
        FIGURES &figures = years[game_date.year];
        if (const auto *monthly = dynamic_cast<const MONTH_AWARD *>(&award)) {
            if (game_date.add_days(1).get_day_of_month() != 1) return;
            for (const MONTH_AWARD::MONTH &month : monthly->months)
                figures.of_a_month += month.given() && month.month == game_date.get_month() && month.year == game_date.year;
        } else if (award.rules.by != AWARD_BY::WEEK && award.is_due(game_date, award.decision_day())) {
            const auto *yearly = dynamic_cast<const YEAR_AWARD *>(&award);
            const auto *team = dynamic_cast<const TEAM_AWARD *>(&award);
            const bool given = yearly ? has_result(yearly->get_history(), [](auto &result) { return int(result.year); })
                                      : has_result(team->get_history(), [](auto &result) { return int(result.last.year); });
            if (!given) figures.without_winner++;
            else if (yearly) figures.of_the_year++;
            else figures.teams++;
        }
    }

    template <class RESULTS, class YEAR> static bool has_result(const RESULTS &history, YEAR year_of)
    {
        return !history.empty() && year_of(history.back()) == game_date.year;
    }

    void report(REPORT &report) const override
    {
        for (const auto &[year, figures] : years) {
            const std::string start = "world." + std::to_string(year) + ".";
            report.add(start + "awards_given", figures.of_the_year + figures.of_a_month + figures.teams);
            report.add(start + "awards_of_a_month", figures.of_a_month);
            report.add(start + "teams_of_the_year", figures.teams);
            report.add(start + "awards_without_winner", figures.without_winner);
        }
    }

    std::map<int, FIGURES> years;
};

} // namespace

std::unique_ptr<SURVEY> make_awards_survey() { return std::make_unique<AWARDS_SURVEY>(); }
