#include "game/database/position.h"

#include "engine/language/text.h"
#include "engine/report.h"
#include "game/database/records.h"

bool is_valid_position(uint16_t word)
{
    const int role = role_index(word), lane = lane_index(word);
    return role >= 0 && lane >= 0 && word == position_word(role, lane);
}

bool split_position_flags(uint16_t word, uint16_t &role, uint16_t &lane)
{
    if (role_index(word) < 0 || lane_index(word) < 0) {
        report_error("a position needs a role and a lane");
        return false;
    }
    role = 1 << role_index(word);
    lane = LANE_LEFT << lane_index(word);
    return true;
}

uint32_t get_position_shape_bit(uint16_t word)
{
    if (!is_valid_position(word)) return 0;
    if (word == ROLE_GOALKEEPER) return 1;
    // In formation files, a right sweeper has the same bit as a right back.
    if (word == (ROLE_SWEEPER | LANE_RIGHT)) word = ROLE_DEFENDER | LANE_RIGHT;
    return 2u << ((role_index(word) - 1) * LANE_COUNT + lane_index(word));
}

std::string get_position_part_text(uint16_t bit)
{
    switch (bit) {
    case ROLE_GOALKEEPER: return format_message("Goalkeeper");
    case ROLE_SWEEPER: return format_message("Sweeper");
    case ROLE_DEFENDER: return format_message("Defender");
    case ROLE_DEFENSIVE_MIDFIELDER: return format_message("Defensive Midfielder");
    case ROLE_MIDFIELDER: return format_message("Midfielder");
    case ROLE_ATTACKING_MIDFIELDER: return format_message("Attacking Midfielder");
    case ROLE_FORWARD: return format_message("Forward<%s - COMMENT - playing position>", "");
    case LANE_LEFT: return format_message("Left");
    case LANE_CENTRE_LEFT: return format_message("Centre Left");
    case LANE_CENTRE: return format_message("Centre");
    case LANE_CENTRE_RIGHT: return format_message("Centre Right");
    case LANE_RIGHT: return format_message("Right");
    case LANE_FREE_ROLE: return format_message("Free Role");
    default: return "";
    }
}

std::string get_position_text(uint16_t word)
{
    if (word & ROLE_GOALKEEPER) return get_position_part_text(ROLE_GOALKEEPER);
    const int role = role_index(word), lane = lane_index(word);
    if (role < 0 || lane < 0) {
        report_error("a position needs a role and a lane");
        return "";
    }
    return format_message("<%s - position> <%s - side>", get_position_part_text(1 << role),
                          get_position_part_text(LANE_LEFT << lane));
}

static std::string role_code(uint16_t word)
{
    if (word & ROLE_GOALKEEPER) return format_message("GK<%s - COMMENT - goalkeeper>", "");
    if (word & ROLE_SWEEPER) return format_message("SW<%s - COMMENT - sweeper>", "");
    if (word & ROLE_DEFENDER) return format_message("D<%s - COMMENT - defender>", "");
    if (word & ROLE_DEFENSIVE_MIDFIELDER) return format_message("DM<%s - COMMENT - defensive midfielder>", "");
    if (word & ROLE_MIDFIELDER) return format_message("M<%s - COMMENT - midfielder>", "");
    if (word & ROLE_ATTACKING_MIDFIELDER) return format_message("AM<%s - COMMENT - attacking midfielder>", "");
    if (word & ROLE_FORWARD) return format_message("F<%s - COMMENT - forward>", "");
    return "";
}

static std::string lane_code(uint16_t word)
{
    if (word & LANE_LEFT) return format_message("L<%s - COMMENT - left>", "");
    if (word & CENTRAL_LANES) return format_message("C<%s - COMMENT - centre>", "");
    if (word & LANE_RIGHT) return format_message("R<%s - COMMENT - right>", "");
    return "";
}

std::string get_position_code_text(uint16_t word)
{
    constexpr uint16_t WITH_LANE = ROLE_DEFENDER | ROLE_MIDFIELDER | ROLE_FORWARD;
    return word & WITH_LANE ? role_code(word) + lane_code(word) : role_code(word);
}

/// Returns all roles for which the rating reaches the threshold, but only the first of the three midfield roles: defensive midfielder,
/// attacking midfielder, midfielder. The game's rule: nobody has two of them.
static uint16_t roles_from(const PLAYER &player, int threshold)
{
    uint16_t roles = 0;
    if (player.goalkeeper >= threshold) roles |= ROLE_GOALKEEPER;
    if (player.defender >= threshold) roles |= ROLE_DEFENDER;
    if (player.sweeper >= threshold) roles |= ROLE_SWEEPER;
    if (player.defensive_midfielder >= threshold) roles |= ROLE_DEFENSIVE_MIDFIELDER;
    else if (player.attacking_midfielder >= threshold) roles |= ROLE_ATTACKING_MIDFIELDER;
    else if (player.midfielder >= threshold) roles |= ROLE_MIDFIELDER;
    if (player.forward >= threshold) roles |= ROLE_FORWARD;
    return roles;
}

uint16_t get_player_position_flags(const PLAYER *player)
{
    constexpr int PASSABLE = 10;
    if (!player) {
        report_error();
        return 0;
    }
    uint16_t word = 0;
    for (int threshold = PLAYABLE; threshold >= PASSABLE && !word; threshold--) word = roles_from(*player, threshold);
    if (player->right_side >= PLAYABLE) word |= LANE_RIGHT;
    if (player->left_side >= PLAYABLE) word |= LANE_LEFT;
    if (player->centre >= PLAYABLE) word |= LANE_CENTRE;
    return word;
}
