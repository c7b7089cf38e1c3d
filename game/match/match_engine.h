// Plays one fixture: step by step on the grid, or at once as a quick result.
//
//     auto match = std::make_unique<FBK_MATCH_ENGINE>();
//     match->start_match(&fixture, quick, nullptr, shown);
//     while (!FBK_MATCH_ENGINE::is_over(match->run(-1))) {}
//     match->report_match();
//
// The fixture then holds the result. An engine lives for one match and is never saved.
//
// Matches are played side by side. From `start_match` to the final whistle a match may read the whole game, but it writes only to
// its fixture, its engine and its clubs' team selections (and those of their human managers). All else waits for `report_match`.
#pragma once

#include "game/comp/fixtures/fixture.h"
#include "game/match/commentary/match_events.h"
#include "game/match/manager/match_manager.h"
#include "game/match/match_official.h"
#include "game/match/match_player.h"
#include "game/match/play/incidents.h"
#include "game/match_day/weather.h"

#include <bitset>
#include <memory>
#include <span>
#include <vector>

/// What follows a period of a tie.
enum class TIE_DECISION { OVER, EXTRA_TIME, PENALTIES, RUN_IN_SHOOTOUT };

/// What the fixture's rules make of this score after ninety minutes, or after extra time.
TIE_DECISION decide_tie(const FIXTURE &fixture, int home_goals, int away_goals, bool after_extra_time);

class FBK_MATCH_ENGINE
{
public:
    enum RESULT : uint8_t { RUNNING = 1, FINISHED = 2, PERIOD_ENDED = 4, ABANDONED = 8 };
    static constexpr bool is_over(int result) { return result == FINISHED || result == ABANDONED; }

    FBK_MATCH_ENGINE();
    ~FBK_MATCH_ENGINE();
    FBK_MATCH_ENGINE(const FBK_MATCH_ENGINE &) = delete;
    FBK_MATCH_ENGINE &operator=(const FBK_MATCH_ENGINE &) = delete;

    /// Picks the teams and prepares the kick-off. Without `store` the engine keeps the events itself.
    /// False when a side cannot be fielded; `run` then gives the match to the other side.
    bool start_match(FIXTURE *to_play, bool quick, MATCH_EVENT_HANDLER *store, bool show);
    /// Plays up to so many steps (-1: 255), and stops early at the end of a period.
    RESULT run(int step_count);
    /// Once the match is over, and none is being played: tells the other modules of knocks, presets and the referee.
    void report_match();

    // Questions.
    MATCH_PLAYER &player_at(int side, int index) { return players[side * PLAYERS_PER_SIDE + index]; }
    const MATCH_PLAYER &player_at(int side, int index) const { return players[side * PLAYERS_PER_SIDE + index]; }
    std::span<MATCH_PLAYER, PLAYERS_PER_SIDE> side_players(int side)
    {
        return std::span<MATCH_PLAYER, PLAYERS_PER_SIDE>(&player_at(side, 0), PLAYERS_PER_SIDE);
    }
    CLUB *club_of(int side) const { return side == HOME_SIDE ? fixture->home : fixture->away; }
    bool is_first_team(int side) const { return (side == HOME_SIDE ? fixture->home_team : fixture->away_team) != 0; }
    /// A human makes this side's changes: he is in charge of this team and not on holiday.
    bool is_run_by_human(int side) const { return run_by_human[side]; }
    /// A match played only for the statistics of a league that is not in the game.
    bool is_simulated() const { return fixture->comp.number() == -2; }
    bool is_friendly_fixture() const;
    /// None when the side has none.
    const MATCH_PLAYER *captain_of(int side) const;
    int minute() const { return quick_result ? clock : clock / TICKS_PER_MINUTE; }
    /// The minute for the record: stoppage time counts as 45, 90, 105 or 120.
    int capped_minute() const;
    int count_players_on_pitch(int side);
    /// With `extra_goal` the away goals are judged as if the side had just scored.
    TIE_STATE tie_state(int side, bool extra_goal = false) const;
    bool golden_goal_on() const;
    bool plays_for_time(int side) const;
    bool abandoned_now() const { return abandon_minute >= 0 && abandon_minute * TICKS_PER_MINUTE < clock; }
    /// Whether a line about the club's season fits now; some lines tell a number, which goes to `value`.
    bool context_event_fits(int side, int event_id, int &value);

    // Changes, by a match manager or from the tactics screen.
    /// Puts a substitute on the grid; the caller gives him his `position` and `entry_minute`.
    void place_on_touchline(MATCH_PLAYER &player);
    /// Takes a player off the grid; the caller then sets his `position`. `mode` is what that will be: with SENT_OFF,
    /// or for a goalkeeper, a computer side fills his slot from further up the pitch. ON_BENCH only removes.
    void remove_from_grid(MATCH_PLAYER &player, int mode = MATCH_PLAYER::ON_BENCH);
    void send_off(MATCH_PLAYER &player);
    void clear_goalkeeper(int side) { goalkeeper[side] = nullptr; }
    /// Makes sure that both sides have a man in goal, and gives that of `side`.
    MATCH_PLAYER *find_goalkeepers(int side);
    /// After any change of players, slots or formation: team spirit and every player's values.
    void set_up_side(int side);
    void set_marking_targets();

    // Commentary.
    void add_event(int id, const MATCH_PLAYER &player, int value = 0);
    void add_event(int id, const MATCH_PLAYER &first, const MATCH_PLAYER &second, int value = 0);
    void add_side_event(int id, int side, int value = 0);

    // Statistics.
    /// Sums the players' counts into `side_stats` and sets their `display_rating`; not for a quick result.
    void update_statistics();
    void choose_player_of_match();
    void add_side_rating(int side, int amount);

    // The occasion.
    FIXTURE *fixture = nullptr; ///< borrowed; the result is written to it
    bool quick_result = false;
    bool shown = false;
    bool ready = false;       ///< both sides are picked and set up
    bool cannot_play = false; ///< a side has too few players
    bool run_by_human[2] = {};
    MATCH_WEATHER weather;
    PITCH_CONDITION conditions = PITCH_NORMAL;
    int abandon_minute = -1;
    int attendance = 0;
    int32_t crowd[3] = {};    ///< everybody, home supporters, away supporters
    int crowd_factor[2] = {}; ///< how much the crowd is against the side, 0..10
    int kit[2] = {1, 1};
    int16_t club_reputation[2] = {}; ///< as the match leaves it
    MATCH_OFFICIAL referee;
    MATCH_EVENT_HANDLER *events = nullptr;
    std::bitset<ev::COUNT> event_marks[2]; ///< the lines that a side has had
    std::vector<MATCH_INCIDENT> incidents; ///< until the final whistle those that may come; then those that came

    // The sides.
    MATCH_PLAYER players[2 * PLAYERS_PER_SIDE];
    FORMATION formations[2];       ///< both sides' as they are now
    FORMATION start_formations[2]; ///< and as they kicked off
    MATCH_MANAGER managers[2];
    MATCH_PLAYER *goalkeeper[2] = {};
    int players_on_pitch[2] = {PLAYERS_PER_TEAM, PLAYERS_PER_TEAM};
    int team_spirit[2] = {110, 110};
    int extra_attackers[2] = {}; ///< weighs the players who join the attack through the middle
    APPROACH approach[2] = {APPROACH_UNDECIDED, APPROACH_UNDECIDED};
    float side_threat[2] = {-1000, -1000};           ///< how urgently its manager wants a goal
    int last_instruction_change[2] = {10000, 10000}; ///< clock of the last change of tactics that was announced
    int last_change_clock[2] = {};                   ///< clock of the last change of players
    bool under_siege[2] = {};

    // Time.
    int clock = 0; ///< ticks; whole minutes in a quick result
    int stoppage = 0;
    int period_end = END_OF_FIRST_HALF;
    int next_kickoff_side = HOME_SIDE;
    bool kickoff_announced = false;
    bool golden_goal = false; ///< one has been scored

    // The figures.
    SIDE_STATS side_stats[2];
    int steps[STRETCH_COUNT] = {};                  ///< steps of open play
    int third_steps[3][STRETCH_COUNT] = {};         ///< with the ball in rows 0..3, 4..7 and 8..11
    int possession_steps[2][3][STRETCH_COUNT] = {}; ///< the same by the side that had it
    struct RECENT_STEP {
        int8_t side = NO_SIDE;
        int8_t third = 0;
    } recent_steps[5 * TICKS_PER_MINUTE];
    int recent_position = 0;
    float report_values[3] = {6, 6, 5};
    int32_t player_of_match = -1; ///< a person's id

    // The ball.
    GRID_CELL ball = {4, 5}; ///< may lie off the grid until the restart
    int ball_state = ball::ON_GROUND;
    int ball_speed = 0;
    int ball_angle = 180;
    MATCH_PLAYER *ball_holder = nullptr;
    int possession_side = NO_SIDE; ///< while the ball is dead: who restarts
    int last_touch_side = NO_SIDE;
    RESTART restart = RESTART::NONE;
    MOVE_ORIGIN move_origin = MOVE_ORIGIN::OPEN_PLAY;
    MATCH_PLAYER *fouled_player = nullptr; ///< who won the penalty that is to be taken

    // The pass on its way.
    int flight_steps = 0; ///< players' turns until it arrives
    GRID_CELL flight_origin;
    int incoming_quality = 0;
    MATCH_PLAYER *last_passer = nullptr;
    MATCH_PLAYER *pass_target = nullptr;
    MATCH_PLAYER *run_receiver = nullptr; ///< the same man, when he has to run onto it

    // The move.
    MATCH_PLAYER *completed_passer = nullptr; ///< the last pass that arrived
    MATCH_PLAYER *completed_receiver = nullptr;
    int pass_chain[2] = {};      ///< grows while a side keeps the ball
    bool side_has_ball[2] = {};  ///< it played the ball with the foot, so its goalkeeper may not pick it up
    int attack_momentum = 0;     ///< how fine the side's move is
    int possession_momentum = 0; ///< how fine the holder's own work is
    bool holder_settled = false;
    bool keeper_beaten = false;
    bool rebound = false;

    // The grid.
    struct OCCUPANTS {
        int count = 0;
        MATCH_PLAYER *list[PLAYERS_PER_SIDE] = {};
        MATCH_PLAYER *const *begin() const { return list; }
        MATCH_PLAYER *const *end() const { return list + count; }
    } cells[GRID_COLS][GRID_ROWS][2];
    OCCUPANTS outfield[2];          ///< each side's men on the pitch but the goalkeeper, as of this step
    int line_row[2] = {7, 4};       ///< the first row in which the side's attackers are offside
    MATCH_PLAYER *deepest[2] = {};  ///< the outfield player nearest to his own goal
    MATCH_PLAYER *furthest[2] = {}; ///< and the one nearest to the other
    MATCH_PLAYER *nearest_to_ball[2] = {};
    bool keeper_nearest[2] = {};

    // The referee's book.
    /// An offence on which he lets play go on.
    struct ADVANTAGE {
        MATCH_PLAYER *offender = nullptr; ///< none: nothing is pending
        MATCH_PLAYER *victim = nullptr;   ///< none for a handball or an offside
        act::CODE foul = act::NONE;       ///< none for an offside
        FOUL_CALL call;
        GRID_CELL cell;
    } advantage;
    bool leaving_pending = false; ///< somebody is hurt

    // The shoot-out.
    enum class SHOOTOUT : uint8_t { NONE, TO_BEGIN, KICKING, DECIDED };
    SHOOTOUT shootout = SHOOTOUT::NONE;
    bool run_in_shootout = false; ///< the takers run at the goalkeeper from 35 yards
    bool sudden_death = false;
    int kicking_side = HOME_SIDE;
    int kicks_taken[2] = {};
    int kicks_left[2] = {};
    int penalty_takers[2][PLAYERS_PER_TEAM] = {};

private:
    std::unique_ptr<MATCH_EVENT_HANDLER> own_events;
};

/// Has `play(0)` to `play(count - 1)` play a match each, on all cores. No club and no manager may be in two of them.
void play_side_by_side(size_t count, const std::function<void(size_t)> &play);

inline int MATCH_PLAYER::get_role_flags() const { return on_pitch() ? engine->formations[side].general_positions[position] : 0; }

inline int MATCH_PLAYER::get_alternative_role_flags() const
{
    return on_pitch() ? engine->formations[side].extra_positions[position] : 0;
}

inline int MATCH_PLAYER::get_second_slot_flags() const
{
    return slot_before_leaving >= 0 ? engine->formations[side].general_positions[slot_before_leaving] : 0;
}

inline uint64_t MATCH_PLAYER::get_instructions() const
{
    return on_pitch() ? engine->formations[side].player_instructions[position] : uint64_t(DEFAULT_PLAYER_INSTRUCTIONS);
}
