#include "game/injury/injury_types.h"

#include "engine/language/language.h"
#include "engine/language/text.h"
#include "engine/report.h"

static constexpr INJURY_TYPE TYPES[INJURY_TYPE_COUNT] = {
    // name, with "a", part, weight, minimum days, base days, light percent, recurring, class
    {"cold", false, PART_INTERNAL, 6, 1, 3, 50, false, ANY_INJURY_CLASS},
    {"flu", false, PART_INTERNAL, 7, 2, 5, 80, false, ANY_INJURY_CLASS},
    {"virus", false, PART_INTERNAL, 8, 2, 5, 80, false, ANY_INJURY_CLASS},
    {"food poisoning", false, PART_INTERNAL, 9, 2, 5, 80, false, ANY_INJURY_CLASS},
    {"serious viral infection", true, PART_INTERNAL, 80, 170, 20, 90, false, SERIOUS_INJURY},
    {"twisted ankle", true, PART_FOOT, 6, 15, 25, 60, false, MINOR_INJURY},
    {"sprained ankle", true, PART_FOOT, 6, 10, 20, 60, false, MINOR_INJURY},
    {"damaged foot", true, PART_FOOT, 6, 10, 15, 60, false, MINOR_INJURY},
    {"stubbed toe", true, PART_FOOT, 6, 10, 10, 40, false, MINOR_INJURY},
    {"damaged heel", true, PART_FOOT, 6, 5, 10, 60, false, MINOR_INJURY},
    {"broken toe", true, PART_FOOT, 7, 10, 15, 60, false, MIDDLE_INJURY},
    {"strained ankle ligaments", false, PART_FOOT, 7, 15, 30, 60, true, MIDDLE_INJURY},
    {"damaged achilles tendon", true, PART_FOOT, 8, 20, 40, 60, true, SERIOUS_INJURY},
    {"torn ankle ligaments", false, PART_FOOT, 8, 30, 150, 60, true, SERIOUS_INJURY},
    {"broken ankle", true, PART_FOOT, 8, 60, 150, 60, false, SERIOUS_INJURY},
    {"broken foot", true, PART_FOOT, 8, 60, 60, 60, false, SERIOUS_INJURY},
    {"bruised shin", true, PART_SHIN, 6, 3, 11, 20, false, MINOR_INJURY},
    {"calf strain", true, PART_SHIN, 6, 15, 25, 60, true, MINOR_INJURY},
    {"torn calf muscle", true, PART_SHIN, 7, 30, 65, 60, true, SERIOUS_INJURY},
    {"gashed leg", true, PART_SHIN, 7, 5, 16, 60, false, MIDDLE_INJURY},
    {"shin splints", false, PART_SHIN, 8, 25, 100, 60, true, SERIOUS_INJURY},
    {"broken leg", true, PART_SHIN, 8, 90, 170, 60, false, SERIOUS_INJURY},
    {"twisted knee", true, PART_KNEE, 6, 10, 15, 60, false, MINOR_INJURY},
    {"strained knee ligaments", false, PART_KNEE, 7, 10, 20, 60, true, MIDDLE_INJURY},
    {"damaged knee cap", true, PART_KNEE, 8, 20, 40, 60, false, SERIOUS_INJURY},
    {"damaged knee cartilage", false, PART_KNEE, 8, 10, 35, 60, true, SERIOUS_INJURY},
    {"torn knee ligaments", false, PART_KNEE, 8, 50, 60, 60, true, SERIOUS_INJURY},
    {"damaged cruciate ligaments", false, PART_KNEE, 9, 180, 180, 60, true, SERIOUS_INJURY},
    {"pulled hamstring", true, PART_THIGH, 6, 15, 25, 60, true, MIDDLE_INJURY},
    {"bruised thigh", true, PART_THIGH, 6, 3, 10, 60, false, MINOR_INJURY},
    {"thigh strain", true, PART_THIGH, 6, 5, 20, 60, true, MINOR_INJURY},
    {"torn hamstring", true, PART_THIGH, 7, 50, 45, 60, true, SERIOUS_INJURY},
    {"dead leg", true, PART_THIGH, 7, 3, 5, 60, false, MIDDLE_INJURY},
    {"gashed leg", true, PART_THIGH, 7, 5, 12, 60, false, MIDDLE_INJURY},
    {"broken leg", true, PART_THIGH, 8, 90, 100, 60, false, SERIOUS_INJURY},
    {"groin strain", true, PART_GROIN, 6, 15, 25, 60, true, MINOR_INJURY},
    {"torn groin muscle", true, PART_GROIN, 7, 50, 45, 60, true, MIDDLE_INJURY},
    {"hip injury", true, PART_GROIN, 7, 20, 100, 60, true, SERIOUS_INJURY},
    {"broken pelvis", true, PART_GROIN, 50, 90, 150, 60, false, SERIOUS_INJURY},
    {"bruised rib", true, PART_UPPER_BODY, 6, 3, 5, 0, false, MINOR_INJURY},
    {"chest injury", true, PART_UPPER_BODY, 6, 5, 20, 50, false, MINOR_INJURY},
    {"back strain", true, PART_UPPER_BODY, 6, 10, 10, 60, true, MIDDLE_INJURY},
    {"fractured ribs", false, PART_UPPER_BODY, 7, 20, 40, 60, false, MIDDLE_INJURY},
    {"broken ribs", false, PART_UPPER_BODY, 7, 20, 40, 60, false, SERIOUS_INJURY},
    {"slipped disc", true, PART_UPPER_BODY, 9, 45, 180, 60, true, SERIOUS_INJURY},
    {"damaged spine", true, PART_UPPER_BODY, 9, 45, 290, 60, true, SERIOUS_INJURY},
    {"stubbed finger", true, PART_HAND, 6, 1, 5, 0, false, MINOR_INJURY},
    {"cut hand", true, PART_HAND, 7, 1, 5, 0, false, MINOR_INJURY},
    {"broken finger", true, PART_HAND, 7, 3, 5, 0, false, MIDDLE_INJURY},
    {"broken hand", true, PART_HAND, 8, 10, 10, 50, false, SERIOUS_INJURY},
    {"sprained wrist", true, PART_ARM, 6, 3, 3, 0, false, MINOR_INJURY},
    {"strained wrist", true, PART_ARM, 6, 5, 5, 0, false, MINOR_INJURY},
    {"damaged elbow", true, PART_ARM, 6, 5, 10, 30, false, MIDDLE_INJURY},
    {"fractured wrist", true, PART_ARM, 7, 20, 15, 30, false, MIDDLE_INJURY},
    {"gashed arm", true, PART_ARM, 8, 3, 5, 60, false, MIDDLE_INJURY},
    {"fractured arm", true, PART_ARM, 8, 20, 15, 60, false, MIDDLE_INJURY},
    {"broken wrist", true, PART_ARM, 8, 20, 30, 60, false, SERIOUS_INJURY},
    {"broken arm", true, PART_ARM, 8, 20, 30, 60, false, SERIOUS_INJURY},
    {"damaged shoulder", true, PART_SHOULDER, 6, 5, 25, 60, false, MINOR_INJURY},
    {"dislocated shoulder", true, PART_SHOULDER, 8, 5, 10, 20, true, MIDDLE_INJURY},
    {"broken shoulder", true, PART_SHOULDER, 8, 20, 45, 60, false, SERIOUS_INJURY},
    {"strained neck", true, PART_NECK, 6, 5, 10, 30, false, MINOR_INJURY},
    {"damaged neck", true, PART_NECK, 6, 10, 25, 60, false, MIDDLE_INJURY},
    {"broken collarbone", true, PART_NECK, 8, 30, 45, 60, false, SERIOUS_INJURY},
    {"bruised head", true, PART_HEAD, 6, 5, 5, 10, false, MINOR_INJURY},
    {"facial injury", true, PART_HEAD, 6, 3, 10, 10, false, MINOR_INJURY},
    {"gashed head", true, PART_HEAD, 7, 3, 10, 40, false, MINOR_INJURY},
    {"bruised jaw", true, PART_HEAD, 7, 3, 10, 20, false, MINOR_INJURY},
    {"concussion", false, PART_HEAD, 7, 3, 6, 40, false, MINOR_INJURY},
    {"broken nose", true, PART_HEAD, 7, 3, 6, 30, false, MINOR_INJURY},
    {"fractured jaw", true, PART_HEAD, 8, 20, 20, 60, false, MIDDLE_INJURY},
    {"dislocated jaw", true, PART_HEAD, 8, 20, 20, 60, false, MIDDLE_INJURY},
    {"fractured cheekbone", true, PART_HEAD, 8, 20, 20, 60, false, MIDDLE_INJURY},
    {"broken cheekbone", true, PART_HEAD, 8, 20, 60, 60, false, SERIOUS_INJURY},
    {"broken jaw", true, PART_HEAD, 8, 20, 60, 60, false, SERIOUS_INJURY},
    {"fractured skull", true, PART_HEAD, 9, 60, 180, 60, false, SERIOUS_INJURY},
    {"arthritis", false, PART_KNEE, 100, 14, 90, 60, true, SERIOUS_INJURY},
};

/// The graver illnesses and arthritis lie outside every range: they are never drawn by body part.
static constexpr BODY_PART_TYPES PARTS[BODY_PARTS] = {
    {"internal injury", 0, 1}, {"foot injury", 5, 15},      {"shin injury", 16, 21},       {"knee injury", 22, 27},
    {"thigh injury", 28, 34},  {"groin injury", 35, 38},    {"upper body injury", 39, 45}, {"hand injury", 46, 49},
    {"arm injury", 50, 57},    {"shoulder injury", 58, 60}, {"neck injury", 61, 63},       {"head injury", 64, 75},
};

static bool is_body_part(int part) { return part >= 0 && part < BODY_PARTS; }

const INJURY_TYPE &get_injury_type(int type)
{
    if (!is_injury_type(type)) report_error("no such injury");
    return TYPES[is_injury_type(type) ? type : COLD];
}

const BODY_PART_TYPES &get_body_part(int part)
{
    if (!is_body_part(part)) report_error("no such body part");
    return PARTS[is_body_part(part) ? part : PART_INTERNAL];
}

std::string get_injury_type_name(int type, bool running_text)
{
    if (!is_injury_type(type)) return "";
    return translate(std::string(running_text && TYPES[type].takes_article ? "a " : "") + TYPES[type].name);
}

std::string get_body_part_name(int part) { return is_body_part(part) ? translate(PARTS[part].name) : ""; }

int get_injury_name_grammar_form(int type)
{
    struct FORMS {
        int language, code;
        std::vector<int> types; ///< empty: all others
    };
    static const FORMS FORMS_OF_NAMES[] = {
        {9, 0, {4, 7, 9, 10, 14, 15, 23, 30, 31, 46, 48, 53, 54, 55, 56, 57, 59, 61, 62, 66, 67, 69, 70, 71, 72, 73, 74}},
        {9, 2, {38}},
        {9, 3, {42, 43}},
        {9, 1, {}},
        {3, 0, {5, 6, 7, 8, 10, 14, 15, 21, 22, 32, 34, 46, 48, 51, 53, 55, 56, 57, 61, 70, 72, 73}},
        {3, 1, {2, 13, 18, 26, 31, 36, 38, 43, 44, 63, 64, 68, 74, 75}},
        {3, 4, {30}},
        {3, 2, {}},
        {5, 2, {1,  3,  4,  5,  16, 21, 22, 24, 32, 34, 37, 38, 39, 40, 42,
                44, 45, 49, 53, 56, 61, 63, 65, 68, 69, 70, 71, 74, 75, 76}},
        {5, 3, {27}},
        {5, 4, {29, 43, 64}},
        {5, 1, {}},
    };
    for (const FORMS &forms : FORMS_OF_NAMES)
        if (forms.language == get_language() && (forms.types.empty() || std::ranges::count(forms.types, type))) return forms.code;
    return 0;
}
