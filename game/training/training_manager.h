// How everybody trains: who follows which schedule, what it has done for him, and who coaches.
#pragma once

#include "game/training/training_schedule.h"

#include <map>
#include <vector>

class SAVED_GAME;
class SECTION;

/// A coach of a human's club, and how good he is at each category that he takes: 1..20, 0 for one that he doesn't.
struct [[gnu::packed]] TRAINING_COACH {
    ref<STAFF> coach;
    int8_t ratings[TRAINING_CATEGORIES] = {};

    bool sound() const;
};
using TRAINING_COACHES = std::array<TRAINING_COACH, 6>;

/// A position or side that a player is learning, or forgetting when no schedule asks for it any more.
struct [[gnu::packed]] POSITION_TRAINING {
    static constexpr int8_t MASTERED = 15, COMPLETE = 20;

    uint16_t bit = 0;    ///< one of TRAINED_ROLES or TRAINED_SIDES
    int8_t progress = 1; ///< 1..20
    int8_t rate = 0;     ///< the larger, the slower; negative while he forgets

    bool sound() const;
};

struct TRAINEE {
    STAFF *person;
    int schedule;
};

/// Who can train a club's players: the assistant and the coaches.
std::vector<STAFF *> list_training_staff(const CLUB *club);

/// The players of a human's club follow one of his ten schedules, all others one of seven ready ones.
class TRAINING_MANAGER
{
public:
    static constexpr int SCHEDULES = 10;

    explicit TRAINING_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Everybody trains on days 0, 7 .. 364 of a year, whether somebody looks at him or not.
    void process_day(DATE today);

    /// What he follows now: nothing while he is injured.
    const TRAINING_SCHEDULE &get_player_schedule(const STAFF *person) const;
    /// `schedule` is one of his manager's. What he has learned and his new schedule doesn't teach, he begins to forget.
    void set_player_schedule(STAFF *person, int schedule);
    /// Those who train at the club under its human manager, with the numbers of their schedules.
    std::vector<TRAINEE> list_club_players(const CLUB *club) const;

    // Of a human manager

    TRAINING_SCHEDULE &get_human_schedule(const STAFF *manager, int schedule);
    const TRAINING_COACHES &get_coach_assignments(const STAFF *manager) const;
    void set_coach_assignments(const STAFF *manager, const TRAINING_COACHES &coaches);
    /// A coach or an assistant has come or gone.
    void update_schedule_coaches(const CLUB *club, const STAFF *manager);
    /// He has come to the club or left it: its squad goes on the usual schedules.
    void assign_default_training(const CLUB *club);
    /// Somebody else takes his place in the game.
    void reset_human(const STAFF *manager);

    /// Takes what training has added out of his attributes, until it is put back.
    void remove_training_progress(STAFF *person);
    void put_training_progress_back(STAFF *person);
    /// What it has added to an attribute (a PLAYER_ATTRIBUTE) as it is shown.
    int get_training_effect(STAFF *person, int attribute);
    /// He is being taught a position far from his own.
    bool has_strong_retraining(const STAFF *person) const;
    std::vector<POSITION_TRAINING> get_position_records(const STAFF *person) const;
    /// His record goes to somebody else, and his playing data are as if he had never trained.
    void forget_person(const STAFF *person);

private:
    static constexpr int PLAIN_ATTRIBUTES = 11;               ///< that any category moves
    using PROGRESS = std::array<int8_t, TRAINING_CATEGORIES>; ///< -7..6 each; every second unit is a step

    struct [[gnu::packed]] PLAYER_TRAINING {
        ref<STAFF> owner; ///< the human among whose schedules it is; none: a ready one
        uint8_t schedule = TRAINING_SCHEDULE::GENERAL_TRAINING;
        PROGRESS progress = {};
        int8_t cut[PLAIN_ATTRIBUTES] = {}; ///< what the ends of the scale took from the plain attributes

        bool sound() const;
    };
    struct HUMAN_TRAINING {
        std::array<TRAINING_SCHEDULE, SCHEDULES> schedules;
        TRAINING_COACHES coaches;

        HUMAN_TRAINING();
        void fields(SECTION &section);
    };

    /// The schedule that counts today; after a move the usual one.
    PLAYER_TRAINING assignment_of(const STAFF &person) const;
    int usual_schedule(const STAFF &person, const STAFF *trainer) const;
    const TRAINING_SCHEDULE &schedule_of(const PLAYER_TRAINING &of_player) const;
    void take_up(STAFF &person, const PLAYER_TRAINING &assignment);
    void train(STAFF &person);
    void train_positions(STAFF &person);
    void update_position_training(const STAFF &person);
    static void move_attributes(PLAYER &player, PLAYER_TRAINING &training, const PROGRESS &from, const PROGRESS &to);
    int get_coaching_factor(const STAFF &person, int category) const;

    std::vector<PLAYER_TRAINING> players;                        ///< by person number
    std::map<int32_t, std::vector<POSITION_TRAINING>> positions; ///< by person number; nobody's list is empty
    std::array<HUMAN_TRAINING, 16> humans;                       ///< by slot
};

inline TRAINING_MANAGER *training_manager = nullptr; ///< none until a game runs
