#include "game/manager/club_job_record.h"

#include "engine/random.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/finance/finance.h"
#include "game/manager/job_rules.h"

#include <cmath>

bool CLUB_JOB_RECORD::sound() const
{
    const auto is_confidence = [](int value) { return value >= LEAST_CONFIDENCE && value <= MOST_CONFIDENCE; };
    return is_confidence(board_confidence) && is_confidence(supporter_confidence) && is_confidence(staff_confidence) &&
           is_confidence(player_confidence) && finance_at_start >= FINANCES_BROKE && finance_at_start <= FINANCES_RICH &&
           last_statement.sound() && target >= -1 && std::isfinite(transfer_allowance) && std::isfinite(transfer_spending);
}

void CLUB_JOB_RECORD::change_confidence(CONFIDENCE_CHANGE change)
{
    board_confidence = as_confidence(board_confidence + change.board);
    supporter_confidence = as_confidence(supporter_confidence + change.supporters);
    staff_confidence = as_confidence(staff_confidence + change.staff);
    player_confidence = as_confidence(player_confidence + change.players);
}

void CLUB_JOB_RECORD::clear_requests()
{
    board_requests = 0;
    time_to_rebuild = false;
    const bool keeps_money = for_next_season;
    for_next_season = false;
    if (keeps_money) return;
    transfer_funds_granted = false;
    wage_grant = 0;
    extra_transfer_funds = 0;
}

void CLUB_JOB_RECORD::clear_tallies() { finance_tally = results_tally = dealings_tally = pressure_tally = 0; }

// ---- The values with which a job record starts

namespace {

/// The reputation of a human without non-playing data when a new game begins. Nobody meets this rule today: humans take their
/// clubs later, and all of them have such data.
constexpr int UNKNOWN_HUMAN = 4500;

/// How a first confidence is drawn at random. It is the middle value plus up to `luck`, less up to BAD_LUCK. If that is below
/// `least`, it is `least` plus up to `spread`.
struct START {
    int luck, least, spread;
};
constexpr int NEARLY_FULL = 9500, BAD_LUCK = 500;

int draw_confidence(int middle, START start)
{
    middle += random(start.luck);
    middle -= random(BAD_LUCK);
    return middle < start.least ? start.least + random(start.spread) : std::min(middle, MOST_CONFIDENCE);
}

/// Above NEARLY_FULL the value is drawn again, between there and MOST_CONFIDENCE. Otherwise all famous managers of small clubs would
/// begin with exactly MOST_CONFIDENCE.
int draw_board_confidence(int middle, START start)
{
    const int confidence = draw_confidence(middle, start);
    return confidence > NEARLY_FULL ? MOST_CONFIDENCE - random(BAD_LUCK) : confidence;
}

void clear_job(CLUB_JOB_RECORD &job)
{
    job.new_manager = job.departure_queued = job.target_assured = job.target_lost = false;
    job.stadium_expansion = job.youth_investment = job.for_next_season = false;
    job.clear_requests();
    job.clear_tallies();
}

/// Returns the reputation that decides how much a new manager is trusted. A part of his club's replaces a reputation of 0. If
/// the result is below 500, it is drawn between 500 and 1,500 instead.
int draw_standing(int reputation, const CLUB &club, double part_of_club)
{
    if (reputation == 0) reputation = club.reputation ? int(part_of_club * club.reputation) : 5000;
    return reputation < 500 ? 500 + random(1000) : reputation;
}

/// The same when a new game begins.
int draw_first_standing(const CLUB &club, const STAFF &manager)
{
    const NON_PLAYER *data = manager.non_player;
    if (is_human_staff(&manager) && !data) return UNKNOWN_HUMAN;
    return draw_standing(data ? data->current_reputation : club.reputation, club, 0.75);
}

/// No club begins with a manager whose reputation is far below its own.
void raise_reputation_of_computer_manager(STAFF &manager, const CLUB &club)
{
    if (NON_PLAYER *data = manager.non_player; data && !is_human_staff(&manager))
        data->current_reputation = std::max(data->current_reputation, int16_t(0.75 * club.reputation));
}

} // namespace

void start_first_job_record(const CLUB &club, CLUB_JOB_RECORD &job)
{
    // The better known the manager is for his club, the higher. At an average club an equally well known manager gets 7500.
    STAFF &manager = *get_club_manager(&club);
    const int middle = int(7500.0 * draw_first_standing(club, manager) / (0.5 * club.reputation + 2500));
    raise_reputation_of_computer_manager(manager, club); // this doesn't make the board trust him more
    job.board_confidence = int16_t(draw_board_confidence(middle, {.luck = 500, .least = 5750, .spread = 750}));
    job.supporter_confidence = int16_t(draw_confidence(middle, {.luck = 500, .least = 5750, .spread = 500}));
    job.staff_confidence = int16_t(draw_confidence(middle, {.luck = 1750, .least = 5500, .spread = 250}));
    job.player_confidence = int16_t(draw_confidence(middle, {.luck = 2500, .least = 5500, .spread = 250}));
}

void start_job_record_with_manager(const CLUB &club, CLUB_JOB_RECORD &job)
{
    const int standing = draw_standing(club.manager->non_player->current_reputation, club, 0.5);
    int measure = club.reputation ? club.reputation : standing;
    if (measure < 500) measure = 250 + random(750);

    // 7500 for a manager who is as well known as his club.
    const int middle = std::clamp(7500 * standing / measure, 6500, 10000);
    job.board_confidence = int16_t(draw_board_confidence(middle, {.luck = 500, .least = 6250, .spread = 1250}));
    job.supporter_confidence = int16_t(draw_confidence(job.board_confidence, {.luck = 500, .least = 6250, .spread = 1250}));
    job.staff_confidence = int16_t(draw_confidence(middle, {.luck = 500, .least = 5250, .spread = 250}));
    job.player_confidence = int16_t(draw_confidence(middle, {.luck = 500, .least = 5750, .spread = 250}));
    clear_job(job);
    job.new_manager = true;
    job.transfer_spending = 0;
    job.finance_at_start = finance->get_club_financial_state(&club);
}

void start_job_record_without_manager(CLUB_JOB_RECORD &job)
{
    job.board_confidence = job.supporter_confidence = job.staff_confidence = job.player_confidence = 5000;
    job.fa_requests = 0;
    job.expectation = EXPECT_TO_STAY_UP;
    clear_job(job);
}
