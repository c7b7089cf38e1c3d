#include "game/database/attributes.h"
#include "game/database/position.h"

#include "engine/language/text.h"
#include "engine/report.h"

#include <algorithm>

namespace {

/// How a stored attribute is turned into the value that is shown.
enum READING {
    STORED,            ///< shown as it is
    RELATIVE,          ///< added to the person's ability
    OUTFIELD_SKILL,    ///< the same, but a goalkeeper's ability hardly counts
    GOALKEEPING_SKILL, ///< the same, but the ability of an outfield player hardly counts
};

template <class RECORD> struct ATTRIBUTE {
    const char *name, *short_name;
    int8_t RECORD::*field; ///< null if the attribute is in the STAFF record
    READING reading = STORED;
};

// The game's rule: a goalkeeper's whole ability also counts for heading, long shots, passing and tackling.
const ATTRIBUTE<PLAYER> PLAYER_ATTRIBUTES[PLAYER_ATTRIBUTE_COUNT] = {
    {"Acceleration", "Acc", &PLAYER::acceleration},
    {"Aggression", "Agg", &PLAYER::aggression},
    {"Agility", "Agi", &PLAYER::agility},
    {"Anticipation", "Ant", &PLAYER::anticipation, RELATIVE},
    {"Balance<%s - COMMENT - physical attribute>", "Bal", &PLAYER::balance},
    {"Bravery", "Bra", &PLAYER::bravery},
    {"Creativity", "Cre", &PLAYER::creativity, OUTFIELD_SKILL},
    {"Crossing", "Cro", &PLAYER::crossing, OUTFIELD_SKILL},
    {"Decisions", "Dec<%s - COMMENT - Decisions>", &PLAYER::decisions, RELATIVE},
    {"Determination", "Det", nullptr},
    {"Dribbling", "Dri", &PLAYER::dribbling, OUTFIELD_SKILL},
    {"Finishing", "Fin<%s - COMMENT - finishing>", &PLAYER::finishing, OUTFIELD_SKILL},
    {"Flair", "Fla", &PLAYER::flair},
    {"Handling", "Han", &PLAYER::handling, GOALKEEPING_SKILL},
    {"Heading", "Hea", &PLAYER::heading, RELATIVE},
    {"Influence", "Inf", &PLAYER::influence},
    {"Jumping", "Jum", &PLAYER::jumping},
    {"Long Shots", "Lon<%s - COMMENT - Long shots>", &PLAYER::long_shots, RELATIVE},
    {"Marking<%s - COMMENT - marking ability>", "Mar<%s - COMMENT - marking ability short name>", &PLAYER::marking,
     OUTFIELD_SKILL},
    {"Off The Ball", "Off<%s - COMMENT - off the ball movement>", &PLAYER::off_the_ball, OUTFIELD_SKILL},
    {"Pace", "Pac", &PLAYER::pace},
    {"Passing", "Pas", &PLAYER::passing, RELATIVE},
    {"Positioning", "Pos", &PLAYER::positioning, RELATIVE},
    {"Reflexes", "Ref<%s - COMMENT - reflexes>", &PLAYER::reflexes, GOALKEEPING_SKILL},
    {"Set Pieces", "Set<%s - COMMENT - set pieces>", &PLAYER::set_pieces},
    {"Stamina", "Sta", &PLAYER::stamina},
    {"Strength", "Str", &PLAYER::strength},
    {"Tackling", "Tac", &PLAYER::tackling, RELATIVE},
    {"Teamwork", "Tea", &PLAYER::teamwork},
    {"Technique", "Tec", &PLAYER::technique},
    {"Work Rate", "Wor", &PLAYER::work_rate},
};

const ATTRIBUTE<NON_PLAYER> NON_PLAYER_ATTRIBUTES[NON_PLAYER_ATTRIBUTE_COUNT] = {
    {"Adaptability", "Ada", nullptr},
    {"Coaching Goalkeepers", "CGk", &NON_PLAYER::coaching_goalkeepers, RELATIVE},
    {"Coaching Outfield Players", "Coa", &NON_PLAYER::coaching_outfield, RELATIVE},
    {"Determination", "Det", nullptr},
    {"Judging Player Ability", "Jud", &NON_PLAYER::judging_ability, RELATIVE},
    {"Judging Player Potential", "JPt", &NON_PLAYER::judging_potential, RELATIVE},
    {"Level of Discipline", "Dis", &NON_PLAYER::discipline},
    {"Man Management", "Man<%s - COMMENT - man management>", &NON_PLAYER::man_management, RELATIVE},
    {"Motivating", "Mot", &NON_PLAYER::motivating, RELATIVE},
    {"Physiotherapy", "Phy", &NON_PLAYER::physiotherapy, RELATIVE},
    {"Tactical Knowledge", "Tct", &NON_PLAYER::tactical_knowledge, RELATIVE},
    {"Working With Youngsters", "Yng", &NON_PLAYER::working_with_youngsters},
};

template <class RECORD, size_t COUNT> const ATTRIBUTE<RECORD> *find_attribute(const ATTRIBUTE<RECORD> (&table)[COUNT], int code)
{
    if (code >= 1 && code <= int(COUNT)) return &table[code - 1];
    report_error("unknown attribute");
    return nullptr;
}

template <class RECORD> std::string name_of(const ATTRIBUTE<RECORD> *attribute, ATTRIBUTE_NAME_FORM form)
{
    if (!attribute) return "";
    return translate(form == SHORT_ATTRIBUTE_NAME ? attribute->short_name : attribute->name);
}

/// Turns -200 into 1, 0 into 7 and 200 into 20.
int to_rating(double skill)
{
    // Without this limit, very low skills would get higher values again.
    const double base = std::max(skill * 0.05 + 10, 0.0);
    return std::clamp(int((base + base * base * 0.1) / 3 + 0.5), 1, 20);
}

struct POSITION_TEXT {
    char sort_key;
    const char *short_name, *name;
};
const POSITION_TEXT GOALKEEPER{'A', "GK<%s - COMMENT - goalkeeper>", "Goalkeeper"};
const POSITION_TEXT SWEEPER{'B', "SW<%s - COMMENT - sweeper>", "Sweeper"};
const POSITION_TEXT DEFENDER{'C', "D<%s - COMMENT - defender>", "Defender"};
const POSITION_TEXT DEFENSIVE_MIDFIELDER{'D', "DM<%s - COMMENT - defensive midfielder>", "Defensive Midfielder"};
const POSITION_TEXT MIDFIELDER{'E', "M<%s - COMMENT - midfielder>", "Midfielder"};
const POSITION_TEXT ATTACKING_MIDFIELDER{'F', "AM<%s - COMMENT - attacking midfielder>", "Attacking Midfielder"};
const POSITION_TEXT FORWARD{'G', "F<%s - COMMENT - forward>", "Forward<%s - COMMENT - playing position>"};
const POSITION_TEXT STRIKER{'H', "S<%s - COMMENT - striker>", "Striker"};
const POSITION_TEXT RIGHT{'A', "R<%s - COMMENT - right>", "Right"};
const POSITION_TEXT LEFT{'B', "L<%s - COMMENT - left>", "Left"};
const POSITION_TEXT CENTRE{'C', "C<%s - COMMENT - centre>", "Centre"};

using POSITION_LIST = std::vector<const POSITION_TEXT *>;

/// Returns the positions that he can play. If there are none, returns his best ones, from a rating of 10. A player who is only a
/// wing back is shown as a defender.
POSITION_LIST shown_positions(const PLAYER &p)
{
    const int best =
        std::max({p.goalkeeper, p.sweeper, p.defender, p.defensive_midfielder, p.midfielder, p.attacking_midfielder, p.forward});
    const int least = std::clamp(best, 10, PLAYABLE);
    POSITION_LIST list;
    if (p.goalkeeper >= least) list.push_back(&GOALKEEPER);
    if (p.sweeper >= least) list.push_back(&SWEEPER);
    if (p.defender >= least || (best < least && p.wing_back >= least)) list.push_back(&DEFENDER);
    // Only one midfield position is shown.
    if (p.defensive_midfielder >= least) list.push_back(&DEFENSIVE_MIDFIELDER);
    else if (p.attacking_midfielder >= least) list.push_back(&ATTACKING_MIDFIELDER);
    else if (p.midfielder >= least) list.push_back(&MIDFIELDER);
    if (p.forward >= least) list.push_back(p.right_side < PLAYABLE && p.left_side < PLAYABLE ? &STRIKER : &FORWARD);
    return list;
}

POSITION_LIST shown_sides(const PLAYER &player)
{
    POSITION_LIST list;
    if (player.right_side >= PLAYABLE) list.push_back(&RIGHT);
    if (player.left_side >= PLAYABLE) list.push_back(&LEFT);
    if (player.centre >= PLAYABLE) list.push_back(&CENTRE);
    return list;
}

std::string join(const POSITION_LIST &list, const char *POSITION_TEXT::*text, const char *between)
{
    std::string joined;
    for (const POSITION_TEXT *item : list) joined += (item == list[0] ? "" : between) + translate(item->*text);
    return joined;
}

} // namespace

std::string get_attribute_name(int attribute, ATTRIBUTE_NAME_FORM form)
{
    return name_of(find_attribute(PLAYER_ATTRIBUTES, attribute), form);
}

std::string get_coaching_attribute_name(int attribute, ATTRIBUTE_NAME_FORM form)
{
    return name_of(find_attribute(NON_PLAYER_ATTRIBUTES, attribute), form);
}

int rating_from_player_ability(const PLAYER *player, int modifier) { return to_rating(player->current_ability + 2 * modifier); }

int rating_from_player_ability_off_role(const PLAYER *player, int modifier)
{
    return to_rating(0.1 * player->current_ability + 2 * modifier);
}

int ability_to_rating(const NON_PLAYER *non_player, int modifier)
{
    return to_rating(non_player->current_ability + 2 * modifier);
}

int get_player_attribute(const STAFF *person, int code)
{
    const ATTRIBUTE<PLAYER> *attribute = find_attribute(PLAYER_ATTRIBUTES, code);
    if (!person || !person->player) report_error("no player");
    if (!attribute || !person || !person->player) return -1;
    if (code == ATTRIBUTE_DETERMINATION) return person->determination;

    const PLAYER *player = person->player;
    const int stored = player->*attribute->field;
    if (attribute->reading == STORED) return stored;
    const bool off_role = (attribute->reading == OUTFIELD_SKILL && player->goalkeeper == NATURAL) ||
                          (attribute->reading == GOALKEEPING_SKILL && player->goalkeeper < PLAYABLE);
    return off_role ? rating_from_player_ability_off_role(player, stored) : rating_from_player_ability(player, stored);
}

int get_non_player_attribute(const STAFF *person, int code)
{
    const ATTRIBUTE<NON_PLAYER> *attribute = find_attribute(NON_PLAYER_ATTRIBUTES, code);
    if (!person || !person->non_player) report_error("no staff data");
    if (!attribute || !person || !person->non_player) return -1;
    if (code == COACHING_ADAPTABILITY) return person->adaptability;
    if (code == COACHING_DETERMINATION) return person->determination;

    const NON_PLAYER *data = person->non_player;
    return attribute->reading == STORED ? data->*attribute->field : ability_to_rating(data, data->*attribute->field);
}

std::string format_player_positions(const PLAYER *player, POSITION_STYLE style)
{
    if (!player) {
        report_error("no player");
        return "";
    }
    const POSITION_LIST positions = shown_positions(*player);
    if (positions.empty()) return "";
    const POSITION_LIST sides = positions[0] == &GOALKEEPER ? POSITION_LIST() : shown_sides(*player);

    if (style == POSITION_SORT_KEY || style == POSITION_AND_SIDE_SORT_KEY) {
        const std::string sort_key(1, positions[0]->sort_key);
        return style == POSITION_SORT_KEY || sides.empty() ? sort_key : sort_key + ' ' + sides[0]->sort_key;
    }
    if (style == SHORT_POSITIONS)
        return join(positions, &POSITION_TEXT::short_name, "/") + (sides.empty() ? "" : " ") +
               join(sides, &POSITION_TEXT::short_name, "");
    const std::string names = join(positions, &POSITION_TEXT::name, "/");
    return style == LONG_POSITIONS && !sides.empty() ? names + " (" + join(sides, &POSITION_TEXT::name, "/") + ")" : names;
}
