#include "game/screens/game_screen.h"
#include "game/screens/openers.h"

bool has_screen(int name)
{
    constexpr int MISSING[] = {MENU_AWARDS};
    return std::ranges::count(MISSING, name) == 0;
}

void open_nation_awards_screen(const NATION *) {}
void open_competition_awards_screen(const STAFF_COMP *) {}
void open_award_vote_screen(const STAFF *) {}
