#include "engine/font/scaler.h"

#include "engine/font/sharpen.h"

namespace {

constexpr int POINTS_PER_INCH = 72;
constexpr int MAX_PIXELS_PER_EM = 1024, MAX_DROPOUT_PIXELS_PER_EM = 255;
/// A damaged glyph may contain itself, and may reach anywhere.
constexpr int MAX_COMPONENT_DEPTH = 8, MAX_COMPONENTS = 64, MAX_COORDINATE = 1 << 20;

int bounded(int64_t value) { return int(std::clamp<int64_t>(value, -MAX_COORDINATE, MAX_COORDINATE)); }

void move(OUTLINE &outline, int dx, int dy)
{
    for (FONT_POINT &point : outline.points) point = {bounded(int64_t(point.x) + dx), bounded(int64_t(point.y) + dy)};
}

void transform(OUTLINE &outline, const TRANSFORM_MATRIX &matrix)
{
    for (FONT_POINT &point : outline.points) {
        const FONT_POINT moved = matrix(point);
        point = {bounded(moved.x), bounded(moved.y)};
    }
}

FIXED to_fixed(int sixty_fourths) { return saturated(int64_t(sixty_fourths) * (FIXED_ONE / ONE_PIXEL)); }
FIXED scaled(int units, FIXED scale) { return saturated(int64_t(units) * scale); }

} // namespace

FONT_SCALER::FONT_SCALER(const FONT_FILE &file, const TRANSFORM_MATRIX &size, int x_dots_per_inch, int y_dots_per_inch)
    : font(file)
{
    const FIXED across = fixed_length(size.xx, size.yx), up = fixed_length(size.xy, size.yy);
    const FONT_POINT em{fixed_multiply(across, fixed_divide(x_dots_per_inch, POINTS_PER_INCH)),
                        fixed_multiply(up, fixed_divide(y_dots_per_inch, POINTS_PER_INCH))};
    if (round_fixed(std::min(em.x, em.y)) < 1 || round_fixed(std::max(em.x, em.y)) > MAX_PIXELS_PER_EM) return;

    pixels_per_em = {round_fixed(em.x), round_fixed(em.y)};
    scale = {em.x / font.units_per_em, em.y / font.units_per_em};
    matrix = {fixed_divide(size.xx, across), fixed_divide(size.xy, up), fixed_divide(size.yx, across), fixed_divide(size.yy, up)};
    if (font.horizontal) horizontal = scale_line(*font.horizontal, false);
    if (font.vertical) vertical = scale_line(*font.vertical, true);
    measure_levels();
}

LINE_METRICS FONT_SCALER::scale_line(const LINE_HEADER &header, bool runs_down) const
{
    const auto in_x = [&](int units) { return matrix({scaled(units, scale.x), 0}); };
    const auto in_y = [&](int units) { return matrix({0, scaled(units, scale.y)}); };
    FONT_POINT caret{header.caret_run, header.caret_rise};
    for (int i = 0; i < 16 && std::max(std::abs(caret.x), std::abs(caret.y)) < FIXED_ONE; i++) caret = {caret.x * 2, caret.y * 2};
    if (runs_down)
        return {in_x(header.ascender), in_x(header.descender), in_x(header.line_gap), in_y(header.max_advance), matrix(caret)};
    return {in_y(header.ascender), in_y(header.descender),        in_y(header.line_gap),         in_x(header.max_advance),
            matrix(caret),         in_y(font.underline_position), in_y(font.underline_thickness)};
}

/// The baseline, and the flat tops and feet of letters that have them.
void FONT_SCALER::measure_levels()
{
    levels = {0};
    for (const char letter : {'x', 'H', 'l', 'p'}) {
        const int index = font.char_to_glyph(letter);
        const GLYPH_OUTLINE glyph = font.load_glyph(index);
        if (index == 0 || glyph.points.empty()) continue;
        const auto [lowest, highest] = std::ranges::minmax(glyph.points, {}, &FONT_POINT::y);
        levels.push_back(to_pixels(letter == 'p' ? lowest : highest).y);
    }
}

FONT_POINT FONT_SCALER::to_pixels(FONT_POINT units) const
{
    const auto convert = [&](int value, int per_em) {
        const int64_t twice = int64_t(value) * per_em * ONE_PIXEL * 2 + font.units_per_em, divisor = 2 * font.units_per_em;
        return bounded(twice / divisor - (twice % divisor < 0));
    };
    return {convert(units.x, pixels_per_em.x), convert(units.y, pixels_per_em.y)};
}

FONT_SCALER::SCALED_GLYPH FONT_SCALER::scale_glyph(const GLYPH_OUTLINE &glyph, int depth, int &components_left) const
{
    SCALED_GLYPH result{glyph};
    for (FONT_POINT &point : result.points) point = to_pixels(point);
    const int origin = glyph.components.empty() ? glyph.x_min - glyph.left_side_bearing : 0;
    result.origin = to_pixels({origin, 0}).x;
    result.advance = to_pixels({origin + glyph.advance_width, 0}).x - result.origin;
    for (const GLYPH_COMPONENT &component : glyph.components) {
        if (depth == MAX_COMPONENT_DEPTH || components_left == 0) break;
        components_left--;
        merge_component(result, scale_glyph(font.load_glyph(component.glyph), depth + 1, components_left), component);
    }
    return result;
}

void FONT_SCALER::merge_component(SCALED_GLYPH &whole, SCALED_GLYPH part, const GLYPH_COMPONENT &component) const
{
    transform(part, component.matrix);
    if (component.flags & component.OFFSETS) {
        FONT_POINT offset = to_pixels({component.argument_1, component.argument_2});
        if (component.flags & component.ROUND_OFFSETS) offset = {round_to_pixel(offset.x), round_to_pixel(offset.y)};
        move(part, offset.x, offset.y);
    } else if (size_t(component.argument_1) < whole.points.size() && size_t(component.argument_2) < part.points.size()) {
        const FONT_POINT there = whole.points[component.argument_1], here = part.points[component.argument_2];
        move(part, there.x - here.x, there.y - here.y);
    }
    if (component.flags & component.GIVES_METRICS) {
        whole.origin = part.origin;
        whole.advance = part.advance;
    }
    for (const int end : part.contour_ends) whole.contour_ends.push_back(int(whole.points.size()) + end);
    whole.points.insert(whole.points.end(), part.points.begin(), part.points.end());
}

RENDERED_GLYPH FONT_SCALER::render_glyph(int code, int flags, FONT_POINT fraction) const
{
    RENDERED_GLYPH result;
    if (pixels_per_em.x == 0) return result;
    result.index = flags & RENDER_BY_INDEX ? code : font.char_to_glyph(code);
    const GLYPH_OUTLINE design = font.load_glyph(result.index);
    int components_left = MAX_COMPONENTS;
    SCALED_GLYPH glyph = scale_glyph(design, 0, components_left);

    move(glyph, -glyph.origin, 0);
    const int advance = flags & RENDER_SUB_PIXEL ? glyph.advance : round_to_pixel(glyph.advance);
    if (flags & (RENDER_CENTRED | RENDER_FILTERED)) move(glyph, (advance - glyph.advance) >> 1, 0);
    if (flags & RENDER_SUB_PIXEL) move(glyph, fraction.x, -fraction.y);
    else if (flags & RENDER_SHARP) sharpen_outline(glyph, pixels_per_em.y, levels);
    transform(glyph, matrix);

    result.device_advance = matrix({to_fixed(advance), 0});
    result.device_advance_height = matrix({0, to_fixed(to_pixels({0, design.advance_height}).y)});
    result.linear_advance = matrix({scaled(design.advance_width, scale.x), 0});
    result.linear_advance_height = matrix({0, scaled(design.advance_height, scale.y)});
    result.vertical_origin = matrix(to_pixels({design.advance_width / 2, design.y_max + design.top_side_bearing}));

    if (flags & RENDER_BITMAP) {
        const SCAN_OPTIONS options{.grey = !(flags & RENDER_ONE_BIT),
                                   .dropout = pixels_per_em.x <= MAX_DROPOUT_PIXELS_PER_EM,
                                   .box_only = bool(flags & RENDER_BOX_ONLY),
                                   .tolerance = std::min(pixels_per_em.x, pixels_per_em.y) * ONE_PIXEL / (font.units_per_em * 2)};
        result.bitmap = scan_convert(glyph, options);
        if (flags & RENDER_FILTERED && options.grey && !result.bitmap.pixels.empty()) widen_filter(result.bitmap);
    }
    if (flags & RENDER_OUTLINE) result.outline = std::move(glyph);
    return result;
}
