// Injuries, illness and fitness.
//
// Three figures say how fit a player is. Condition falls in a match and returns within days. Match fitness falls in a long
// absence and returns with training. Fitness points are the strain of the season's matches. Condition and match fitness are
// worked out for today when somebody asks, so a question changes nothing and draws no random numbers.
//
// Every evening `daily_update` ends injuries and draws new ones in training. After a match `process_match` lowers the condition
// and turns the knocks of the match engine into injuries.
#pragma once

#include "game/injury/injury_types.h"
#include "game/news/result_records.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class SAVED_GAME;
class SECTION;
struct MATCH_STATS_RECORD;

struct [[gnu::packed]] INJURY_RECORD {
    int8_t type = COLD;
    RESULT_RECORD match; ///< in which it happened; empty if it was not in a match
    DATE start;
    int16_t days_to_full = 0, days_to_light = 0; ///< days from `start` until full and until light training
    int16_t to_go_full = 0, to_go_light = 0;     ///< days that are left, updated every evening

    bool sound() const
    {
        return is_injury_type(type) && match.sound() && start.sound() && days_to_light >= 0 && days_to_full >= days_to_light;
    }
};
static_assert(sizeof(INJURY_RECORD) == 48);

/// How an injury came about.
struct INJURY_CAUSE {
    bool already_running = false; ///< he already has it when the game begins, and there is no news
    RESULT_RECORD match;
    const NATION *trip = nullptr; ///< the nation where he caught an illness, or null
    int recurrence = 0;           ///< see `INJURY::mark_recurring`
};

/// Fill-in players are always fit.
class INJURY
{
public:
    enum STATUS { FIT, LIGHT_TRAINING, INJURED };

    /// The injury of a player as the match engine reports it.
    struct [[gnu::packed]] KNOCK {
        int8_t part = PART_FOOT;
        uint8_t severity = 0; ///< 0 to 100
        bool sound() const { return part >= 0 && part < BODY_PARTS; }
    };

    explicit INJURY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Sets the match fitness of every player who has his summer break now.
    void set_pre_season_fitness();
    /// Ends injuries, and draws injuries in training and illnesses. Called every evening.
    void daily_update();
    /// Brings the player's stored figures up to date. Call it before his training changes.
    void update_person(STAFF *person);
    /// Updates condition, strain and injuries of everybody who was named for the match, also on the bench.
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// Notes an injury during a match. Of two injuries in one match the worse one counts, and of two equal ones the first.
    void add_match_knock(STAFF *person, int body_part, int severity);
    const KNOCK *get_match_knock(const STAFF *person) const;
    /// Sets the condition after a match and adds `strain` to the fitness points. A player who is out of practice gets more of it,
    /// a tired one less.
    void set_condition(STAFF *person, int condition, int strain);
    /// Lowers the match fitness of a player who has neglected it.
    void lower_match_fitness(STAFF *person, int fall);
    /// Lowers the fitness points by a day's rest.
    void rest_person(STAFF *person);
    /// Sets how hard the player trains, 0 to 100. 50 is usual.
    void set_training_value(STAFF *person, int value);

    /// Injures a person. False if he is not a player or is injured already.
    bool create_injury(int type, STAFF *person, const INJURY_CAUSE &cause = {});
    /// Makes the player prone to an injury that he has had `recurrence` times. A negative `recurrence` means: once, with a
    /// probability of 10 / -recurrence.
    void mark_recurring(STAFF *person, int type, int recurrence);
    /// Draws a type of injury for a body part. Returns the present one if the player is injured already, and NO_INJURY if there
    /// is no such type.
    int choose_injury_type(int body_part, int injury_class, const STAFF *person) const;
    /// Moves the present injury into the history. Sends no news.
    void end_injury(STAFF *person);
    /// May plan an illness among the club's players for `date`. `nation` is where the club has travelled, or null.
    void add_illness_outbreak(DATE date, int type, const CLUB *club, const NATION *nation);
    /// Clears the record, because a new person takes over this place in the database.
    void reset_person(STAFF *person);
    void remove_person_history(STAFF *person);

    /// Condition times match fitness, 100 to 10,000.
    int get_fitness(const STAFF *person) const;
    int get_fitness_percent(const STAFF *person) const;
    int get_condition(const STAFF *person) const; ///< 0 to 10,000
    /// Despite the name: the strain of his matches. The higher, the less fit he is.
    int get_fitness_points(const STAFF *person) const;
    STATUS get_injury_status(const STAFF *person) const;
    /// Null if he is fit.
    const INJURY_RECORD *get_current_injury(const STAFF *person) const;
    int get_recurrence_count(const STAFF *person) const;
    int get_recurring_type(const STAFF *person) const;
    int get_last_injury_type(const STAFF *person) const;
    /// The past injuries, oldest first.
    std::vector<INJURY_RECORD> get_history(const STAFF *person) const;

    /// The injury's name, or "None".
    std::string get_injury_text(const STAFF *person) const;
    std::string get_time_to_recover_text(const STAFF *person) const;
    /// Empty for an injury that did not happen in a match.
    static std::string get_injury_match_text(const INJURY_RECORD &record);

private:
    struct [[gnu::packed]] HEALTH {
        DATE updated;
        /// `strain` is what `get_fitness_points` returns.
        int16_t match_fitness = 10000, condition = 10000, strain = 0;
        uint8_t injured = 0; ///< he has an entry in `current`
        int8_t recurring_type = NO_INJURY, recurrence_count = 0, last_type = NO_INJURY;
        uint8_t light_training_told = 0;
        int8_t training_load = 50;

        bool sound() const;
    };
    struct [[gnu::packed]] OUTBREAK {
        DATE date;
        int8_t type = COLD;
        ref<CLUB> club;
        ref<NATION> trip;
        bool sound() const { return date.sound() && is_injury_type(type) && club.sound() && club && trip.sound(); }
    };

    HEALTH *find(const STAFF *person);
    const HEALTH *find(const STAFF *person) const;
    const INJURY_RECORD *find_record(const STAFF *person) const;
    HEALTH health_today(const STAFF &person) const;
    void start_afresh();
    static void draw_weakness(HEALTH &of_player);
    void update_recoveries();
    void strike_in_training();
    int draw_body_part(const HEALTH &of_player) const;
    void spread_illnesses();
    void update_proneness(HEALTH &of_player, int type);
    void weigh_career_end(STAFF &person, const INJURY_RECORD &record);
    void injure_from_knock(STAFF &person, const RESULT_RECORD &match);

    std::vector<HEALTH> health; ///< indexed by person, like the maps below
    std::map<int32_t, INJURY_RECORD> current;
    std::map<int32_t, std::vector<INJURY_RECORD>> history;
    std::map<int32_t, KNOCK> knocks;
    std::vector<OUTBREAK> outbreaks;
};

inline INJURY *injury = nullptr; ///< null until a game runs

struct SUMMER_BREAK {
    int days_since = 0, days_to_go = 0; ///< since the end of one season, and until the start of the next
};
/// No value during the season, if his league is not in the game, and while he is with his national squad.
std::optional<SUMMER_BREAK> find_summer_break(const STAFF &person);
