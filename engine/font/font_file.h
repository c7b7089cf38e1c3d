// A font file with outlines: its tables, its character map and its glyphs. It survives any bytes.
#pragma once

#include "engine/font/outline.h"

#include <memory>
#include <optional>
#include <string_view>

/// What a font says about its lines, in font units.
struct LINE_HEADER {
    int ascender = 0, descender = 0, line_gap = 0, max_advance = 0, caret_rise = 0, caret_run = 0;
    int long_metrics = 0; ///< how many glyphs have an advance of their own
};

struct FONT_OPTIONS {
    static constexpr int ANY = -1;
    int font_index = 0;             ///< within a collection
    int platform = 3, encoding = 1; ///< the character map wanted: Unicode
    FIXED boldness = FIXED_ONE;     ///< 1.25 or 1.5 make a bold style of a regular font
};

class FONT_FILE
{
public:
    /// None when the bytes are no usable font.
    static std::unique_ptr<FONT_FILE> open(std::vector<uint8_t> bytes, const FONT_OPTIONS &options = {});

    /// Glyph 0, the font's sign for a missing one, for a code that it lacks.
    int char_to_glyph(int code) const;
    /// Empty for an index that the font lacks.
    GLYPH_OUTLINE load_glyph(int index) const;

    /// Empty when the font has no such table.
    FONT_STREAM open_table(std::string_view tag) const;
    bool is_compact() const { return compact; }

    int units_per_em = 2048, glyph_count = 0;
    int smallest_hinted_size = 0; ///< in pixels per em
    std::optional<LINE_HEADER> horizontal, vertical;
    int underline_position = 0, underline_thickness = 0;

private:
    FONT_FILE() = default;
    bool read_tables(const FONT_OPTIONS &options);
    bool find_directory(int font_index);
    bool choose_character_map(int platform, int encoding);
    size_t glyph_offset(int index) const;

    std::vector<uint8_t> bytes;
    FONT_STREAM directory, glyphs, locations, horizontal_metrics, vertical_metrics, character_map;
    bool long_locations = false, compact = false;
    int bold_stroke = 0;
};
