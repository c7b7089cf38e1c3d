#include "game/match/commentary/event_combining.h"

#include "game/match/play/pitch.h"

namespace {
/// Up to four ids, and all ids from `first` to `last`.
struct IDS {
    int list[4] = {};
    int first = 0, last = 0;

    constexpr IDS(int a, int b = 0, int c = 0, int d = 0) : list{a, b, c, d} {}
    static constexpr IDS from_to(int from, int to, int a = 0, int b = 0, int c = 0)
    {
        IDS ids(a, b, c);
        ids.first = from;
        ids.last = to;
        return ids;
    }
    bool has(int id) const
    {
        return (id >= first && id <= last) || id == list[0] || id == list[1] || id == list[2] || id == list[3];
    }
};

enum CONDITION : uint8_t {
    ALWAYS,
    SAME_PLAYER,
    SAME_DUEL, ///< the same player against the same opponent
    SAME_SIDE,
    TEAM_MATE,
    OTHER_SIDE,
    IN_PASSERS_BOX,   ///< in the box of the side that passed, by the other side
    BY_RECEIVER,      ///< by the player to whom the previous event went
    BY_NEAR_RECEIVER, ///< the same, after a short pass
    RETURN_PASS,      ///< a short pass, and a short one back to the first player
};

enum EFFECT : uint8_t {
    RENAME_NEXT,
    RENAME_PREVIOUS,
    ABSORB,        ///< only the previous event remains
    MERGE,         ///< one event with the previous event's players
    MERGE_AS_NEXT, ///< one event with the next event's players; without an id in the rule it keeps its own
    MERGE_BOTH,    ///< one event with the first player of each
};

struct RULE {
    IDS previous, next;
    CONDITION condition;
    EFFECT effect;
    int id = 0;        ///< the new id of the event that the effect changes; 0 keeps it
    int percent = 100; ///< how often the rule applies, or BY_DISTANCE
};

/// The shorter the pass, the more often the rule applies: 96 % for one yard, 50 % for twenty.
constexpr int BY_DISTANCE = 0;

constexpr IDS PASSES = IDS::from_to(ev::PASS_IN_BOX, ev::LAST_CROSS);
constexpr IDS LONG_BALLS = IDS::from_to(ev::DIRECT_PASS_BLOCK, ev::LAST_CROSS);
constexpr IDS SHOTS = IDS::from_to(ev::LOW_SHOT, ev::FREE_KICK_SHOT);
/// The game's rule: all SHOTS but the free kick and the low shot whose text names no foot.
constexpr IDS MOST_SHOTS = IDS::from_to(ev::LOW_SHOT + 1, ev::FREE_KICK_SHOT - 1);
constexpr IDS TACKLES = {ev::TACKLES, ev::MAKES_TACKLE, ev::SLIDES_IN};
constexpr IDS INTERCEPTIONS = {ev::NIPS_IN, ev::CUTS_OUT};
constexpr IDS RUNS = IDS::from_to(ev::CUTS_INSIDE, ev::RUNS_RIGHT, ev::RUNS, ev::RUNS_ON);
/// The game's rule: of the low crosses only the last one is among them.
constexpr IDS BALLS_INTO_BOX =
    IDS::from_to(ev::HIGH_CROSS_BLOCK, ev::LOW_CROSS_BLOCK - 1, ev::TAKES_CORNER, ev::BALL_INTO_BOX, ev::LAST_CROSS);
constexpr IDS PLACES = IDS::from_to(ev::DEEP_ON_LEFT, ev::MIDFIELD_ON_RIGHT);

/// The first rule that fits applies. If its percentage leaves it out this time, the search goes on with the next rule. A row:
/// previous event, next event, condition, effect, new id, percent.
constexpr RULE RULES[] = {
    {ev::TAKES_FREE_KICK, ev::PICKS_UP, OTHER_SIDE, RENAME_NEXT, ev::FREE_KICK_WASTED},
    {ev::TAKES_GOAL_KICK, MOST_SHOTS, OTHER_SIDE, RENAME_PREVIOUS, ev::DREADFUL_GOAL_KICK},
    {ev::TAKES_GOAL_KICK, ev::CUTS_OUT, IN_PASSERS_BOX, RENAME_PREVIOUS, ev::DREADFUL_GOAL_KICK},
    {ev::HOLDS_BALL, MOST_SHOTS, SAME_PLAYER, RENAME_PREVIOUS, ev::WAITS_FOR_CHANCE},
    {ev::CONTROLS, ev::ALONE_IN_BOX, SAME_PLAYER, MERGE, ev::CONTROLS_ALONE_IN_BOX},
    {ev::SHORT_PASS_BESIDE, ev::TAP_IN, SAME_SIDE, MERGE_AS_NEXT, ev::LAID_ON, 33},
    {PASSES, {ev::PICKS_UP, ev::GETS_TOUCH, ev::NIPS_IN, ev::CUTS_OUT}, IN_PASSERS_BOX, RENAME_NEXT, ev::GIVEN_AWAY_IN_BOX},
    {ev::HEADS_CLEAR, ev::PICKS_UP, IN_PASSERS_BOX, MERGE_BOTH, ev::POOR_HEADED_CLEARANCE},
    {ev::GREAT_SAVE, ev::PICKS_UP, SAME_PLAYER, MERGE, ev::GREAT_SAVE_GATHERED},
    {ev::GOOD_SAVE, ev::PICKS_UP, SAME_PLAYER, MERGE, ev::GOOD_SAVE_GATHERED},
    {{ev::PARRIES, ev::KEEPER_TOUCHES}, ev::PICKS_UP, SAME_PLAYER, MERGE, ev::PARRY_GATHERED},
    {{ev::GETS_TOUCH, ev::HEADS_ON, ev::TACKLE_RUNS_LOOSE}, ev::PICKS_UP, SAME_PLAYER, MERGE_AS_NEXT},
    {ev::GETS_TOUCH, ev::TACKLE_RUNS_LOOSE, ALWAYS, ABSORB},
    {ev::FIRST_TO_REBOUND, SHOTS, SAME_PLAYER, MERGE_AS_NEXT, 0, 33},
    {ev::REACHES_PASS, {ev::CONTROLS, ev::ALONE_IN_BOX, ev::THROUGH, ev::BEATS_OFFSIDE_TRAP}, SAME_PLAYER, MERGE_AS_NEXT},
    {ev::IS_CHALLENGED, ev::GOES_PAST, SAME_DUEL, MERGE_AS_NEXT, 0, 50},
    {ev::ALONE_IN_BOX, ev::TAP_IN, ALWAYS, ABSORB, 0, 50},
    {TACKLES, ev::PICKS_UP, SAME_PLAYER, ABSORB},
    {ev::WINS_HEADER, ev::HEADS_CLEAR, SAME_PLAYER, MERGE, ev::WINS_HEADER_AND_CLEARS},
    {PASSES, ev::PICKS_UP, BY_RECEIVER, ABSORB},
    {ev::NIPS_IN, ev::HEADS_CLEAR, SAME_PLAYER, MERGE_AS_NEXT},
    {ev::PICKS_UP, ev::CLEARS, SAME_PLAYER, MERGE_AS_NEXT},
    {ev::TOUCHES_SHOT, ev::CORNER, OTHER_SIDE, MERGE, ev::SHOT_TOUCHED_BEHIND, 67},
    {ev::TOUCHES_HEADER, ev::CORNER, OTHER_SIDE, MERGE, ev::HEADER_TOUCHED_BEHIND, 67},
    {ev::TAKES_CORNER, ev::PICKS_UP, OTHER_SIDE, MERGE_BOTH, ev::CORNER_CLEARED, 50},
    {{ev::HITS_TEAM_MATE, ev::GETS_TOUCH}, ev::PICKS_UP, TEAM_MATE, MERGE_BOTH, ev::FALLS_TO_TEAM_MATE, 80},
    {ev::HEADS_TO_KEEPER, INTERCEPTIONS, OTHER_SIDE, MERGE, ev::HEADER_TO_KEEPER_CUT_OUT},
    {ev::PASSES_TO_KEEPER, INTERCEPTIONS, OTHER_SIDE, MERGE, ev::PASS_TO_KEEPER_CUT_OUT},
    {ev::LONG_BACK_TO_KEEPER, INTERCEPTIONS, OTHER_SIDE, MERGE, ev::LONG_BACK_PASS_CUT_OUT},
    {PASSES, PASSES, RETURN_PASS, MERGE, ev::ONE_TWO},
    {PASSES, ev::REACHES_PASS, BY_NEAR_RECEIVER, ABSORB, 0, BY_DISTANCE},
    {ev::BEATS_KEEPER_IN_AIR, ev::HEADER, ALWAYS, ABSORB},
    {{ev::GETS_TOUCH, ev::HEADS_ON, ev::POKES, ev::SLIDES_IN}, ev::CORNER, OTHER_SIDE, MERGE, ev::PUTS_BEHIND},
    {ev::PASS_IN_BOX, TACKLES, OTHER_SIDE, RENAME_NEXT, ev::SAVING_TACKLE},
    {ev::ROUNDS_KEEPER, ev::HOLDS_BALL, SAME_PLAYER, RENAME_NEXT, ev::WAITS_PAST_KEEPER},
    {ev::FIRST_TO_REBOUND, {ev::TACKLES, ev::SLIDES_IN}, OTHER_SIDE, RENAME_NEXT, ev::SAVING_TACKLE},
    {PASSES, ev::CLEARS, SAME_SIDE, RENAME_NEXT, ev::BOOTS_UPFIELD},
    {ev::FIRST_TO_REBOUND, LONG_BALLS, SAME_PLAYER, RENAME_NEXT, ev::DOES_NOT_SHOOT},
    {PLACES, ev::CLEARS, ALWAYS, RENAME_NEXT, ev::BOOTS_UPFIELD},
    {ev::CLEARS, ev::THROW_IN, OTHER_SIDE, MERGE, ev::CLEARS_INTO_TOUCH},
    {RUNS, RUNS, SAME_PLAYER, RENAME_NEXT, ev::ON_HE_GOES, 50},
    {ev::TAKES_IN_STRIDE, ev::CONTROLS, SAME_PLAYER, ABSORB},
    {{ev::SHORT_CORNER, ev::CORNER_PULLED_BACK}, ev::PICKS_UP, ALWAYS, ABSORB},
    {BALLS_INTO_BOX, {ev::PICKS_UP, ev::REACHES_PASS}, ALWAYS, ABSORB},
};
} // namespace

static bool holds(CONDITION condition, const EVENT_RECORD &previous, const EVENT_RECORD &next, GRID_CELL ball)
{
    const bool same_side = previous.side == next.side;
    const bool same_player = same_side && previous.player == next.player;
    const bool by_receiver = previous.side2 == next.side && previous.player2 == next.player;
    const auto is_short = [](const EVENT_RECORD &pass) { return pass.value <= 20; }; // in yards
    switch (condition) {
    case ALWAYS: return true;
    case SAME_PLAYER: return same_player;
    case SAME_DUEL: return same_player && previous.player2 == next.player2;
    case SAME_SIDE: return same_side;
    case TEAM_MATE: return same_side && !same_player;
    case OTHER_SIDE: return !same_side;
    case IN_PASSERS_BOX: return !same_side && in_own_box(previous.side, ball);
    case BY_RECEIVER: return by_receiver;
    case BY_NEAR_RECEIVER: return by_receiver && is_short(previous);
    case RETURN_PASS: return by_receiver && next.player2 == previous.player && is_short(previous) && is_short(next);
    }
    return false;
}

bool combine_with_previous(EVENT_RECORD &previous, EVENT_RECORD &next, GRID_CELL ball, uint32_t &generator)
{
    if (previous.id == 0) return false;
    for (const RULE &rule : RULES) {
        if (!rule.previous.has(previous.id) || !rule.next.has(next.id) || !holds(rule.condition, previous, next, ball)) continue;
        const int percent = rule.percent == BY_DISTANCE ? 100 - 100 / (22 - previous.value) : rule.percent;
        if (percent < 100 && next_rand(generator) % 100 >= percent) continue;

        const EVENT_RECORD second = next;
        if (rule.effect == ABSORB || rule.effect == MERGE || rule.effect == MERGE_BOTH) next = previous;
        if (rule.effect == MERGE_BOTH) {
            next.player2 = second.player;
            next.side2 = second.side;
        }
        if (rule.id) {
            auto &renamed = rule.effect == RENAME_PREVIOUS ? previous : next;
            renamed.id = uint16_t(rule.id);
        }
        return rule.effect != RENAME_NEXT && rule.effect != RENAME_PREVIOUS;
    }
    return false;
}

int get_weather_variant(int id, const MATCH_WEATHER &weather, PITCH_CONDITION pitch, uint32_t &generator)
{
    // Two more bits beside those of PITCH_CONDITION.
    constexpr int WINDY = 0x100, RAINING = 0x200;
    constexpr int WET = PITCH_MUDDY | PITCH_DAMP | PITCH_WATER_LOGGED;
    // A block of passes begins with the directions ahead, left, right and back (DIRECTION in pass_lines.cpp).
    static constexpr struct {
        int id, when, variant;
    } VARIANTS[] = {
        {ev::KEEPER_DROPS, WET | PITCH_SNOWY, ev::KEEPER_DROPS_IN_WET},
        {ev::MISTIMED_TACKLE, WET | PITCH_SNOWY, ev::SLIDES_AND_MISTIMES},
        {ev::SLIDES_IN, WET, ev::SLIDES_IN_ON_WET},
        {ev::GREAT_CATCH, WET, ev::GREAT_CATCH_IN_WET},
        {ev::PARRIES, PITCH_DAMP | PITCH_WATER_LOGGED, ev::PARRIES_IN_WET},
        {ev::TURNS_AWAY, PITCH_MUDDY, ev::TURNS_AWAY_IN_MUD},
        {ev::SHORT_PASS_BLOCK, PITCH_MUDDY, ev::SHORT_PASS_AHEAD_IN_MUD},
        {ev::SHORT_PASS_BLOCK + 1, PITCH_MUDDY, ev::SHORT_PASS_LEFT_IN_MUD},
        {ev::DIRECT_PASS_BLOCK + 3, PITCH_MUDDY, ev::DIRECT_PASS_BACK_IN_MUD},
        {ev::TURNS, PITCH_DAMP, ev::TURNS_ON_DAMP},
        {ev::TACKLE_RUNS_LOOSE, PITCH_DAMP, ev::TACKLE_RUNS_LOOSE_ON_DAMP},
        {ev::CONTROLS, PITCH_DAMP, ev::CONTROLS_ON_DAMP},
        {ev::LOW_SHOT, PITCH_DAMP, ev::LOW_SHOT_ON_DAMP},
        {ev::SHOTS_FROM_DISTANCE, PITCH_DAMP, ev::SHOOTS_FROM_DISTANCE_ON_DAMP},
        {ev::SHORT_PASS_BLOCK, PITCH_WATER_LOGGED, ev::SHORT_PASS_AHEAD_IN_PUDDLES},
        {ev::SHORT_PASS_BLOCK + 1, PITCH_WATER_LOGGED, ev::SHORT_PASS_LEFT_IN_PUDDLES},
        {ev::MOVES_ON, PITCH_WATER_LOGGED, ev::RUNS_IN_PUDDLES},
        {ev::TACKLE_RUNS_LOOSE, PITCH_WATER_LOGGED, ev::TACKLE_RUNS_LOOSE_IN_PUDDLES},
        {ev::GOES_PAST, PITCH_WATER_LOGGED, ev::GOES_PAST_IN_PUDDLES},
        {ev::TURNS, PITCH_FROZEN, ev::TURNS_ON_ICE},
        {ev::LOSES_BALL, PITCH_SNOWY, ev::LOSES_BALL_ON_SNOW},
        {ev::MOVES_ON, PITCH_SNOWY, ev::RUNS_ON_SNOW},
        {ev::TURNS, PITCH_SNOWY, ev::TURNS_ON_SNOW},
        {ev::GREAT_CATCH, WINDY, ev::GREAT_CATCH_IN_WIND},
        {ev::LOBS_KEEPER_FROM_DISTANCE, WINDY, ev::LOBS_KEEPER_FROM_DISTANCE_IN_WIND},
        {ev::LOB, WINDY, ev::LOB_IN_WIND},
        {ev::WELL_WIDE, WINDY, ev::WELL_WIDE_IN_WIND},
        {ev::FLIES_AT_GOAL, WINDY, ev::FLIES_AT_GOAL_IN_WIND},
        {ev::MOVES_ON, RAINING, ev::RUNS_IN_RAIN},
    };
    const bool raining = weather.precipitation >= MATCH_WEATHER::SHOWER && weather.precipitation <= MATCH_WEATHER::DOWNPOUR;
    const int now = pitch | (weather.wind >= MATCH_WEATHER::GUSTY ? WINDY : 0) | (raining ? RAINING : 0);
    if (now == 0) return id;
    for (const auto &row : VARIANTS) {
        if (row.id != id || !(row.when & now)) continue;
        const int one_in = row.when & now & PITCH_SNOWY ? 9 : 3;
        return next_rand(generator) % one_in == 0 ? row.variant : id;
    }
    return id;
}
