#include "game/screens/game_screen.h"
#include "game/screens/openers.h"

bool has_menu_screen(int command)
{
    constexpr int MISSING[] = {
        MENU_STATISTICS, // one a line, so that each can go by itself
        MENU_JOB_INFORMATION,
        MENU_CLUB_CONFIDENCE,
        MENU_NATIONAL_CONFIDENCE,
        MENU_RESIGN_CLUB,
        MENU_RESIGN_NATIONAL_SIDE,
        MENU_AWARDS,
        MENU_SEARCH,
        MENU_HISTORY,
        MENU_NETWORK,
        MENU_HALL_OF_FAME,
    };
    return std::ranges::count(MISSING, command) == 0;
}

void open_club_history_screen(const CLUB *) {}
void show_manager_stats_screen() {}
void show_job_information_screen() {}
void show_confidence_screen(const CLUB *) {}
void show_resign_confirmation(const CLUB *) {}
void open_nation_awards_screen(const NATION *) {}
void open_competition_awards_screen(const STAFF_COMP *) {}
void open_search_screen(int) {}
void open_history_browser() {}
void open_hall_of_fame_screen() {}
