// The colours for which there are pictures. Each club and nation gets the pictures with the colours nearest to its own.
#pragma once

#include "tools/build_media/scenery.h"

namespace kit_colour {
constexpr COLOUR RED = paint(205, 22, 32), BLUE = paint(22, 70, 185), WHITE = paint(240, 240, 240), BLACK = paint(28, 28, 32);
constexpr COLOUR GREEN = paint(0, 130, 62), YELLOW = paint(250, 210, 20), SKY = paint(115, 180, 235), NAVY = paint(20, 38, 100);
constexpr COLOUR CLARET = paint(120, 20, 48), ORANGE = paint(245, 120, 20), PURPLE = paint(100, 45, 145);

struct NAMED_KIT {
    std::string name;
    KIT kit;

    std::string ground_file() const { return "ground_" + name + ".rgn"; }
    std::string banner_file() const { return "banner_" + name + ".rgn"; }
};

inline const NAMED_KIT KITS[] = {
    {"red_white", {RED, WHITE}},       {"blue_white", {BLUE, WHITE}},     {"green_white", {GREEN, WHITE}},
    {"red_black", {RED, BLACK}},       {"black_white", {BLACK, WHITE}},   {"blue_yellow", {BLUE, YELLOW}},
    {"yellow_black", {YELLOW, BLACK}}, {"blue_red", {BLUE, RED}},         {"sky_white", {SKY, WHITE}},
    {"navy_white", {NAVY, WHITE}},     {"blue_black", {BLUE, BLACK}},     {"red_yellow", {RED, YELLOW}},
    {"claret_white", {CLARET, WHITE}}, {"claret_sky", {CLARET, SKY}},     {"green_yellow", {GREEN, YELLOW}},
    {"orange_black", {ORANGE, BLACK}}, {"purple_white", {PURPLE, WHITE}}, {"green_black", {GREEN, BLACK}},
    {"red_green", {RED, GREEN}},
};
} // namespace kit_colour

/// The files of the pictures that fit any screen.
std::vector<std::string> general_pictures();
constexpr char TROPHY_PICTURE[] = "trophy.rgn";
