// Hints for fonts that bring no programs of their own: stems get whole-pixel widths near the font's usual ones, and tops and
// feet stand on the heights that its letters share.
#pragma once

#include "engine/font/font_file.h"

#include <array>

/// A height at which letters end, with how far the round ones reach beyond it. In font units.
struct HEIGHT_ZONE {
    int flat = 0, overshoot = 0;
    int beyond() const { return flat + overshoot; }
};

/// What the letters of a font have in common.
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
    std::array<int, STEMS> upright_stems{}, level_stems{}; ///< widths; 0: none
};

/// A glyph while it is hinted: `units` in font units, `places` in 64ths of a pixel, the phantom points at the end of both.
struct HINTED_OUTLINE {
    std::vector<FONT_POINT> units, places;
    std::vector<uint8_t> on_curve;
    std::vector<int> contour_ends; ///< one past the last point

    size_t count() const { return units.size() - PHANTOM_POINTS; }
};

class AUTO_HINTER
{
public:
    /// Reads the font's own table of hints, or measures its letters.
    explicit AUTO_HINTER(const FONT_FILE &font);
    void set_size(FONT_POINT pixels_per_em);
    void hint(HINTED_OUTLINE &glyph, bool is_figure, bool grey) const;
    /// Stretches the glyph between the shared heights and leaves its width alone. False when the font's heights are no order.
    bool map_heights(HINTED_OUTLINE &glyph) const;

    GLOBAL_HINTS hints;
    bool large_font; ///< a thousand glyphs and more: letters of many scripts, which share little
    /// At the present size, in 64ths of a pixel.
    std::array<HEIGHT_ZONE, GLOBAL_HINTS::ZONES> zone_places;

private:
    friend class GLYPH_FITTING;
    struct BAND {
        FIXED scale = 0;
        int offset = 0;
    };
    void read_table(FONT_STREAM table);
    void measure(const FONT_FILE &font);
    void measure_stems(const FONT_FILE &font);
    int scaled(int units, int pixels) const;

    int units_per_em;
    FONT_POINT size{-1, -1};
    std::array<int, GLOBAL_HINTS::STEMS> upright_places{}, level_places{};
    std::array<BAND, 5> bands; ///< from above the capitals to below the descenders
    bool heights_in_order = true;
};
