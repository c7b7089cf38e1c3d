// The national squads: who is picked, who is away when, and what each nation is playing for.
#pragma once

#include "game/national/fifa_rankings.h"

#include <map>
#include <string>

struct MATCH_STATS_RECORD;

/// The first two belong to a nation's main side, the third to its second side.
enum SQUAD_INDEX { MAIN_SQUAD, B_SQUAD, SECOND_SQUAD, SQUADS_OF_A_NATION };

struct NATIONAL_SQUAD {
    /// How many it takes: for finals, of a 'B' side, else. By its size one knows the squad of a tournament.
    enum SIZE : uint8_t { FINALS_SQUAD = 22, B_SIDE_SQUAD = 24, USUAL_SQUAD = 26 };

    DATE picked;
    DATE end; ///< the last match day for which it is called up
    uint8_t most_players = B_SIDE_SQUAD;
    uint8_t fewest_players = 0; ///< 0: it is picked anew before its next match
    bool confirmed = false;     ///< by a human manager: it can no longer be changed at will
    uint8_t pending_replacements = 0;

    bool is_for_finals() const { return most_players == FINALS_SQUAD; }
    void fields(SECTION &section);
};

/// Three things by nation: what it plays for, its squads, and the players who come into question for them.
class NATIONAL_TEAMS
{
public:
    explicit NATIONAL_TEAMS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    FIFA_RANKINGS rankings;

    // ---- The calendar

    /// Every evening: calls up the squads for two weeks ahead, and moves the club matches that lose too many players.
    void daily_update(DATE today);
    /// An international is about to enter the calendar, or has come near.
    void prepare_squads_for_fixture(const FIXTURE &fixture);
    /// False when either club would have more than two players away.
    bool can_play_club_fixture(const FIXTURE &fixture) const;
    /// After every match: caps, goals and the ranking.
    void process_international_result(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// Full internationals since the game began.
    int get_match_count(const NATION *nation) const { return of(nation).matches_played; }
    /// Of the last two years, as far as the ranking remembers them.
    int count_recent_matches(const NATION *nation) const;

    // ---- What a nation plays for

    COMP_RECORD *get_nation_competition(const NATION *nation) const
    {
        return nation ? of(nation).competition : ref<COMP_RECORD>();
    }
    /// The competition by which the nation's manager is judged from now on; during finals, from their end.
    void set_nation_competition(const NATION *nation, const COMP_RECORD *comp);
    /// The nation is out of it, or has played its last match.
    void end_nation_competition(const NATION *nation);
    void clear_competition(const COMP_RECORD *comp);
    /// Before its nations enter a new one: forgets Europe's competitions there, elsewhere those that belong to no continent.
    void clear_continent_competitions(const CONTINENT *continent);
    /// For the day's news of who has reached the finals.
    void add_qualified_team(const CLUB *side, const COMP_RECORD *finals);

    // ---- Tournaments, for which a squad stays together

    /// The side is out of a tournament: its players go home tomorrow.
    void stamp_callup_date(const CLUB *side, const COMP_RECORD *comp);
    /// The same for all sides.
    void stamp_competition_callups(const COMP_RECORD *comp) { stamp_callup_date(nullptr, comp); }
    /// The tournaments for which squads are called up.
    std::vector<COMP_RECORD *> list_callup_competitions() const;

    // ---- Who is where

    /// The national side or all-star club that holds him on this day, or none. `asking`: the club that would like to have him;
    /// sides that call players up themselves have him anyway.
    CLUB *get_international_duty(const STAFF *person, DATE date, const CLUB *asking = nullptr) const;
    /// He is in a national squad whose last day lies ahead.
    bool is_with_national_squad(const STAFF *person) const;
    /// He may be put into this national side.
    bool is_eligible(const STAFF *player, const CLUB *side) const;
    static bool is_retired_from_international(const STAFF *player);
    /// He plays for a club, or comes from a nation of which the game knows no club.
    static bool is_active_player(const STAFF *player);
    /// Of somebody who has a national side.
    static SQUAD_INDEX player_squad_index(const STAFF *player);
    static bool is_in_squad(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
    static std::vector<STAFF *> list_squad(const NATION *nation, SQUAD_INDEX squad);

    // ---- The three squads of a nation

    static CLUB *side_of(const NATION *nation, SQUAD_INDEX squad);
    static SQUAD_INDEX squad_index_of(const CLUB *side, bool b_squad);
    static std::string squad_name(SQUAD_INDEX squad, bool under_23, bool lower_case);
    /// Its second side is its Olympic one, not the under-21s.
    bool has_under_23_side(const NATION *nation) const { return nation && of(nation).olympic; }
    /// By one who is not away.
    static bool is_picked_by_human(const NATION *nation, SQUAD_INDEX squad);
    /// The day on which the squad plays, when the fixture is its own or that of its seniors.
    static DATE match_day_of(SQUAD_INDEX squad, const FIXTURE &fixture);
    NATIONAL_SQUAD &get_squad(const NATION *nation, SQUAD_INDEX squad) { return of(nation).squads[squad]; }
    const NATIONAL_SQUAD &get_squad(const NATION *nation, SQUAD_INDEX squad) const { return of(nation).squads[squad]; }

    // ---- Picking a squad

    /// Sets the squad's dates and size, then asks its human manager or picks it. The fixture may be none.
    void pick_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// The computer's choice, whoever manages the side.
    void choose_players(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// The choice stands: his players miss their clubs' matches around the fixture, which may be none.
    void confirm_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    enum CHANGE { REMOVAL, ADDITION };
    /// The player may be none. A refusal is put into words.
    bool can_change_squad(const NATION *nation, SQUAD_INDEX squad, const STAFF *player, CHANGE change,
                          std::string *refusal = nullptr) const;
    /// He leaves any other squad first. False when the side has no place left.
    bool add_to_squad(const NATION *nation, SQUAD_INDEX squad, STAFF *player);
    static void remove_from_squad(STAFF *player);
    void withdraw_injured_player(STAFF *player, int days);
    void pick_replacement(const NATION *nation, SQUAD_INDEX squad, const STAFF *withdrawn);
    /// For somebody who retires.
    void remove_player(STAFF *player);
    void rebuild_player_pools();

    // ---- News for the managers of his club

    /// Tells the human managers whose players are in it.
    static void send_squad_announcements(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// Tells them how their players have done.
    void send_match_reports(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int side);

private:
    enum POOL { SENIOR_POOL, YOUTH_POOL };
    static constexpr int POSITION_GROUPS = 4;
    using POOL_GROUP = std::vector<ref<STAFF>>; ///< the best known first

    struct NATION_ENTRY {
        int32_t person_count = 0; ///< at the start of the game
        int16_t matches_played = 0;
        ref<COMP_RECORD> competition;
        ref<COMP_RECORD> kept_competition; ///< to which it returns after the finals
        bool olympic = false;
        POOL_GROUP pools[2][POSITION_GROUPS];
        NATIONAL_SQUAD squads[SQUADS_OF_A_NATION];

        void fields(SECTION &section);
    };
    /// A squad that stays together for a tournament.
    struct [[gnu::packed]] CALL_UP {
        ref<CLUB> side;
        ref<COMP_RECORD> comp;
        DATE start, end;
        bool sound() const { return side.sound() && side && comp.sound() && comp && start.sound() && end.sound(); }
    };

    NATION_ENTRY &of(const NATION *nation) { return nations[size_t(nation->id)]; }
    const NATION_ENTRY &of(const NATION *nation) const { return nations[size_t(nation->id)]; }
    void create();
    void return_to_kept_competition(const NATION *nation);

    int get_position_group(const STAFF *player, const NATION *nation, POOL pool) const;
    bool is_candidate(const STAFF *player, const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture) const;
    bool can_leave_his_squad(const STAFF *player, const FIXTURE *fixture) const;
    std::vector<STAFF *> list_candidates(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture) const;
    void release_overage_players(const NATION *nation);

    void keep_or_pick_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &fixture);
    void call_up_for_tournament(const CLUB *side, const FIXTURE &fixture);
    bool is_at_tournament(const CLUB *side, DATE date) const;
    void end_call_ups(DATE today);
    void record_players_away(const NATION *nation, SQUAD_INDEX squad, DATE date);
    bool misses_too_many(const CLUB *club, DATE date) const;
    void move_clashing_club_fixtures(DATE date);
    void send_qualified_teams_news();

    std::vector<NATION_ENTRY> nations;
    std::vector<CALL_UP> call_ups;
    std::map<std::pair<int32_t, DATE>, uint8_t> players_away; ///< by club and day
    std::vector<std::pair<ref<CLUB>, ref<COMP_RECORD>>> newly_qualified;
};

inline NATIONAL_TEAMS *national_teams = nullptr; ///< none until a game runs
