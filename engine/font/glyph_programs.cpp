// Keeps what the programs of a font share, and runs them at the right time: once for the font, for each size, and for each glyph.
// program_run.h carries out the instructions of a program.
#include "engine/font/program_run.h"

static std::span<const uint8_t> whole_table(const FONT_FILE &font, std::string_view tag)
{
    FONT_STREAM table = font.open_table(tag);
    return table.read_bytes(table.length());
}

GLYPH_PROGRAMS::GLYPH_PROGRAMS(const FONT_FILE &font)
    : font_program(whole_table(font, "fpgm")), size_program(whole_table(font, "prep")), units_per_em(font.units_per_em)
{
    FONT_STREAM values = font.open_table("cvt "), maxima = font.open_table("maxp");
    control_units.resize(values.length() / 2);
    for (int16_t &value : control_units) value = int16_t(values.read_i16());
    control_values.resize(control_units.size());
    twilight = HINT_ZONE(size_t(maxima.seek(16).read_u16()));
    storage.resize(size_t(maxima.read_u16()));
    functions.resize(size_t(maxima.read_u16()));
    most_instructions = size_t(maxima.read_u16());
    stack_size = size_t(maxima.read_u16());
    HINT_ZONE nothing;
    PROGRAM_RUN(*this, nothing, PROGRAM_RUN::FOR_FONT).run(font_program);
}

int GLYPH_PROGRAMS::scaled(int units) const
{
    const int64_t product = int64_t(units) * pixels_per_em * ONE_PIXEL, half = units_per_em / 2;
    return saturated(product >= 0 ? (product + half) / units_per_em : -((half - product) / units_per_em));
}

GLYPH_PROGRAMS::RESULT GLYPH_PROGRAMS::set_size(FONT_POINT new_size)
{
    if (new_size.x == size.x && new_size.y == size.y) return FINISHED;
    size = new_size;
    pixels_per_em = std::max(size.x, size.y);
    ratio = {fixed_divide(size.x, pixels_per_em), fixed_divide(size.y, pixels_per_em)};
    for (size_t i = 0; i < control_values.size(); i++) control_values[i] = scaled(control_units[i]);
    twilight = HINT_ZONE(twilight.current.size());
    twilight.contour_ends = {int(twilight.current.size())};
    instructions.clear(); // also those of the font program: the size program must define those that the glyphs use
    first_settings = settings = HINT_SETTINGS();
    if (std::min(size.x, size.y) <= 1) return FINISHED;
    HINT_ZONE nothing;
    const RESULT result = PROGRAM_RUN(*this, nothing, PROGRAM_RUN::FOR_SIZE).run(size_program);
    first_settings = settings;
    return result;
}

/// Moves the glyph's origin to a whole pixel, and its advance to the designed distance from there, in whole pixels. The other
/// pair of phantom points, for vertical writing, is always 0 here.
static void round_phantom_points(HINT_ZONE &zone)
{
    const size_t first = zone.current.size() - PHANTOM_POINTS;
    const auto settle = [&](size_t point, int32_t FONT_POINT::*axis) {
        const int distance = zone.original[point + 1].*axis - zone.original[point].*axis;
        zone.current[point].*axis = round_to_pixel(zone.current[point].*axis);
        zone.current[point + 1].*axis = zone.current[point].*axis + round_to_pixel(distance);
    };
    settle(first, &FONT_POINT::x);
    settle(first + 2, &FONT_POINT::y);
}

GLYPH_PROGRAMS::RESULT GLYPH_PROGRAMS::run(std::span<const uint8_t> program, HINT_ZONE &zone)
{
    if (program.empty() || std::min(size.x, size.y) <= 1 || first_settings.control & HINT_SETTINGS::NO_GLYPH_PROGRAMS)
        return FINISHED;
    zone.original = zone.current;
    if (ratio.x != ratio.y)
        for (FONT_POINT &point : zone.units) point = {fixed_multiply(point.x, ratio.x), fixed_multiply(point.y, ratio.y)};
    round_phantom_points(zone);
    settings = first_settings.control & HINT_SETTINGS::FIRST_DEFAULTS ? HINT_SETTINGS() : first_settings;
    if (settings.single_width_units) settings.single_width = scaled(settings.single_width_units);
    return PROGRAM_RUN(*this, zone, PROGRAM_RUN::FOR_GLYPH).run(program);
}
