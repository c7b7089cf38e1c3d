// Turns "formations.txt", which explains its own notation, into one file for each preset formation.
#include "engine/files/file.h"
#include "game/tactics/formation.h"
#include "tools/build_world/steps.h"
#include "tools/build_world/world.h"

#include <algorithm>
#include <cctype>

namespace builder {

namespace {

template <class T> using VOCABULARY = std::map<std::string, T>;

const VOCABULARY<uint16_t> ROLES = {{"GK", ROLE_GOALKEEPER}, {"SW", ROLE_SWEEPER},
                                    {"D", ROLE_DEFENDER},    {"DM", ROLE_DEFENSIVE_MIDFIELDER},
                                    {"M", ROLE_MIDFIELDER},  {"AM", ROLE_ATTACKING_MIDFIELDER},
                                    {"F", ROLE_FORWARD}};
const VOCABULARY<uint16_t> LANES = {
    {"L", LANE_LEFT}, {"CL", LANE_CENTRE_LEFT}, {"C", LANE_CENTRE}, {"CR", LANE_CENTRE_RIGHT}, {"R", LANE_RIGHT}};

const VOCABULARY<uint32_t> TEAM_ORDERS = {{"short passing", TEAM_PASS_SHORT},
                                          {"direct passing", TEAM_PASS_DIRECT},
                                          {"long passing", TEAM_PASS_LONG},
                                          {"easy tackling", TEAM_TACKLE_EASY},
                                          {"hard tackling", TEAM_TACKLE_HARD},
                                          {"pressing", TEAM_PRESSING},
                                          {"offside trap", TEAM_OFFSIDE_TRAP},
                                          {"counter attack", TEAM_COUNTER_ATTACK},
                                          {"men behind ball", TEAM_MEN_BEHIND_BALL},
                                          {"defensive", TEAM_DEFENSIVE},
                                          {"attacking", TEAM_ATTACKING}};

const VOCABULARY<uint64_t> PLAYER_ORDERS = {{"A+", PLAYER_ATTACKING_SET_PIECE_FORWARD},
                                            {"A-", PLAYER_ATTACKING_SET_PIECE_BACK},
                                            {"D+", PLAYER_DEFENDING_SET_PIECE_FORWARD},
                                            {"D-", PLAYER_DEFENDING_SET_PIECE_BACK},
                                            {"runs", PLAYER_FORWARD_RUNS},
                                            {"dribbles", PLAYER_RUN_WITH_BALL},
                                            {"holds", PLAYER_HOLD_UP_BALL},
                                            {"free", PLAYER_FREE_ROLE},
                                            {"shoots", PLAYER_LONG_SHOTS},
                                            {"threads", PLAYER_THROUGH_BALLS},
                                            {"crosses", PLAYER_CROSS_BALL},
                                            {"long", PLAYER_PASS_LONG},
                                            {"tackles hard", PLAYER_TACKLE_HARD}};

const VOCABULARY<uint8_t> MARKINGS = {{"marks man", MARK_MAN}, {"marks nobody", MARK_NONE}};
const VOCABULARY<int> PHASES = {{"without", WITHOUT_BALL}, {"with", WITH_BALL}};

/// y: towards the opponents' goal; x: away from the middle of the pitch.
const VOCABULARY<PITCH_POINT> DIRECTIONS = {{"up", {0, 1}}, {"back", {0, -1}}, {"out", {1, 0}}, {"in", {-1, 0}}};

/// In a player's line the position and the run come before this column, the orders after it.
constexpr size_t ORDERS_COLUMN = 17;

template <class T> T look_up(const VOCABULARY<T> &vocabulary, const std::string &word)
{
    if (!vocabulary.contains(word)) throw std::runtime_error("unknown word " + word);
    return vocabulary.at(word);
}

int parse_slot(const std::string &word)
{
    const int number = int(parse_number(word));
    if (number < 1 || number > FORMATION::SLOTS) throw std::runtime_error("no player has the number " + word);
    return number - 1;
}

/// Reads a position such as "DM CL" or "GK".
uint16_t parse_position(const std::string &text)
{
    const std::vector<std::string> words = split(text, ' ');
    return look_up(ROLES, words.at(0)) | (words.size() > 1 ? look_up(LANES, words[1]) : 0);
}

/// Reads a line such as " 7 M R > AM R    crosses, dribbles".
void read_player(FORMATION &formation, std::string line)
{
    line.resize(std::max(line.size(), ORDERS_COLUMN), ' ');
    const int slot = parse_slot(split(line, ' ').at(0));
    const std::vector<std::string> positions = split(line.substr(2, ORDERS_COLUMN - 2), '>');
    formation.set_position(slot, parse_position(positions.at(0)));
    if (positions.size() > 1) formation.set_position(slot, parse_position(positions[1]), EXTRA_POSITION);
    for (const std::string &order : split(line.substr(ORDERS_COLUMN), ',')) {
        if (MARKINGS.contains(order)) formation.set_marking_type(slot, MARKINGS.at(order));
        else formation.set_player_instruction(slot, look_up(PLAYER_ORDERS, order));
    }
}

/// True if a shift for `where` ("near", "far" ...) applies while the ball is in the column `across`.
bool applies_in_column(const std::string &where, uint16_t position, int across)
{
    const bool is_central = !(position & (ANY_LANE & ~LANE_CENTRE));
    if (is_central && (where == "near" || where == "far")) throw std::runtime_error("a central player has no side of his own");
    const int own_side = position & (LANE_LEFT | LANE_CENTRE_LEFT) ? 0 : 2;
    return look_up<bool>({{"any", true}, {"middle", across == 1}, {"near", across == own_side}, {"far", across == 2 - own_side}},
                         where);
}

/// Moves the point as a text such as "out 5, back 2" says.
PITCH_POINT moved(PITCH_POINT point, const std::string &moves)
{
    const int outwards = point.x < PITCH_POINT::WIDTH / 2 ? -1 : 1;
    for (const std::string &move : split(moves, ',')) {
        const std::vector<std::string> words = split(move, ' ');
        const PITCH_POINT direction = look_up(DIRECTIONS, words.at(0));
        const int steps = int(parse_number(words.at(1)));
        point.x = std::clamp(point.x + direction.x * outwards * steps, 0, PITCH_POINT::WIDTH - 1);
        point.y = std::clamp(point.y + direction.y * steps, 0, PITCH_POINT::LENGTH - 1);
    }
    return point;
}

/// Reads a line such as "2 3 without far 0-1: out 5, back 2".
void read_shift(FORMATION &formation, const std::string &text)
{
    const std::vector<std::string> halves = split(text, ':');
    const std::vector<std::string> words = split(halves.at(0), ' ');
    const size_t players = words.size() - 3;
    const int phase = look_up(PHASES, words.at(players));
    const std::vector<std::string> zones = split(words.at(players + 2), '-');
    const int first = int(parse_number(zones.at(0)));
    const int last = int(parse_number(zones.at(1)));
    if (last >= BALL_ZONE::ALONG) throw std::runtime_error("no such zone");
    for (size_t i = 0; i < players; i++) {
        const int slot = parse_slot(words[i]);
        for (int across = 0; across < BALL_ZONE::ACROSS; across++) {
            if (!applies_in_column(words[players + 1], formation.general_positions[slot], across)) continue;
            for (int along = first; along <= last; along++) {
                auto &points = formation.actual_positions[slot][phase][across];
                points[along] = moved(points[along], halves.at(1));
            }
        }
    }
}

void read_line(FORMATION &formation, const std::string &line)
{
    if (line.starts_with("team ")) {
        for (const std::string &order : split(line.substr(5), ',')) formation.set_team_instruction(look_up(TEAM_ORDERS, order));
    } else if (line.starts_with("shift ")) {
        read_shift(formation, line.substr(6));
    } else if (line.size() > 2 && std::isdigit(uint8_t(line[1]))) {
        read_player(formation, line);
    } else {
        throw std::runtime_error("neither a player nor an order");
    }
}

/// All slots begin with the same `display_order`. It matters only if two slots have one position, which no preset has.
FORMATION blank_formation()
{
    FORMATION formation;
    std::ranges::fill(formation.display_order, 1);
    return formation;
}

} // namespace

void write_formations(const WORLD &world, const std::string &folder)
{
    const std::string path = world.tables + "/formations.txt";
    std::vector<std::pair<std::string, FORMATION>> formations;
    for (const std::string &line : read_lines(path)) {
        try {
            if (line.starts_with('[')) formations.emplace_back(line.substr(1, line.find(']') - 1), blank_formation());
            else if (!formations.empty() && !line.empty() && line.find_first_of("#|-") != 0) // the others are only for readers
                read_line(formations.back().second, line);
        } catch (const std::exception &error) {
            throw std::runtime_error(path + ": \"" + line + "\": " + error.what());
        }
    }
    for (auto &[file, formation] : formations) {
        formation.build_zone_grids();
        if (!formation.save_to_disk(join_path(folder, file), KEEP_SILENT, PRESET_FORMATION))
            throw std::runtime_error("cannot write " + file);
    }
}

} // namespace builder
