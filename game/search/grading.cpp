// How scouts and coaches judge players. Their estimates are ratings as from `rate_player`: an ability of up to 200, times 200.
#include "game/search/grading.h"

#include "engine/random.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/people/club_rating.h"
#include "game/people/ratings.h"

#include <algorithm>

namespace {

constexpr uint32_t AWAY_FROM_PLACES = RATE_IGNORE_LANE | RATE_IGNORE_ROLE | RATE_IGNORE_FITNESS | RATE_MANAGER_OPINION;
constexpr int TOO_OLD_FOR_POTENTIAL = 25;

/// Makes each opinion a little different.
int draw_noise()
{
    const int up = random(500);
    return up - random(500);
}

/// Sums of two and of five attributes, which are 1 to 20 each.
struct PHYSIQUE {
    int speed, effort;

    explicit PHYSIQUE(const PLAYER &player)
        : speed(player.pace + player.acceleration),
          effort(player.work_rate + player.teamwork + player.strength + player.stamina + player.jumping)
    {
    }
    /// Physically strong players are overestimated.
    int lift(int estimate) const
    {
        if (effort > 75 && speed > 30) return int(estimate * 1.2);
        if (effort > 65 && speed > 24) return int(estimate * 1.1);
        return effort > 50 && speed > 24 ? int(estimate * 1.05) : estimate;
    }
    /// A figure below `poor` or `modest` lowers the estimate.
    static int lower(int estimate, int figure, int poor, double poor_factor, int modest, double modest_factor)
    {
        if (figure < poor) return int(estimate * poor_factor);
        return figure < modest ? int(estimate * modest_factor) : estimate;
    }
};

int estimate_present(const STAFF &scout, const STAFF &person, uint32_t flags, int bonus)
{
    constexpr int PAST_IT = 34;
    const PHYSIQUE body(*person.player);
    int estimate =
        rate_player(&person, 0, AWAY_FROM_PLACES | RATE_JUDGED_ABILITY | flags, nullptr, -1, &scout) + bonus + draw_noise();
    estimate = body.lift(estimate);
    estimate = PHYSIQUE::lower(estimate, body.speed, 15, 0.75, 20, 0.95);
    estimate = PHYSIQUE::lower(estimate, body.effort, 25, 0.85, 40, 0.95);
    return person.age > PAST_IT ? int(estimate * 0.85) : estimate;
}

int estimate_future(const STAFF &scout, const STAFF &person, int present, int bonus, bool for_youth_search)
{
    if (person.age >= TOO_OLD_FOR_POTENTIAL) return 0;
    const PHYSIQUE body(*person.player);
    int estimate = rate_player(&person, 0, AWAY_FROM_PLACES | RATE_JUDGED_POTENTIAL, nullptr, -1, &scout) + bonus + draw_noise();
    // In a search for youth players, the true potential counts for a third of the estimate.
    if (for_youth_search) estimate = (estimate + 100 * person.player->potential_ability) * 2 / 3;
    // A player who is weak today is believed to have less of a future.
    if (present < 5250) estimate = int(estimate * 0.85);
    else if (present < 7000 && person.age > 19) estimate = int(estimate * 0.9);
    estimate = PHYSIQUE::lower(estimate, body.speed, 15, 0.75, 24, 0.95);
    estimate = PHYSIQUE::lower(estimate, body.effort, 30, 0.75, 45, 0.9);
    return body.lift(estimate);
}

} // namespace

GRADING::GRADING(const CLUB &club) : rating(std::clamp(compute_club_rating(&club), 1750, 35000)), standing(2 * club.reputation) {}

/// For the grades 5 and 4 it isn't enough to be better than the team: the player must also stand out at a club with this reputation.
int GRADING::grade(int estimate, bool future) const
{
    if (estimate > 1.2 * rating && estimate > standing + 12750) return 5;
    if (estimate > rating && estimate > standing + (future ? 10500 : 10750)) return 4;
    if (estimate > 0.8 * rating) return 3;
    if (estimate > 0.7 * rating) return 2;
    return estimate > WORTH_A_THOUGHT * rating;
}

void GRADING::judge(SEARCH_ENTRY &entry, const STAFF &judge, const STAFF &person, const SCOUTING_OCCASION &occasion) const
{
    entry.estimate = estimate_present(judge, person, occasion.flags, occasion.bonus);
    entry.future_estimate = estimate_future(judge, person, entry.estimate, occasion.bonus, occasion.for_youth);
    if (occasion.for_youth && person.age >= TOO_OLD_FOR_POTENTIAL) entry.estimate = entry.future_estimate = 0;
    entry.grade = int8_t(grade(entry.estimate, false));
    entry.future_grade = int8_t(grade(entry.future_estimate, true));
}

const STAFF *find_best_judge(const CLUB *club)
{
    std::vector<STAFF *> staff = list_club_coaches(club);
    staff.push_back(get_club_assistant_manager(club));
    std::erase_if(staff, [](const STAFF *person) { return !person || !person->non_player || is_human_staff(person); });
    if (staff.empty()) return nullptr;
    return std::ranges::max(staff, {},
                            [](const STAFF *person) { return get_non_player_attribute(person, COACHING_JUDGING_ABILITY); });
}

COACH_REPORT make_coach_report(const STAFF &coach, const STAFF &player)
{
    const GRADING grading(*coach.club);
    const auto rate = [&](uint32_t ability) {
        return rate_player(&player, 0, AWAY_FROM_PLACES | RATE_CLUB_FORM | ability, nullptr, -1, &coach);
    };
    const bool may_improve = player.age < TOO_OLD_FOR_POTENTIAL;
    return {.coach = &coach,
            .player = &player,
            .grade = grading.grade(rate(RATE_JUDGED_ABILITY), false),
            .future_grade = may_improve ? grading.grade(rate(RATE_JUDGED_POTENTIAL), true) : 0,
            .qualities = judge_player_qualities(&player, &coach)};
}
