// The league of the United States: conferences that also play each other, and series of up to three matches.
#include "engine/report.h"
#include "game/comp/comp_util.h"
#include "game/comp/leagues/calendar.h"
#include "game/comp/leagues/nations/common.h"
#include "game/people/staff_records.h"

#include <algorithm>

/// Indexes in the `stages` of the league.
enum { CENTRAL_TABLE, WESTERN_TABLE, FINAL_ROUNDS, MLS_FINAL };

/// The third match is played only if each club has won one.
constexpr TIE BEST_OF_THREE = {.legs = 2,
                               .days = 7,
                               .replays = 0,
                               .first = SERIES_BY_WINS | SHOOT_OUT,
                               .second = SERIES_BY_WINS | SHOOT_OUT,
                               .third = SHOOT_OUT};

static int get_mls_conference(const CLUB *club)
{
    if (is_one_of(club, {NEW_ENGLAND_REVOLUTION, NY_NJ_METROSTARS, WASHINGTON_DC_UNITED, MIAMI_FUSION_FC}))
        return EASTERN_CONFERENCE;
    if (is_one_of(club, {COLUMBUS_CREW, TAMPA_BAY_MUTINY, DALLAS_BURN, CHICAGO_FIRE})) return CENTRAL_CONFERENCE;
    return WESTERN_CONFERENCE;
}

const std::string INTER_CONFERENCE_DAYS =
    "Sat 22 Mar 5 12 26 Apr 10 May Wed 21 May Sat 24 May Wed 28 May Sat 7 14 28 Jun Wed 2 Jul Sat 5 19 Jul "
    "Wed 23 Jul Sat 26 Jul Wed 30 Jul 6 Aug Sat 9 23 Aug 6 13 Sep";

/// Chooses the winners of the three conferences and the five best other clubs. The best winner meets the fifth of the others,
/// the second winner the fourth, the third winner the third, and the first two of the others meet each other.
static CLUB_LIST leaders_and_wild_cards(DIVISION &league, int, CLUB_LIST clubs)
{
    if (clubs.size() < 8) return clubs;
    const auto better = [&](CLUB *a, CLUB *b) { return league.find_row(a)->total.points > league.find_row(b)->total.points; };
    std::stable_sort(clubs.begin(), clubs.begin() + 3, better);
    std::stable_sort(clubs.begin() + 3, clubs.end(), better);
    for (const CLUB *club : std::span(clubs).subspan(8))
        staff_records->record_failed_to_qualify(club, league.comp_record, get_mls_conference(club));
    return {clubs[7], clubs[0], clubs[6], clubs[1], clubs[5], clubs[2], clubs[4], clubs[3]};
}

/// Makes the twenty matches of each club against the other conferences: 16 days with six matches, and 6 days with four.
static void inter_conference_matches(DIVISION &league)
{
    enum { EAST, CENTRAL, WEST };
    static const int SHORT_DAYS[] = {2, 5, 8, 12, 15, 18};
    // On a short day two pairs of conferences meet, with two matches each. There are three kinds of such days.
    static const int PAIRS[3][2][2] = {
        {{EAST, CENTRAL}, {CENTRAL, WEST}}, {{EAST, WEST}, {EAST, CENTRAL}}, {{CENTRAL, WEST}, {EAST, WEST}}};
    // In this order the same clubs do not meet twice within days, and no club stays at home or away for weeks.
    static const int LONG_ROUNDS[] = {7, 11, 0, 12, 9, 4, 5, 14, 2, 1, 3, 6, 8, 10, 13, 15}, SHORT_ROUNDS[] = {3, 5, 2, 0, 4, 1};
    // From this day on hardly a later date is left, so the matches have the priority of play-offs and are seldom moved.
    constexpr int FIRST_URGENT_DAY = 19;

    std::vector<CLUB_LIST> clubs;
    for (const LEAGUE *conference : league.groups()) {
        shuffle_array(clubs.emplace_back(conference->get_row_clubs()));
        if (conference->team_count != 4) return report_error("A conference needs four clubs");
    }
    const auto days = LEAGUE_CALENDAR(league.comp_record->nation, league.season_year, INTER_CONFERENCE_DAYS).read();
    for (int day = 0, short_days = 0, long_days = 0; day < int(days.size()); day++) {
        const bool short_day = std::ranges::count(SHORT_DAYS, day);
        const int round = short_day ? SHORT_ROUNDS[short_days++] : LONG_ROUNDS[long_days++];
        const auto play = [&](int conference, int club, int other_conference, int other) {
            const CLUB *home = clubs[conference][club % 4], *away = clubs[other_conference][other % 4];
            if (round % 2) std::swap(home, away);
            league.add_match_between_groups(days[day], home, away, day < FIRST_URGENT_DAY ? league.fixture_priority : PLAY_OFFS);
        };
        if (short_day) {
            for (int i = 0; i < 4; i++) {
                const auto &[conference, other] = PAIRS[round % 3][i / 2];
                play(conference, i, other, i);
            }
            continue;
        }
        // On a long day two clubs of the East, from number `first` on, meet the Centre and the other two the West. The clubs of
        // the Centre and the West that are left meet each other. `central` and `west` say how far an opponent's number is from
        // that of the eastern club. They change from round to round.
        const int first = round / 4 % 2 * 2, central = round % 4, west = central + 2 + round / 4;
        for (int i = first; i < first + 2; i++) {
            play(EAST, i, CENTRAL, i + central);
            play(EAST, i + 2, WEST, i + 2 + west);
            play(CENTRAL, i + 2 + central, WEST, i + west);
        }
    }
}

const std::string USA_DAYS = "Sat 29 Mar 19 Apr 3 17 31 May Wed 10 Jun Sat 21 Jun 12 Jul 2 16 30 Aug Wed a 10 Sep";

// clang-format off
static STAGE_RULES conference(int16_t code)
{
    return {
        .kind = S::GROUP, .stage_code = code, .importance_base = 10, .team_count = 4,
        .table = {.calendar = USA_DAYS, .meetings = 4, .zone_sizes = {1, 0, 0, 0},
                  .league_flags = QUALIFIES | MARKS_SAFE | DAYS_IN_ORDER}};
}

/// The last rounds are about seven weeks apart. These dates are no mistake.
///
/// The places 1 to 4 of a conference count as 1, 4, 7 and 10 in the whole league. The game's rule: until the play-offs `open`
/// puts the last clubs of the conferences at 7 and all others at 3, and boards judge their managers by that. In the play-offs
/// `places` puts the two finalists at 2, because the final is a stage of its own.
const DIVISION_RULES USA_MLS = {
    .comp = AMERICAN_MAJOR_LEAGUE, .team_count = 4, .calendar = USA_DAYS, .zone_sizes = {1, 0, 0, 0}, .meetings = 4,
    .league_flags = QUALIFIES | MARKS_SAFE | DAYS_IN_ORDER, .result_rules = EXTRA_TIME | GOLDEN_GOAL, .importance_base = 10,
    .group_of = get_mls_conference, .stage_code = EASTERN_CONFERENCE, .open = {{1, 7, 1, 7, 3}, {10, 10, 10, 10, 7}},
    .stages = {
        conference(CENTRAL_CONFERENCE),
        conference(WESTERN_CONFERENCE),
        {.kind = S::CUP, .stage_code = PLAY_OFF, .importance_base = 18,
         .clubs = {{OWN, 1}, {CENTRAL_TABLE, 1}, {WESTERN_TABLE, 1}, {OWN, 2}, {CENTRAL_TABLE, 2}, {WESTERN_TABLE, 2},
                   {OWN, 3}, {CENTRAL_TABLE, 3}, {WESTERN_TABLE, 3}, {OWN, 4}, {CENTRAL_TABLE, 4}, {WESTERN_TABLE, 4}},
         .choose = leaders_and_wild_cards,
         .cup = {.rounds = {
                     {QUARTER_FINAL, "Tue 20 Sep", "Wed 24 Sep", 4, 8, BEST_OF_THREE, PLAY_OFFS, {.draw = FIXED}},
                     {SEMI_FINAL,    "Fri 12 Nov", "Sat 16 Nov", 2, 0, BEST_OF_THREE, PLAY_OFFS, {.draw = FIXED}}},
                 .round_points = {50, 70}, .loser = {.is_recorded = true}},
         .places = {2, 2, 3, 3, 5}},
        {.kind = S::CUP, .stage_code = MLS_CUP, .clubs = {{FINAL_ROUNDS, 1, 2}},
         .cup = {.rounds = {
                     {FINAL, "Tue 1 Jan +1", "Wed 6 Jan +1", 1, 2, one_match(SHOOT_OUT), PLAY_OFFS, {.draw = FIXED}}}}}},
    .honours = {{MLS_FINAL, 1, 2}},
    .news = {
        {OWN, QUALIFIED, "{}<%s - Team Name>{} qualify for quarter finals"},
        {FINAL_ROUNDS, CUP_WINNER, "{}<%s - Team Name)>{} qualify for {}<%s Competition Name>{} final"}},
    .more_fixtures = inter_conference_matches, .more_matches = 20};

const PYRAMID_RULES USA_LEAGUES = {.nation = UNITED_STATES, .ruling_body = BODY_USA, .divisions = {USA_MLS}};
// clang-format on
