// A knock-out tree: a stage of a tournament or of a division, or a competition by itself.
#pragma once

#include "engine/random.h"
#include "game/comp/comp.h"
#include "game/comp/rounds.h"

#include <optional>
#include <string_view>

/// Moves one match of a round or of a group to its own weekday, time and ground.
struct [[gnu::packed]] TIE_SLOT {
    static constexpr int8_t UNANNOUNCED = 3;
    int32_t venue_rule = OWN_GROUND;
    int8_t weekday = -1;
    int8_t time_of_day = -1;
    int8_t broadcast = UNANNOUNCED; ///< below 3: a television channel, and the clubs are told

    bool sound() const { return weekday >= 0 && weekday < 7 && time_of_day >= 0 && time_of_day < 3; }
};
/// Reads "Fri eve 1, Sat aft". A slot that names no ground gets `venue_rule`.
std::vector<TIE_SLOT> read_slots(std::string_view text, int venue_rule);

/// A round of one season.
struct CUP_ROUND {
    static constexpr int MOST_MONEY = 100'000'000;

    DATE draw_date, match_date;
    uint8_t time_of_day = 0;
    int16_t round_code = 0;
    DRAW draw = BY_LOT;
    AT_HOME home = AS_DRAWN;
    uint16_t first_match_rules = 0, second_match_rules = 0, third_match_rules = 0;
    int32_t venue_rule = OWN_GROUND;
    FIXTURE::PRIORITY fixture_priority = FIXTURE::EARLY_CUP;
    int16_t tie_count = 0;
    int16_t new_entrants = 0, first_entrant_index = 0;
    int8_t max_replays = 0, legs = 1;
    int16_t days_between_legs = 0; ///< also from a level match to its replay
    std::vector<TIE_SLOT> tv_slots;
    int16_t loser_position = 0; ///< the best place of those who go out here
    int32_t appearance_money = 0, winner_prize = 0, loser_prize = 0;

    void fields(SECTION &section);
};
std::vector<CUP_ROUND> date_rounds(const std::vector<ROUND> &rounds, int season_year);

/// How far a club has come. These are also the progress codes of a knock-out.
enum CUP_STATUS : int8_t { KNOCKED_OUT = -1, STILL_IN = 0, CUP_WINNER, CUP_RUNNER_UP, CUP_THIRD, CUP_FOURTH };
constexpr FINISH finish_of(CUP_STATUS status) { return status < CUP_WINNER ? TOOK_PART : FINISH(int(status)); }

struct [[gnu::packed]] CUP_TEAM {
    ref<CLUB> club;  ///< none: a place that another stage or competition fills; left empty, a bye
    int8_t seed = 0; ///< a level tie that seeding decides goes to the lower value
    CUP_STATUS status = STILL_IN;

    bool sound() const { return club.sound() && status >= KNOCKED_OUT && status <= CUP_FOURTH; }
};

struct [[gnu::packed]] CUP_TIE {
    /// One of the two places of a tie, and the tie whose winner takes it (in a third-place match: whose loser).
    struct [[gnu::packed]] SIDE {
        int16_t team = -1; ///< index in `teams`, -1 not known yet
        int16_t from_round = -1, from_tie = -1;
        int8_t series = 0; ///< matches won so far, or points
    };
    enum DRAW_STATE : uint8_t { NOT_DRAWN, DRAWN, BEING_ARRANGED, ARRANGED };

    SIDE sides[2];      ///< the first is at home, or at home first
    int8_t replays = 0; ///< and deciders
    int8_t first_leg_played = 0;
    DRAW_STATE draw_state = NOT_DRAWN;
    int16_t winner = -1; ///< index in `teams` once the tie is over

    bool teams_known() const { return sides[0].team >= 0 && sides[1].team >= 0; }
};

/// What the owner says of a knock-out stage. Record, season, label kind and substitutes are the owner's.
struct CUP_STAGE_RULES {
    int stage_index = -1, stage_code = 0;
    int importance_base = 20, prize_fund = 0;
    bool own_tree = true; ///< entrant 0 is at home to 1, 2 to 3; false: places and sides by lot
};

/// A round is drawn in the afternoon of its day, or of any day after it, and gets its fixtures in the evening.
/// A stage tells its owner of each club's fate: `record_team_progress` with a `CUP_STATUS`, the winner of a tie first,
/// and `set_team_standing`. Every tie of the last round has a winner (status 1) and a loser (2). A walk-over is not told.
class CUP : public COMP
{
public:
    std::vector<CUP_ROUND> rounds;
    std::vector<CUP_TEAM> teams;            ///< in the order in which they join
    std::vector<std::vector<CUP_TIE>> ties; ///< of each round
    int8_t current_round = 0;               ///< the next to get its fixtures; never beyond a third-place match
    int8_t next_draw_round = 0;
    bool complete = false;

    CUP() = default; ///< empty, to be read from a section or filled by a derived class
    /// A stage. With fewer teams than the rounds take the first round shrinks and the others have a bye;
    /// with one team or none it is over at once.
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

    /// Gives the first empty place of the list to a club. False when there is none left.
    bool add_entrant(const CLUB *club, int seed = 0);
    /// The winners of the last round, then their opponents, then those who went out earlier, the latest first.
    CLUB_LIST finishing_order() const;
    /// Index in `teams`, -1 for none.
    int find_team(const CLUB *club) const;
    /// None while the place is open, and for a bye.
    CLUB *club_of(const CUP_TIE::SIDE &side) const { return side.team < 0 ? ref<CLUB>() : teams[side.team].club; }
    /// The latest round that has the team in a tie.
    int last_round_of(int team) const;
    bool has_third_place_match() const { return !rounds.empty() && rounds.back().round_code == THIRD_PLACE; }
    int round_count() const { return int(rounds.size()); }
    /// Without a third-place match.
    int main_round_count() const;
    /// The code of the round that the winners of a round reach, -1 for none.
    int next_round_code(int round) const { return round + 1 < main_round_count() ? rounds[round + 1].round_code : -1; }

    void draw_round(int round);
    void setup_round(int round);
    /// The next step of a draw that is watched: a tie's home club is shown, then the other one, and the fixtures are made.
    /// False when there is none left.
    bool arrange_tie(int round);
    /// After a leg was moved: the earlier match of the two clubs is the first leg.
    void relabel_legs(int round, const CLUB *club, const CLUB *other);

    /// The tie of the fixture in its round, -1 for none.
    int find_tie(const FIXTURE &fixture) const;
    /// The latest played match of a tie.
    std::optional<FIXTURE> find_tie_fixture(int round, int tie) const;
    /// The teams that can still take a place of a tie; side 0 is the one at home.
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

    bool is_due(int round, DATE date);
    std::vector<CUP_TIE::SIDE> fill_hat(int round);
    void draw_teams(int round);
    void apply_home_rule(int round, CUP_TIE &tie);
    void separate_ground_sharers(int round);
    void set_round_prizes(int round);
    /// A club may come through when the round that it reaches has been arranged already.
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

/// Puts a list into an order drawn by lot.
template <class LIST> void draw_lots(LIST &&list)
{
    for (int left = int(list.size()); left > 1; left--) std::swap(list[left - 1], list[random(left)]);
}

/// Adds a prize to a club's receipts. Before the humans take over, no money moves.
void pay_prize(const CLUB *club, int32_t amount);
