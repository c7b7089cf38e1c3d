// The attributes of a person, from 1 to 20, and the positions of a player, as they are shown.
//
// "Relative" attributes are stored as a difference from the person's ability (see PLAYER in records.h). The functions here turn
// them into the values that are shown.
#pragma once

#include "game/database/records.h"

#include <string>

enum PLAYER_ATTRIBUTE {
    ATTRIBUTE_ACCELERATION = 1,
    ATTRIBUTE_AGGRESSION,
    ATTRIBUTE_AGILITY,
    ATTRIBUTE_ANTICIPATION,
    ATTRIBUTE_BALANCE,
    ATTRIBUTE_BRAVERY,
    ATTRIBUTE_CREATIVITY,
    ATTRIBUTE_CROSSING,
    ATTRIBUTE_DECISIONS,
    ATTRIBUTE_DETERMINATION,
    ATTRIBUTE_DRIBBLING,
    ATTRIBUTE_FINISHING,
    ATTRIBUTE_FLAIR,
    ATTRIBUTE_HANDLING,
    ATTRIBUTE_HEADING,
    ATTRIBUTE_INFLUENCE,
    ATTRIBUTE_JUMPING,
    ATTRIBUTE_LONG_SHOTS,
    ATTRIBUTE_MARKING,
    ATTRIBUTE_OFF_THE_BALL,
    ATTRIBUTE_PACE,
    ATTRIBUTE_PASSING,
    ATTRIBUTE_POSITIONING,
    ATTRIBUTE_REFLEXES,
    ATTRIBUTE_SET_PIECES,
    ATTRIBUTE_STAMINA,
    ATTRIBUTE_STRENGTH,
    ATTRIBUTE_TACKLING,
    ATTRIBUTE_TEAMWORK,
    ATTRIBUTE_TECHNIQUE,
    ATTRIBUTE_WORK_RATE,
};
constexpr int PLAYER_ATTRIBUTE_COUNT = ATTRIBUTE_WORK_RATE;

enum NON_PLAYER_ATTRIBUTE {
    COACHING_ADAPTABILITY = 1,
    COACHING_GOALKEEPERS,
    COACHING_OUTFIELD_PLAYERS,
    COACHING_DETERMINATION,
    COACHING_JUDGING_ABILITY,
    COACHING_JUDGING_POTENTIAL,
    COACHING_DISCIPLINE,
    COACHING_MAN_MANAGEMENT,
    COACHING_MOTIVATING,
    COACHING_PHYSIOTHERAPY,
    COACHING_TACTICAL_KNOWLEDGE,
    COACHING_YOUNGSTERS,
};
constexpr int NON_PLAYER_ATTRIBUTE_COUNT = COACHING_YOUNGSTERS;

enum ATTRIBUTE_NAME_FORM { WHOLE_ATTRIBUTE_NAME, SHORT_ATTRIBUTE_NAME };
std::string get_attribute_name(int attribute, ATTRIBUTE_NAME_FORM form = WHOLE_ATTRIBUTE_NAME);
std::string get_coaching_attribute_name(int attribute, ATTRIBUTE_NAME_FORM form = WHOLE_ATTRIBUTE_NAME);
/// Returns the value that is shown, 1 to 20.
int get_player_attribute(const STAFF *person, int attribute);
int get_non_player_attribute(const STAFF *person, int attribute);

/// Returns the value, 1 to 20, of a relative attribute: `rating_from_player_ability(player, player->passing)`.
int rating_from_player_ability(const PLAYER *player, int modifier);
/// The same for a skill that his position does not need, such as a goalkeeper's finishing. Only a tenth of his ability counts.
int rating_from_player_ability_off_role(const PLAYER *player, int modifier);
int ability_to_rating(const NON_PLAYER *non_player, int modifier);

/// POSITION_SORT_KEY and LONG_POSITIONS_WITHOUT_SIDES are part of the interface; unused.
enum POSITION_STYLE {
    POSITION_SORT_KEY = 0, ///< "C": a letter for his first role, by which a list can be sorted
    SHORT_POSITIONS = 1,   ///< "D/DM RC"
    LONG_POSITIONS = 2,    ///< "Defender (Right/Centre)"
    LONG_POSITIONS_WITHOUT_SIDES = 3,
    POSITION_AND_SIDE_SORT_KEY = 4, ///< "C A": the same with a letter for his first side
};
std::string format_player_positions(const PLAYER *player, POSITION_STYLE style = SHORT_POSITIONS);

/// Brings the relative attributes back into balance with the person's ability and physique. To be called after his ability has
/// changed. Does nothing if the person lacks the record.
void refresh_player_abilities(STAFF *person);
/// The same for a player who is still growing: his skills are balanced as they will be when he has reached his potential, and then
/// all lowered alike. Balanced with the little ability of a boy, his weaknesses would vanish, and he would become good at everything.
void refresh_growing_player(STAFF &person);
/// Sets a player's ability and moves all his skills alike, so that he keeps his strengths and weaknesses.
void change_player_ability(STAFF &person, int ability);
void refresh_non_player_abilities(STAFF *person);
