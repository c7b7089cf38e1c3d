// Finds the heights and stroke widths that the letters of a font share. The constructor measures them in font units, once for a
// font. `set_size` scales them and rounds the heights to whole pixels. glyph_fitting.cpp then moves the points of each glyph to
// these heights and widths. `map_heights`, which the game's own fonts (FONT_TABLE) don't use, only stretches it between the
// heights.
#include "engine/font/auto_hinter.h"

#include "engine/font/outline_analysis.h"

#include <array>
#include <string_view>

namespace {

/// In glyphs. A font with so many is made for several scripts and has rules of its own. The game's own fonts are smaller, so only
/// somebody who puts another font in their place needs these rules.
constexpr int LARGE_FONT = 1000;

/// The middle value, or 0 if there are no values.
int median(std::vector<int> values)
{
    if (values.empty()) return 0;
    std::ranges::sort(values);
    return values[values.size() / 2];
}

/// The outline of a glyph, or that of its first component.
GLYPH_OUTLINE load_shape(const FONT_FILE &font, int glyph)
{
    const GLYPH_OUTLINE shape = font.load_glyph(glyph);
    return shape.components.empty() ? shape : font.load_glyph(shape.components[0].glyph);
}

/// The median of the highest or lowest points of these letters.
int measure_extreme(const FONT_FILE &font, std::string_view letters, bool highest)
{
    std::vector<int> extremes;
    for (const char letter : letters) {
        const GLYPH_OUTLINE glyph = load_shape(font, font.char_to_glyph(uint8_t(letter)));
        std::vector<int> heights;
        glyph.each_contour([&](int start, int count) {
            for (int i = start; count > 1 && i < start + count; i++) heights.push_back(glyph.points[size_t(i)].y);
        });
        if (!heights.empty()) extremes.push_back(highest ? std::ranges::max(heights) : std::ranges::min(heights));
    }
    return median(extremes);
}

/// The letters at which a zone is measured: those with flat and those with round ends.
struct ZONE_LETTERS {
    const char *flat, *round;
    bool top; ///< true if their tops are measured, false if their feet are
};
constexpr ZONE_LETTERS ZONE_SAMPLES[GLOBAL_HINTS::ZONES] = {
    {"bdhkl", "f", true},        // ASCENDERS
    {"EFHIL", "CGOQ", true},     // CAPITALS
    {"7", "089", true},          // FIGURES
    {"z", "eco", true},          // SMALL_LETTERS
    {"AFHILTZ", "CJOSU", false}, // CAPITAL_FEET
    {"r", "ceos", false},        // SMALL_FEET
    {"1247", "035689", false},   // FIGURE_FEET
    {"pq", "g", false},          // DESCENDERS
    {"[]", "{}()", true},        // BRACKETS
    {"[]", "{}()", false},       // BRACKET_FEET
};

/// `a` and `b` are in font units.
bool nearly(int a, int b) { return std::abs(a - b) < 3; }

/// Gives tops and feet the same overshoot if they nearly have it already.
void even_out_overshoots(std::array<HEIGHT_ZONE, GLOBAL_HINTS::ZONES> &zones)
{
    using enum GLOBAL_HINTS::ZONE;
    const int common = median({zones[CAPITALS].overshoot, zones[SMALL_LETTERS].overshoot, zones[FIGURES].overshoot,
                               -zones[CAPITAL_FEET].overshoot, -zones[SMALL_FEET].overshoot, -zones[FIGURE_FEET].overshoot,
                               -zones[DESCENDERS].overshoot});
    constexpr std::pair<int, int> PAIRS[] = {
        {CAPITAL_FEET, CAPITALS}, {SMALL_FEET, SMALL_LETTERS}, {FIGURE_FEET, FIGURES}, {BRACKET_FEET, BRACKETS}};
    for (const auto &[foot, top] : PAIRS) {
        int &below = zones[size_t(foot)].overshoot, &above = zones[size_t(top)].overshoot;
        const int average = (above - below + 1) >> 1;
        for (const int overshoot : {common, average}) {
            if (!nearly(overshoot, above) || !nearly(-overshoot, below)) continue;
            above = overshoot;
            below = -overshoot;
            break;
        }
    }
    if (nearly(common, zones[ASCENDERS].overshoot)) zones[ASCENDERS].overshoot = common;
    if (nearly(-common, zones[DESCENDERS].overshoot)) zones[DESCENDERS].overshoot = -common;
}

} // namespace

AUTO_HINTER::AUTO_HINTER(const FONT_FILE &font) : large_font(font.glyph_count >= LARGE_FONT), units_per_em(font.units_per_em)
{
    const FONT_STREAM table = font.open_table("COFG"); // only fonts from elsewhere have this table of measured hints
    if (table.length() && !font.is_emboldened()) read_table(table);
    else measure(font);
}

void AUTO_HINTER::read_table(FONT_STREAM table)
{
    table.skip(2); // not used
    for (HEIGHT_ZONE &zone : hints.zones) {
        zone.flat = table.read_i16();
        zone.overshoot = table.read_i16();
    }
    for (int i = 0; i < GLOBAL_HINTS::STEMS; i++) {
        hints.upright_stems[size_t(i)] = std::max(table.read_i16(), 0);
        hints.level_stems[size_t(i)] = std::max(table.read_i16(), 0);
    }
}

void AUTO_HINTER::measure(const FONT_FILE &font)
{
    for (size_t i = 0; i < hints.zones.size(); i++) {
        const ZONE_LETTERS &letters = ZONE_SAMPLES[i];
        HEIGHT_ZONE &zone = hints.zones[i];
        zone.flat = measure_extreme(font, letters.flat, letters.top);
        const int overshoot = measure_extreme(font, letters.round, letters.top) - zone.flat;
        zone.overshoot = letters.top ? std::max(overshoot, 0) : std::min(overshoot, 0);
    }
    even_out_overshoots(hints.zones);
    measure_stems(font);
}

/// Measures the strokes of the letter "o". In a large font, or one without that letter, measures 32 glyphs instead.
void AUTO_HINTER::measure_stems(const FONT_FILE &font)
{
    constexpr int SAMPLES = 32, ATTEMPTS = 5;
    std::vector<int> upright, level;
    const auto add = [&](const GLYPH_OUTLINE &glyph) {
        const STEM_WIDTHS widths = collect_stem_widths(glyph, units_per_em);
        if (!widths.upright.empty()) upright.push_back(median(widths.upright));
        if (!widths.level.empty()) level.push_back(median(widths.level));
    };
    const GLYPH_OUTLINE round = load_shape(font, font.char_to_glyph('o'));
    const bool by_letter = !large_font && !round.contour_ends.empty();
    if (by_letter) {
        add(round);
    } else {
        const int step = std::max(font.glyph_count / SAMPLES, 1);
        for (int glyph = font.glyph_count / (2 * SAMPLES), sample = 0; sample < SAMPLES && glyph < font.glyph_count; sample++) {
            for (int attempt = 0; attempt < ATTEMPTS; attempt++) {
                const GLYPH_OUTLINE shape = load_shape(font, glyph + attempt);
                if (shape.contour_ends.empty()) continue;
                add(shape);
                break;
            }
            glyph += step;
        }
    }
    hints.upright_stems[0] = median(upright);
    hints.level_stems[0] = median(level);
    if (!by_letter && std::abs(hints.upright_stems[0] - hints.level_stems[0]) <= 1)
        hints.upright_stems[0] = hints.level_stems[0] = std::min(hints.upright_stems[0], hints.level_stems[0]);
}

/// Converts font units to 64ths of a pixel. `pixels` is the size of the em.
int AUTO_HINTER::scaled(int units, int pixels) const
{
    const int64_t product = int64_t(units) * pixels * ONE_PIXEL + units_per_em / 2;
    return saturated(product / units_per_em);
}

void AUTO_HINTER::set_size(FONT_POINT pixels_per_em)
{
    if (size.x == pixels_per_em.x && size.y == pixels_per_em.y) return;
    size = pixels_per_em;
    round_zones();
    scale_stems();
    stretch_heights();
}

/// Sets `zone_places`, the heights in whole pixels.
void AUTO_HINTER::round_zones()
{
    using enum GLOBAL_HINTS::ZONE;
    constexpr int GENEROUS = 9; // in 64ths of a pixel; rounds small letters rather up than down
    const int lift = large_font ? 0 : GENEROUS;
    const int small_height = scaled(hints.zones[SMALL_LETTERS].flat, size.y) + lift;
    const int small_rounding = round_to_pixel(small_height) - small_height;
    for (size_t i = 0; i < hints.zones.size(); i++) {
        const HEIGHT_ZONE &zone = hints.zones[i];
        int flat = zone.flat;
        // Figures get the height of capitals if they differ by half a pixel at most.
        const bool like_capitals =
            i == FIGURES && !large_font && std::abs(scaled(hints.zones[CAPITALS].flat - flat, size.y)) <= ONE_PIXEL / 2;
        if (like_capitals) flat = hints.zones[CAPITALS].flat;
        int place = scaled(flat, size.y);
        if (i == SMALL_LETTERS) place += lift;
        // All that rises above the small letters moves with their rounding.
        if (i == ASCENDERS || i == CAPITALS || i == FIGURES || i == BRACKETS) place += small_rounding;
        // Round letters go beyond the flat ones only if that is at least three quarters of a pixel.
        const int beyond = (scaled(std::abs(zone.overshoot), size.y) + ONE_PIXEL / 4) & -ONE_PIXEL;
        zone_places[i] = {round_to_pixel(place), zone.overshoot < 0 ? -beyond : beyond};
    }
}

/// Sets the widths of strokes. Here only similar widths become equal; each stroke is rounded when its glyph is adjusted.
void AUTO_HINTER::scale_stems()
{
    const auto scale = [&](const auto &widths, auto &places, int pixels) {
        constexpr int THINNEST = 33; // in 64ths of a pixel
        for (size_t i = 0; i < widths.size(); i++) {
            places[i] = widths[i] ? std::max(THINNEST, scaled(widths[i], pixels)) : 0;
            // A width that is nearly the usual one becomes the usual one.
            if (places[i] && std::abs(places[i] - places[0]) <= ONE_PIXEL / 2) places[i] = places[0];
        }
    };
    scale(hints.upright_stems, upright_places, size.x);
    scale(hints.level_stems, level_places, size.y);
}

/// Sets `bands`, which `map_heights` uses. Between two of the four lines, heights are stretched so that both lines come to their
/// rounded places. Above the first and below the last, letters keep their scale.
void AUTO_HINTER::stretch_heights()
{
    using enum GLOBAL_HINTS::ZONE;
    constexpr std::array<GLOBAL_HINTS::ZONE, 4> LINES = {CAPITALS, SMALL_LETTERS, SMALL_FEET, DESCENDERS};
    const FIXED plain = fixed_divide(size.y * ONE_PIXEL, units_per_em);
    const auto height = [&](size_t line) { return hints.zones[LINES[line]].flat; };
    const auto place = [&](size_t line) { return zone_places[LINES[line]].flat; };
    bands[0] = {plain, place(0) - fixed_multiply(height(0), plain)};
    bands[4] = {plain, place(3) - fixed_multiply(height(3), plain)};
    heights_in_order = true;
    for (size_t band = 1; band < 4; band++) {
        heights_in_order = heights_in_order && height(band) <= height(band - 1);
        const FIXED scale = fixed_divide(place(band - 1) - place(band), height(band - 1) - height(band));
        const int middle = fixed_multiply(height(band - 1) + height(band), scale);
        bands[band] = {scale, (place(band - 1) + place(band) - middle + 1) >> 1};
    }
}

/// The index of the band that contains this height, which is in font units.
static size_t band_at(const GLOBAL_HINTS &hints, int height)
{
    using enum GLOBAL_HINTS::ZONE;
    if (height >= hints.zones[CAPITALS].flat) return 0;
    if (height >= hints.zones[SMALL_LETTERS].flat) return 1;
    if (height >= hints.zones[SMALL_FEET].flat) return 2;
    return height > hints.zones[DESCENDERS].flat ? 3 : 4;
}

bool AUTO_HINTER::map_heights(HINTED_OUTLINE &glyph) const
{
    if (!heights_in_order) return false;
    for (size_t i = 0; i < glyph.units.size(); i++) {
        const int height = glyph.units[i].y;
        const BAND &band = bands[band_at(hints, height)];
        glyph.places[i].y = fixed_multiply(height, band.scale) + band.offset;
    }
    return true;
}
