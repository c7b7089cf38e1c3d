// The other matches of the day, as a manager sees them while he watches his own. The game may have played them to the end
// already, but he is told only what has happened up to the minute of the match that he watches. The code is in latest_scores.cpp,
// live_table_panel.cpp and fixtures_list_screen.cpp.
#pragma once

#include "game/match_day/match_day.h"
#include "game/screens/match/match_panels.h"

class LEAGUE;

/// Returns "Friendlies", "Reserves" or the competition's name.
std::string format_group_name(const MATCH_DAY_GROUP &group);
enum LISTED_GROUPS { ALL_GROUPS, WATCHED_GROUPS };
/// Lists the day's competitions in a menu, by nation or continent if there are several. WATCHED_GROUPS lists only those in which
/// a human watches a match.
void list_match_day_groups(int menu, LISTED_GROUPS listed, const std::function<void(int group)> &show);

/// The last minute of a match that has been shown, counted from 0. Before the kick-off it is -1.
int last_shown_minute(const MATCH_SLOT &slot);
/// Returns the fixture of `slot` with the score that it had in the current minute of `watched`. It is 0:0 if the match has not
/// begun.
FIXTURE compute_live_fixture_score(const MATCH_SLOT &watched, const MATCH_SLOT &slot);

/// The scores of one group, on pages that turn by themselves after a few seconds.
class LATEST_SCORES
{
public:
    explicit LATEST_SCORES(int first_group) : group(first_group) {}

    enum TITLE { PLAIN_NAME, NAME_AND_LATEST }; ///< "Premier Division" or "Premier Division Latest"
    /// If `watched` is null, shows the scores of the fixtures.
    void draw_panel(const RECT &title, int title_font, const RECT &list, const MATCH_SLOT *watched, TITLE wording);
    /// Shows the same page as before, for its full time.
    void reopen() { turned_at.reset(); }
    /// Turns the page every few seconds, unless the manager holds it. Returns true if the panel has to be drawn again.
    bool pass_time();

    int group;

private:
    void add_page_controls(const RECT &title);
    /// After the last page comes the first.
    void show_page(int index);

    int page = 0, page_count = 1;
    bool held = false; ///< true if the manager has stopped the pages from turning
    std::optional<uint32_t> turned_at;
};

/// The table for which the match counts, or null.
const LEAGUE *find_live_league(const FIXTURE &fixture);
/// Shows the table as it would be if all matches ended now. If `top_row` is -1, it is set so that the manager's side is in sight,
/// or the home side if he only watches.
void draw_live_league_table_panel(const LEAGUE &league, const MATCH_SLOT &watched, const RECT &band, int *top_row);
