// The awards of a game: each has its row of rules, and keeps whom it was given to.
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

/// Somebody's place in an award of the year.
struct [[gnu::packed]] AWARD_PLACE {
    PERSON person;
    ref<CLUB> club;    ///< may be none
    int32_t value = 0; ///< the goals, where they decide
    bool sound() const { return person.sound() && club.sound(); }
};
struct [[gnu::packed]] PAST_YEAR_AWARD {
    int16_t year = 0; ///< in which it was given
    AWARD_PLACE places[3];
    bool sound() const { return places[0].sound() && places[1].sound() && places[2].sound(); }
};
static_assert(sizeof(PAST_YEAR_AWARD) == 74);

struct [[gnu::packed]] AWARD_TEAM_PLACE {
    PERSON person;
    ref<CLUB> club;
    uint8_t squad_number = 0; ///< 0: his club has none
    float rating = 0;
    bool taken() const { return person.staff != nullptr; }
    bool sound() const { return person.sound() && club.sound(); }
};
struct [[gnu::packed]] AWARD_TEAM {
    static constexpr int STARTERS = 11, LARGEST = 20;
    static constexpr int WHOLE_YEAR = -1; ///< as the day of the two dates

    AWARD_TEAM_PLACE players[LARGEST];
    DATE first, last; ///< of the matches that it was picked for
    uint8_t picked = 0;
    bool sound() const;
};
static_assert(sizeof(AWARD_TEAM) == 517);

class AWARD
{
public:
    AWARD(int set_number, int place_in_set, NAME comp_name, const AWARD_RULES &row);
    virtual ~AWARD() = default;
    AWARD(const AWARD &) = delete;

    /// Every evening, after the day's matches.
    virtual void process_day(DATE today, NATION_AWARDS &awards) = 0;
    virtual void fields(SECTION &section) = 0;
    virtual void forget_person(const STAFF *) {}

    const int set, number; ///< news and saves know it by these
    const AWARD_RULES &rules;
    const ref<STAFF_COMP> record;
    const ref<COMP_RECORD> comp; ///< none: an award of a nation, a continent or the world

    const AWARD_SET &set_rules() const { return *all_award_sets()[size_t(set)]; }
    NATION *nation() const { return named<NATION>(set_rules().nation); }
    bool is_for_managers() const { return rules.by == AWARD_BY::POINTS || rules.by == AWARD_BY::MONTH_POINTS; }
    /// Where the players or managers play who can win it; none when that is no competition.
    const COMP_RECORD *deciding_comp() const { return comp ? comp.get() : named<COMP_RECORD>(rules.only.from); }
    DAY award_day() const { return rules.only.day.given() ? rules.only.day : set_rules().day; }
    /// When its winners are known.
    DAY decision_day() const { return rules.only.vote.given() ? rules.only.vote : award_day(); }
    bool is_due(DATE today, DAY day) const;
    /// Its season began in the year before.
    bool spans_two_years() const;
    /// "2000/01" or "2001", for the year in which it was given.
    std::string format_season(int year) const;

protected:
    /// Nobody's reputation falls by an award. The club may be none.
    void apply_award_win(STAFF *person, const CLUB *club, double share = 1) const;
};

class MONTH_AWARD : public AWARD
{
public:
    struct [[gnu::packed]] MONTH {
        uint8_t month = 0; ///< 0 = January
        int16_t year = 0;
        PERSON winner;
        ref<CLUB> club;
        bool given() const { return winner.staff != nullptr; }
        bool sound() const { return month <= DECEMBER && winner.sound() && club.sound(); }
    };

    MONTH_AWARD(int set_number, int place_in_set, NAME comp_name, const AWARD_RULES &row);
    void process_day(DATE today, NATION_AWARDS &awards) override;
    void fields(SECTION &section) override;

    std::vector<MONTH> months; ///< of this season

private:
    /// The list becomes that of the season that begins.
    void new_season(DATE today);
    void set_winner(MONTH &month, STAFF *person);
};

/// The nominees of an award for which the managers of the national sides vote.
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
    /// He is entitled, and has not voted yet.
    bool may_vote(const STAFF *human) const;
    void vote(const STAFF *human, const STAFF *person);
    /// For whom he has voted, or none.
    const NOMINEE *get_vote(const STAFF *human) const;
    /// The national sides cast their votes, and the list ends. The best first.
    std::vector<STAFF *> count_votes();
    void forget_person(const STAFF *person);

    std::vector<NOMINEE> nominees; ///< in the order of their names; none while there is nothing to vote for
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

    bool shows_value() const { return rules.by == AWARD_BY::GOALS && rules.only.places == 0; }
    /// The latest last.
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

    /// The latest last. Of a team of the week only the present one, if there is any.
    std::vector<AWARD_TEAM> get_history() const;
    int team_size() const;
    /// Where its eleven stand.
    std::span<const uint16_t> get_display_formation() const;

private:
    AWARD_TEAM pick_team_of_the_week() const;
    AWARD_TEAM pick_team_of_the_season() const;
    /// Candidates come best first, so nobody gives way to a later one. `positions`: where he has played; 0 anywhere he can.
    bool add_candidate(AWARD_TEAM &team, const STAFF *person, const CLUB *club, double rating, uint16_t positions = 0) const;
    void complete(AWARD_TEAM &team, DATE today);

    CHAIN history;
};

/// Everybody who has played in a competition, however little, the best mean rating first.
std::vector<PLAYER_COMP_STATS> rank_by_rating(const COMP_STATS &stats);
/// The first three of an award of the year that is decided today; fewer when nobody else comes into question.
std::vector<AWARD_PLACE> find_award_places(const YEAR_AWARD &award, const NATION_AWARDS &awards);
/// He can play in one of these roles; 0: any.
bool plays_in_role(const STAFF &person, int places);
