// The statistics of a match: possession, the sums of the players' counts, and the referee's mark.
#include "game/database/names.h"
#include "game/match/match_flow.h"
#include "game/match_day/officials_manager.h"

constexpr int ROWS_OF_A_THIRD = GRID_ROWS / 3;

static MATCH_STRETCH present_period(const FBK_MATCH_ENGINE &match)
{
    if (match.period_end == END_OF_FIRST_HALF) return STRETCH_FIRST_HALF;
    return match.period_end == END_OF_SECOND_HALF ? STRETCH_SECOND_HALF : STRETCH_EXTRA_TIME;
}

void count_possession(FBK_MATCH_ENGINE &match)
{
    const int side = match.possession_side;
    const int third = onto_grid(match.ball).row / ROWS_OF_A_THIRD;
    const auto count = [&](MATCH_STRETCH stretch, int in_third, int by_side, int change) {
        if (by_side == NO_SIDE) return;
        match.third_steps[in_third][stretch] += change;
        match.possession_steps[by_side][in_third][stretch] += change;
    };
    for (const MATCH_STRETCH stretch : {present_period(match), STRETCH_MATCH}) {
        match.steps[stretch]++;
        count(stretch, third, side, 1);
    }

    FBK_MATCH_ENGINE::RECENT_STEP &oldest = match.recent_steps[match.recent_position];
    count(STRETCH_RECENT, oldest.third, oldest.side, -1);
    count(STRETCH_RECENT, third, side, 1);
    oldest = {int8_t(side), int8_t(third)};
    match.recent_position = (match.recent_position + 1) % int(std::size(match.recent_steps));
}

void make_percentages(FBK_MATCH_ENGINE &match)
{
    SIDE_STATS &home = match.side_stats[HOME_SIDE];
    SIDE_STATS &away = match.side_stats[AWAY_SIDE];
    const auto share = [](int part, int whole, uint8_t &own, uint8_t &other) {
        own = uint8_t(whole > 0 ? part * 100 / whole : 50);
        other = uint8_t(100 - own);
    };
    for (int stretch = 0; stretch < STRETCH_COUNT; stretch++) {
        int home_steps = 0, all_steps = 0;
        for (int third = 0; third < 3; third++) {
            const int steps = match.possession_steps[HOME_SIDE][third][stretch];
            share(steps, match.third_steps[third][stretch], home.third_share[third][stretch], away.third_share[third][stretch]);
            home_steps += steps;
            all_steps += match.third_steps[third][stretch];
        }
        share(home_steps, all_steps, home.possession[stretch], away.possession[stretch]);
    }
}

void FBK_MATCH_ENGINE::update_statistics()
{
    static constexpr struct {
        int SIDE_STATS::*total;
        int MATCH_PLAYER::DEEDS::*count;
    } SUMS[] = {
        {&SIDE_STATS::shots, &MATCH_PLAYER::DEEDS::shots},
        {&SIDE_STATS::shots_on_target, &MATCH_PLAYER::DEEDS::shots_on_target},
        {&SIDE_STATS::penalties_taken, &MATCH_PLAYER::DEEDS::penalties_taken},
        {&SIDE_STATS::penalties_scored, &MATCH_PLAYER::DEEDS::penalties_scored},
        {&SIDE_STATS::goals_conceded, &MATCH_PLAYER::DEEDS::goals_conceded},
        {&SIDE_STATS::passes_tried, &MATCH_PLAYER::DEEDS::passes_made},
        {&SIDE_STATS::passes_completed, &MATCH_PLAYER::DEEDS::passes_completed},
        {&SIDE_STATS::tackles_tried, &MATCH_PLAYER::DEEDS::challenges_made},
        {&SIDE_STATS::tackles_won, &MATCH_PLAYER::DEEDS::challenges_won},
        {&SIDE_STATS::headers_tried, &MATCH_PLAYER::DEEDS::headers_tried},
        {&SIDE_STATS::headers_won, &MATCH_PLAYER::DEEDS::headers_won},
        {&SIDE_STATS::key_headers, &MATCH_PLAYER::DEEDS::key_headers},
        {&SIDE_STATS::blocks, &MATCH_PLAYER::DEEDS::blocks},
        {&SIDE_STATS::dismissals, &MATCH_PLAYER::DEEDS::dismissals},
        {&SIDE_STATS::bookings, &MATCH_PLAYER::DEEDS::bookings},
    };
    for (int side : {HOME_SIDE, AWAY_SIDE})
        for (const auto &sum : SUMS) {
            int total = 0;
            for (const MATCH_PLAYER &p : side_players(side)) total += p.done.*sum.count;
            side_stats[side].*sum.total = total;
        }
    for (MATCH_PLAYER &p : players) p.round_rating();
    make_percentages(*this);
}

void FBK_MATCH_ENGINE::choose_player_of_match()
{
    const MATCH_PLAYER *best = nullptr;
    for (const MATCH_PLAYER &p : players) {
        // A starter who has been taken off can't be chosen.
        const bool may_be_chosen = p.person && (p.on_pitch() || p.entry_minute >= 0);
        if (may_be_chosen && (!best || p.get_judged_rating() > best->get_judged_rating())) best = &p;
    }
    player_of_match = best && !cannot_play ? best->person->id : -1;
}

void FBK_MATCH_ENGINE::add_side_rating(int side, int amount)
{
    for (MATCH_PLAYER &p : side_players(side))
        if (p.on_pitch()) p.match_rating += amount;
}

/// Records the mark for the referee, 1 to 10. Only seldom is it below 4 or above 8.
void report_referee_rating(const FBK_MATCH_ENGINE &match)
{
    const MATCH_OFFICIAL &referee = match.referee;
    if (!referee.official || match.is_friendly_fixture() || match.fixture->comp == key::RESERVE) return;
    const int reds = match.side_stats[HOME_SIDE].dismissals + match.side_stats[AWAY_SIDE].dismissals;
    const int yellows = match.side_stats[HOME_SIDE].bookings + match.side_stats[AWAY_SIDE].bookings;
    int rating = referee.match_mark / 1000 + 1 - std::min(reds, 3);
    if (yellows < 3) rating++;
    if (yellows > 5) rating--;
    if (rating < 4 && !chance_1_in(500)) rating = 4;
    if (rating > 8 && !chance_1_in(25)) rating = 8;
    officials_manager->record_match(referee.official, reds, yellows, std::clamp(rating, 1, 10));
}
