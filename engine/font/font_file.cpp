// Reads the tables of a TrueType file. The numbers in `seek` are the positions of their fields, in bytes. The tables:
// - "head" and "maxp": the units in which the font is drawn, and the number of glyphs;
// - "loca" and "glyf": where each glyph begins, and the outlines;
// - "hhea" and "hmtx": the height of a line, and each glyph's width; "vhea" and "vmtx": the same for vertical text;
// - "cmap": maps from a character's code to its glyph; "post": the underline.
#include "engine/font/font_file.h"

#include <tuple>

namespace {

/// The last field of "head" in a font whose glyphs are not stored as in TrueType, but as `read_compact_glyph` reads them.
constexpr int COMPACT_GLYPH_FORMAT = 2000;
constexpr int MIN_UNITS_PER_EM = 16, MAX_UNITS_PER_EM = 16384;
enum MAP_FORMAT { BYTE_MAP = 0, SEGMENT_MAP = 4, TRIMMED_MAP = 6 };

uint32_t tag_number(std::string_view tag) { return uint32_t(tag[0] << 24 | tag[1] << 16 | tag[2] << 8 | tag[3]); }

std::optional<LINE_HEADER> read_line_header(FONT_STREAM table)
{
    LINE_HEADER header;
    header.ascender = table.seek(4).read_i16();
    header.descender = table.read_i16();
    header.line_gap = table.read_i16();
    header.max_advance = table.read_u16();
    header.caret_rise = table.seek(18).read_i16();
    header.caret_run = table.read_i16();
    header.long_metrics = table.seek(34).read_u16();
    return table.overran() ? std::nullopt : std::optional(header);
}

/// Returns the advance and the side bearing of a glyph. Glyphs from `long_metrics` on share the last advance.
std::pair<int, int> read_metrics(FONT_STREAM table, int long_metrics, int index)
{
    if (long_metrics == 0) return {0, table.seek(2 * index).read_i16()};
    const int advance = table.seek(4 * std::min(index, long_metrics - 1)).read_u16();
    if (index >= long_metrics) table.seek(4 * long_metrics + 2 * (index - long_metrics));
    return {advance, table.read_i16()};
}

/// Looks a code up in a map of format 4. Its segments are ranges of codes, sorted, and stored in four arrays: the last codes, the
/// first codes, the differences between code and glyph, and the offsets of lists that name the glyphs instead. Such an offset
/// counts from its own position. Two unused bytes follow the first array.
int look_up_in_segments(FONT_STREAM map, int code)
{
    const size_t array_size = map.seek(6).read_u16() & ~1; // the size of each of the four arrays, in bytes
    for (size_t at = 0; at < array_size && !map.overran(); at += 2) {
        if (map.seek(14 + at).read_u16() < code) continue;
        const int first = map.seek(16 + array_size + at).read_u16();
        if (code < first) return 0;
        const int delta = map.seek(16 + 2 * array_size + at).read_u16();
        const size_t range_at = 16 + 3 * array_size + at;
        const int range = map.seek(range_at).read_u16();
        if (range == 0) return (code + delta) & 0xFFFF;
        const int glyph = map.seek(range_at + range + 2 * (code - first)).read_u16();
        return glyph ? (glyph + delta) & 0xFFFF : 0;
    }
    return 0;
}

} // namespace

std::unique_ptr<FONT_FILE> FONT_FILE::open(std::vector<uint8_t> bytes, const FONT_OPTIONS &options)
{
    std::unique_ptr<FONT_FILE> font(new FONT_FILE);
    font->bytes = std::move(bytes);
    return font->read_tables(options) ? std::move(font) : nullptr;
}

bool FONT_FILE::find_directory(int font_index)
{
    FONT_STREAM file(bytes);
    size_t start = 0;
    if (file.read_u32() == tag_number("ttcf")) {
        if (font_index < 0 || uint32_t(font_index) >= file.seek(8).read_u32()) return false;
        start = file.seek(12 + 4 * size_t(font_index)).read_u32();
    }
    directory = file.part(start + 12, 16 * size_t(file.seek(start + 4).read_u16()));
    return !file.overran();
}

FONT_STREAM FONT_FILE::open_table(std::string_view tag) const
{
    FONT_STREAM entries = directory;
    for (size_t at = 0; at < entries.length(); at += 16) {
        if (entries.seek(at).read_u32() != tag_number(tag)) continue;
        const size_t offset = entries.seek(at + 8).read_u32();
        return FONT_STREAM(bytes).part(offset, entries.read_u32());
    }
    return FONT_STREAM();
}

bool FONT_FILE::read_tables(const FONT_OPTIONS &options)
{
    if (!find_directory(options.font_index)) return false;
    FONT_STREAM head = open_table("head"), maxima = open_table("maxp"), post = open_table("post");
    units_per_em = head.seek(18).read_u16();
    smallest_hinted_size = head.seek(46).read_u16();
    const int location_format = head.seek(50).read_i16();
    compact = head.read_i16() == COMPACT_GLYPH_FORMAT;
    glyph_count = maxima.seek(4).read_u16();
    if (head.overran() || maxima.overran() || location_format < 0 || location_format > 1) return false;
    if (units_per_em < MIN_UNITS_PER_EM || units_per_em > MAX_UNITS_PER_EM) return false;

    long_locations = location_format == 1;
    locations = open_table("loca");
    glyphs = open_table("glyf");
    // "loca" has one position more than there are glyphs. A damaged font may have fewer positions than "maxp" promises.
    const int64_t positions = int64_t(locations.length() / (long_locations ? 4 : 2));
    glyph_count = int(std::clamp<int64_t>(positions - 1, 0, glyph_count));
    horizontal = read_line_header(open_table("hhea"));
    vertical = read_line_header(open_table("vhea"));
    if (horizontal) horizontal_metrics = open_table("hmtx");
    if (vertical) vertical_metrics = open_table("vmtx");
    underline_position = post.seek(8).read_i16();
    underline_thickness = post.read_i16();
    const int usual_stroke = units_per_em / 12;
    bold_stroke = fixed_multiply(usual_stroke, options.boldness) - usual_stroke;
    return choose_character_map(options.platform, options.encoding);
}

/// Chooses the map that was asked for, or else the first of format 0, 6 or 4, in this order.
bool FONT_FILE::choose_character_map(int platform, int encoding)
{
    constexpr int UNUSABLE = 4;
    FONT_STREAM table = open_table("cmap");
    int best = UNUSABLE;
    for (int left = table.seek(2).read_u16(); left > 0 && !table.overran(); left--) {
        const int its_platform = table.read_u16(), its_encoding = table.read_u16();
        FONT_STREAM map = table.part(table.read_u32());
        const int format = map.read_u16();
        int rank = UNUSABLE;
        if (format == BYTE_MAP) rank = 1;
        if (format == TRIMMED_MAP) rank = 2;
        if (format == SEGMENT_MAP) rank = 3;
        if (rank == UNUSABLE || map.overran()) continue;
        if (its_platform == platform && (its_encoding == encoding || encoding == FONT_OPTIONS::ANY)) rank = 0;
        if (platform == FONT_OPTIONS::ANY && its_encoding == encoding) rank = 0;
        if (rank >= best) continue;
        best = rank;
        character_map = map;
    }
    return best != UNUSABLE;
}

int FONT_FILE::char_to_glyph(int code) const
{
    if (code < 0 || code > 0xFFFF) return 0;
    FONT_STREAM map = character_map;
    const int format = map.seek(0).read_u16();
    if (format == SEGMENT_MAP) return look_up_in_segments(map, code);
    if (format == BYTE_MAP) return code < 256 ? map.seek(6 + code).read_u8() : 0;
    const int entry = code - map.seek(6).read_u16();
    return entry >= 0 && entry < map.read_u16() ? map.seek(10 + 2 * entry).read_u16() : 0;
}

size_t FONT_FILE::glyph_offset(int index) const
{
    FONT_STREAM table = locations;
    return long_locations ? table.seek(4 * index).read_u32() : 2 * table.seek(2 * index).read_u16();
}

GLYPH_OUTLINE FONT_FILE::load_glyph(int index) const
{
    const bool has_widths = horizontal_metrics.length() > 0, has_heights = vertical_metrics.length() > 0;
    if (index < 0 || index >= glyph_count || glyphs.length() == 0 || (!has_widths && !has_heights)) return {};

    GLYPH_OUTLINE glyph;
    const size_t start = glyph_offset(index), end = glyph_offset(index + 1);
    if (end > start) glyph = (compact ? read_compact_glyph : read_truetype_glyph)(glyphs.part(start, end - start));
    embolden_outline(glyph, bold_stroke);

    glyph.advance_width = 2048; // a usual em, for a font that has only vertical metrics
    if (has_widths) {
        std::tie(glyph.advance_width, glyph.left_side_bearing) =
            read_metrics(horizontal_metrics, horizontal->long_metrics, index);
        glyph.advance_width += 2 * bold_stroke; // a bold stroke grows on both sides
    }
    if (has_heights) {
        std::tie(glyph.advance_height, glyph.top_side_bearing) = read_metrics(vertical_metrics, vertical->long_metrics, index);
    } else {
        // Without vertical metrics a glyph is as high as a line, and a tenth of that is free above it.
        glyph.advance_height = horizontal->ascender - horizontal->descender + horizontal->line_gap;
        glyph.top_side_bearing = glyph.advance_height / 10;
    }
    return glyph;
}
