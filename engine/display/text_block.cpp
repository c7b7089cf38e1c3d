// Texts of several lines, with names that can be clicked.
#include "engine/display/gui_utils.h"

#include "engine/language/comp_text.h"

int add_wrapped_text(int area, int left, int right, int row, const COMP_TEXT &text, const WRAPPING &wrapping)
{
    if (area == NO_AREA) return row;
    const auto width_of = [&](std::string_view words) { return get_text_width(wrapping.font, words); };
    const int flags = (wrapping.centred ? COMP_TEXT::CENTRED : 0) | (wrapping.first_line_only ? COMP_TEXT::FIRST_LINE_ONLY : 0);
    const COMP_TEXT::LAYOUT layout = text.lay_out(left, right, width_of, flags, wrapping.rows_in_sight);

    int last_row = row;
    for (int next = row; const COMP_TEXT::LAYOUT::LINE &line : layout.lines) {
        last_row = next++;
        add_label(in_cell(area, 0, last_row, {line.left, 0, line.right, 0}), line.text,
                  {.format = TEXT_LEFT, .font = wrapping.font, .colour = wrapping.colour});
    }
    for (const COMP_TEXT::LAYOUT::LINK &link : layout.links) {
        // A link is not drawn. It has the name as its text so that scripts can find it.
        const auto item = std::ranges::find_if(
            text.items, [&](const COMP_TEXT_ITEM &named) { return named.kind == link.kind && named.target == link.target; });
        add_link(in_cell(area, 0, row + link.row, {link.left, 0, link.right, 0}), item->name, {link.kind, link.target},
                 {.font = NO_FONT});
    }
    return last_row;
}

void draw_text_block(const RECT &rect, const COMP_TEXT &text, const TEXT_BLOCK &block)
{
    constexpr int MARGIN = 5;
    const int area = add_area(rect, {.rows = block.rows, .box = block.box, .colour = block.fill});
    const bool one_line =
        text.text.find('\n') == std::string::npos && get_text_width(block.font, text.text) <= rect.width() - 2 * MARGIN;
    add_wrapped_text(area, rect.x1 + MARGIN, rect.x2 - MARGIN, one_line ? (block.rows - 1) / 2 : 0, text,
                     {.font = block.font, .colour = block.colour, .centred = one_line, .rows_in_sight = block.rows});
}

void draw_text(const RECT &rect, const std::string &text, const TEXT_BLOCK &block)
{
    draw_text_block(rect, COMP_TEXT(text), block);
}
