// The types of injuries and illnesses.
#pragma once

#include <cstdint>
#include <string>

// clang-format off
enum BODY_PART : int8_t {
    PART_INTERNAL, PART_FOOT, PART_SHIN, PART_KNEE, PART_THIGH, PART_GROIN, PART_UPPER_BODY,
    PART_HAND, PART_ARM, PART_SHOULDER, PART_NECK, PART_HEAD, BODY_PARTS,
};
// clang-format on

enum INJURY_CLASS : int8_t { ANY_INJURY_CLASS = -1, MINOR_INJURY, MIDDLE_INJURY, SERIOUS_INJURY };

/// The types that the code refers to. A type is its index in the table.
// clang-format off
enum INJURY_TYPE_ID : int8_t {
    NO_INJURY = -1,
    COLD, FLU, VIRUS, FOOD_POISONING, SERIOUS_VIRAL_INFECTION,
    DAMAGED_ACHILLES = 12, SHIN_SPLINTS = 20, STRAINED_KNEE_LIGAMENTS = 23, TORN_KNEE_LIGAMENTS = 26,
    DAMAGED_CRUCIATE_LIGAMENTS = 27, PULLED_HAMSTRING = 28, TORN_HAMSTRING = 31, HIP_INJURY = 37, BROKEN_PELVIS = 38,
    DAMAGED_SPINE = 45, DISLOCATED_SHOULDER = 59, BROKEN_SHOULDER = 60,
    INJURY_TYPE_COUNT = 77,
};
// clang-format on

struct INJURY_TYPE {
    const char *name, *in_sentence; ///< "twisted ankle", "a twisted ankle"
    BODY_PART part;
    int weight; ///< every type draws a number below its weight, and the lowest one is chosen: a small weight makes a type likely
    int minimum_days;
    int base_days;     ///< the part of the absence that a physio can shorten
    int light_percent; ///< percentage of the days that pass before light training
    bool recurring;    ///< true if a player can become prone to it, so that it comes back
    INJURY_CLASS severity;
    int8_t german, spanish, portuguese; ///< grammar codes of the name in its usual translation
};

struct BODY_PART_TYPES {
    const char *name;
    int first, last;
};

inline bool is_injury_type(int type) { return type >= 0 && type < INJURY_TYPE_COUNT; }
/// An invalid type is reported, and the cold is returned.
const INJURY_TYPE &get_injury_type(int type);
const BODY_PART_TYPES &get_body_part(int part);
/// Despite the name: returns the body part of a type.
inline BODY_PART get_injury_type_value(int type) { return get_injury_type(type).part; }
/// Returns "twisted ankle" or, for running text, "a twisted ankle". Empty for an invalid type.
std::string get_injury_type_name(int type, bool running_text = false);
/// Returns "foot injury", for example. Empty for an invalid part.
std::string get_body_part_name(int part);
/// The grammar code of a type's name in the current language.
int get_injury_name_grammar_form(int type, bool running_text = false);
