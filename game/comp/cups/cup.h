// A knock-out: a stage of a tournament or of a division, or a competition by itself.
//
// `teams` lists the clubs, `rounds` says when and how each round is played, and `ties` is the tree. A side of a tie is a team,
// or the earlier tie whose winner takes that place.
//
// Each round is drawn in the afternoon of its draw date, or on a later day if clubs are still missing, and gets its fixtures in
// the evening. `process_fixture` decides a tie after its last match and moves the winner on.
//
// A stage reports each club's standing to its owner (`set_team_standing`) and, except after a walk-over or for a shared trophy,
// its fate: `record_team_progress` with a CUP_STATUS, the winner of a tie first. Each tie of the last round has a winner
// (CUP_WINNER) and a loser (CUP_RUNNER_UP).
#pragma once

#include "engine/random.h"
#include "game/comp/comp.h"
#include "game/comp/rounds.h"

#include <optional>
#include <string_view>

/// Moves one match of a round or of a group to another weekday, time and ground.
struct [[gnu::packed]] TIE_SLOT {
    static constexpr int8_t UNANNOUNCED = 3;
    int32_t venue_rule = OWN_GROUND;
    int8_t weekday = -1;
    int8_t time_of_day = -1;
    /// A value below UNANNOUNCED is a television channel, and the clubs are told. With UNANNOUNCED nobody is told, but the
    /// crowd is that of a televised match.
    int8_t broadcast = UNANNOUNCED;

    bool sound() const { return weekday >= 0 && weekday < 7 && time_of_day >= 0 && time_of_day < 3; }
};
/// Reads "Fri eve 1, Sat aft". An entry that names no ground gets `venue_rule`.
std::vector<TIE_SLOT> read_slots(std::string_view text, int venue_rule);

/// A round with its dates in one season.
struct CUP_ROUND {
    static constexpr int MOST_MONEY = 100'000'000;

    DATE draw_date, match_date;
    uint8_t time_of_day = 0;
    int16_t round_code = 0;
    DRAW draw = BY_LOT;
    AT_HOME home = AS_DRAWN;
    // The second rules are for the first replay, the third for the second replay or a decider after two legs. A second leg has
    // the first and the second rules together.
    uint16_t first_match_rules = 0, second_match_rules = 0, third_match_rules = 0;
    int32_t venue_rule = OWN_GROUND;
    FIXTURE::PRIORITY fixture_priority = FIXTURE::EARLY_CUP;
    int16_t tie_count = 0;
    int16_t new_entrants = 0, first_entrant_index = 0;
    int8_t max_replays = 0, legs = 1;
    /// From a level match to its replay these days are only the least wait: the date is then looked for in the two weeks after
    /// them (`reschedule_fixture`).
    int16_t days_between_legs = 0;
    std::vector<TIE_SLOT> tv_slots;
    int16_t loser_position = 0; ///< the best final place among the clubs that are knocked out here
    int32_t appearance_money = 0, winner_prize = 0, loser_prize = 0;

    /// True if lots decide who meets whom, so that managers may want to watch the draw.
    bool has_public_draw() const { return tie_count > 1 && draw != FIXED; }
    void fields(SECTION &section);
};
std::vector<CUP_ROUND> date_rounds(const std::vector<ROUND> &rounds, int season_year);

/// How far a club has come. Also the `progress` that a knock-out reports.
enum CUP_STATUS : int8_t { KNOCKED_OUT = -1, STILL_IN = 0, CUP_WINNER, CUP_RUNNER_UP, CUP_THIRD, CUP_FOURTH };
constexpr FINISH finish_of(CUP_STATUS status) { return status < CUP_WINNER ? TOOK_PART : FINISH(int(status)); }

struct [[gnu::packed]] CUP_TEAM {
    /// Null while the place waits for a club from another stage or competition. If no club comes, the opponent has a bye.
    ref<CLUB> club;
    int8_t seed = 0; ///< if seeding decides a level tie, the lower value wins
    CUP_STATUS status = STILL_IN;

    bool sound() const { return club.sound() && status >= KNOCKED_OUT && status <= CUP_FOURTH; }
};

struct [[gnu::packed]] CUP_TIE {
    /// One of the two places of a tie, and the earlier tie whose winner takes it. In a third-place match it is the loser.
    struct [[gnu::packed]] SIDE {
        int16_t team = -1; ///< index in `teams`; -1: not known yet
        int16_t from_round = -1, from_tie = -1;
        int8_t series = 0; ///< matches won so far, or points
    };
    /// BEING_ARRANGED: a draw that somebody watches has shown the home club, but not the other one.
    enum DRAW_STATE : uint8_t { NOT_DRAWN, DRAWN, BEING_ARRANGED, ARRANGED };

    SIDE sides[2];      ///< the first plays at home, or at home first
    int8_t replays = 0; ///< the number of replays and deciders that have been arranged
    int8_t first_leg_played = 0;
    DRAW_STATE draw_state = NOT_DRAWN;
    int16_t winner = -1; ///< index in `teams` when the tie is over, before that -1

    bool teams_known() const { return sides[0].team >= 0 && sides[1].team >= 0; }
};

/// The owner's settings for a knock-out stage. Record, season, labels and substitutes come from the owner itself.
struct CUP_STAGE_RULES {
    int stage_index = -1, stage_code = 0;
    int importance_base = 20, prize_fund = 0;
    /// True: entrant 0 plays at home against 1, 2 against 3, if the draw of their round is FIXED. False: lots decide who is at
    /// home and, unless the draw is FIXED, who meets whom.
    bool in_list_order = true;
};

class CUP : public COMP
{
public:
    std::vector<CUP_ROUND> rounds;
    std::vector<CUP_TEAM> teams;            ///< in the order in which they join
    std::vector<std::vector<CUP_TIE>> ties; ///< one list for each round
    int8_t current_round = 0;               ///< the next round to get its fixtures; does not go beyond a third-place match
    int8_t next_draw_round = 0;
    bool complete = false;

    CUP() = default; ///< an empty one, to be loaded or to be filled by a derived class
    /// Creates a stage. If there are fewer teams than places, the first round shrinks and the other clubs have a bye. With
    /// fewer than two teams, the stage is over at once.
    CUP(COMP &competition, std::vector<CUP_ROUND> rounds, std::vector<CUP_TEAM> teams, const CUP_STAGE_RULES &rules);

    void fields(SECTION &section) override;
    void update(DATE date, PHASE_OF_DAY phase) override;
    bool process_fixture(FIXTURE &fixture, const MATCH_STATS_RECORD *match) override;
    bool is_complete() const override { return complete; }
    bool contains_team(const CLUB *club) const override;
    std::optional<STANDING> reset_team_standing(const CLUB *club) const override;
    int fixture_importance(const FIXTURE &fixture, int side, int *margin = nullptr) const override;
    void team_progress(const CLUB *club, int progress, int stage, const FIXTURE *fixture,
                       const MATCH_STATS_RECORD *match) override;

    /// Gives the first empty place in `teams` to a club. Returns false if every place is taken.
    bool add_entrant(const CLUB *club, int seed = 0);
    /// Returns the winners of the last round, then their opponents, then those who were knocked out earlier, the latest first.
    CLUB_LIST finishing_order() const;
    /// Returns the index in `teams`, or -1.
    int find_team(const CLUB *club) const;
    /// Null while the team is not known, and for a bye.
    CLUB *club_of(const CUP_TIE::SIDE &side) const { return side.team < 0 ? ref<CLUB>() : teams[side.team].club; }
    /// Returns the latest round in which the team has a tie.
    int last_round_of(int team) const;
    /// True if the team has a place in the round, even if its fixtures don't exist yet.
    bool has_place(int team, int round) const;
    bool has_third_place_match() const { return !rounds.empty() && rounds.back().round_code == THIRD_PLACE; }
    int round_count() const { return int(rounds.size()); }
    /// The number of rounds without a third-place match.
    int main_round_count() const;
    /// Returns the code of the round after `round`, or -1 after the final. Some winners may skip that round.
    int next_round_code(int round) const { return round + 1 < main_round_count() ? rounds[round + 1].round_code : -1; }

    void draw_round(int round);
    void setup_round(int round);
    /// Takes the next step of a draw that somebody watches: shows a tie's home club, then the other one, and makes the
    /// fixtures. False if no step is left.
    bool arrange_tie(int round);
    /// To be called after a leg was moved. Makes the earlier match of the two clubs the first leg.
    void relabel_legs(int round, const CLUB *club, const CLUB *other);

    /// Returns the index of the fixture's tie in its round, or -1.
    int find_tie(const FIXTURE &fixture) const;
    /// Returns the latest match of a tie that has been played.
    std::optional<FIXTURE> find_tie_fixture(int round, int tie) const;
    /// Returns the teams that can still take a place of a tie. `side` 0 is the home side.
    std::vector<int> get_slot_candidates(int round, int tie, int side) const;

protected:
    static constexpr bool IN_LIST_ORDER = true;
    /// Builds the ties from `rounds` and `teams`.
    void map_fixture_tree(bool in_list_order);

private:
    void give_byes(int missing);
    void lead_winners_on(int round, bool in_list_order);
    void place_entrants(int round, bool in_list_order);
    std::vector<FIXTURE> matches_between(int round, const CLUB *club, const CLUB *other) const;

    bool lacks_entrants(int round) const;
    std::vector<CUP_TIE::SIDE> fill_hat(int round);
    void draw_teams(int round);
    void apply_home_rule(int round, CUP_TIE &tie);
    void separate_ground_sharers(int round);
    void set_round_prizes(int round);
    /// A club may come through when the round that it reaches has its fixtures already.
    enum ARRANGED_WHEN { WITH_ITS_ROUND, AFTER_ITS_ROUND };
    void start_tie(int round, int tie, ARRANGED_WHEN when);
    FIXTURE make_fixture(int round, const CLUB *home, const CLUB *away, int match_number) const;
    FIXTURE make_second_leg(int round, const FIXTURE &first_leg) const;
    static void set_match_day(FIXTURE &fixture, DATE date);

    void prepare_second_leg(const FIXTURE &first_leg);
    int judge_level_series(const FIXTURE &fixture) const;
    void play_again(CUP_TIE &tie, const FIXTURE &level_match);
    void share_trophy(CUP_TIE &tie);
    void settle_tie(int round, int tie, int winning_side, const FIXTURE *fixture, const MATCH_STATS_RECORD *match);
    void move_on(int round, int tie, int winner, int loser);
    void update_team_standing(int team, int round);
    void pay_tie_prizes(const CUP_TEAM &winner, const CUP_TEAM &loser, const FIXTURE &fixture) const;
};

/// Shuffles a list.
template <class LIST> void draw_lots(LIST &&list)
{
    for (int left = int(list.size()); left > 1; left--) std::swap(list[left - 1], list[random(left)]);
}

/// Adds a prize to a club's receipts. Does nothing before the day on which the game begins.
void pay_prize(const CLUB *club, int32_t amount);
