#include "game/media/press_rating.h"

#include "game/contract/contract_manager.h"
#include "game/database/game_state.h"
#include "game/people/player_stats.h"

#include <algorithm>

double rate_player_press_standing(const STAFF *player, const CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer,
                                  double club_form)
{
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract_for_club(player, club);
    if (!contract || !player->player) return 0;
    const auto figure = [&](STAT_TYPE stat) { return player_stats->get_player_stat(player->player, SENIOR_CLUB_STATS, stat, 0); };
    const double usual = player_stats->get_mean_rating(), matches = figure(STAT_APPEARANCES);
    // The recent form is the sum of five ratings.
    const double season = figure(STAT_AVERAGE_RATING) - usual, form = 0.2 * player_stats->get_recent_form(player->player) - usual;
    const double weight =
        double(std::max<int>(player->player->current_reputation, 2000)) / std::clamp<int>(club->reputation, 2000, 7500);
    const int status = contract->squad_status, days = game_date.days_between(player->club_joined);

    // In points of match ratings. The better the club's form, the less his good ratings count.
    double standing = season + form - club_form / 60;
    if (matches < 12) standing *= matches / 12;
    if (standing < 0) standing *= weight; // more is expected of a player who is famous for his club
    const auto by_status = [&](double of_key, double of_first_team, double of_rotation, double of_others) {
        switch (status) {
        case STATUS_KEY: return of_key;
        case STATUS_FIRST_TEAM: return of_first_team;
        case STATUS_ROTATION: return of_rotation;
        default: return of_others;
        }
    };
    // The result also depends on the subject of the story. His age counts if he is called too old, for example. More is
    // expected of a key player, but if he is said to be out of favour, his status speaks against it.
    switch (press_code) {
    case PLAYER_CRITICISED: return standing + by_status(-0.5, -0.35, -0.2, 0.25);
    case LOYALTY_QUESTIONED:
    case OUT_OF_FORM:
    case POOR_BUY: return standing + (200 - days) * 0.001; // a new player is given time
    case OUT_OF_FAVOUR: return standing + season + by_status(2, 1.5, 1, 0);
    case TOO_OLD: return standing + (35 - player->age) / 3.0;
    case TOO_INDISCIPLINED: return standing + (10 - player->player->volatility) * 0.2;
    case NOT_READY: return standing + (player->age - 19) / 3.0;
    case NOT_GIVING_HIS_ALL: return standing + (player->player->influence - 10) / 3.0;
    case COMPLACENT: return standing + form;
    case UNDER_ACHIEVING: return (standing > 0 ? standing / weight : standing) + by_status(-0.5, -0.35, -0.2, 0);
    case BLAMES_TEAM_MATES: return standing - club_form * 0.1;
    case LEFT_OUT:
        if (status == STATUS_NOT_NEEDED) return answer == NO_COMMENT ? 0 : standing - 3;
        return standing + (status == STATUS_UNDEFINED ? -1 : by_status(2, 1.5, 1, 0));
    case STARVED_OF_CHANCES: return 0.75 * standing + figure(STAT_GOALS) / std::max(matches, 1.0) - 0.4;
    default: return standing;
    }
}
