// Drawing one object with its marks.
#include "engine/display/guio.h"

#include "engine/display/marks.h"
#include "engine/graphics/picture.h"

namespace {

constexpr int SUNKEN_SHIFT = 2, MARK_MARGIN = 4;

struct MARK {
    int width, height;
    const char *pixels; ///< row by row
};

/// In the order of POINTING.
// clang-format off
constexpr MARK TRIANGLES[] = {
    {7, 4, "...#..." "..###.." ".#####." "#######"},
    {7, 4, "#######" ".#####." "..###.." "...#..."},
    {4, 7, "...#" "..##" ".###" "####" ".###" "..##" "...#"},
    {4, 7, "#..." "##.." "###." "####" "###." "##.." "#..."},
};
constexpr MARK TICK{7, 7, "......#" ".....##" "#...###" "##.###." "#####.." ".###..." "..#...."};
// clang-format on

/// A mark at the right edge. It is a letter of the symbol font; the bitmap fonts have no symbols, so
/// there it is drawn from pixels.
struct RIGHT_MARK {
    GUIO::FLAG flag;
    const char *symbol;
    PIXEL colour; ///< of the pixels; the letter has the object's colour
    MARK mark;
};
// clang-format off
constexpr RIGHT_MARK RIGHT_MARKS[] = {
    {GUIO::PLAY_MARK, "+", colour_orange,
     {6, 11, "#....." "##...." "#.#..." "#..#.." "#...#." "#....#" "#...#." "#..#.." "#.#..." "##...." "#....."}},
    {GUIO::UP_MARK, ",", colour_orange,
     {7, 10, "...#..." "..###.." ".#####." "#######" "..###.." "..###.." "..###.." "..###.." "..###.." "..###.."}},
    {GUIO::DOWN_MARK, "-", colour_red,
     {7, 10, "..###.." "..###.." "..###.." "..###.." "..###.." "..###.." "#######" ".#####." "..###.." "...#..."}},
};
// clang-format on

void draw_mark(const MARK &mark, int x, const RECT &beside, PIXEL colour)
{
    std::vector<uint8_t> mask{uint8_t(mark.width), uint8_t(mark.height)};
    for (const char *pixel = mark.pixels; *pixel; pixel++) mask.push_back(*pixel == '#');
    draw_mask(x, beside.y1 + (beside.height() - mark.height) / 2, colour, mask);
}

int box_now(const GUIO &object)
{
    const bool sinks = object.pressed && (object.look.box & BOX_BORDER) && !object.has(GUIO::STAYS_RAISED);
    return object.look.box | (sinks ? BOX_SUNKEN : 0);
}

/// The rectangle for text and marks, which move with the box when it is pressed.
RECT face_of(const GUIO &object)
{
    const int shift = box_now(object) & BOX_SUNKEN ? SUNKEN_SHIFT : 0;
    return {object.rect.x1 + shift, object.rect.y1 + shift, object.rect.x2 + shift, object.rect.y2 + shift};
}

/// Black, or light grey on a box that is nearly black itself.
PIXEL mark_colour(const GUIO &object)
{
    constexpr int DARKEST_FILL = 25; ///< brightness from 0 to 255
    const RGB fill = split_colour(object.look.fill);
    return (3 * fill.red + 6 * fill.green + fill.blue) / 10 < DARKEST_FILL ? colour_light_grey : colour_black;
}

} // namespace

void draw_triangle(const RECT &around, POINTING direction, PIXEL colour)
{
    const MARK &mark = TRIANGLES[int(direction)];
    draw_mark(mark, around.x1 + (around.width() - mark.width) / 2, around, colour);
}

void draw_drop_down_arrow(const GUIO &owner, const RECT &list)
{
    POINTING direction = POINTING::DOWN; // also for a list that is so long that it covers its owner
    if (list.y2 < owner.rect.y1) direction = POINTING::UP;
    else if (list.y1 > owner.rect.y2) direction = POINTING::DOWN;
    else if (list.x2 < owner.rect.x1) direction = POINTING::LEFT;
    else if (list.x1 > owner.rect.x2) direction = POINTING::RIGHT;

    const RECT face = face_of(owner);
    const MARK &mark = TRIANGLES[int(direction)];
    const int x = direction == POINTING::LEFT ? face.x1 + MARK_MARGIN : face.x2 - mark.width - MARK_MARGIN;
    if (owner.text.empty()) draw_triangle(face, direction, mark_colour(owner));
    else draw_mark(mark, x, face, mark_colour(owner));
}

std::string GUIO::shown_text() const
{
    if (has(SHOWS_PICTURE)) return {};
    if (look.format & TEXT_PASSWORD) return std::string(text.size(), '*');
    // The display exchanges the two texts every second, so the first is always the one to show.
    return has(ALTERNATING) ? text.substr(0, text.find(ALTERNATION)) : text;
}

void GUIO::draw() const
{
    if (has(SHOWS_PICTURE) && picture) put_picture(rect.x1, rect.y1, *picture);
    const PIXEL fill = pressed ? look.pressed_fill.value_or(look.fill) : look.fill;
    draw_box(rect.x1, rect.y1, rect.x2, rect.y2, box_now(*this), fill, look.colour);

    const RECT face = face_of(*this);
    if (has(TICK_MARK)) draw_mark(TICK, face.x1 + MARK_MARGIN, face, mark_colour(*this));
    int text_end = face.x2;
    for (const RIGHT_MARK &right : RIGHT_MARKS) {
        if (!has(right.flag)) continue;
        const int edge = face.x2 - MARK_MARGIN;
        text_end = edge - (truetype_fonts ? get_text_width(SYMBOL_FONT, right.symbol) : right.mark.width);
        if (truetype_fonts) draw_text_box(face.x1, face.y1, edge, face.y2, TEXT_RIGHT, SYMBOL_FONT, look.colour, right.symbol);
        else draw_mark(right.mark, edge - right.mark.width, face, right.colour);
    }
    if (has(SHOWS_PICTURE) || (text.empty() && caret == NO_CARET)) return;
    const std::string words = is_list_entry ? ENTRY_INDENT + shown_text() : shown_text();
    // A long text is centred beside the mark, so that it doesn't run into it.
    const bool reaches_mark =
        words.find('\n') == words.npos && (face.width() + get_text_width(look.font, words)) / 2 > text_end - face.x1;
    draw_text_box(face.x1, face.y1, reaches_mark ? text_end : face.x2, face.y2, look.format, look.font, look.colour, words,
                  caret);
}
