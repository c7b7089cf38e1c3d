// Adjusts letters to whole pixels without the programs of their font. Strokes get a width near the usual one of the font, and the
// tops and feet of letters get common heights.
#pragma once

#include "engine/font/font_file.h"

#include <array>

/// A height at which letters end, in font units. `overshoot` says how far round letters go beyond it.
struct HEIGHT_ZONE {
    int flat = 0, overshoot = 0;
    int beyond() const { return flat + overshoot; }
};

/// The measures that the letters of a font share, in font units.
struct GLOBAL_HINTS {
    enum ZONE {
        ASCENDERS,
        CAPITALS,
        FIGURES,
        SMALL_LETTERS,
        CAPITAL_FEET,
        SMALL_FEET,
        FIGURE_FEET,
        DESCENDERS,
        BRACKETS,
        BRACKET_FEET
    };
    static constexpr int ZONES = 10, STEMS = 12;

    std::array<HEIGHT_ZONE, ZONES> zones;
    std::array<int, STEMS> upright_stems{}, level_stems{}; ///< the usual widths of strokes; the places that are not used are 0
};

/// A glyph while it is adjusted. `units` are its points in font units, `places` the same points in 64ths of a pixel. The phantom
/// points are at the end of both.
struct HINTED_OUTLINE {
    std::vector<FONT_POINT> units, places;
    std::vector<uint8_t> on_curve;
    std::vector<int> contour_ends; ///< for each contour, the index after its last point

    size_t count() const { return units.size() - PHANTOM_POINTS; }
};

class AUTO_HINTER
{
public:
    /// Reads the hints from a table in the font, or measures the letters.
    explicit AUTO_HINTER(const FONT_FILE &font);
    /// Must be called before the next two functions, which adjust `places` of the glyph to this size.
    void set_size(FONT_POINT pixels_per_em);
    /// Adjusts strokes and heights. `grey` is true if the glyph is drawn with shades of grey.
    void hint(HINTED_OUTLINE &glyph, bool is_figure, bool grey) const;
    /// Adjusts only the heights of a glyph. False if the font's common heights are not in the usual order, capitals
    /// above small letters and so on.
    bool map_heights(HINTED_OUTLINE &glyph) const;

    GLOBAL_HINTS hints;
    /// True for a font with 1,000 glyphs or more, whose letters belong to many scripts and have little in common.
    bool large_font;
    /// The zones at the present size, in 64ths of a pixel.
    std::array<HEIGHT_ZONE, GLOBAL_HINTS::ZONES> zone_places;

private:
    friend class GLYPH_FITTING;
    /// A range of heights. A height in font units is multiplied by `scale`; adding `offset` gives its place in 64ths of a pixel.
    struct BAND {
        FIXED scale = 0;
        int offset = 0;
    };
    void read_table(FONT_STREAM table);
    void measure(const FONT_FILE &font);
    void measure_stems(const FONT_FILE &font);
    int scaled(int units, int pixels) const;
    void round_zones();
    void scale_stems();
    void stretch_heights();

    int units_per_em;
    FONT_POINT size{-1, -1};
    std::array<int, GLOBAL_HINTS::STEMS> upright_places{}, level_places{}; ///< the usual widths in 64ths of a pixel
    std::array<BAND, 5> bands; ///< one for each range of heights, from above the capitals to below the descenders
    bool heights_in_order = true;
};
