// The objects that the pictures show, and the pictures that are made of them.
//
// Places are in metres from the centre spot: x along the pitch, y up, z across. Colours are amounts of light. Most numbers in
// pitch.cpp, ground.cpp and scenes.cpp were chosen by eye, and only the look of the pictures depends on them.
#pragma once

#include "tools/build_media/stage.h"

struct KIT {
    COLOUR shirt, trim;
};

constexpr float HALF_LENGTH = 52.5f, HALF_WIDTH = 34; ///< of the pitch, in metres

// On the pitch.
STAGE::FLOOR pitch_floor(const LIGHT &light);
void add_goals_and_flags(STAGE &stage);
/// Each `number` gives another pose and colour of skin. Shirts have no numbers.
void add_player(STAGE &stage, VEC foot, const KIT &kit, int number);
/// Two teams around a ball.
void add_match(STAGE &stage, VEC ball, const KIT &home);
void add_ball(STAGE &stage, VEC foot);
/// Single blades of grass, for a camera close to the ground.
void add_grass(STAGE &stage, VEC middle, float radius);
void add_training_ground(STAGE &stage, const KIT &kit);

// Around it.
enum class GROUND { BOWL, FOUR_STANDS, SMALL };
/// `attendance` is the share of the seats that are taken, 0 to 1.
void add_ground(STAGE &stage, GROUND kind, const KIT &kit, float attendance);
void add_trees(STAGE &stage, float distance);

struct VIEW {
    CAMERA camera;
    enum SUBJECT { NOTHING, MATCH, BALL, TRAINING } subject = NOTHING;
    VEC place; ///< of the ball
};

IMAGE ground_picture(const VIEW &view, const LIGHT &light, GROUND kind, const KIT &kit, float attendance);
IMAGE boardroom_picture(const LIGHT &light, const KIT &kit);
IMAGE tunnel_picture(const LIGHT &light, const KIT &kit);
IMAGE trophy_picture(const LIGHT &light, const KIT &kit);
/// A large silk flag. There are three designs, and each `pattern` has other folds.
IMAGE banner_picture(const KIT &kit, int pattern);
IMAGE tactics_picture();
IMAGE menu_column_picture(COLOUR colour);
