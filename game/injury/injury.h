// Injuries, illness and fitness.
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
    RESULT_RECORD match; ///< in which it happened; empty for none
    DATE start;
    int16_t days_to_full = 0, days_to_light = 0; ///< training, from the start
    int16_t to_go_full = 0, to_go_light = 0;

    bool sound() const
    {
        return is_injury_type(type) && match.sound() && start.sound() && days_to_light >= 0 && days_to_full >= days_to_light;
    }
};
static_assert(sizeof(INJURY_RECORD) == 48);

/// How an injury came about.
struct INJURY_CAUSE {
    bool already_running = false; ///< he has had it for a while when the game begins; nobody is told
    RESULT_RECORD match;
    const NATION *trip = nullptr; ///< where he caught it
    int recurrence = 0;           ///< see `INJURY::mark_recurring`
};

/// Three figures say how fit a player is. Condition is what a match takes and a few days give back; match fitness fades in
/// a long absence and returns with training; fitness points are the strain of a season. Fill-in players are always fit.
/// A question changes nothing and draws no chance.
class INJURY
{
public:
    enum STATUS { FIT, LIGHT_TRAINING, INJURED };

    /// What the engine reports of a player who was hurt.
    struct [[gnu::packed]] KNOCK {
        int8_t part = PART_FOOT;
        uint8_t severity = 0; ///< up to 100
        bool sound() const { return part >= 0 && part < BODY_PARTS; }
    };

    explicit INJURY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Match fitness as the summer break would have left it.
    void set_pre_season_fitness();
    /// The evening round: recoveries, training injuries, illness.
    void daily_update();
    /// Books the days since his figures were last stored; call it before his training changes.
    void update_person(STAFF *person);
    /// Condition, strain and injuries of all who were named.
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// Of two knocks in one match the worse is kept.
    void add_match_knock(STAFF *person, int body_part, int severity);
    const KNOCK *get_match_knock(const STAFF *person) const;
    /// `strain` is added to his fitness points, the less the more he has.
    void set_condition(STAFF *person, int condition, int strain);
    /// He has let himself go.
    void lower_match_fitness(STAFF *person, int fall);
    /// A day takes some strain away.
    void rest_person(STAFF *person);
    void set_training_value(STAFF *person, int value);

    /// False for somebody who does not play, or is injured already.
    bool create_injury(int type, STAFF *person, const INJURY_CAUSE &cause = {});
    /// Makes him prone to a type: he has had it `recurrence` times, or for a negative number once with a chance of 10 in that.
    void mark_recurring(STAFF *person, int type, int recurrence);
    /// The present one when he is injured; NO_INJURY when the part has no type of the class.
    int choose_injury_type(int body_part, int injury_class, const STAFF *person) const;
    /// Into the history with it; nobody is told.
    void end_injury(STAFF *person);
    /// Perhaps an illness goes round the club on that day. `nation`: where it has travelled, or none.
    void add_illness_outbreak(DATE date, int type, const CLUB *club, const NATION *nation);
    /// The record goes to a new person.
    void reset_person(STAFF *person);
    void remove_person_history(STAFF *person);

    /// Condition times match fitness, 100..10000.
    int get_fitness(const STAFF *person) const;
    int get_fitness_percent(const STAFF *person) const;
    int get_condition(const STAFF *person) const; ///< 0..10000
    int get_fitness_points(const STAFF *person) const;
    STATUS get_injury_status(const STAFF *person) const;
    /// None when he is fit.
    const INJURY_RECORD *get_current_injury(const STAFF *person) const;
    int get_recurrence_count(const STAFF *person) const;
    int get_recurring_type(const STAFF *person) const;
    int get_last_injury_type(const STAFF *person) const;
    /// The injuries that are over, oldest first.
    std::vector<INJURY_RECORD> get_history(const STAFF *person) const;

    /// The injury's name, or "None".
    std::string get_injury_text(const STAFF *person) const;
    std::string get_time_to_recover_text(const STAFF *person) const;
    /// Empty for an injury that came from no match.
    static std::string get_injury_match_text(const INJURY_RECORD &record);

private:
    struct [[gnu::packed]] HEALTH {
        DATE updated;
        int16_t match_fitness = 10000, condition = 10000, fitness_points = 0;
        uint8_t injured = 0; ///< he stands in `current`
        int8_t recurring_type = NO_INJURY, recurrence_count = 0, last_type = NO_INJURY;
        uint8_t light_training_told = 0;
        int8_t training_value = 50;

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
    void weigh_career_end(STAFF &person, const INJURY_RECORD &record, int recurrence);
    void injure_from_knock(STAFF &person, const RESULT_RECORD &match);

    std::vector<HEALTH> health; ///< by person, like the maps
    std::map<int32_t, INJURY_RECORD> current;
    std::map<int32_t, std::vector<INJURY_RECORD>> history;
    std::map<int32_t, KNOCK> knocks;
    std::vector<OUTBREAK> outbreaks;
};

inline INJURY *injury = nullptr; ///< none until a game runs

struct SUMMER_BREAK {
    int days_since = 0, days_to_go = 0; ///< the last match of one season, the first of the next
};
/// None while his league is playing or does not run, and while he is with his national squad.
std::optional<SUMMER_BREAK> find_summer_break(const STAFF &person);
