// The awards of a game.
//
// Every award has a row of rules (award_rules.h) and an AWARD object that keeps its winners. There are three kinds: MONTH_AWARD
// for the player or manager of a month, YEAR_AWARD for the best three of a year, and TEAM_AWARD for the team of the week or
// season. Every evening `process_day` checks whether the award is due, finds the winners, raises their reputation and sends the
// news. In some year awards the managers of the national sides vote on an AWARD_SHORTLIST.
#pragma once

#include "engine/files/file_llist.h"
#include "game/award/award_rules.h"
#include "game/database/database.h"
#include "game/news/result_records.h"

#include <array>
#include <string>

class COMP_STATS;
class NATION_AWARDS;
class SECTION;
struct PLAYER_COMP_STATS;

/// A person who took one of the first three places in an award of the year.
struct [[gnu::packed]] AWARD_PLACE {
    PERSON person;
    ref<CLUB> club;    ///< may be null
    int32_t value = 0; ///< the number of goals, if goals decide the award
    bool sound() const { return person.sound() && club.sound(); }
};
struct [[gnu::packed]] PAST_YEAR_AWARD {
    int16_t year = 0; ///< the year in which it was given
    AWARD_PLACE places[3];
    bool sound() const { return places[0].sound() && places[1].sound() && places[2].sound(); }
};
static_assert(sizeof(PAST_YEAR_AWARD) == 74);

struct [[gnu::packed]] AWARD_TEAM_PLACE {
    PERSON person;
    ref<CLUB> club;
    uint8_t squad_number = 0; ///< 0: the player has no squad number
    float rating = 0;
    bool taken() const { return person.staff != nullptr; }
    bool sound() const { return person.sound() && club.sound(); }
};
struct [[gnu::packed]] AWARD_TEAM {
    static constexpr int STARTERS = 11, LARGEST = 20;
    static constexpr int WHOLE_YEAR = -1; ///< the day in both dates if the team is that of a whole year

    AWARD_TEAM_PLACE players[LARGEST];
    DATE first, last;   ///< the period for which the team was picked
    uint8_t picked = 0; ///< the number of players who have a place
    bool sound() const;
};
static_assert(sizeof(AWARD_TEAM) == 517);

class AWARD
{
public:
    AWARD(int set_number, int place_in_set, NAME comp_name, const AWARD_RULES &row);
    virtual ~AWARD() = default;
    AWARD(const AWARD &) = delete;

    /// Called every evening after the day's matches.
    virtual void process_day(DATE today, NATION_AWARDS &awards) = 0;
    virtual void fields(SECTION &section) = 0;
    virtual void forget_person(const STAFF *) {}

    /// The index of its set in `all_award_sets`, and its place in that set. News and saved games store both.
    const int set, number;
    const AWARD_RULES &rules;
    const ref<STAFF_COMP> record;
    const ref<COMP_RECORD> comp; ///< null for an award of a nation, a continent or the world

    const AWARD_SET &set_rules() const { return *all_award_sets()[size_t(set)]; }
    NATION *nation() const { return named<NATION>(set_rules().nation); }
    bool is_for_managers() const { return rules.by == AWARD_BY::POINTS || rules.by == AWARD_BY::MONTH_POINTS; }
    /// The competition whose players or managers can win the award. Null if no single competition decides it. Not for FORM and
    /// the kinds below it, whose `from` is a continent.
    const COMP_RECORD *deciding_comp() const { return comp ? comp.get() : named<COMP_RECORD>(rules.only.from); }
    DAY award_day() const { return rules.only.day.given() ? rules.only.day : set_rules().day; }
    /// The day on which the winners are known.
    DAY decision_day() const { return rules.only.vote.given() ? rules.only.vote : award_day(); }
    bool is_due(DATE today, DAY day) const;
    /// True if the award's season began in the year before.
    bool spans_two_years() const;
    /// "2000/01" or "2001" for the award that was given in `year`.
    std::string format_season(int year) const;

protected:
    /// Raises the winner's reputation to `share` of what the rules give; never lowers it. A manager also gains his board's
    /// confidence. `club` may be null.
    void apply_award_win(STAFF *person, const CLUB *club, double share = 1) const;
};

class MONTH_AWARD : public AWARD
{
public:
    struct [[gnu::packed]] MONTH {
        uint8_t month = 0; ///< 0 is January
        int16_t year = 0;
        PERSON winner;
        ref<CLUB> club;
        bool given() const { return winner.staff != nullptr; }
        bool sound() const { return month <= DECEMBER && winner.sound() && club.sound(); }
    };

    MONTH_AWARD(int set_number, int place_in_set, NAME comp_name, const AWARD_RULES &row);
    void process_day(DATE today, NATION_AWARDS &awards) override;
    void fields(SECTION &section) override;

    std::vector<MONTH> months; ///< of the current season

private:
    /// Replaces the list by that of the season that begins.
    void new_season(DATE today);
    void set_winner(MONTH &month, STAFF *person);
};

/// The nominees of an award that the managers of the national sides vote on.
class AWARD_SHORTLIST
{
public:
    static constexpr int CAPACITY = 10;
    struct [[gnu::packed]] NOMINEE {
        ref<STAFF> person;
        ref<CLUB> club;
        float score = 0;
        bool sound() const { return person.sound() && person && club.sound(); }
    };

    void fields(SECTION &section);
    void publish(DATE today, std::vector<NOMINEE> chosen);
    static bool is_entitled(const STAFF &human);
    /// True if he is entitled to vote and has not voted yet.
    bool may_vote(const STAFF *human) const;
    void vote(const STAFF *human, const STAFF *person);
    /// The nominee he has voted for, or null.
    const NOMINEE *get_vote(const STAFF *human) const;
    /// Despite the name: first lets the national sides vote, and closes the list at the end. The nominee with the most votes comes
    /// first.
    std::vector<STAFF *> count_votes();
    void forget_person(const STAFF *person);

    std::vector<NOMINEE> nominees; ///< in alphabetical order; empty when there is no vote
    DATE publication;

private:
    std::array<ref<STAFF>, HUMAN_MANAGER_SLOTS> votes;
};

class YEAR_AWARD : public AWARD
{
public:
    using AWARD::AWARD;
    void process_day(DATE today, NATION_AWARDS &awards) override;
    void fields(SECTION &section) override;
    void forget_person(const STAFF *person) override { shortlist.forget_person(person); }

    /// His goals are shown, and they count the same in every league. An award by GOALS that is limited to some roles is for a
    /// player or an attacker of the year.
    bool is_for_top_goalscorer() const { return rules.by == AWARD_BY::GOALS && rules.only.places == 0; }
    /// The latest award comes last.
    std::vector<PAST_YEAR_AWARD> get_history() const;

    AWARD_SHORTLIST shortlist;

private:
    void nominate(DATE today);
    void give(DATE today, const std::vector<AWARD_PLACE> &places);

    CHAIN history;
};

class TEAM_AWARD : public AWARD
{
public:
    using AWARD::AWARD;
    void process_day(DATE today, NATION_AWARDS &awards) override;
    void fields(SECTION &section) override;

    /// The latest team comes last. A team of the week has no history: only the current team, if there is one.
    std::vector<AWARD_TEAM> get_history() const;
    int team_size() const;
    /// The positions of its eleven players on the pitch.
    std::span<const uint16_t> get_display_formation() const;

private:
    AWARD_TEAM pick_team_of_the_week() const;
    AWARD_TEAM pick_team_of_the_season() const;
    /// Adds a player if the team has a place for him. Candidates must come in order, the best first, because a player is never
    /// replaced. `positions`: those in which he has played; the ones that he can play count as well.
    /// Returns true once the team is complete.
    bool add_candidate(AWARD_TEAM &team, const STAFF *person, const CLUB *club, double rating, uint16_t positions = 0) const;
    void complete(AWARD_TEAM &team, DATE today);

    CHAIN history;
};

/// All players who have appeared in the competition, however briefly, the best average rating first.
std::vector<PLAYER_COMP_STATS> rank_by_rating(const COMP_STATS &stats);
/// The first three places in an award of the year that is decided today. Fewer if there are not enough candidates.
std::vector<AWARD_PLACE> find_award_places(const YEAR_AWARD &award, const NATION_AWARDS &awards);
/// True if he can play in at least one of the roles in `places`. 0 allows any role. ROLE_DEFENDER alone leaves out sweepers.
bool plays_in_role(const STAFF &person, int places);
