// Lists of records, as the histories of clubs and competitions show them.
#pragma once

#include "engine/language/comp_text.h"
#include "game/screens/browsing.h"

struct RECORD_LINE {
    std::string label; ///< its name, or a season
    COMP_TEXT text;
    HOT_SPOT hot_spot = {};
};

/// All records of a set by their names.
void draw_records(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row);
/// One record season by season.
void draw_record_seasons(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row);
