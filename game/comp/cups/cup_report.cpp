// `tell_win` and `tell_defeat` choose a sentence by how the tie was decided, or else by the grade of the result. Within a text, a
// number chooses one of the words in brackets: with 1, "[first|second]" becomes "second".
#include "game/comp/cups/cup_report.h"

#include "game/comp/cups/cup.h"
#include "game/news/news.h"

#define GOALS "<%d - Team 1 goals>-<%d - Team 2 goals>"
#define RIVAL "{}<%s - Club Name>{}"
#define AT_STADIUM_ "[| at {}<%s - Stadium Name>{}]."
#define LOST "{}<%s - Club Name 1>{} have lost in the {}<%s - Fixture name>{} "
#define WON                                                                                                                      \
    "{}<%s - Club Name 1>{} [are through to the {}<%s - Round name>{}|are through to the next stage|"                            \
    "have won the {}<%s - Competition name>{}|have won in the {}<%s - Fixture name>{}] "

namespace {

/// Returns the club's goals in the whole tie.
int goals_of(const CLUB *club, const FIXTURE &match)
{
    const bool home = club == match.home, second_leg = match.home_first_leg >= 0;
    const int earlier = home ? match.home_first_leg : match.away_first_leg;
    return (home ? match.home_final_goals() : match.away_final_goals()) + (second_leg ? earlier : 0);
}

/// True if a score needs "an" before it in English: an 8-3 win.
bool takes_an(int goals) { return goals == 8 || goals == 11 || goals == 18; }

/// The report of a tie from the point of view of one club.
class TIE_REPORT
{
public:
    TIE_REPORT(const CLUB *club, const FIXTURE &fixture, int result_grade, int next)
        : match(fixture), grade(result_grade), next_round(next), team(full(club, match.comp)),
          rival(full(match.opponent_of(club), match.comp)), ours(goals_of(club, match)),
          theirs(goals_of(match.opponent_of(club), match))
    {
    }

    void tell_win(NEWS_TEXT &text) const
    {
        const GAIN gain = what_is_won();
        const WORD trophy = full(match.comp);
        WORD round = next_round > 0 ? round_name(next_round) : WORD();
        round.link = trophy.link;
        round.target = trophy.target;
        const auto say = [&]<class... ARGS>(WON_TEXT<ARGS...> english, GAIN what, const ARGS &...args) {
            text.say(english, team, what, round, trophy, here, args...);
        };
        // After a win on away goals or as the higher seed, the ground of the last leg is named, unless the next round is.
        const bool names_last_ground = has_ground && gain != NEXT_ROUND;

        if (is_series() && gain != NEXT_STAGE)
            return say(WON "[after beating|by being the higher seeded team after drawing with] " RIVAL " over 3 matches.", gain,
                       level_series, rival);
        switch (outcome) {
        case FIXTURE::WON_IN_EXTRA_TIME:
            if (two_legs) break; // these words would give the aggregate as the result of the second leg
            return say(WON "with a " GOALS " win after extra time against " RIVAL AT_STADIUM_, gain, ours, theirs, rival,
                       has_ground, venue);
        case FIXTURE::WON_ON_PENALTIES:
        case FIXTURE::WON_SHOOT_OUT:
        case FIXTURE::WON_BY_GOLDEN_GOAL:
            return say(WON "on [penalties|shootouts|the golden goals rule] after a " GOALS
                           " [|aggregate ]draw with " RIVAL AT_STADIUM_,
                       gain, tie_break(), ours, theirs, two_legs, rival, names_ground, venue);
        case FIXTURE::WON_ON_AWAY_GOALS:
            return say(WON "on away goals after a " GOALS " aggregate draw with " RIVAL AT_STADIUM_, gain, ours, theirs, rival,
                       names_last_ground, venue);
        case FIXTURE::WON_AS_HIGHER_SEED:
            return say(WON "as the higher seeded team after a " GOALS " aggregate draw with " RIVAL AT_STADIUM_,
                       gain == TROPHY ? THE_TIE : gain, ours, theirs, rival, names_last_ground, venue);
        }

        // Three kinds of wins have sentences of their own.
        const PRAISE praise = praise_of(grade);
        const PRAISE words = praise == PLAIN && takes_an(ours) ? PLAIN_WITH_AN : praise;
        if (gain == NEXT_STAGE && two_legs && praise == EXCELLENT)
            return text.say("{}<%s - Club Name 1>{} are through to the next round after an excellent " GOALS
                            " aggregate win over " RIVAL ".",
                            team, ours, theirs, rival);
        if (!two_legs && ((gain == TROPHY && praise == PLAIN) || (gain == THE_TIE && praise == EXCELLENT)))
            return text.say(
                "{}<%s - Club Name 1>{} have won the {}<%s - Fixture name>{} [with a|after an excellent|||with an] " GOALS
                " win over " RIVAL AT_STADIUM_,
                team, here, words, ours, theirs, rival, has_ground, venue);
        const bool names_the_match = gain == NEXT_ROUND && !two_legs && (praise == EXCELLENT || praise == FINE);
        say(WON "[with a|after an excellent|after a fine|after a shock|with an] " GOALS
                " [|aggregate ]win over " RIVAL AT_STADIUM_,
            names_the_match ? THE_TIE : gain, words, ours, theirs, two_legs, rival, names_ground, venue);
    }

    /// A defeat names the winners' goals first.
    void tell_defeat(NEWS_TEXT &text) const
    {
        const bool named_round = next_round > 0;
        if (is_series() && next_round != TO_THE_NEXT_STAGE)
            return text.say(LOST "[to|by being the lower seeded team after drawing with] " RIVAL " over 3 matches.", team, here,
                            level_series, rival);
        switch (outcome) {
        case FIXTURE::WON_IN_EXTRA_TIME:
            if (two_legs) break; // these words would give the aggregate as the result of the second leg
            return text.say(LOST "with a " GOALS " defeat after extra time against " RIVAL AT_STADIUM_, team, here, theirs, ours,
                            rival, has_ground, venue);
        case FIXTURE::WON_ON_PENALTIES:
        case FIXTURE::WON_SHOOT_OUT:
        case FIXTURE::WON_BY_GOLDEN_GOAL:
            return text.say(LOST "on [penalties|shootouts|the golden goals rule] after a " GOALS
                                 " [|aggregate ]draw with " RIVAL AT_STADIUM_,
                            team, here, tie_break(), ours, theirs, two_legs, rival, names_ground, venue);
        case FIXTURE::WON_ON_AWAY_GOALS:
        case FIXTURE::WON_AS_HIGHER_SEED:
            return text.say(
                LOST "[on away goals|as the lower seeded team] after a " GOALS " aggregate draw with " RIVAL AT_STADIUM_, team,
                here, outcome == FIXTURE::WON_AS_HIGHER_SEED, ours, theirs, rival, has_ground && !named_round, venue);
        }

        const bool shock = grade == SHOCK_RESULT;
        if (shock && named_round && !two_legs && !has_ground)
            text.say("{}<%s - Club Name 1>{} were shocked in the {}<%s - Fixture name>{} with a surprising " GOALS
                     " defeat at the hands of " RIVAL ".",
                     team, here, theirs, ours, rival);
        else if (shock && named_round)
            text.say("{}<%s - Club Name 1>{} surprisingly lost in the {}<%s - Fixture name>{} after a [shock |]" GOALS
                     " [|aggregate ]defeat by " RIVAL AT_STADIUM_,
                     team, here, two_legs, theirs, ours, two_legs, rival, names_ground, venue);
        else if (grade == DISAPPOINTING || grade == VERY_DISAPPOINTING)
            text.say(LOST "after a [|very ]disappointing " GOALS " [|aggregate ]defeat by " RIVAL AT_STADIUM_, team, here,
                     grade == VERY_DISAPPOINTING, theirs, ours, two_legs, rival, names_ground, venue);
        else {
            enum { WITH_A, AFTER_A_SHOCK, WITH_AN };
            int words = takes_an(theirs) ? WITH_AN : WITH_A;
            if (shock) words = AFTER_A_SHOCK;
            // A plain defeat names the ground even after two legs, if the winners reach no further round.
            text.say(LOST "[with a|after a shock|with an] " GOALS " [|aggregate ]defeat by " RIVAL AT_STADIUM_, team, here, words,
                     theirs, ours, two_legs, rival,
                     names_ground || (has_ground && !shock && !named_round && next_round != TO_THE_NEXT_STAGE), venue);
        }
    }

    /// Makes the score a link to the match, even if it is the total of two matches.
    void link_score(NEWS_TEXT &text) const
    {
        FIXTURE shown = match;
        shown.home_extra = int8_t(ours);
        shown.away_extra = int8_t(theirs);
        text.link_score(shown);
    }

private:
    /// The gain of the winners, in the order of the words in WON. THE_TIE, "have won in", is also used where there is no sentence for
    /// the next round or the trophy.
    enum GAIN { NEXT_ROUND, NEXT_STAGE, TROPHY, THE_TIE };
    GAIN what_is_won() const
    {
        if (next_round > 0) return NEXT_ROUND;
        if (next_round == TO_THE_NEXT_STAGE) return NEXT_STAGE;
        return round_code_round(match.round_code) == FINAL && !match.stage_code ? TROPHY : THE_TIE;
    }
    /// In this order: "with a", "after an excellent", and so on.
    enum PRAISE { PLAIN, EXCELLENT, FINE, SHOCK, PLAIN_WITH_AN };
    static PRAISE praise_of(int grade)
    {
        switch (grade) {
        case EXCELLENT_RESULT: return EXCELLENT;
        case FINE_RESULT: return FINE;
        case SHOCK_RESULT: return SHOCK;
        default: return PLAIN; // the game's rule: also for a ROUT, although a smaller win can be EXCELLENT
        }
    }
    template <class... ARGS> using WON_TEXT = SOURCE_TEXT<WORD, GAIN, WORD, WORD, WORD, std::type_identity_t<ARGS>...>;

    bool is_series() const { return match.home_series || match.away_series; }
    /// Chooses among "penalties", "shootouts" and "the golden goals rule". The cups never use the last: they count a golden goal
    /// as a win in extra time.
    int tie_break() const
    {
        if (outcome == FIXTURE::WON_BY_GOLDEN_GOAL) return 2;
        return outcome == FIXTURE::WON_SHOOT_OUT ? 1 : 0;
    }

    const FIXTURE &match;
    const int grade, next_round;
    const WORD team, rival, here = title(match.comp, match.stage_code, round_code_round(match.round_code)),
                            venue = ground(match.stadium);
    const int ours, theirs, outcome = match.home_outcome ? match.home_outcome : match.away_outcome;
    const bool two_legs = match.home_first_leg >= 0, has_ground = bool(match.stadium);
    const bool names_ground = has_ground && !two_legs; ///< otherwise the total of both legs would seem to be the result there
    const bool level_series = match.home_series == match.away_series;
};

} // namespace

CUP_GRADE grade_cup_result(const CLUB *club, const FIXTURE &fixture)
{
    constexpr int REPUTATION_STEP = 500, CLEAR_MARGIN = 3, AWAY_SHOCK_STEPS = 5;
    const CLUB *opponent = fixture.opponent_of(club);
    const int margin = goals_of(club, fixture) - goals_of(opponent, fixture);
    // How many steps of reputation the club is behind its opponent, or ahead of it. All limits below are in such steps.
    const int behind = opponent->reputation / REPUTATION_STEP - club->reputation / REPUTATION_STEP, ahead = -behind;

    if (margin > 0) {
        int shock_limit = margin < CLEAR_MARGIN ? 8 : 2;
        // The game's rule: a win away from home needs a greater favourite to be a shock.
        if (club != fixture.home) shock_limit += AWAY_SHOCK_STEPS;
        if (behind > shock_limit) return SHOCK_RESULT;
        if (margin > 4) return ROUT;
        // A win by exactly two goals is never praised, unless it is a shock.
        if (margin == 2 || behind <= 0) return AS_EXPECTED;
        return margin > 1 || behind > 3 ? EXCELLENT_RESULT : FINE_RESULT;
    }
    if (margin == 0) {
        if (behind > 16 || ahead > 15) return SHOCK_RESULT;
        if (behind > 3) return behind > 11 ? EXCELLENT_RESULT : FINE_RESULT;
        return ahead > 5 ? DISAPPOINTING : AS_EXPECTED;
    }
    if (ahead > (-margin < CLEAR_MARGIN ? 7 : 2)) return SHOCK_RESULT;
    if (margin < -1 || ahead <= 2) return AS_EXPECTED;
    return ahead > 6 ? VERY_DISAPPOINTING : DISAPPOINTING;
}

void say_cup_report(NEWS_TEXT &text, const CLUB *club, const FIXTURE &fixture, int progress, int grade, int next_round)
{
    const TIE_REPORT report(club, fixture, grade, next_round);
    const bool lost = progress == KNOCKED_OUT || progress == CUP_RUNNER_UP || progress == CUP_FOURTH;
    if (lost) report.tell_defeat(text);
    else report.tell_win(text);
    report.link_score(text);
}
