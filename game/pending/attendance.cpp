#include "game/comp/stadium_manager.h"

MATCH_CROWD STADIUM_MANAGER::compute_attendance(const FIXTURE &fixture) const
{
    const int32_t usual = fixture.home->average_attendance;
    return {usual, usual - usual / 12, usual / 12};
}
