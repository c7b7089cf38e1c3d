// A manager's training while he edits it. The game keeps the old training until `commit`.
#pragma once

#include "game/training/training_manager.h"

class TRAINING_EDIT_SESSION
{
public:
    explicit TRAINING_EDIT_SESSION(const CLUB *trained);
    /// Writes everything into the game. Players who have left the club meanwhile are not touched. A second call does nothing.
    void commit();
    void discard() { finished = true; }

    TRAINING_SCHEDULE &current_schedule() { return schedules[size_t(current)]; }
    void replace_current_schedule(const TRAINING_SCHEDULE &schedule);
    const TRAINING_COACHES &get_coaches() const { return coaches; }
    void replace_coaches(const TRAINING_COACHES &chosen);
    /// The players who follow a schedule. The overview lists everybody, and "No Training" also the injured.
    std::vector<STAFF *> list_followers(int schedule) const;
    /// Does nothing if the schedule takes no players.
    void set_player_choice(const STAFF *player, int schedule);

    /// Return false if the file can't be read or written. The schedule is then unchanged.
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
