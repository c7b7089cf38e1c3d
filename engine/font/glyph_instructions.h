// The instructions of a font's programs. Their numbers belong to the font format, and glyph_programs.h explains the machine.
//
// Each line says what the instruction takes from the stack, with the top of the stack last, and after "->" what it puts there. "a
// b -> a - b" takes two numbers and leaves their difference. Points belong to the zone that the line names, and distances are
// measured along the projection. hinting_test.cpp runs short programs of these instructions and shows what they do.
#pragma once

namespace instruction {

/// Many instructions are pairs. The second one has an odd number and does the same with a difference: along x instead of y,
/// across a line instead of along it, with rounding, or from another reference point.
inline bool is_second_of_pair(int opcode) { return opcode & 1; }

// clang-format off
enum OPCODE {
    // ---- Order of execution. Offsets are in bytes, from the instruction that jumps.
    IF = 0x58,                 ///< condition. If it is 0, continues after ELSE or END_IF
    ELSE = 0x1B,
    END_IF = 0x59,
    JUMP = 0x1C,               ///< offset
    JUMP_IF = 0x78,            ///< offset condition. Jumps unless the condition is 0
    JUMP_UNLESS = 0x79,        ///< offset condition. Jumps if the condition is 0
    DEFINE_FUNCTION = 0x2C,    ///< function. Its body follows, up to END_OF_DEFINITION
    DEFINE_INSTRUCTION = 0x89, ///< opcode. The same for an opcode that the format doesn't use
    END_OF_DEFINITION = 0x2D,
    CALL = 0x2B,               ///< function
    CALL_SEVERAL_TIMES = 0x2A, ///< times function

    // ---- Numbers for the stack. They follow the instruction in the program. Words have two bytes, the higher one first.
    PUSH_BYTES = 0xB0,         ///< one byte; 0xB1 pushes two, and so on up to 0xB7, which pushes eight
    PUSH_WORDS = 0xB8,         ///< one word; 0xB9 pushes two, and so on
    PUSH_EIGHT_WORDS = 0xBF,
    PUSH_COUNTED_BYTES = 0x40, ///< a byte with their number comes first
    PUSH_COUNTED_WORDS = 0x41,

    // ---- The stack itself
    DUPLICATE = 0x20,          ///< a -> a a
    DROP = 0x21,               ///< a ->
    CLEAR_STACK = 0x22,
    SWAP = 0x23,               ///< a b -> b a
    TAKE_THIRD = 0x8A,         ///< a b c -> b c a
    PUSH_STACK_SIZE = 0x24,    ///< -> how many numbers were there
    COPY_FROM_DEPTH = 0x25,    ///< depth -> a copy of the number at this depth; the top has the depth 1
    TAKE_FROM_DEPTH = 0x26,    ///< depth -> that number, which is no longer at its old place

    // ---- Arithmetic. Lengths are in 64ths of a pixel, and so are the factors and quotients: 64 means 1.
    ADD = 0x60,                ///< a b -> a + b
    SUBTRACT = 0x61,           ///< a b -> a - b
    DIVIDE = 0x62,             ///< a b -> a * 64 / b
    MULTIPLY = 0x63,           ///< a b -> a * b / 64
    ABSOLUTE = 0x64, NEGATE = 0x65, FLOOR = 0x66, CEILING = 0x67, ///< a -> the result; the last two give whole pixels
    MAXIMUM = 0x8B, MINIMUM = 0x8C, ///< a b -> one of them
    ROUND = 0x68,              ///< a -> a, rounded as lengths are rounded now
    LAST_ROUND = 0x6B,         ///< 0x69 to 0x6B do the same
    LAST_KEEP_AS_IT_IS = 0x6F, ///< 0x6C to 0x6F change nothing
    /// a b -> 1 or 0
    LESS = 0x50, LESS_OR_EQUAL = 0x51, GREATER = 0x52, GREATER_OR_EQUAL = 0x53, EQUAL = 0x54, NOT_EQUAL = 0x55,
    AND = 0x5A, OR = 0x5B,     ///< a b -> 1 or 0
    NOT = 0x5C,                ///< a -> 1 if a is 0, else 0
    IS_ODD = 0x56, IS_EVEN = 0x57, ///< a -> 1 or 0, for a rounded to whole pixels
    WRITE_STORAGE = 0x42,      ///< index value. The storage belongs to the programs, which keep there what they like
    READ_STORAGE = 0x43,       ///< index -> value

    // ---- The projection, in which distances are measured, and the freedom, in which points move
    BOTH_TO_Y = 0x00, BOTH_TO_X = 0x01,
    PROJECTION_TO_Y = 0x02, PROJECTION_TO_X = 0x03,
    FREEDOM_TO_Y = 0x04, FREEDOM_TO_X = 0x05,
    PROJECTION_ALONG_LINE = 0x06, PROJECTION_ACROSS_LINE = 0x07, ///< a b. The line from b in zone 2 to a in zone 1
    FREEDOM_ALONG_LINE = 0x08, FREEDOM_ACROSS_LINE = 0x09,       ///< a b
    DUAL_PROJECTION_ALONG_LINE = 0x86, DUAL_PROJECTION_ACROSS_LINE = 0x87, ///< a b. Distances in the design use the designed line
    SET_PROJECTION = 0x0A, SET_FREEDOM = 0x0B,   ///< x y, in 16384ths
    PUSH_PROJECTION = 0x0C, PUSH_FREEDOM = 0x0D, ///< -> x y
    FREEDOM_TO_PROJECTION = 0x0E,

    // ---- Where the following instructions find their points
    SET_REFERENCE_0 = 0x10, SET_REFERENCE_1 = 0x11, SET_REFERENCE_2 = 0x12,             ///< point
    SET_ZONE_0 = 0x13, SET_ZONE_1 = 0x14, SET_ZONE_2 = 0x15, SET_ALL_ZONES = 0x16,      ///< 0 for twilight, 1 for the glyph
    SET_LOOP = 0x17,           ///< how many points the next instruction takes, if its line says "points"

    // ---- How lengths are rounded
    ROUND_TO_GRID = 0x18,      ///< to whole pixels
    ROUND_TO_HALF_GRID = 0x19, ///< to the middle of a pixel
    ROUND_TO_DOUBLE_GRID = 0x3D, ///< to whole and half pixels
    ROUND_DOWN = 0x7D, ROUND_UP = 0x7C, ROUND_NOT_AT_ALL = 0x7A,
    ROUND_BY_PERIOD = 0x76, ROUND_BY_DIAGONAL_PERIOD = 0x77, ///< bits; `set_period` explains them

    // ---- Other settings, which HINT_SETTINGS explains
    SET_MINIMUM_DISTANCE = 0x1A, SET_CUT_IN = 0x1D, SET_SINGLE_WIDTH_CUT_IN = 0x1E, ///< length
    SET_SINGLE_WIDTH = 0x1F,   ///< length in font units
    AUTO_FLIP_ON = 0x4D, AUTO_FLIP_OFF = 0x4E,
    SET_DELTA_BASE = 0x5E, SET_DELTA_SHIFT = 0x5F, ///< number
    SET_CONTROL = 0x8E,        ///< value bit. Only in the size program
    /// number. These have no effect on the points
    SET_ANGLE_WEIGHT = 0x7E, SET_SCAN_CONTROL = 0x85, SET_SCAN_TYPE = 0x8D, BREAK_POINT = 0x4F, ADJUST_ANGLE = 0x7F,
    PUSH_VERSION = 0x88,       ///< question bits -> answer bits
    PUSH_PIXELS_PER_EM = 0x4B, ///< -> the size in pixels, along the projection
    PUSH_POINT_SIZE = 0x4C,    ///< -> the size on the longer axis

    // ---- Control values: the lengths that the typeface has in common
    READ_CONTROL_VALUE = 0x45, ///< index -> length
    WRITE_CONTROL_VALUE = 0x44, ///< index length
    WRITE_CONTROL_VALUE_IN_UNITS = 0x70, ///< index length, in font units

    // ---- Measuring
    PUSH_PLACE = 0x46,         ///< point in zone 2 -> its coordinate now
    PUSH_PLACE_BEFORE = 0x47,  ///< point in zone 2 -> its coordinate before the program
    PUSH_DISTANCE = 0x49,      ///< a in zone 0, b in zone 1 -> the distance from b to a now
    PUSH_DISTANCE_BEFORE = 0x4A, ///< the same in the design
    PUSH_ADVANCE = 0x28,       ///< -> the designed width of the glyph with its white space

    // ---- Placing a point by itself. It becomes references 0 and 1, except after SET_PLACE.
    TOUCH_AS_IT_IS = 0x2E,     ///< point in zone 0. Marks it as touched where it is
    TOUCH_ROUNDED = 0x2F,      ///< point in zone 0. Moves it to the next rounded coordinate
    MOVE_TO_CONTROL_VALUE = 0x3E, ///< point in zone 0, index. The control value is the coordinate
    MOVE_TO_CONTROL_VALUE_ROUNDED = 0x3F, ///< the same, rounded; a value beyond the cut-in is replaced by the point's own place
    SET_PLACE = 0x48,          ///< point in zone 2, coordinate

    // ---- Placing a point at a distance from reference 0
    MOVE_BY_DESIGN = 0xC0,     ///< point in zone 1. At the designed distance. 32 opcodes, with DISTANCE_BITs
    MOVE_BY_CONTROL_VALUE = 0xE0, ///< point in zone 1, index. At the distance of a control value. 32 opcodes, with DISTANCE_BITs
    MOVE_TO_DISTANCE = 0x3A,   ///< point in zone 1, distance
    MOVE_TO_DISTANCE_AS_ORIGIN = 0x3B, ///< the same; the point becomes reference 0
    ALIGN_TO_REFERENCE = 0x3C, ///< points in zone 1. At the distance 0

    // ---- Moving points along with others
    // The first three pairs shift as far as reference 2 in zone 1, or reference 1 in zone 0, has moved.
    SHIFT_POINTS_BY_2 = 0x32, SHIFT_POINTS_BY_1 = 0x33,   ///< points in zone 2
    SHIFT_CONTOUR_BY_2 = 0x34, SHIFT_CONTOUR_BY_1 = 0x35, ///< contour in zone 2
    SHIFT_ZONE_BY_2 = 0x36, SHIFT_ZONE_BY_1 = 0x37,       ///< zone
    SHIFT_POINTS_BY_AMOUNT = 0x38, ///< points in zone 2, amount
    INTERPOLATE_POINTS = 0x39, ///< points in zone 2. In proportion between references 1 and 2
    INTERPOLATE_UNTOUCHED_Y = 0x30, INTERPOLATE_UNTOUCHED_X = 0x31, ///< moves all points that were not touched on this axis
    ALIGN_HALFWAY = 0x27,      ///< a in zone 1, b in zone 0. Both go to the middle between them
    MOVE_TO_INTERSECTION = 0x0F, ///< point in zone 2, two points of a line in zone 1, two points of a line in zone 0

    // ---- Corrections at single sizes, which `change_at_sizes` explains
    /// pairs of a correction and a point in zone 0, and then the number of pairs
    MOVE_AT_SIZES = 0x5D, MOVE_AT_SIZES_FROM_16 = 0x71, MOVE_AT_SIZES_FROM_32 = 0x72,
    /// the same with the indices of control values
    CONTROL_VALUES_AT_SIZES = 0x73, CONTROL_VALUES_AT_SIZES_FROM_16 = 0x74, CONTROL_VALUES_AT_SIZES_FROM_32 = 0x75,

    // ---- Marks
    UNTOUCH = 0x29,            ///< point in zone 0
    FLIP_POINTS = 0x80,        ///< points in zone 0. On the curve become control points, and the reverse
    PUT_ON_CURVE = 0x81, PUT_OFF_CURVE = 0x82, ///< first and last point in zone 0
};

/// The lowest bits of MOVE_BY_DESIGN and MOVE_BY_CONTROL_VALUE. The bits 0x1 and 0x2 are about printing and have no effect.
enum DISTANCE_BIT {
    ROUNDS = 0x4,          ///< the distance is rounded; a control value must then be within the cut-in
    KEEPS_MINIMUM = 0x8,   ///< the distance is never less than the minimum
    BECOMES_ORIGIN = 0x10, ///< the point becomes reference 0
};
// clang-format on

} // namespace instruction
