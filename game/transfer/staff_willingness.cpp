// How willing a person is to take a job beside the pitch: a score like that in player_willingness.cpp.
//
// For his own employer it starts with CONTENT_TO_STAY, for any other usually with 1.5, or 2.25 if he is to be the manager. Each
// `weigh_...` function then multiplies it by a factor for one thing that matters to him.
#include "game/comp/comp_util.h"
#include "game/database/clubs.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/names.h"
#include "game/database/nationality.h"
#include "game/finance/finance.h"
#include "game/manager/manager_manager.h"
#include "game/people/player_stats.h"
#include "game/transfer/club_appeal.h"
#include "game/transfer/clubs/shortlist_manager.h"
#include "game/transfer/person_questions.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>

namespace {

/// The steps of a career, from the jobs at the top of a club to its specialists.
enum RANK { OTHER_JOB, CHAIRMAN, DIRECTOR, MANAGER, ASSISTANT, RESERVE_MANAGER, COACH, SPECIALIST };

RANK rank_of(JOB job)
{
    // Indexed by JOB.
    constexpr RANK RANKS[] = {OTHER_JOB, CHAIRMAN,   DIRECTOR,   DIRECTOR,  DIRECTOR, MANAGER,   ASSISTANT,       RESERVE_MANAGER,
                              COACH,     SPECIALIST, SPECIALIST, OTHER_JOB, MANAGER,  ASSISTANT, RESERVE_MANAGER, COACH};
    return job >= 0 && job < int(std::size(RANKS)) ? RANKS[job] : OTHER_JOB;
}

class STAFF_MIND : public KEENNESS
{
public:
    STAFF_MIND(const STAFF *who, const CLUB *suitor, JOB offered_job)
        : person(who), club(suitor), employer(who->club), job(offered_job), present_job(who->club_job), cares(who)
    {
        const bool serves_nation =
            person->national_side && person->national_job != JOB_PLAYER && person->national_job != JOB_UNEMPLOYED;
        if (serves_nation && (!employer || is_national_team(club))) {
            employer = person->national_side;
            present_job = person->national_job;
        }
        if (employer) contract = contract_with(person, employer);
    }

    /// Works out the score. It stays 0 if the person refuses in any case.
    void consider(PROPOSAL proposal)
    {
        // A club without a nation can't be compared with another, so the score is the usual one.
        if (employer && !employer->nation) {
            score = CONTENT_TO_STAY;
            return;
        }
        if (person->player && transfer_manager->is_transfer_agreed(person)) return scale(0, MOVE_ALREADY_AGREED);
        if (club == employer) score = CONTENT_TO_STAY;
        else start_from_elsewhere();
        weigh_likes();
        if (contract) scale(1 + (club == employer ? 0.0025 : -0.0025) * contract->happiness);
        if (club != employer) consider_moving();
        if (proposal == AT_THE_CLUBS_WAGE && score >= 1.75) weigh_wage();
    }

private:
    bool as_manager() const { return rank_of(job) == MANAGER; }
    bool is_manager() const { return rank_of(present_job) == MANAGER; }
    bool is_leaving() const { return contract && contract->leaving; }
    double get_mean_reputation() const
    {
        const NON_PLAYER &name = *person->non_player;
        return (name.home_reputation + name.current_reputation + name.world_reputation) / 3;
    }
    /// The years for `get_nation_factor`. Anybody who doesn't play counts as a native everywhere.
    int years_at(const CLUB *any) const
    {
        return person->player ? player_stats->get_nation_years(person, any, any->nation->language, PLAYER_STATS::BY_CONTRACT)
                              : 10;
    }

    void start_from_elsewhere()
    {
        // A person who hasn't settled in a country refuses every other club where the same language is spoken.
        if (contract && contract->unhappiness_reasons & UNSETTLED_IN_NATION &&
            employer->nation->language == club->nation->language)
            return;
        score = as_manager() ? 2.25 : 1.5;
        if (employer || game_date < game_start_date) return;
        // The longer he has been without a job, the keener he is, above all if he is little known.
        const double idle = std::min({days_at_club(person), game_date.days_between(game_start_date), 500});
        score += std::min(idle * idle / (person->non_player->current_reputation + 900), 12.0);
    }

    void weigh_likes()
    {
        if (staff_dislikes_club(person, club)) scale(0.33, MOVE_DISLIKES_CLUB);
        if (staff_dislikes_club(person, employer)) scale(2, MOVE_DISLIKES_OWN_CLUB);
        if (staff_favours_club(person, employer)) {
            const bool turns_professional =
                employer->professional_status != CLUB::PROFESSIONAL && club->professional_status == CLUB::PROFESSIONAL;
            scale(turns_professional ? 0.85 : 0.5, is_leaving() ? 0 : uint32_t(MOVE_FAVOURS_OWN_CLUB));
        }
        if (staff_favours_club(person, club)) scale(3, MOVE_FAVOURS_CLUB);
        if (!as_manager()) weigh_managers(*this, person, club, employer);
    }

    /// Counts only the rivals of his own club, and clubs with which it has an important league match. `are_rivals`, which sets
    /// prices, also looks at the rivals of the other club.
    void weigh_rivalry()
    {
        if (has_as_rival(employer, club) || get_league_match_stake(club, employer) != NO_STAKE) {
            const double base = are_glasgow_rivals(club, employer) ? 0.5 : 0.75;
            scale_down(club->nation == key::ITALY ? 1 - person->loyalty / 60.0 : base - 0.025 * person->loyalty, MOVE_TO_RIVAL,
                       0.7);
        } else if (const double border = get_border_factor(person, employer, club); border < 1) scale(border, MOVE_DISLIKES_CLUB);
    }

    void weigh_present_job()
    {
        const uint32_t to_the_top = as_manager() ? uint32_t(MOVE_UNUSUAL_JOB) : 0;
        switch (rank_of(present_job)) {
        case CHAIRMAN: return scale(0.01);
        case DIRECTOR: return scale(job == JOB_MANAGER && club->reputation >= 6000 ? 0.5 : 0.01);
        case MANAGER: return employer ? scale(0.45, MOVE_IS_A_MANAGER) : scale(0.65);
        case ASSISTANT: return scale(1.5, to_the_top);
        case RESERVE_MANAGER: return scale(2.2, to_the_top);
        case COACH: return scale(0.05 * person->ambition + 0.8, to_the_top);
        case SPECIALIST: return scale(1, rank_of(job) >= MANAGER && rank_of(job) <= COACH ? uint32_t(MOVE_UNUSUAL_JOB) : 0);
        case OTHER_JOB: // he plays, has retired as a player, or has no job
            return present_job == JOB_RETIRED_PLAYER ? scale(10.0 / std::max<int>(person->ambition, 1))
                                                     : scale(10, MOVE_UNUSUAL_JOB);
        }
    }

    void weigh_offered_job()
    {
        constexpr double BY_RANK[] = {0.1, 10, 1 / 0.85, 1 / 0.45, 0.5, 0.4, 0.4, 0.25}; // from OTHER_JOB to SPECIALIST
        const RANK rank = rank_of(job);
        scale(job == JOB_UNEMPLOYED ? 0 : BY_RANK[rank]);
        if (rank == SPECIALIST && person->player) scale(0.25);
        if (!is_manager()) return;
        if (rank == OTHER_JOB || rank > MANAGER) scale(0.4);
        // A manager in whom his club has little confidence looks for another job, unless he is loyal and determined.
        if (!employer) return;
        const CLUB_JOB_RECORD &his = manager_manager->get_job_record(employer);
        if (his.board_confidence + his.supporter_confidence + (person->loyalty + person->determination) * 500 < 8000) scale(1.4);
    }

    double get_manager_value(const CLUB *any) const
    {
        const STAFF *manager = any->manager;
        if (!manager || !manager->non_player) return any == employer ? 0.75 * get_league_value(any) : 0;
        const int reputation =
            any == employer ? manager->non_player->current_reputation : get_reputation_seen_by(manager, person, AS_NON_PLAYER);
        const CLUB_JOB_RECORD &his = manager_manager->get_job_record(any);
        return weigh_manager_by_standing(reputation, 0.67 * his.board_confidence + 0.33 * his.supporter_confidence);
    }

    double get_money_value(const CLUB *any) const
    {
        const bool own = any == employer;
        double money = any->reputation;
        if (is_national_team(any) && !is_nation_second_team(any)) return money * (own ? 1.35 : 1.45);
        switch (is_national_team(any) ? FINANCES_OKAY : finance->get_club_financial_state(any)) {
        case FINANCES_BROKE: money *= own ? 0.75 : 0.7; break;
        case FINANCES_IN_DEBT: money *= own ? 0.9 : 0.85; break;
        case FINANCES_OKAY: break;
        case FINANCES_SECURE: money = std::max(1.25 * money, own ? 4750.0 : 4250.0); break;
        case FINANCES_RICH: money = std::max(1.5 * money, 5750.0); break;
        }
        return 0.4 * shortlist_manager->get_club_shortlist(any).standing_with_players + 0.6 * money;
    }

    double get_appeal(const CLUB *any) const
    {
        const COMP_RECORD *cup = get_continental_cup(any, any != employer);
        const double league = get_league_value(any);
        const double cup_value = cup ? 600 * cup->comp_rank_value : std::min(0.8 * league, 7000.0);
        double value = (cup_value * cares.cup + league * cares.league + get_town_value(any) * cares.town + get_money_value(any) +
                        (as_manager() ? 0 : get_manager_value(any))) /
                       (cares.cup + cares.league + cares.town + (as_manager() ? 1 : 2));
        if (is_national_team(any)) value *= any != employer && any == get_nation_main_team(person->nation) ? 1.45 : 1;
        else if (any->professional_status != CLUB::PROFESSIONAL) {
            value = std::min(value / 2, value - 5 * person->international_caps * person->international_caps - 2000);
            if (any->professional_status == CLUB::AMATEUR) value = std::min(value / 2, value - 2000);
        }
        return 1.5 * value - 5000;
    }

    /// A job abroad is easier to accept if the club's manager is a compatriot.
    void weigh_life_abroad()
    {
        // Indexed by RANK.
        constexpr double ALONE[] = {0.001, 0.001, 0.25, 0.3, 0.225, 0.2, 0.2, 0.2};
        // A new manager takes the compatriot's place, so it is as hard for him as alone.
        constexpr double WITH_COMPATRIOT[] = {0.01, 0.01, 0.85, 0.3, 0.75, 0.65, 0.65, 0.5};
        const STAFF *manager = club->manager;
        const bool compatriot = manager && manager->nation && !staff_is_foreign_in_nation(person, manager->nation);
        scale(compatriot ? WITH_COMPATRIOT[rank_of(job)] : ALONE[rank_of(job)]);
    }

    /// Returns how ready the person is to move: 0 if he has started his job only recently, 1 if he has had it for long.
    double get_readiness() const
    {
        if (!employer) return 1;
        const int64_t days = game_date.days_between(employer == person->club ? person->club_joined : person->national_job_start);
        if (days < 15 * person->loyalty + 120) return 0;
        return 0.0025 * double(std::min<int64_t>(days * days / 20 / (person->loyalty + 6), 400));
    }

    void weigh_step(double step, double readiness)
    {
        if (step > 0) step *= person->ambition / 11.4 + 0.75;
        else if (!as_manager()) step *= 1.5;
        else if (score > 10) step *= std::clamp(1.1 - 0.01 * score, 0.1, 1.0);
        if (step > 0 && readiness < 1) {
            const double lure = std::min(0.02 * step, 100.0);
            scale_down((lure + readiness * (150 - lure)) / 150, MOVE_JUST_SETTLED);
        }
        // For a first job as a manager a person accepts a smaller club.
        if (step < 0 && as_manager() && !is_manager()) {
            const bool coaches = present_job == JOB_ASSISTANT_MANAGER || rank_of(present_job) == COACH;
            step *= coaches ? std::max(1 - 0.04 * score, 0.4) : std::max(1 - 0.1 * score, 0.2);
        }

        const double ratio = std::max(step / 4500 + 1, 0.001);
        scale(ratio);
        const bool minds_cups = cares.cup > 1.2 && !is_leaving();
        const bool had_cup = employer && get_continental_cup(employer);
        const bool gets_cup = get_continental_cup(club, WITH_SUMMER_CUP);
        if (ratio > 1.5 && minds_cups && gets_cup && !had_cup && as_manager()) reasons |= MOVE_GAINS_CONTINENTAL_PLACE;
        if (ratio < 0.6)
            reasons |= minds_cups && had_cup && !gets_cup && score > 1.25 && is_manager() ? MOVE_LOSES_CONTINENTAL_PLACE
                                                                                          : MOVE_STEP_DOWN;
    }

    void consider_moving()
    {
        const double readiness = get_readiness();
        if (readiness == 0 || score == 0) return scale(0);
        if (employer) weigh_rivalry();
        weigh_present_job();
        weigh_offered_job();
        const double appeal = get_appeal(club);
        scale_down(get_nation_factor(years_at(club), appeal), MOVE_STRANGE_COUNTRY);
        // Without an employer a person is judged like this for a job in his own country too.
        if (!employer || (staff_is_foreign_in_nation(person, club->nation) && employer->nation != club->nation))
            weigh_life_abroad();

        const double own_appeal = employer ? get_appeal(employer) : 1.5 * get_mean_reputation() - 5000;
        scale(employer ? 1 / get_nation_factor(years_at(employer), own_appeal) : 2.5);
        if (!plays_in_named_division(club)) scale(0.1); // the game's rule: also for a national side
        weigh_step(appeal - own_appeal, readiness);
        if (employer)
            weigh_continents(*this, person, club, employer, get_league_value(club) / std::max(get_league_value(employer), 500.0));
        scale_down(std::max((club->reputation - get_mean_reputation()) * 0.000125 + 1, 0.0), MOVE_STEP_DOWN);
    }

    /// Lowers the score if the club pays less for the job than the person will ask for. A rise over his present wage counts
    /// without `factor`, by which a less willing person asks for more.
    void weigh_wage()
    {
        if (is_national_team(club)) return scale(0); // it has no finances from which it could pay him
        const double factor = get_demand_factor(score);
        const double demand = STAFF_CONTRACT::default_staff_contract(person, club, ANY_STATUS, job) * factor;
        const double wage = std::min<double>(demand, finance->compute_job_wage(club, job));
        if (wage < demand) scale(wage / demand);
        if (const double rise = contract ? wage / std::max<int32_t>(contract->wage, 10) : 0; rise >= 1)
            scale(std::min(rise, 10.0) / factor);
    }

    const STAFF *person;
    const CLUB *club, *employer;
    const STAFF_CONTRACT *contract = nullptr; ///< with his employer
    JOB job;
    JOB present_job; ///< without an employer his last job, or one that would suit him
    PRIORITIES cares;
};

} // namespace

double SHORTLIST_MANAGER::evaluate_staff_for_club(const STAFF *person, const CLUB *club, PROPOSAL proposal, JOB job,
                                                  uint32_t *reasons) const
{
    if (reasons) *reasons = 0;
    if (!person->non_player || !person->nation || !club->nation) return 0;
    if (person->club_job == JOB_MEDIA_PUNDIT || person->national_job == JOB_MEDIA_PUNDIT) return 0;
    // A well-known or able manager takes no other kind of job.
    const bool is_manager = rank_of(person->club_job) == MANAGER || rank_of(person->national_job) == MANAGER;
    if (is_manager && rank_of(job) != MANAGER &&
        (person->non_player->current_reputation > 4250 || person->non_player->current_ability > 100))
        return 0;

    STAFF_MIND mind(person, club, job);
    mind.consider(proposal);
    if (reasons) *reasons = mind.reasons;
    return mind.score;
}
