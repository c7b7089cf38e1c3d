// Draws text into the back buffer. OUTLINE_FONT gets each glyph from its FONT_SCALER when the character is first used.
// BITMAP_FONT has all glyphs from its file. Both then mix the colour of the ink with the pixels that are there, glyph by glyph.
#include "engine/font/text_font.h"

#include "engine/language/characters.h"

#include <cstring>

namespace {

constexpr int NARROWEST_BLANK = 4; ///< in pixels; with less, the words of the smallest font run together

bool is_control(char character) { return uint8_t(character) < 32; }
/// A '|' is a blank at which no line may break.
char as_drawn(char character) { return character == '|' ? ' ' : character; }

template <int WHOLE> void blend(PIXEL &pixel, const RGB &ink, int share)
{
    const RGB old = split_colour(pixel);
    const auto mixed = [&](int new_part, int old_part) { return (new_part * share + old_part * (WHOLE - share)) / WHOLE; };
    pixel = make_colour(mixed(ink.red, old.red), mixed(ink.green, old.green), mixed(ink.blue, old.blue));
}

/// `WHOLE` is the coverage that gives exactly the colour of the ink. With twice FULL_COVERAGE a full pixel is half transparent.
template <int WHOLE> void draw_bitmap(const GLYPH_BITMAP &bitmap, int pen, int baseline, const RGB &ink)
{
    const int left = pen + bitmap.left, top = baseline - bitmap.top;
    for (int row = std::max(0, -top); row < std::min(bitmap.height, SCREEN_HEIGHT - top); row++) {
        const uint8_t *coverage = bitmap.pixels.data() + row * bitmap.row_bytes;
        for (int column = std::max(0, -left); column < std::min(bitmap.width, SCREEN_WIDTH - left); column++)
            if (coverage[column]) blend<WHOLE>(back_buffer[top + row][left + column], ink, coverage[column]);
    }
}

/// Spreads each pixel over 5 by 5 pixels to its right and below it. This also moves the picture by two pixels.
GLYPH_BITMAP blurred(const GLYPH_BITMAP &sharp)
{
    constexpr int SPREAD = 5;
    GLYPH_BITMAP soft{sharp.left, sharp.top, sharp.width + SPREAD - 1, sharp.height + SPREAD - 1, sharp.width + SPREAD - 1};
    for (int y = 0; y < soft.height; y++) {
        for (int x = 0; x < soft.width; x++) {
            int sum = 0;
            for (int row = std::max(0, y - SPREAD + 1); row <= std::min(y, sharp.height - 1); row++)
                for (int column = std::max(0, x - SPREAD + 1); column <= std::min(x, sharp.width - 1); column++)
                    sum += sharp.pixels[row * sharp.row_bytes + column];
            soft.pixels.push_back(uint8_t(sum / (SPREAD * SPREAD)));
        }
    }
    return soft;
}

} // namespace

OUTLINE_FONT::OUTLINE_FONT(const FONT_FILE &face, const STYLE &chosen) : style(chosen), scaler(face, chosen.points)
{
    line_height = style.line_height;
    const LINE_METRICS line = scaler.horizontal.value_or(LINE_METRICS());
    // The descender is below 0. It lifts the text by the room that a letter like "g" needs.
    baseline = style.y_offset + round_fixed(saturated(int64_t(line.ascender.y) + line.descender.y));
}

const OUTLINE_FONT::GLYPH_ENTRY &OUTLINE_FONT::get_glyph(char character)
{
    std::optional<GLYPH_ENTRY> &entry = glyphs[uint8_t(character)];
    if (!entry) {
        const RENDERED_GLYPH glyph = scaler.render_glyph(int(to_unicode(character)), style.render_flags);
        entry = {glyph.bitmap, style.shadow ? blurred(glyph.bitmap) : GLYPH_BITMAP(), round_fixed(glyph.device_advance.x)};
        if (character == ' ') entry->advance = std::max(entry->advance, NARROWEST_BLANK);
    }
    return *entry;
}

/// The last character counts up to the end of its ink, not of its advance.
int OUTLINE_FONT::width(std::string_view text)
{
    if (text.empty()) return 0;
    const GLYPH_BITMAP &last = get_glyph(as_drawn(text.back())).bitmap;
    int64_t sum = last.left + last.width;
    for (const char character : text.substr(0, text.size() - 1)) sum += get_glyph(as_drawn(character)).advance;
    return saturated(sum);
}

std::optional<int> OUTLINE_FONT::draw(int x, int y, PIXEL colour, std::string_view text, int caret)
{
    std::optional<int> caret_x;
    const auto each_glyph = [&](auto draw_glyph) {
        int pen = x, count = 0;
        for (const char character : text) {
            if (is_control(character)) continue;
            if (pen > 2 * SCREEN_WIDTH) return; // the rest is far outside the screen
            if (count++ == caret) caret_x = pen;
            const GLYPH_ENTRY &glyph = get_glyph(as_drawn(character));
            draw_glyph(glyph, pen);
            pen += glyph.advance;
        }
        if (count == caret) caret_x = pen;
    };
    const RGB ink = split_colour(colour);
    if (style.shadow)
        each_glyph([&](auto &glyph, int pen) { draw_bitmap<2 * FULL_COVERAGE>(glyph.shadow, pen, y + baseline, {}); });
    each_glyph([&](auto &glyph, int pen) { draw_bitmap<FULL_COVERAGE>(glyph.bitmap, pen, y + baseline, ink); });
    return caret_x;
}

std::unique_ptr<BITMAP_FONT> BITMAP_FONT::read(std::span<const uint8_t> bytes)
{
    constexpr int MAX_SIZE = 255;
    const auto take = [&](void *into, size_t count) {
        if (bytes.size() < count) return false;
        if (count) std::memcpy(into, bytes.data(), count);
        bytes = bytes.subspan(count);
        return true;
    };
    const auto fits = [](int value) { return value >= 0 && value <= MAX_SIZE; };

    auto font = std::make_unique<BITMAP_FONT>();
    if (!take(&font->line_height, sizeof(int32_t)) || font->line_height == 0 || !fits(font->line_height)) return nullptr;
    for (GLYPH &glyph : std::span(font->glyphs).subspan(FIRST_CODE)) {
        if (!take(static_cast<GLYPH_HEADER *>(&glyph), sizeof(GLYPH_HEADER))) return nullptr;
        if (!fits(glyph.width) || !fits(glyph.left_blank) || !fits(glyph.right_blank)) return nullptr;
        if (glyph.row_bytes != (glyph.width + 1) / 2) return nullptr;
        glyph.rows.resize(glyph.row_bytes * font->line_height);
        if (!take(glyph.rows.data(), glyph.rows.size())) return nullptr;
    }
    return font;
}

void BITMAP_FONT::use_substitutes()
{
    // Each character code and the code of the glyph that replaces its own. Both 159 and 160 are a capital Y with diaeresis here.
    static constexpr std::pair<int, int> SUBSTITUTES[] = {{130, ','}, {132, ' '}, {133, ' '}, {134, ' '}, {135, ' '},
                                                          {139, ' '}, {140, 198}, {155, ' '}, {156, 230}, {160, 159},
                                                          {208, 'D'}, {222, 'T'}, {240, 'd'}, {254, 't'}};
    for (const auto &[replaced, copied] : SUBSTITUTES) glyphs[replaced] = glyphs[copied];
}

const BITMAP_FONT::GLYPH &BITMAP_FONT::glyph_of(char character) const { return glyphs[uint8_t(as_drawn(character))]; }

/// The gap before the character at `index`: three quarters of a blank, less the blank sides of both glyphs. It is 0 in the game's
/// own fonts, whose glyphs already include it.
int BITMAP_FONT::get_char_gap(std::string_view text, size_t index) const
{
    if (index >= text.size()) return 0;
    return std::max(0, glyph_of(' ').width * 3 / 4 - glyph_of(text[index]).left_blank - glyph_of(text[index - 1]).right_blank);
}

int BITMAP_FONT::width(std::string_view text)
{
    int sum = 0;
    for (size_t i = 0; i < text.size(); i++)
        if (!is_control(text[i])) sum += glyph_of(text[i]).width + get_char_gap(text, i + 1);
    return sum;
}

/// Draws nothing if a part of the glyph would be outside the screen.
void BITMAP_FONT::draw_glyph(int x, int y, PIXEL colour, const GLYPH &glyph) const
{
    if (RECT place; glyph.width == 0 || !clip_rect(x, y, x + glyph.width - 1, y + line_height - 1, place)) return;
    const RGB ink = split_colour(colour);
    for (int row = 0; row < line_height; row++) {
        for (int column = 0; column < glyph.width; column++) {
            const int pair = glyph.rows[row * glyph.row_bytes + column / 2], share = column % 2 ? pair & FULL : pair >> 4;
            if (share) blend<FULL>(back_buffer[y + row][x + column], ink, share);
        }
    }
}

std::optional<int> BITMAP_FONT::draw(int x, int y, PIXEL colour, std::string_view text, int caret)
{
    std::optional<int> caret_x;
    for (size_t i = 0; i < text.size(); i++) {
        if (int(i) == caret) caret_x = i ? x - 1 : x; // one pixel left of its letter, except at the start
        if (is_control(text[i])) continue;
        draw_glyph(x, y, colour, glyph_of(text[i]));
        x += glyph_of(text[i]).width + get_char_gap(text, i + 1);
    }
    return int(text.size()) == caret ? x : caret_x;
}
