// The national squads: their players, the days on which these are away from their clubs, and each nation's competition.
//
// Every evening `daily_update` calls up the squads for the matches in two weeks, and moves club matches for which too many
// players would be away. `pick_squad` picks the players itself or asks a human manager, whose choice `confirm_squad` makes final.
// `get_international_duty` says where a player is on a day. After a match `process_international_result` counts caps and goals
// and updates the ranking.
#pragma once

#include "game/national/fifa_rankings.h"

#include <map>
#include <string>

struct MATCH_STATS_RECORD;

/// MAIN_SQUAD and B_SQUAD belong to a nation's main side, SECOND_SQUAD to its second side.
enum SQUAD_INDEX { MAIN_SQUAD, B_SQUAD, SECOND_SQUAD, SQUADS_OF_A_NATION };

struct NATIONAL_SQUAD {
    /// The number of players: for finals, for a 'B' side, and for all other matches. The size also identifies the squad of a
    /// tournament.
    enum SIZE : uint8_t { FINALS_SQUAD = 22, B_SIDE_SQUAD = 24, USUAL_SQUAD = 26 };

    DATE picked; ///< saved, but nothing reads it
    DATE end;    ///< the last match day for which the squad is called up
    uint8_t most_players = B_SIDE_SQUAD;
    uint8_t fewest_players = 0; ///< 0: a new squad is picked before the next match
    bool confirmed = false;     ///< by a human manager, who can then no longer change it freely
    uint8_t pending_replacements = 0;

    bool is_for_finals() const { return most_players == FINALS_SQUAD; }
    void fields(SECTION &section);
};

/// For each nation: the competition that it plays for, its squads, and the players who may be picked.
class NATIONAL_TEAMS
{
public:
    explicit NATIONAL_TEAMS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    FIFA_RANKINGS rankings;

    // ---- The calendar

    /// Called every evening. Calls up the squads for the next two weeks, and moves club matches for which too many players would
    /// be away.
    void daily_update(DATE today);
    /// Called when an international match is about to enter the calendar or has come near.
    void prepare_squads_for_fixture(const FIXTURE &fixture);
    /// False if either club would have more than two players away. Friendlies can always be played.
    bool can_play_club_fixture(const FIXTURE &fixture) const;
    /// Called after every match. Updates caps, goals and the ranking.
    void process_international_result(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// The number of internationals since the game began, without those of 'B' and under-21 sides.
    int get_match_count(const NATION *nation) const { return of(nation).matches_played; }
    /// The matches of the last two years, as far as the ranking still has them.
    int count_recent_matches(const NATION *nation) const;

    // ---- What a nation plays for

    COMP_RECORD *get_nation_competition(const NATION *nation) const
    {
        return nation ? of(nation).competition : ref<COMP_RECORD>();
    }
    /// Sets the competition by which the nation's manager is judged from now on. A nation that plays an international
    /// tournament first finishes it, and `comp` is kept until then.
    void set_nation_competition(const NATION *nation, const COMP_RECORD *comp);
    /// Called when the nation has been knocked out or has played its last match.
    void end_nation_competition(const NATION *nation);
    void clear_competition(const COMP_RECORD *comp);
    /// Called before the nations of a continent enter a new competition. They leave the old one: European nations a European
    /// competition, all others a world competition.
    void clear_continent_competitions(const CONTINENT *continent);
    /// Remembers the side for the day's news of the teams that have reached the finals.
    void add_qualified_team(const CLUB *side, const COMP_RECORD *finals);

    // ---- Tournaments, for which a squad stays together

    /// Despite the name: called when a side is out of a tournament, and sends its players home the next day.
    void stamp_callup_date(const CLUB *side, const COMP_RECORD *comp);
    /// Despite the name: sends the players of all sides in the competition home the next day.
    void stamp_competition_callups(const COMP_RECORD *comp) { stamp_callup_date(nullptr, comp); }
    /// The tournaments for which squads are together.
    std::vector<COMP_RECORD *> list_callup_competitions() const;

    // ---- Players and their squads

    /// The national side or all-star club that the player is with on this day, or null. `asking` is the club that wants to use
    /// him: if it is a national side or an all-star club itself, the result is null.
    CLUB *get_international_duty(const STAFF *person, DATE date, const CLUB *asking = nullptr) const;
    /// True if his national squad has a match on this day, the day before or the day after.
    static bool has_international_match(const STAFF *person, DATE date);
    /// True if he is in a national squad whose last match day has not passed.
    bool is_with_national_squad(const STAFF *person) const;
    /// True if the player may be picked for this national side.
    bool is_eligible(const STAFF *player, const CLUB *side) const;
    static bool is_retired_from_international(const STAFF *player);
    /// True if he plays for a club. Also true for a player without a club from a nation that has no clubs in the game.
    static bool is_active_player(const STAFF *player);
    /// `player` must have a national side.
    static SQUAD_INDEX player_squad_index(const STAFF *player);
    static bool is_in_squad(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
    static std::vector<STAFF *> list_squad(const NATION *nation, SQUAD_INDEX squad);

    // ---- The three squads of a nation

    static CLUB *side_of(const NATION *nation, SQUAD_INDEX squad);
    static SQUAD_INDEX squad_index_of(const CLUB *side, bool b_squad);
    static std::string squad_name(SQUAD_INDEX squad, bool under_23, bool lower_case);
    /// True if the nation's second side is its Olympic team (under 23) instead of the under-21s.
    bool has_under_23_side(const NATION *nation) const { return nation && of(nation).olympic; }
    /// True if a human who is not on holiday picks this squad. The manager of the main side may leave the other squads to his
    /// staff.
    static bool is_picked_by_human(const NATION *nation, SQUAD_INDEX squad);
    /// The day on which the squad plays. `fixture` is its own match, or the senior match that its own accompanies.
    static DATE match_day_of(SQUAD_INDEX squad, const FIXTURE &fixture);
    /// `first` and the squad's own matches of the next two weeks, for all of which a human manager picks it. At finals only `first`.
    static std::vector<FIXTURE> list_matches_of_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &first);
    NATIONAL_SQUAD &get_squad(const NATION *nation, SQUAD_INDEX squad) { return of(nation).squads[squad]; }
    const NATIONAL_SQUAD &get_squad(const NATION *nation, SQUAD_INDEX squad) const { return of(nation).squads[squad]; }

    // ---- Picking a squad

    /// Sets the squad's dates and size. Then asks its human manager to pick the players, or picks them. `fixture` may be null.
    void pick_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// Lets the computer pick the players, even if a human manages the side.
    void choose_players(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// Makes the squad of a human manager final, and moves club matches for which too many players would be away. `fixture` may
    /// be null.
    void confirm_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    enum CHANGE { REMOVAL, ADDITION };
    /// `player` may be null. If the change is refused, `refusal` receives the reason in words.
    bool can_change_squad(const NATION *nation, SQUAD_INDEX squad, const STAFF *player, CHANGE change,
                          std::string *refusal = nullptr) const;
    /// Removes the player from any other squad first. False if the side has no place left.
    bool add_to_squad(const NATION *nation, SQUAD_INDEX squad, STAFF *player);
    static void remove_from_squad(STAFF *player);
    /// Removes a player from his squad if he is injured for two weeks or more, and has him replaced. At a tournament he stays.
    /// `days` is the length of the injury.
    void withdraw_injured_player(STAFF *player, int days);
    void pick_replacement(const NATION *nation, SQUAD_INDEX squad, const STAFF *withdrawn);
    /// Called when a player retires.
    void remove_player(STAFF *player);
    void rebuild_player_pools();

    // ---- News for the managers of the players' clubs

    /// Tells the human managers which of their players are in the squad.
    static void send_squad_announcements(const NATION *nation, SQUAD_INDEX squad, const FIXTURE *fixture);
    /// Tells the human managers how their players have done.
    void send_match_reports(const FIXTURE &fixture, const MATCH_STATS_RECORD &match, int side);

private:
    enum POOL { SENIOR_POOL, YOUTH_POOL };
    static constexpr int POSITION_GROUPS = 4;
    using POOL_GROUP = std::vector<ref<STAFF>>; ///< the ablest players first

    struct NATION_ENTRY {
        int32_t person_count = 0; ///< at the start of the game
        int16_t matches_played = 0;
        ref<COMP_RECORD> competition;
        ref<COMP_RECORD> kept_competition; ///< the competition to which the nation returns after the finals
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
    /// True if the matches are over for which the squad was called up.
    bool has_played_last_match(const NATION *nation, SQUAD_INDEX squad) const;

    void keep_or_pick_squad(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &fixture);
    void call_up_for_tournament(const CLUB *side, const FIXTURE &fixture);
    /// Leaves out the tournament `other_than`, which may be null.
    bool is_at_tournament(const CLUB *side, DATE date, const COMP_RECORD *other_than = nullptr) const;
    void end_call_ups(DATE today);
    void release_squads(DATE today);
    void record_players_away(const NATION *nation, SQUAD_INDEX squad, DATE date);
    bool misses_too_many(const CLUB *club, DATE date) const;
    void move_clashing_club_fixtures(DATE date);
    void send_qualified_teams_news();

    std::vector<NATION_ENTRY> nations;
    std::vector<CALL_UP> call_ups;
    std::map<std::pair<int32_t, DATE>, uint8_t> players_away; ///< number of players by club and day
    std::vector<std::pair<ref<CLUB>, ref<COMP_RECORD>>> newly_qualified;
};

inline NATIONAL_TEAMS *national_teams = nullptr; ///< null until a game runs
