// The way of a glyph from the font file to pixels, as `render_glyph` takes it:
// 1. `load_glyph` reads its outline in font units. A letter with an accent consists of other glyphs, its components.
// 2. `scale_glyph` converts the points to 64ths of a pixel, and puts the components together.
// 3. `hint` moves the points, so that strokes, tops and feet end at the edges of pixels and are not blurred.
//    AUTO_HINTER finds out by itself where they belong; the game's texts use it. GLYPH_PROGRAMS runs the font's own programs
//    instead, if the caller asks for them with RENDER_BY_PROGRAM (`choose_hinting`).
// 4. `scan_convert` fills the outline.
#include "engine/font/scaler.h"

namespace {

constexpr int POINTS_PER_INCH = 72;
constexpr int MAX_PIXELS_PER_EM = 1024, MAX_DROPOUT_PIXELS_PER_EM = 255;
/// Limits for damaged glyphs, which may contain themselves or have points anywhere.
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
    if (font.horizontal) horizontal = scale_line(*font.horizontal, RUNS_ACROSS);
    if (font.vertical) vertical = scale_line(*font.vertical, RUNS_DOWN);
}

LINE_METRICS FONT_SCALER::scale_line(const LINE_HEADER &header, LINE_DIRECTION direction) const
{
    const auto in_x = [&](int units) { return matrix({scaled(units, scale.x), 0}); };
    const auto in_y = [&](int units) { return matrix({0, scaled(units, scale.y)}); };
    // The caret is only a direction. It is made long so that it stays exact when it is rotated.
    constexpr int MOST_DOUBLINGS = 16;
    FONT_POINT caret{header.caret_run, header.caret_rise};
    for (int i = 0; i < MOST_DOUBLINGS && std::max(std::abs(caret.x), std::abs(caret.y)) < FIXED_ONE; i++)
        caret = {caret.x * 2, caret.y * 2};
    if (direction == RUNS_DOWN)
        return {in_x(header.ascender), in_x(header.descender), in_x(header.line_gap), in_y(header.max_advance), matrix(caret)};
    return {in_y(header.ascender), in_y(header.descender),        in_y(header.line_gap),         in_x(header.max_advance),
            matrix(caret),         in_y(font.underline_position), in_y(font.underline_thickness)};
}

FONT_POINT FONT_SCALER::to_64ths(FONT_POINT units) const
{
    // Rounded to the nearest 64th, halves upwards.
    const auto convert = [&](int value, int per_em) {
        const int64_t twice = int64_t(value) * per_em * ONE_PIXEL * 2 + font.units_per_em, divisor = 2 * font.units_per_em;
        return bounded(twice / divisor - (twice % divisor < 0));
    };
    return {convert(units.x, pixels_per_em.x), convert(units.y, pixels_per_em.y)};
}

FONT_SCALER::HINTING FONT_SCALER::choose_hinting(int code, int flags)
{
    HINTING hinting{.is_figure = !(flags & RENDER_BY_INDEX) && code >= '0' && code <= '9', .grey = !(flags & RENDER_ONE_BIT)};
    if (flags & RENDER_SUB_PIXEL) return hinting;
    const bool asks_for_programs = flags & RENDER_BY_PROGRAM;
    if (asks_for_programs && !font.is_compact()) {
        if (std::min(pixels_per_em.x, pixels_per_em.y) < font.smallest_hinted_size) return hinting;
        if (!programs) programs = std::make_unique<GLYPH_PROGRAMS>(font);
        programs->set_size(pixels_per_em);
        hinting.how = HINTING::BY_PROGRAM;
    } else if (asks_for_programs || flags & (RENDER_FITTED | RENDER_HEIGHTS_FITTED)) {
        if (!hinter) hinter = std::make_unique<AUTO_HINTER>(font);
        hinter->set_size(pixels_per_em);
        hinting.how = flags & RENDER_HEIGHTS_FITTED ? HINTING::HEIGHTS_FITTED : HINTING::FITTED;
    }
    return hinting;
}

/// `units` are the glyph's points, origin and advance in font units.
void FONT_SCALER::hint(SCALED_GLYPH &glyph, const std::vector<FONT_POINT> &units, std::span<const uint8_t> program,
                       const HINTING &hinting) const
{
    const size_t count = glyph.points.size();
    if (hinting.how == HINTING::UNHINTED || count == 0) return;
    std::vector<FONT_POINT> places(glyph.points.begin(), glyph.points.end());
    // The four phantom points follow the glyph's own: origin, advance, and two vertical ones that are not used.
    places.insert(places.end(), {{glyph.origin, 0}, {glyph.origin + glyph.advance, 0}});
    places.resize(count + PHANTOM_POINTS);
    std::vector<uint8_t> on_curve;
    for (const OUTLINE_POINT &point : glyph.points) on_curve.push_back(point.on_curve);

    if (hinting.how == HINTING::BY_PROGRAM) {
        HINT_ZONE zone(places.size());
        zone.current = std::move(places);
        zone.units = units;
        std::ranges::copy(on_curve, zone.on_curve.begin());
        zone.contour_ends = glyph.contour_ends;
        programs->run(program, zone);
        places = std::move(zone.current);
        std::copy_n(zone.on_curve.begin(), count, on_curve.begin());
    } else {
        HINTED_OUTLINE outline{units, std::move(places), on_curve, glyph.contour_ends};
        if (hinting.how == HINTING::HEIGHTS_FITTED) hinter->map_heights(outline);
        else hinter->hint(outline, hinting.is_figure, hinting.grey);
        places = std::move(outline.places);
    }
    for (size_t i = 0; i < count; i++) glyph.points[i] = {{bounded(places[i].x), bounded(places[i].y)}, bool(on_curve[i])};
    glyph.origin = bounded(places[count].x);
    glyph.advance = bounded(places[count + 1].x) - glyph.origin;
}

/// The points of a glyph that was put together from components, converted back to font units.
std::vector<FONT_POINT> FONT_SCALER::units_of_scaled(const SCALED_GLYPH &glyph) const
{
    const auto unscaled = [&](FONT_POINT place) {
        return FONT_POINT{fixed_multiply(place.x, fixed_divide(font.units_per_em, pixels_per_em.x * ONE_PIXEL)),
                          fixed_multiply(place.y, fixed_divide(font.units_per_em, pixels_per_em.y * ONE_PIXEL))};
    };
    std::vector<FONT_POINT> units;
    for (const FONT_POINT &point : glyph.points) units.push_back(unscaled(point));
    units.push_back(unscaled({glyph.origin, 0}));
    units.push_back(unscaled({glyph.origin + glyph.advance, 0}));
    units.resize(glyph.points.size() + PHANTOM_POINTS);
    return units;
}

FONT_SCALER::SCALED_GLYPH FONT_SCALER::scale_glyph(const GLYPH_OUTLINE &glyph, int depth, int &components_left,
                                                   const HINTING &hinting) const
{
    SCALED_GLYPH result{glyph};
    for (FONT_POINT &point : result.points) point = to_64ths(point);
    const int origin = glyph.components.empty() ? glyph.x_min - glyph.left_side_bearing : 0;
    result.origin = to_64ths({origin, 0}).x;
    result.advance = to_64ths({origin + glyph.advance_width, 0}).x - result.origin;
    if (glyph.components.empty()) {
        std::vector<FONT_POINT> units(glyph.points.begin(), glyph.points.end());
        units.insert(units.end(), {{origin, 0}, {origin + glyph.advance_width, 0}, {}, {}});
        hint(result, units, glyph.program, hinting);
        return result;
    }

    // In a font with 1,000 glyphs or more, and if only heights are adjusted, the components are first put together and then
    // adjusted as one.
    const bool hints_whole = hinting.how == HINTING::HEIGHTS_FITTED || (hinting.how == HINTING::FITTED && hinter->large_font);
    for (const GLYPH_COMPONENT &component : glyph.components) {
        if (depth == MAX_COMPONENT_DEPTH || components_left == 0) break;
        components_left--;
        const GLYPH_OUTLINE part = font.load_glyph(component.glyph);
        merge_component(result, scale_glyph(part, depth + 1, components_left, hints_whole ? HINTING() : hinting), component);
    }
    if (hints_whole || hinting.how == HINTING::BY_PROGRAM) hint(result, units_of_scaled(result), glyph.program, hinting);
    return result;
}

void FONT_SCALER::merge_component(SCALED_GLYPH &whole, SCALED_GLYPH part, const GLYPH_COMPONENT &component) const
{
    transform(part, component.matrix);
    if (component.flags & component.OFFSETS) {
        FONT_POINT offset = to_64ths({component.argument_1, component.argument_2});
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

RENDERED_GLYPH FONT_SCALER::render_glyph(int code, int flags, FONT_POINT fraction)
{
    RENDERED_GLYPH result;
    if (pixels_per_em.x == 0) return result;
    result.index = flags & RENDER_BY_INDEX ? code : font.char_to_glyph(code);
    const GLYPH_OUTLINE design = font.load_glyph(result.index);
    int components_left = MAX_COMPONENTS;
    SCALED_GLYPH glyph = scale_glyph(design, 0, components_left, choose_hinting(code, flags));

    move(glyph, -glyph.origin, 0);
    const int advance = flags & RENDER_SUB_PIXEL ? glyph.advance : round_to_pixel(glyph.advance);
    if (flags & (RENDER_CENTRED | RENDER_FILTERED)) move(glyph, (advance - glyph.advance) >> 1, 0);
    if (flags & RENDER_SUB_PIXEL) move(glyph, fraction.x, -fraction.y);
    transform(glyph, matrix);

    result.device_advance = matrix({to_fixed(advance), 0});
    result.device_advance_height = matrix({0, to_fixed(to_64ths({0, design.advance_height}).y)});
    result.linear_advance = matrix({scaled(design.advance_width, scale.x), 0});
    result.linear_advance_height = matrix({0, scaled(design.advance_height, scale.y)});
    result.vertical_origin = matrix(to_64ths({design.advance_width / 2, design.y_max + design.top_side_bearing}));

    if (flags & RENDER_BITMAP) {
        const int half_a_unit = std::min(pixels_per_em.x, pixels_per_em.y) * ONE_PIXEL / (font.units_per_em * 2);
        const SCAN_OPTIONS options{.grey = !(flags & RENDER_ONE_BIT),
                                   .dropout = pixels_per_em.x <= MAX_DROPOUT_PIXELS_PER_EM,
                                   .box_only = bool(flags & RENDER_BOX_ONLY),
                                   .tolerance = half_a_unit};
        result.bitmap = scan_convert(glyph, options);
        if (flags & RENDER_FILTERED && options.grey && !result.bitmap.pixels.empty()) widen_filter(result.bitmap);
    }
    if (flags & RENDER_OUTLINE) result.outline = std::move(glyph);
    return result;
}
