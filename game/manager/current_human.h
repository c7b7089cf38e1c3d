// Who sits at the screen, and whether a human decides for a club: what everybody asks before he acts in a club's name.
#pragma once

struct CLUB;
struct STAFF;

/// The human whose screen is built or whose input is handled; none between screens and at an empty seat.
STAFF *current_human();
/// The slots in use.
int count_human_managers();

/// Which human counts, and for which of his teams.
struct HUMAN_CONTROL {
    bool even_if_away = false;    ///< also while he is on holiday or has released his control
    bool first_team = true;       ///< else one of the teams that he may leave to his staff
    bool any_team = false;        ///< whatever he leaves to them
    const STAFF *human = nullptr; ///< none: whoever he is
};
/// A human decides for this club or national side.
bool is_club_run_by_human(const CLUB *club, HUMAN_CONTROL control = {});
/// The human at the screen does; as manager of a national side he decides for all of its teams.
bool is_club_run_by_current_human(const CLUB *club, HUMAN_CONTROL control = {});

/// Who picks a team in the place of a human; may be none.
STAFF *get_assistant_or_best_coach(const CLUB *club);
