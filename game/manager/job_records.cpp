// What clubs think of their managers: the records, how a new game fills them, and what others ask of them.
#include "engine/files/saved_game.h"
#include "engine/random.h"
#include "game/comp/comp_util.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/finance/finance.h"
#include "game/manager/job_rules.h"
#include "game/manager/manager_manager.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int LOST_FAITH = 3000;      ///< the supporters' confidence below which a club with debts is in a crisis
constexpr int RECENT_RUN_DAYS = 10;   ///< an older run says nothing any more
constexpr int UNKNOWN_HUMAN = 4500;   ///< the standing of a human without a reputation
constexpr int YOUTH_SIDE_LEVEL = 200; ///< reputation of a second national side for each point of its nation's strength

/// How a first confidence is drawn: around a middle value, or a little above the least.
struct START {
    int luck, least, spread;
};
constexpr int BOARD_STARTS_BELOW = 9500, BAD_LUCK = 500;

int draw_confidence(int middle, START start)
{
    middle += random(start.luck);
    middle -= random(BAD_LUCK);
    return middle < start.least ? start.least + random(start.spread) : std::min(middle, MOST_CONFIDENCE);
}

int draw_board_confidence(int middle, START start)
{
    const int confidence = draw_confidence(middle, start);
    return confidence > BOARD_STARTS_BELOW ? MOST_CONFIDENCE - random(BAD_LUCK) : confidence;
}

void clear_job(CLUB_JOB_RECORD &job)
{
    job.new_manager = job.departure_queued = job.target_assured = job.target_lost = false;
    job.stadium_expansion = job.youth_investment = false;
    clear_requests(job);
    clear_tallies(job);
}

/// Of the manager whom a new game finds in the job.
int standing_of(const CLUB &club, STAFF &manager)
{
    NON_PLAYER *data = manager.non_player;
    if (is_human_staff(&manager) && !data) return UNKNOWN_HUMAN;
    int standing = data ? data->current_reputation : club.reputation;
    if (data && !is_human_staff(&manager))
        data->current_reputation = std::max(data->current_reputation, int16_t(0.75 * club.reputation));
    if (standing == 0) standing = club.reputation ? int(0.75 * club.reputation) : 5000;
    return standing < 500 ? 500 + random(1000) : standing;
}

void seed_confidences(const CLUB &club, CLUB_JOB_RECORD &job)
{
    const int middle = int(7500.0 * standing_of(club, *get_club_manager(&club)) / (0.5 * club.reputation + 2500));
    job.board_confidence = int16_t(draw_board_confidence(middle, {500, 5750, 750}));
    job.supporter_confidence = int16_t(draw_confidence(middle, {500, 5750, 500}));
    job.staff_confidence = int16_t(draw_confidence(middle, {1750, 5500, 250}));
    job.player_confidence = int16_t(draw_confidence(middle, {2500, 5500, 250}));
}

/// The under-21s have no staff of their own: the main side's looks after them.
void strip_second_side(CLUB &side)
{
    side.reputation = std::min(side.reputation, int16_t(YOUTH_SIDE_LEVEL * side.nation->strength));
    for (JOB job : JOBS_WITH_OWN_PLACES)
        for (ref<STAFF> &place : get_non_playing_places(side, job)) {
            if (place && place->national_side == &side) {
                place->national_side = nullptr;
                place->national_job = JOB_UNEMPLOYED;
            }
            place = nullptr;
        }
}

} // namespace

bool CLUB_JOB_RECORD::sound() const
{
    const auto is_confidence = [](int value) { return value >= LEAST_CONFIDENCE && value <= MOST_CONFIDENCE; };
    return is_confidence(board_confidence) && is_confidence(supporter_confidence) && is_confidence(staff_confidence) &&
           is_confidence(player_confidence) && last_request <= TIME_TO_REBUILD && finance_at_start >= FINANCES_BROKE &&
           finance_at_start <= FINANCES_RICH && last_statement.sound() && approach_date.sound() && target >= -1 &&
           std::isfinite(transfer_allowance) && std::isfinite(transfer_spending);
}

bool DEPARTURE::sound() const { return club.sound() && club; }

bool JOB_VACANCY::sound() const
{
    return rumoured_person.sound() && candidate.sound() && candidate && club.sound() && club && appointment_date.sound() &&
           rumour_date.sound();
}

MANAGER_MANAGER::MANAGER_MANAGER(SAVED_GAME *save)
{
    if (save) {
        save->load("man_conf.dat", *this);
        return;
    }
    // The first vacancies ask people what they think of the clubs' managers.
    manager_manager = this;
    records.resize(size_t(db_club_count));
    initialise_new_game();
}

void MANAGER_MANAGER::save_to_disk(SAVED_GAME &save) { save.store("man_conf.dat", *this); }

void MANAGER_MANAGER::fields(SECTION &section)
{
    section(records, vacancies, departures);
    section.require(records.size() == size_t(db_club_count));
    if (!section.loading() || !section.sound()) return;
    for (const CLUB &side : national_sides()) section.require(ref<COMP_RECORD>::numbered(get_job_record(&side).target).sound());
}

void MANAGER_MANAGER::initialise_new_game()
{
    for (CLUB &club : all_clubs()) {
        const bool national = is_national_team(&club);
        if (national && !club.nation->continent) continue;
        if (is_nation_second_team(&club)) strip_second_side(club);

        CLUB_JOB_RECORD &job = get_job_record(&club);
        job.last_statement = game_date;
        job.transfer_allowance = allowance_of(club);
        if (club.manager || (national && get_club_manager(&club))) {
            seed_confidences(club, job);
            review_manager_job(&club, true);
        } else if (!is_reserve_side(&club)) {
            job.expectation = EXPECT_TO_STAY_UP;
            if (!needs_a_manager(&club)) continue;
            review_manager_job(&club, true);
            add_job_vacancy(&club);
        }
    }
}

void begin_with_new_manager(const CLUB &club, CLUB_JOB_RECORD &job)
{
    int standing = club.manager->non_player->current_reputation;
    if (standing == 0) standing = club.reputation ? club.reputation / 2 : 5000;
    if (standing < 500) standing = 500 + random(1000);
    int measure = club.reputation ? club.reputation : standing;
    if (measure < 500) measure = 250 + random(750);

    const int middle = std::clamp(7500 * standing / measure, 6500, 10000);
    job.board_confidence = int16_t(draw_board_confidence(middle, {500, 6250, 1250}));
    job.supporter_confidence = int16_t(draw_confidence(job.board_confidence, {500, 6250, 1250}));
    job.staff_confidence = int16_t(draw_confidence(middle, {500, 5250, 250}));
    job.player_confidence = int16_t(draw_confidence(middle, {500, 5750, 250}));
    clear_job(job);
    job.new_manager = true;
    job.transfer_spending = 0;
    job.finance_at_start = finance->get_club_financial_state(&club);
}

void begin_without_manager(CLUB_JOB_RECORD &job)
{
    job.board_confidence = job.supporter_confidence = job.staff_confidence = job.player_confidence = 5000;
    job.fa_requests = 0;
    job.expectation = EXPECT_TO_STAY_UP;
    clear_job(job);
}

void clear_requests(CLUB_JOB_RECORD &job)
{
    job.board_requests = job.wage_grant = job.last_request = 0;
    job.time_to_rebuild = false;
    job.extra_transfer_funds = 0;
}

void clear_tallies(CLUB_JOB_RECORD &job) { job.finance_tally = job.results_tally = job.dealings_tally = job.pressure_tally = 0; }

void MANAGER_MANAGER::set_confidences(const CLUB *club, int value)
{
    CLUB_JOB_RECORD &job = get_job_record(club);
    job.board_confidence = job.supporter_confidence = job.staff_confidence = job.player_confidence = as_confidence(value);
}

void MANAGER_MANAGER::change_dressing_room_confidence(const CLUB *club, int staff_change, int player_change)
{
    CLUB_JOB_RECORD &job = get_job_record(club);
    job.staff_confidence = as_confidence(job.staff_confidence + staff_change);
    job.player_confidence = as_confidence(job.player_confidence + player_change);
}

void MANAGER_MANAGER::process_day()
{
    if (game_date.get_day_of_month() == 1) begin_month();
    for (const STAFF &human : human_staff())
        if (human.kind != STAFF::HUMAN_SLOT_FREE && human.club && days_in_job(&human, human.club) > SETTLING_IN_DAYS)
            get_job_record(human.club).new_manager = false;
    if (game_date.day % 7 == 0) weekly_review();
    process_departures();
    process_vacancies();
}

void MANAGER_MANAGER::begin_month()
{
    for (const CLUB &club : all_clubs())
        if (!is_national_team(&club) || club.nation->continent) create_confidence_update_news(&club);
    fix_missing_jobs();
}

/// Where nobody was to be found, the search begins again.
void MANAGER_MANAGER::fix_missing_jobs()
{
    for (CLUB &club : all_clubs())
        if (!get_club_manager(&club) && needs_a_manager(&club) && !find_vacancy(&club)) add_job_vacancy(&club);
}

void MANAGER_MANAGER::change_board_confidence(const CLUB *club, int change)
{
    CLUB_JOB_RECORD &job = get_job_record(club);
    job.board_confidence = as_confidence(job.board_confidence + change);
}

/// How many of the limits the value has reached.
static int band_of(int value, std::initializer_list<int> limits)
{
    return int(std::ranges::count_if(limits, [=](int limit) { return value >= limit; }));
}

int MANAGER_MANAGER::job_security_band(const CLUB *club) const
{
    return band_of(get_job_record(club).board_confidence, {3000, 3500, 4275, 6500, 8500, 9500});
}

int MANAGER_MANAGER::results_trend_band(const CLUB *club) const
{
    return band_of(get_job_record(club).results_tally, {-2000, -1000, -500, 500, 1000, 2000});
}

LEAGUE_RUN MANAGER_MANAGER::current_run_category(const CLUB *club) const
{
    constexpr std::pair<RUN_KIND, STREAK_KIND> RUNS[] = {
        {WINNING_RUN, WON_IN_ROW}, {LOSING_RUN, LOST_IN_ROW}, {WINLESS_RUN, WITHOUT_WINNING}, {UNBEATEN_RUN, WITHOUT_LOSING}};
    if (const TEAM_STATS *row = league_row_of(club))
        for (const auto &[kind, streak] : RUNS)
            if (is_recent(row->streaks[streak], 2, RECENT_RUN_DAYS)) return {kind, row->streaks[streak].length};
    return {};
}

bool MANAGER_MANAGER::is_club_in_crisis(const CLUB *club) const
{
    return club && club_is_in_active_competition(club) && !is_national_team(club) &&
           get_job_record(club).supporter_confidence < LOST_FAITH && finance->get_balance(club) < 0;
}

bool MANAGER_MANAGER::has_granted_request(const CLUB *club, GRANTED_REQUEST request) const
{
    const CLUB_JOB_RECORD &job = get_job_record(club);
    return request == STADIUM_EXPANSION_GRANTED ? job.stadium_expansion : job.youth_investment;
}

void MANAGER_MANAGER::clear_granted_request(const CLUB *club, GRANTED_REQUEST request)
{
    CLUB_JOB_RECORD &job = get_job_record(club);
    if (request == STADIUM_EXPANSION_GRANTED) job.stadium_expansion = false;
    else job.youth_investment = false;
}
