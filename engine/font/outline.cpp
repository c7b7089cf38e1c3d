// Reads the two formats in which font files store outlines. In both, the position of a point is a step from the point before it.
// - The TrueType format has the POINT_FLAGs of all points first, then all steps in x, then all steps in y.
// - In the compact format each point begins with a word (`read_compact_step`). Its highest two bits turn the step by quarters of a
//   circle, so that the other bits only have to describe steps to the right and up (`read_compact_lengths`).
#include "engine/font/outline.h"

#include <cmath>

namespace {

constexpr int MAX_POINTS = 0x7FFF;
constexpr size_t MAX_COMPONENTS = 64;

enum POINT_FLAG { ON_CURVE = 0x1, X_IS_BYTE = 0x2, Y_IS_BYTE = 0x4, REPEATED = 0x8, X_SAME_OR_UP = 0x10, Y_SAME_OR_UP = 0x20 };

GLYPH_COMPONENT read_component(FONT_STREAM &data)
{
    GLYPH_COMPONENT part;
    part.flags = data.read_u16();
    part.glyph = data.read_u16();
    const auto argument = [&] {
        if (part.flags & part.WORD_ARGUMENTS) return data.read_i16();
        return part.flags & part.OFFSETS ? int(int8_t(data.read_u8())) : data.read_u8();
    };
    part.argument_1 = argument();
    part.argument_2 = argument();

    const auto scale = [&] { return data.read_i16() * 4; }; // the file has 14 bits after the binary point
    if (part.flags & part.ONE_SCALE) {
        part.matrix.xx = part.matrix.yy = scale();
    } else if (part.flags & part.TWO_SCALES) {
        part.matrix.xx = scale();
        part.matrix.yy = scale();
    } else if (part.flags & part.FULL_MATRIX) {
        part.matrix.xx = scale();
        part.matrix.yx = scale();
        part.matrix.xy = scale();
        part.matrix.yy = scale();
    }
    return part;
}

void read_components(FONT_STREAM &data, GLYPH_OUTLINE &glyph)
{
    do {
        glyph.components.push_back(read_component(data));
    } while (glyph.components.back().flags & GLYPH_COMPONENT::MORE && glyph.components.size() < MAX_COMPONENTS);
}

int read_step(FONT_STREAM &data, bool is_byte, bool same_or_up)
{
    if (is_byte) return same_or_up ? data.read_u8() : -data.read_u8();
    return same_or_up ? 0 : data.read_i16();
}

void read_points(FONT_STREAM &data, OUTLINE &outline)
{
    const size_t count = outline.contour_ends.back();
    std::vector<uint8_t> flags;
    while (flags.size() < count && !data.overran()) {
        const int flag = data.read_u8();
        flags.insert(flags.end(), flag & REPEATED ? 1 + data.read_u8() : 1, uint8_t(flag));
    }
    flags.resize(count);
    outline.points.resize(count);
    int16_t x = 0, y = 0;
    for (size_t i = 0; i < count; i++) {
        x = int16_t(x + read_step(data, flags[i] & X_IS_BYTE, flags[i] & X_SAME_OR_UP));
        outline.points[i].x = x;
        outline.points[i].on_curve = flags[i] & ON_CURVE;
    }
    for (size_t i = 0; i < count; i++) {
        y = int16_t(y + read_step(data, flags[i] & Y_IS_BYTE, flags[i] & Y_SAME_OR_UP));
        outline.points[i].y = y;
    }
}

bool add_contour_end(OUTLINE &outline, int end)
{
    if (end > MAX_POINTS || end <= (outline.contour_ends.empty() ? 0 : outline.contour_ends.back())) return false;
    outline.contour_ends.push_back(end);
    return true;
}

/// Reads a step to the right and up. `code` is its first 14 bits. The lowest codes are horizontal steps. Higher codes contain
/// both lengths in one number, which is x times a range plus y; longer steps need one or two more bytes. Short and middle lengths
/// count from 1.
FONT_POINT read_compact_lengths(FONT_STREAM &data, int code)
{
    constexpr int SHORT_RANGE = 102, MIDDLE_RANGE = 724, LONG_RANGE = 10650;
    constexpr int FIRST_SHORT = 2200, FIRST_MIDDLE = FIRST_SHORT + SHORT_RANGE * SHORT_RANGE, FIRST_LONG = 14652;
    if (code < FIRST_SHORT) return {code, 0};
    if (code < FIRST_MIDDLE) return {(code - FIRST_SHORT) / SHORT_RANGE + 1, (code - FIRST_SHORT) % SHORT_RANGE + 1};
    if (code < FIRST_LONG) {
        const int both = (code - FIRST_MIDDLE) << 8 | data.read_u8();
        return {both / MIDDLE_RANGE + 1, both % MIDDLE_RANGE + 1};
    }
    const int both = (code - FIRST_LONG) << 16 | data.read_u16();
    return {both / LONG_RANGE, both % LONG_RANGE};
}

int sign(int value) { return (value > 0) - (value < 0); }

/// The position of a point after both edges that meet there were moved sideways: where the moved edges cross.
FONT_POINT emboldened(FONT_POINT before, FONT_POINT point, FONT_POINT after, int stroke)
{
    // The ink is to the right of an edge. So an edge that goes up moves to the left, one that goes down to the right.
    const int shift_in = -sign(point.y - before.y) * stroke, shift_out = -sign(after.y - point.y) * stroke;
    if (shift_in == shift_out) return {point.x + shift_in, point.y};
    const double in_x = point.x - before.x, in_y = point.y - before.y, out_x = after.x - point.x, out_y = after.y - point.y;
    const double cross = in_x * out_y - in_y * out_x;
    if (cross == 0) return {point.x + (shift_in + shift_out) / 2, point.y};
    const double along = (shift_out - shift_in) * out_y / cross;
    const double dx = shift_in + along * in_x, dy = along * in_y;
    const double length = std::max(std::abs(dx), std::abs(dy)) + std::min(std::abs(dx), std::abs(dy)) / 2;
    const double kept = std::min(1.0, 2 * std::abs(stroke) / length); // otherwise sharp corners would move too far out
    return {point.x + int(dx * kept), point.y + int(dy * kept)};
}

/// If a point has passed the one before it, gives both the same x or y.
void keep_order_of_neighbours(std::span<const OUTLINE_POINT> old, std::span<OUTLINE_POINT> moved)
{
    for (size_t i = 0, before = old.size() - 1; i < old.size(); before = i++) {
        if (sign(moved[i].x - moved[before].x) * sign(old[i].x - old[before].x) < 0) moved[i].x = moved[before].x;
        if (sign(moved[i].y - moved[before].y) * sign(old[i].y - old[before].y) < 0) moved[i].y = moved[before].y;
    }
}

/// Gives successive points that had the same x before a common x again, the average of their new ones. The game's rule: the
/// last such group of a contour is left as it is. Only its very last point is averaged, together with the first points if they
/// had the same x.
void keep_uprights_upright(std::span<const OUTLINE_POINT> old, std::span<OUTLINE_POINT> moved)
{
    std::vector<size_t> run{old.size() - 1};
    for (size_t i = 0; i < old.size(); i++) {
        if (old[i].x != old[run[0]].x) {
            int64_t sum = 0;
            for (const size_t member : run) sum += moved[member].x;
            for (const size_t member : run) moved[member].x = int(sum / int64_t(run.size()));
            run.clear();
        }
        run.push_back(i);
    }
}

} // namespace

GLYPH_OUTLINE read_truetype_glyph(FONT_STREAM data)
{
    GLYPH_OUTLINE glyph;
    const int contours = data.read_i16();
    glyph.x_min = data.read_i16();
    data.skip(4); // y_min and x_max
    glyph.y_max = data.read_i16();
    if (contours < 0) {
        read_components(data, glyph);
        if (glyph.components.back().flags & GLYPH_COMPONENT::HAS_PROGRAM)
            glyph.program = data.read_bytes(size_t(data.read_u16()));
    }
    if (contours > 0) {
        for (int i = 0; i < contours; i++)
            if (!add_contour_end(glyph, data.read_u16() + 1)) return {};
        glyph.program = data.read_bytes(size_t(data.read_u16()));
        read_points(data, glyph);
    }
    return data.overran() ? GLYPH_OUTLINE() : glyph;
}

OUTLINE_POINT read_compact_step(FONT_STREAM &data)
{
    const int word = data.read_u16(), code = word & 0x3FFF, quarter = word >> 14;
    // A very long step follows as two numbers. The first word then only says whether the point is on the curve.
    if (code == 0 && quarter < 2) {
        const int dx = data.read_i16();
        return {{dx, data.read_i16()}, quarter == 0};
    }
    FONT_POINT step = read_compact_lengths(data, code);
    for (int turn = 0; turn < quarter; turn++) step = {-step.y, step.x};
    // x is stored doubled, and is odd for a point off the curve.
    return {{step.x >> 1, step.y}, step.x % 2 == 0};
}

GLYPH_OUTLINE read_compact_glyph(FONT_STREAM data)
{
    GLYPH_OUTLINE glyph;
    const int contours = data.read_i16();
    if (contours < 0) read_components(data, glyph);
    int count = 0;
    for (int i = 0; i < contours; i++) {
        count += data.read_varint() + 1;
        if (!add_contour_end(glyph, count)) return {};
    }
    int16_t x = 0, y = 0;
    for (int i = 0; i < count; i++) {
        const OUTLINE_POINT step = read_compact_step(data);
        x = int16_t(x + step.x);
        y = int16_t(y + step.y);
        glyph.points.push_back({{x, y}, step.on_curve});
        glyph.x_min = i ? std::min<int>(glyph.x_min, x) : x;
        glyph.y_max = i ? std::max<int>(glyph.y_max, y) : y;
    }
    return data.overran() ? GLYPH_OUTLINE() : glyph;
}

void embolden_outline(OUTLINE &outline, int stroke)
{
    if (stroke == 0) return;
    const std::vector<OUTLINE_POINT> old_points = outline.points;
    outline.each_contour([&](int start, int count) {
        const auto old = std::span(old_points).subspan(start, count);
        const auto moved = std::span(outline.points).subspan(start, count);
        for (int i = 0; i < count; i++)
            moved[i] = {emboldened(old[(i + count - 1) % count], old[i], old[(i + 1) % count], stroke), old[i].on_curve};
        keep_order_of_neighbours(old, moved);
        keep_uprights_upright(old, moved);
    });
}
