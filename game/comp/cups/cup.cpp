// The rounds and the tree of a knock-out.
#include "game/comp/cups/cup.h"

#include "engine/files/section.h"
#include "engine/report.h"
#include "game/comp/fixtures/fix_man.h"
#include "game/database/game_state.h"

std::vector<TIE_SLOT> read_slots(std::string_view text, int venue_rule)
{
    constexpr std::string_view WEEKDAYS = "MonTueWedThuFriSatSun";
    constexpr std::string_view TIMES = "morafteve";
    constexpr size_t TIME = 4, GROUND = 8; // where these words begin in "Fri eve 1"
    std::vector<TIE_SLOT> slots;
    while (!text.empty()) {
        const std::string_view words = text.substr(0, text.find(','));
        TIE_SLOT &slot = slots.emplace_back();
        slot.weekday = int8_t(WEEKDAYS.find(words.substr(0, 3)) / 3);
        slot.time_of_day = int8_t(TIMES.find(words.substr(TIME, 3)) / 3);
        slot.venue_rule = venue_rule;
        if (words.size() > GROUND) slot.venue_rule = words[GROUND] == '0' ? NATIONAL : GROUND_1 << (words[GROUND] - '1');
        text.remove_prefix(std::min(text.size(), words.size() + 2));
    }
    return slots;
}

std::vector<CUP_ROUND> date_rounds(const std::vector<ROUND> &rounds, int season_year)
{
    std::vector<CUP_ROUND> dated;
    for (const ROUND &round : rounds) {
        CUP_ROUND &to = dated.emplace_back();
        to.draw_date = round.draw.date(season_year);
        to.match_date = round.match.date(season_year);
        to.time_of_day = round.match.time;
        to.round_code = round.code;
        to.draw = round.more.draw;
        to.home = round.more.home;
        to.first_match_rules = round.tie.first;
        to.second_match_rules = round.tie.second;
        to.third_match_rules = round.tie.third;
        to.venue_rule = round.more.venue;
        to.fixture_priority = round.priority;
        to.tie_count = round.ties;
        to.new_entrants = round.join;
        to.max_replays = round.tie.replays;
        to.legs = round.tie.legs;
        to.days_between_legs = round.tie.days;
        to.tv_slots = read_slots(round.more.slots, round.more.venue);
        if (round.more.televised)
            for (TIE_SLOT &slot : to.tv_slots) slot.broadcast = 1;
        to.appearance_money = round.more.each;
        to.winner_prize = round.more.winner;
        to.loser_prize = round.more.loser;
    }
    return dated;
}

void CUP_ROUND::fields(SECTION &section)
{
    section(draw_date, match_date, round_code, first_match_rules, second_match_rules, third_match_rules, venue_rule);
    section(fixture_priority, tie_count, new_entrants, first_entrant_index, max_replays, tv_slots, loser_position);
    section.limited(time_of_day, MORNING, EVENING);
    section.limited(draw, BY_LOT, NATIONS_APART);
    section.limited(home, AS_DRAWN, LOWER_SEED);
    section.limited(legs, 1, 2);
    section.limited(days_between_legs, 0, 366);
    section.limited(appearance_money, 0, MOST_MONEY);
    section.limited(winner_prize, SHARE, MOST_MONEY);
    section.limited(loser_prize, SHARE, MOST_MONEY);
}

CUP::CUP(COMP &competition, std::vector<CUP_ROUND> its_rounds, std::vector<CUP_TEAM> its_teams, const CUP_STAGE_RULES &rules)
    : rounds(std::move(its_rounds)), teams(std::move(its_teams))
{
    belong_to(competition, rules.stage_index);
    stage_code = rules.stage_code;
    importance_base = rules.importance_base;
    prize_fund = rules.prize_fund;
    map_fixture_tree(rules.in_list_order);
}

int CUP::main_round_count() const { return has_third_place_match() ? round_count() - 1 : round_count(); }

/// If there are too few clubs, as few as possible play in the first round, and the others join in the next one. If that is
/// impossible, because no round follows or because winners skip it, a missing club means a walk-over.
void CUP::give_byes(int missing)
{
    while (missing > 0 && main_round_count() > 1 && rounds[0].tie_count + rounds[1].new_entrants == 2 * rounds[1].tie_count) {
        const int fewer = std::min<int>(missing, rounds[0].tie_count);
        missing -= fewer;
        rounds[0].tie_count -= fewer;
        rounds[0].new_entrants -= 2 * fewer;
        rounds[1].new_entrants += fewer;
        if (rounds[0].tie_count == 0) rounds.erase(rounds.begin());
    }
    // In list order, neighbours play each other. So the first clubs of the list get the walk-overs.
    for (int bye = 0; bye < missing; bye++)
        teams.insert(teams.begin() + std::min<int>(2 * bye + 1, teams.size()), {.status = KNOCKED_OUT});
    // A third-place match needs two semi-finals.
    if (has_third_place_match() && (rounds.size() < 3 || rounds[rounds.size() - 3].tie_count < 2)) rounds.pop_back();
}

void CUP::map_fixture_tree(bool in_list_order)
{
    int places = 0;
    for (const CUP_ROUND &round : rounds) places += round.new_entrants;
    if (int(teams.size()) > places) {
        report_error("A knock-out has more clubs than places");
        teams.resize(places);
    }
    complete = teams.size() < 2;
    if (complete) {
        for (CUP_TEAM &team : teams) team.status = CUP_WINNER;
        for (CUP_ROUND &round : rounds) round.tie_count = round.new_entrants = 0;
    } else give_byes(places - int(teams.size()));

    team_count = int16_t(teams.size());
    current_round = next_draw_round = 0;
    ties.clear();
    for (const CUP_ROUND &round : rounds) ties.emplace_back(round.tie_count);
    if (complete) return;

    for (int round = 0; round + 1 < main_round_count(); round++) lead_winners_on(round, in_list_order);
    // The match for third place is the last round. The final is before it, and the semi-finals are before the final.
    if (has_third_place_match())
        for (int16_t side : {0, 1}) ties.back()[0].sides[side] = {.from_round = int16_t(round_count() - 3), .from_tie = side};
    int first_entrant = 0;
    for (int round = 0; round < main_round_count(); round++) {
        rounds[round].first_entrant_index = first_entrant;
        first_entrant += rounds[round].new_entrants;
        place_entrants(round, in_list_order);
    }
    int position = rounds[main_round_count() - 1].tie_count + 1;
    for (int round = main_round_count() - 1; round >= 0; round--) {
        rounds[round].loser_position = position;
        position += rounds[round].tie_count;
    }
}

static bool is_free(const CUP_TIE::SIDE &side) { return side.team < 0 && side.from_tie < 0; }

/// Returns the first free place, beginning with tie `start`. With `spread`, ties that are still empty come first. Of an empty tie
/// it is the home side with `home_first`, otherwise either side.
static CUP_TIE::SIDE *find_free_place(std::vector<CUP_TIE> &round, int start, bool spread, bool home_first)
{
    const int count = int(round.size());
    for (bool empty_only : {spread, false})
        for (int step = 0; step < count; step++) {
            CUP_TIE &tie = round[(start + step) % count];
            const bool first = is_free(tie.sides[0]), second = is_free(tie.sides[1]);
            if (first && second) return &tie.sides[home_first ? 0 : random(2)];
            if ((first || second) && !empty_only) return &tie.sides[first ? 0 : 1];
        }
    return nullptr;
}

/// Gives every winner of a round a place in the next one. If there is no room for all, the others skip that round.
void CUP::lead_winners_on(int round, bool in_list_order)
{
    const CUP_ROUND &next = rounds[round + 1];
    int room = -next.new_entrants;
    for (const CUP_TIE &tie : ties[round + 1]) room += int(std::ranges::count_if(tie.sides, is_free));
    std::vector<int16_t> order(ties[round].size());
    for (size_t tie = 0; tie < order.size(); tie++) order[tie] = int16_t(tie);
    if (room < int(order.size()) && !in_list_order) draw_lots(order);

    for (int16_t tie : order) {
        const int to = std::min(room > 0 ? round + 1 : round + 2, main_round_count() - 1);
        room--;
        const int start = to == round + 1 && next.draw == FIXED ? tie / 2 : random(rounds[to].tie_count);
        CUP_TIE::SIDE *place = find_free_place(ties[to], start, rounds[to].draw == SEEDED, in_list_order);
        if (!place) return report_error("A winner has no place in the next round");
        *place = {.from_round = int16_t(round), .from_tie = tie};
    }
}

void CUP::place_entrants(int round, bool in_list_order)
{
    const CUP_ROUND &rules = rounds[round];
    for (int entrant = 0; entrant < rules.new_entrants; entrant++) {
        int start = 0;
        if (in_list_order) start = entrant / 2;
        else if (rules.draw != FIXED) start = random(rules.tie_count);
        CUP_TIE::SIDE *place = find_free_place(ties[round], start, rules.draw == SEEDED && !in_list_order, in_list_order);
        if (!place) return report_error("An entrant has no place in its round");
        place->team = int16_t(rules.first_entrant_index + entrant);
    }
}

void CUP::fields(SECTION &section)
{
    COMP::fields(section);
    section(rounds, teams, ties, complete);
    section.require(rounds.size() == ties.size() && int(teams.size()) == team_count);
    section.require(main_round_count() > 0 && prize_fund >= 0);
    section.limited(current_round, 0, rounds.size());
    section.limited(next_draw_round, 0, rounds.size());
    if (!section.loading() || !section.sound()) return;

    const auto is_team = [&](int team) { return team >= -1 && team < team_count; };
    for (int round = 0; round < round_count(); round++) {
        const CUP_ROUND &rules = rounds[round];
        section.require(int(ties[round].size()) == rules.tie_count && (complete || rules.tie_count > 0));
        section.require(rules.first_entrant_index >= 0 && rules.first_entrant_index + rules.new_entrants <= team_count);
        for (const CUP_TIE &tie : ties[round]) {
            section.require(is_team(tie.winner) && tie.draw_state <= CUP_TIE::ARRANGED);
            section.require(tie.replays >= 0 && tie.replays <= 2 && tie.first_leg_played >= 0 && tie.first_leg_played <= 1);
            for (const CUP_TIE::SIDE &side : tie.sides) {
                const bool fed = side.from_round >= 0 && side.from_round < round && side.from_tie >= 0 &&
                                 side.from_tie < int(ties[side.from_round].size());
                section.require(is_team(side.team) && (fed || (side.from_tie == -1 && side.team >= 0)));
            }
        }
    }
}

int CUP::find_team(const CLUB *club) const
{
    for (size_t team = 0; club && team < teams.size(); team++)
        if (teams[team].club == club) return int(team);
    return -1;
}

bool CUP::contains_team(const CLUB *club) const { return find_team(club) >= 0; }

bool CUP::add_entrant(const CLUB *club, int seed)
{
    for (CUP_TEAM &team : teams)
        if (!team.club && team.status == STILL_IN) {
            team = {ref(club), int8_t(seed)};
            return true;
        }
    return false;
}

bool CUP::has_place(int team, int round) const
{
    return std::ranges::any_of(ties[round],
                               [team](const CUP_TIE &tie) { return tie.sides[0].team == team || tie.sides[1].team == team; });
}

int CUP::last_round_of(int team) const
{
    for (int round = round_count() - 1; round > 0; round--)
        if (has_place(team, round)) return round;
    return 0;
}

CLUB_LIST CUP::finishing_order() const
{
    CLUB_LIST order;
    if (teams.size() == 1 && teams[0].club) order.push_back(teams[0].club);
    const auto add = [&](int team) {
        if (team >= 0 && teams[team].club && std::ranges::count(order, teams[team].club) == 0) order.push_back(teams[team].club);
    };
    const auto add_round = [&](int round) {
        for (const CUP_TIE &tie : ties[round]) add(tie.winner);
        for (const CUP_TIE &tie : ties[round])
            for (const CUP_TIE::SIDE &side : tie.sides) add(side.team);
    };
    add_round(main_round_count() - 1);
    if (has_third_place_match()) add_round(round_count() - 1);
    for (int round = main_round_count() - 2; round >= 0; round--) add_round(round);
    return order;
}

int CUP::find_tie(const FIXTURE &fixture) const
{
    if (fixture.round_index < 0 || fixture.round_index >= round_count()) return -1;
    const int home = find_team(fixture.home), away = find_team(fixture.away);
    const std::vector<CUP_TIE> &round = ties[fixture.round_index];
    for (size_t tie = 0; tie < round.size(); tie++) {
        const int first = round[tie].sides[0].team, second = round[tie].sides[1].team;
        if (round[tie].teams_known() && ((first == home && second == away) || (first == away && second == home))) return int(tie);
    }
    return -1;
}

/// Returns all matches of two clubs in a round, by date, without those that were put off.
std::vector<FIXTURE> CUP::matches_between(int round, const CLUB *club, const CLUB *other) const
{
    if (!club || !other) return {};
    // A match may have been moved forward. Replays and postponed matches come later.
    const DATE from = rounds[round].match_date.subtract_weeks(2);
    const DATE to = std::max(game_date, from).add_weeks(52);
    std::vector<FIXTURE> matches = fixture_manager->get_fixtures(
        from, to, {.club = club, .opponent = other, .comp = comp_record, .first_round = round, .stage_index = stage_index});
    std::erase_if(matches, [&](const FIXTURE &match) { return match.season_year != season_year; });
    return matches;
}

std::optional<FIXTURE> CUP::find_tie_fixture(int round, int tie) const
{
    const CUP_TIE &which = ties.at(round).at(tie);
    std::optional<FIXTURE> latest;
    for (const FIXTURE &match : matches_between(round, club_of(which.sides[0]), club_of(which.sides[1])))
        if (match.played()) latest = match;
    return latest;
}

std::vector<int> CUP::get_slot_candidates(int round, int tie, int side) const
{
    const CUP_TIE::SIDE &place = ties.at(round).at(tie).sides[side];
    if (place.team >= 0) return {place.team};
    std::vector<int> candidates = get_slot_candidates(place.from_round, place.from_tie, 0);
    for (int team : get_slot_candidates(place.from_round, place.from_tie, 1)) candidates.push_back(team);
    return candidates;
}
