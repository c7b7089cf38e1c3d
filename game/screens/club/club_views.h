// The views of the club screen. Each holds what the manager has chosen in it.
#pragma once

#include "game/comp/fixtures/fixture.h"
#include "game/manager/current_human.h"
#include "game/manager/human_manager.h"
#include "game/screens/browsing.h"

class PRINTOUT;
struct PAST_TRANSFER;

/// One of a club's two teams.
struct SHOWN_TEAM {
    const CLUB *club = nullptr;
    bool reserves = false;

    bool is_own() const { return is_club_run_by_current_human(club); }
    bool is_national() const { return is_national_team(club); }
    /// 0 a first team, 1 reserves, 2 a "B" side: for the alternatives of a text.
    int kind() const { return !reserves ? 0 : is_national() ? 2 : 1; }
    /// Both days belong to the span.
    std::vector<FIXTURE> get_fixtures(DATE first, DATE last) const;
    /// Those within some weeks, the nearest first; the day itself counts.
    std::vector<FIXTURE> get_fixtures_near(DATE date, bool forward) const;
    std::optional<FIXTURE> find_last_match() const;
    /// Where that match is kept. When it is not, the manager is told so, with these words if it was played.
    std::optional<int> find_last_record(const std::string &heading, const std::string &text) const;
    void show_last_tactics() const;
    std::optional<FIXTURE> find_next_match() const;
};

/// A club's season, or a national side's year.
struct CLUB_SEASON {
    const CLUB *club;
    int year;

    static CLUB_SEASON current(const CLUB *club);
    DATE first_day() const;
    DATE last_day() const { return CLUB_SEASON{club, year + 1}.first_day().subtract_days(1); }
    std::string name() const;
};

// clang-format off
enum SQUAD_VIEW_BIT : int32_t {
    TRADITIONAL_LAYOUT = 0x1, CONTRACT_LAYOUT = 0x2, STATS_LAYOUT = 0x4, MORE_STATS_LAYOUT = 0x8, ATTRIBUTES_LAYOUT = 0x10,
    OTHER_LAYOUT = 0x20, SELECTION_LAYOUT = 0x1000, ANY_LAYOUT = 0x103F,
    PHYSICAL_GROUP = 0x40, MENTAL_GROUP = 0x80, GOALKEEPING_GROUP = 0x100, DEFENSIVE_GROUP = 0x200, ATTACKING_GROUP = 0x400,
    ANY_ATTRIBUTE_GROUP = 0x7C0,
    PENALTY_TAKERS = 0x800,
};
// clang-format on

/// Makes the squad view a list from which a player is chosen. No team is picked in it.
struct SQUAD_CHOICE {
    std::function<bool(const STAFF *)> offers;
    std::function<HOT_SPOT(STAFF *)> on_name;
    COMP_TEXT when_empty; ///< may be left empty
};

/// A list of players that the manager fills in, shown in the layouts of the squad view with a first column of its own.
struct SQUAD_FORM {
    std::string heading;
    uint32_t sort_key; ///< a PLAYER_SORT

    SQUAD_FORM(std::string its_heading, uint32_t key) : heading(std::move(its_heading)), sort_key(key) {}
    virtual ~SQUAD_FORM() = default;
    virtual std::vector<STAFF *> list_players() const = 0;
    virtual CELL make_cell(const STAFF *player) const = 0;
    /// Draws at the edges of the room, which shrinks.
    virtual void add_margins(RECT &room) const = 0;
};

struct SQUAD_VIEW {
    CLUB_VIEW_STATE settings;
    int top_row = 0;

    bool picks_penalty_takers(SHOWN_TEAM team) const { return settings.view & PENALTY_TAKERS && team.is_own(); }
    void build(SHOWN_TEAM team, VIEW_FRAME frame);
    void build_form(SHOWN_TEAM team, VIEW_FRAME frame, const SQUAD_FORM &form);
    void build_choice(const CLUB *club, VIEW_FRAME frame, const SQUAD_CHOICE &choice);
};

struct TRANSFERS_VIEW {
    enum CATEGORY { PLAYERS_IN, PLAYERS_OUT, FUTURE_TRANSFERS, LOANS_IN, LOANS_OUT, STAFF_IN, STAFF_OUT } category = PLAYERS_IN;
    int seasons_back = 0, top_row = 0;

    void build(const CLUB *club, VIEW_FRAME frame);
};
std::string get_transfer_category_name(TRANSFERS_VIEW::CATEGORY category);
std::vector<PAST_TRANSFER> list_past_transfers(CLUB_SEASON season, TRANSFERS_VIEW::CATEGORY category);
std::string format_transfer_fee(int32_t fee, int kind);

struct NEXT_MATCH_VIEW {
    int matches_ahead = 0, top_row = 0;

    void build(SHOWN_TEAM team, VIEW_FRAME frame);
};

struct FIXTURES_VIEW {
    int seasons_ahead = 0, top_row = 0;
    bool scrolls_to_latest_result = true;
    bool cancels_next = false; ///< the next click picks a friendly that is to be called off

    void build(SHOWN_TEAM team, VIEW_FRAME frame);
};
/// Date, opponent, his nation, ground, competition and result, as the club sees a fixture.
inline const std::vector<int> FIXTURE_ROW_COLUMNS{5, 10, 2, 1, 12, 3};
std::vector<CELL> make_fixture_row(const CLUB *club, const FIXTURE &fixture, HOT_SPOT on_date = {});
/// To that day of its competition.
HOT_SPOT get_date_link(const FIXTURE &fixture);

struct INFO_VIEW {
    enum PAGE { GENERAL_INFO, SQUAD_STATS, FINANCES, INCOME, EXPENDITURE } page = GENERAL_INFO;
    int top_row = 0;

    static bool shows_money(const CLUB *club) { return is_club_run_by_current_human(club) && !is_national_team(club); }
    void build(const CLUB *club, VIEW_FRAME frame);
};
void add_finance_page(const CLUB *club, INFO_VIEW::PAGE page, const RECT &rect);

/// The list beside the title, which leads to the club's other teams and its neighbours. `show` opens one of them.
void add_squad_selector(SHOWN_TEAM team, bool with_squads, const std::function<void(SHOWN_TEAM)> &show);
/// What the human can do about the club, in the right corner of the title. False when there is nothing.
bool add_club_action_button(const CLUB *club);

enum CLUB_PRINTOUT_PART { PRINT_SQUAD = 1, PRINT_STATS = 2, PRINT_TRANSFERS = 4, PRINT_FIXTURES = 8, PRINT_WHOLE_CLUB = 15 };
PRINTOUT make_club_printout(SHOWN_TEAM team, int parts);
