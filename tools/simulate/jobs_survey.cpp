// Checks that every manager's post is filled or being filled. Counts dismissals and the days until a club has a new manager.
#include "game/comp/comp_util.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/manager/job_rules.h"
#include "game/people/staff_records.h"
#include "tools/simulate/survey.h"

#include <algorithm>

namespace {

class JOBS_SURVEY : public SURVEY
{
    struct FIGURES {
        int dismissed = 0, longest_vacancy = 0;
        int resigned = 0; ///< includes managers who have gone to another club or national side
        double places_behind = 0, places_behind_of_others = 0; ///< compared with the board's target
    };

    void observe() override
    {
        if (game_time_of_day != EVENING || game_date < game_start_date) return;
        for (const CLUB &club : ordinary_clubs()) {
            if (!club_is_in_active_competition(&club)) continue;
            FIGURES &figures = seasons[SEASON::of(club.nation)];
            int &waiting = days_without[club.id];
            waiting = get_club_manager(&club) ? 0 : waiting + 1;
            figures.longest_vacancy = std::max(figures.longest_vacancy, waiting);
            if (waiting == 1) note_departure(club, figures);
        }
        if (game_date.get_day_of_month() == 1)
            for (const CLUB &club : ordinary_clubs())
                if (club.manager && club_is_in_active_competition(&club))
                    confidences.push_back(manager_manager->get_job_record(&club).board_confidence);
    }

    /// 0 if the club has no table.
    static int places_behind(const CLUB &club)
    {
        const COMP *division = get_comp(club.current_division);
        const TEAM_STATS *row = division && division->stats ? division->stats->get_team_row(&club) : nullptr;
        return row && row->standing.position ? row->standing.position - manager_manager->get_job_record(&club).target : 0;
    }

    void note_departure(const CLUB &club, FIGURES &figures)
    {
        const std::vector<CAREER_ENTRY> changes = staff_records->get_club_history(&club, CAREER_ENTRY::MANAGER_CHANGED);
        // The `place` of such an entry is a MANAGER_CHANGE.
        if (changes.empty() || changes.back().date != game_date || changes.back().place == CHANGE_HIRED) return;
        if (changes.back().place == CHANGE_RESIGNED) {
            figures.resigned++;
            return;
        }
        figures.dismissed++;
        figures.places_behind += places_behind(club);
        int others = 0, sum = 0;
        for (const CLUB &other : ordinary_clubs()) {
            if (!other.manager || other.current_division != club.current_division) continue;
            sum += places_behind(other);
            others++;
        }
        figures.places_behind_of_others += share(sum, others);
    }

    std::vector<std::string> check() const override
    {
        std::vector<std::string> faults;
        const std::vector<JOB_VACANCY> &vacancies = manager_manager->get_vacancies();
        for (const CLUB &club : all_clubs()) {
            const auto open = std::ranges::count(vacancies, ref<CLUB>(&club), &JOB_VACANCY::club);
            // A club whose league isn't played may have become great enough to need one only this month. It looks for him from the next
            // month on.
            const bool is_due = is_national_team(&club) || club_is_in_active_competition(&club);
            const bool needs_one = is_due && needs_a_manager(&club) && !get_club_manager(&club);
            if (club.manager && is_reserve_side(&club)) faults.push_back(std::string(club.name) + " has a manager of its own");
            if (open > 1 || (open == 0 && needs_one) || (open && club.manager))
                faults.push_back(std::string(club.name) + " has " + (club.manager ? "a" : "no") + " manager and " +
                                 std::to_string(open) + " vacancies");
        }
        return faults;
    }

    void report(REPORT &report) const override
    {
        for (const auto &[season, figures] : seasons) {
            if (!season.is_over()) continue;
            report.add(season, "managers_dismissed", figures.dismissed);
            report.add(season, "managers_resigned", figures.resigned);
            report.add(season, "longest_vacancy_days", figures.longest_vacancy);
            if (!figures.dismissed) continue;
            report.add(season, "places_behind_target_when_dismissed", figures.places_behind / figures.dismissed);
            report.add(season, "places_behind_target_of_the_others", figures.places_behind_of_others / figures.dismissed);
        }
        std::vector<int> sorted = confidences;
        std::ranges::sort(sorted);
        for (const int percent : {5, 25, 50, 75})
            if (!sorted.empty())
                report.add("board_confidence_percentile_" + std::to_string(percent), sorted[sorted.size() * percent / 100]);
    }

    std::map<SEASON, FIGURES> seasons;
    std::map<int32_t, int> days_without; ///< by club
    std::vector<int> confidences;        ///< of all boards, noted once a month
};

} // namespace

std::unique_ptr<SURVEY> make_jobs_survey() { return std::make_unique<JOBS_SURVEY>(); }
