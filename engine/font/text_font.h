// The two kinds of font with which text is drawn: TrueType outlines and bitmaps.
#pragma once

#include "engine/font/scaler.h"
#include "engine/graphics/graphics.h"

#include <array>

class TEXT_FONT
{
public:
    virtual ~TEXT_FONT() = default;
    virtual int width(std::string_view text) = 0;
    /// Draws a line of text with its top left corner at (x, y). Returns the x coordinate of the caret before the character with
    /// the index `caret`, or nothing if there is no such place.
    virtual std::optional<int> draw(int x, int y, PIXEL colour, std::string_view text, int caret) = 0;

    int line_height = 0;
};

/// A TrueType face at one size. A glyph is made when it is first needed, and kept.
class OUTLINE_FONT : public TEXT_FONT
{
public:
    struct STYLE {
        int points = 0;                    ///< the size
        int y_offset = 0, line_height = 0; ///< in pixels; `y_offset` moves the baseline down
        bool shadow = false;
        int render_flags = RENDER_BITMAP | RENDER_FITTED;
    };
    struct GLYPH_ENTRY {
        GLYPH_BITMAP bitmap, shadow;
        int advance = 0;
    };

    OUTLINE_FONT(const FONT_FILE &face, const STYLE &style);
    int width(std::string_view text) override;
    std::optional<int> draw(int x, int y, PIXEL colour, std::string_view text, int caret) override;
    const GLYPH_ENTRY &get_glyph(char character);

    int baseline = 0; ///< in pixels from the top of the line

private:
    STYLE style;
    FONT_SCALER scaler;
    std::array<std::optional<GLYPH_ENTRY>, 256> glyphs;
};

/// A font from a ".fnt" file. The file contains the line height, and then for each of the codes 32 to 255 a header and its rows,
/// with four bits for each pixel.
class BITMAP_FONT : public TEXT_FONT
{
public:
    static constexpr int FIRST_CODE = 32;
    static constexpr int FULL = 15; ///< the value of a pixel that is all ink
    struct [[gnu::packed]] GLYPH_HEADER {
        int32_t width = 0, row_bytes = 0;
        /// Empty columns at the sides of the glyph, which make the gap to its neighbours smaller.
        int32_t left_blank = 0, right_blank = 0;
    };

    /// Null if the bytes are no such font.
    static std::unique_ptr<BITMAP_FONT> read(std::span<const uint8_t> bytes);
    int width(std::string_view text) override;
    std::optional<int> draw(int x, int y, PIXEL colour, std::string_view text, int caret) override;
    /// Replaces rare characters, which the title fonts need not contain, by similar ones.
    void use_substitutes();

private:
    struct GLYPH : GLYPH_HEADER {
        std::vector<uint8_t> rows;
    };
    const GLYPH &glyph_of(char character) const;
    int get_char_gap(std::string_view text, size_t index) const;
    void draw_glyph(int x, int y, PIXEL colour, const GLYPH &glyph) const;

    std::array<GLYPH, 256> glyphs;
};

/// The fonts by their numbers, which graphics/fonts.h explains. The tool that makes the font files uses the same table.
struct FONT_DESCRIPTION {
    const char *face;
    OUTLINE_FONT::STYLE style; ///< the size in points, `y_offset`, `line_height`, and true for a shadow
    /// The same letters as a bitmap font; null for the font of symbols. The number in its name is not always the size in points.
    const char *bitmap_file;
};
inline constexpr FONT_DESCRIPTION FONT_TABLE[] = {
    {"symbol", {9, 3, 15, false, RENDER_BITMAP}, nullptr},
    {"small", {9, 3, 15}, "narrow_10.fnt"},
    {"small", {10, 4, 18}, "narrow_11.fnt"},
    {"medium", {14, 4, 21}, "plain_14.fnt"},
    {"medium", {16, 4, 24}, "plain_16.fnt"},
    {"medium", {18, 4, 27}, "plain_18.fnt"},
    {"large", {20, 9, 39, true}, "condensed_24_bold.fnt"},
    {"large", {22, 11, 45, true}, "condensed_28_bold.fnt"},
};
