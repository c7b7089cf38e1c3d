// Injuries, illness and fitness.
#pragma once

class SAVED_GAME;

#include "game/comp/fixture.h"

#include <memory>
#include <string>
#include <vector>

struct MATCH_STATS_RECORD;

struct [[gnu::packed]] INJURY_RECORD {
    int8_t type = -1;               ///< -1: the place is free
    uint8_t match[31] = {};
    DATE start;
    int16_t days_to_full = 0, days_to_light = 0;
    int16_t to_go_full = 0, to_go_light = 0;
};
static_assert(sizeof(INJURY_RECORD) == 48);

class INJURY
{
public:
    enum STATUS { FIT, LIGHT_TRAINING, INJURED };

    explicit INJURY(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void set_pre_season_fitness();
    void daily_update();
    void update_person(STAFF *person);
    int create_injury(int type, int already_running, STAFF *person, const MATCH_STATS_RECORD *match, bool send_news, int news_param, int recurrence, bool no_record);
    int choose_injury_type(int body_part, int kind, const STAFF *person) const;
    void end_injury(STAFF *person, bool send_news);
    void process_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    void add_match_knock(STAFF *person, int type, int severity);
    void reset_person(STAFF *person);
    void set_condition(STAFF *person, int condition, int points);
    void rest_person(STAFF *person);
    int get_fitness_points(const STAFF *person) const;
    int get_condition(const STAFF *person, bool percent = false) const;
    int get_fitness(const STAFF *person, bool percent = false) const;
    void set_training_value(STAFF *person, int value);
    STATUS get_injury_status(const STAFF *person) const;
    const INJURY_RECORD *get_current_injury(const STAFF *person) const;
    std::string get_injury_text(const STAFF *person) const;
    int get_recurrence_count(const STAFF *person) const;
    int get_recurring_type(const STAFF *person) const;
    int get_last_injury_type(const STAFF *person) const;
    std::vector<INJURY_RECORD> get_history(const STAFF *person) const;
    std::string get_time_to_recover_text(const STAFF *person) const;
    void remove_person_history(STAFF *person);
    void add_illness_outbreak(DATE date, int type, const CLUB *club, const NATION *nation);
};

inline INJURY *injury = nullptr;     ///< none until a game runs
