#include "game/screens/game_screen.h"
#include "game/screens/openers.h"

bool has_screen(int name)
{
    constexpr int MISSING[] = {
        MENU_AWARDS,          MENU_HISTORY,           MENU_HALL_OF_FAME,          CLUB_HISTORY_SCREEN,
        PAST_MEETINGS_SCREEN, LEAGUE_PROGRESS_SCREEN, COMPETITION_HISTORY_SCREEN,
    };
    return std::ranges::count(MISSING, name) == 0;
}

void open_club_history_screen(const CLUB *, bool) {}
void open_past_meetings_screen(const CLUB *, const CLUB *, bool) {}
void open_league_progress(const LEAGUE &, const CLUB *, const CLUB *) {}
void open_competition_history(const COMP_RECORD *) {}
void open_history_screen(const std::string &) {}
void open_nation_awards_screen(const NATION *) {}
void open_competition_awards_screen(const STAFF_COMP *) {}
void open_award_vote_screen(const STAFF *) {}
void open_history_browser() {}
void open_hall_of_fame_screen() {}
