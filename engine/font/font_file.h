// A font file with outlines: its tables, its character map and its glyphs. A damaged file does no harm.
#pragma once

#include "engine/font/outline.h"

#include <memory>
#include <optional>
#include <string_view>

/// The measures of a font's lines, in font units.
struct LINE_HEADER {
    int ascender = 0, descender = 0, line_gap = 0, max_advance = 0, caret_rise = 0, caret_run = 0;
    int long_metrics = 0; ///< the number of glyphs that have an advance of their own
};

/// Part of the interface; the game's own fonts use only the defaults.
struct FONT_OPTIONS {
    static constexpr int ANY = -1;
    int font_index = 0;             ///< for a file that contains several fonts
    int platform = 3, encoding = 1; ///< which character map is wanted; by default Unicode
    FIXED boldness = FIXED_ONE;     ///< 1.25 or 1.5 make a regular font bold
};

class FONT_FILE
{
public:
    /// Null if the bytes are no usable font.
    static std::unique_ptr<FONT_FILE> open(std::vector<uint8_t> bytes, const FONT_OPTIONS &options = {});

    /// The index of the glyph for a character's code. 0, the sign for a missing glyph, if the font does not have it.
    int char_to_glyph(int code) const;
    /// Empty if there is no glyph with this index.
    GLYPH_OUTLINE load_glyph(int index) const;

    /// Empty if the font does not have this table.
    FONT_STREAM open_table(std::string_view tag) const;
    /// True if the outlines are stored in the compact format, which outline.cpp describes.
    bool is_compact() const { return compact; }

    int units_per_em = 2048, glyph_count = 0;
    int smallest_hinted_size = 0; ///< in pixels per em
    std::optional<LINE_HEADER> horizontal, vertical;
    int underline_position = 0, underline_thickness = 0;
    bool is_emboldened() const { return bold_stroke != 0; }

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
