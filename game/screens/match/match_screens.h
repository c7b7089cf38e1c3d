// The screens of a match day, in the order in which a manager meets them: the day's fixtures, the check of his team, the match,
// the results.
#pragma once

#include "game/screens/game_screen.h"

struct FIXTURE;
struct MATCH_SLOT;

/// Fills `match_day_screens`: from then on the day loop shows the humans their matches.
void connect_match_day_screens();

/// While his match is played, Continue only leads back to it or to the popup that he has opened over it.
bool is_in_match(const STAFF &human);
/// He has done his part: the game, or his match, goes on as soon as the others have done theirs.
bool waits_for_others(const STAFF &human);
/// For who goes on holiday: a match that has not begun is left to his staff.
SCREEN::CODE continue_on_match_day(const STAFF &human);
/// Whom somebody else sends on holiday sees no more of his match, and nobody waits for him there.
void take_from_match(const STAFF &human);

/// Of one of the match day's groups: its fixtures before they are played, else its results.
void open_fixtures_list_screen(int group);
void open_latest_scores_screen(int group);
/// For the current human, who has a side in a match that is about to be shown.
void open_team_selection_check();
/// A popup, and the only place where a shown match goes on.
void open_live_match_view(MATCH_SLOT &slot);

/// What is said of a selection before a match.
struct TEAM_CHECK {
    bool may_play = false;
    COMP_TEXT message;
};
TEAM_CHECK check_team_selection(const CLUB *club, const FIXTURE &fixture);
/// The squad slot of the starter with the best claim; -1 when nobody starts.
int choose_default_captain(const CLUB *club, bool reserves);
