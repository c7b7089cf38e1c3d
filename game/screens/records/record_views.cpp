#include "game/screens/records/record_views.h"

void draw_records(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row)
{
    LISTING list = LISTING::of_facts(frame.content(), {1, 2}, 2, top_row);
    for (const RECORD_LINE &line : lines) {
        list.put(0, text_cell(line.label, colour_light_grey, line.hot_spot));
        list.add_text(1, line.text);
    }
}

void draw_record_seasons(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row)
{
    LISTING list = LISTING::of_facts(frame.content(), {1, 8}, 2, top_row);
    for (const RECORD_LINE &line : lines) {
        list.put(0, index_cell(line.label));
        list.add_text(1, line.text);
    }
}
