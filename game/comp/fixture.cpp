#include "game/comp/fixture.h"

#include "game/database/clubs.h"
#include "game/game_state.h"

void FIXTURE::clear_result()
{
    home_goals = away_goals = NOT_PLAYED;
    home_half_time = away_half_time = -1;
    home_extra = away_extra = -1;
    home_shoot_out = away_shoot_out = -1;
    match_stats = -1;
    set_abandon_reason(0);
}

bool FIXTURE::sound() const
{
    const auto is_day = [](int day_of_year) { return day_of_year >= 0 && day_of_year < 366; };
    return comp.sound() && stadium.sound() && home.sound() && away.sound() && is_day(day) && is_day(deadline_day) &&
           time_of_day <= EVENING && home_goals >= ABANDONED;
}

int map_stage_code(int code)
{
    static constexpr struct {
        int first, last, head;
    } GROUPS[] = {
        {1000, 1020, 1052},    {1043, 1044, 1052},    {1055, 1070, 1052},       {1147, 1147, 1052}, {1021, 1030, ROUND_1},
        {1031, 1035, ROUND_2}, {1138, 1138, ROUND_2}, {1036, 1038, SEMI_FINAL}, {1085, 1092, 1097}, {1093, 1096, 1098},
        {1101, 1104, 1105},    {1139, 1140, 1040},    {1141, 1145, 1146},
    };
    for (const auto &group : GROUPS)
        if (code >= group.first && code <= group.last) return group.head;
    return -1;
}

FIXTURE_SIDE get_fixture_side(const CLUB *club, const FIXTURE &fixture)
{
    const FIXTURE_SIDE as_listed = fixture.home == club ? AT_HOME_GROUND : AWAY_GROUND;
    if (!fixture.stadium) return as_listed;

    const CLUB *opponent = fixture.opponent_of(club);
    if (is_national_team(club)) {
        const CITY *city = fixture.stadium->city;
        if (city && city->nation == club->nation) return AT_HOME_GROUND;
        return city && city->nation == opponent->nation ? AWAY_GROUND : NEUTRAL_GROUND;
    }
    const bool own = fixture.stadium == club->stadium, theirs = fixture.stadium == opponent->stadium;
    if (own && theirs) return as_listed;
    return own ? AT_HOME_GROUND : theirs ? AWAY_GROUND : NEUTRAL_GROUND;
}
