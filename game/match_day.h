// The matches of one time of day.
#pragma once

#include "engine/date.h"

struct CLUB;
struct MATCH_SLOT;

class MATCH_DAY
{
public:
    void prepare_day(DATE date, int time_of_day);
    void show_scores_screen();
    void play_day();
    void clear_day();
    void mark_human_fixtures();
    bool is_club_playing(const CLUB *club, bool reserves) const;
    void update_shown_match(MATCH_SLOT *slot);
};

inline MATCH_DAY *match_day = nullptr; ///< only while the matches of a time of day are dealt with
inline bool match_day_screen_shown = false;
/// For measuring the engine: `can_use_quick_result` then always says no.
inline bool every_match_on_the_grid = false;
