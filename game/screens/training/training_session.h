// A human's training while he works on it. Nothing counts before `commit`.
#pragma once

#include "game/training/training_manager.h"

class TRAINING_EDIT_SESSION
{
public:
    explicit TRAINING_EDIT_SESSION(const CLUB *trained);
    /// Whoever has left the club meanwhile keeps what he has there. A second call does nothing.
    void commit();
    void discard() { finished = true; }

    TRAINING_SCHEDULE &current_schedule() { return schedules[size_t(current)]; }
    void replace_current_schedule(const TRAINING_SCHEDULE &schedule);
    const TRAINING_COACHES &get_coaches() const { return coaches; }
    void replace_coaches(const TRAINING_COACHES &chosen);
    /// Of a schedule: all on the overview, and the injured under "No Training" too.
    std::vector<STAFF *> list_followers(int schedule) const;
    /// Nothing changes when the schedule takes no players.
    void set_player_choice(const STAFF *player, int schedule);

    /// False when that failed, and the schedule is as before.
    [[nodiscard]] bool load_current(const std::string &path);
    [[nodiscard]] bool save_current(const std::string &path);

    const CLUB *const club;
    std::array<TRAINING_SCHEDULE, TRAINING_MANAGER::SCHEDULES> schedules;
    int current = 0;
    bool changed = false;

private:
    const STAFF *const manager;
    std::vector<TRAINEE> players;
    TRAINING_COACHES coaches;
    bool finished = false;
};
