// The day's other matches. They may be over long since; a manager learns of them only what has happened by the minute of the
// match that he watches.
#pragma once

#include "game/match_day/match_day.h"
#include "game/screens/match/match_panels.h"

class LEAGUE;

/// "Friendlies", "Reserves" or the competition's name.
std::string format_group_name(const MATCH_DAY_GROUP &group);
/// A menu of the day's competitions, by nation or continent when there are several; or only of those that the manager watches.
enum LISTED_GROUPS { ALL_GROUPS, WATCHED_GROUPS };
void list_match_day_groups(int menu, LISTED_GROUPS listed, int current, const std::function<void(int group)> &show);

/// The last minute, counted from 0, that has been shown of a match; -1 before its kick-off.
int last_shown_minute(const MATCH_SLOT &slot);
/// The fixture with the score that it had by then; 0:0 when it has not begun.
FIXTURE compute_live_fixture_score(const MATCH_SLOT &watched, const MATCH_SLOT &slot);

/// The scores of one group, on pages that turn by themselves.
class LATEST_SCORES
{
public:
    explicit LATEST_SCORES(int first_group) : group(first_group) {}

    /// Without a watched match the scores are those of the fixtures.
    void draw_panel(const RECT &title, int title_font, const RECT &list, const MATCH_SLOT *watched, bool in_live_view);
    /// True when the page has turned by itself.
    bool pass_time();

    int group;

private:
    void add_page_controls(const RECT &title);
    /// Round from the last to the first.
    void show_page(int index);

    int page = 0, page_count = 1;
    bool held = false;
    std::optional<uint32_t> turned_at;
};

/// The table that the match counts for, if any.
const LEAGUE *find_live_league(const FIXTURE &fixture);
/// As it would be if all matches ended now. A top row of -1 brings the sides of the watched match into sight.
void draw_live_league_table_panel(const LEAGUE &league, const MATCH_SLOT &watched, const RECT &band, int *top_row);
