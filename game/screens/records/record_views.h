// Lists of records in the histories of clubs and competitions.
#pragma once

#include "engine/language/comp_text.h"
#include "game/screens/browsing.h"

struct RECORD_LINE {
    std::string label; ///< the record's name, or a season
    COMP_TEXT text;
    HOT_SPOT hot_spot = {};
};

/// Shows all records of a group, with their names.
void draw_records(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row);
/// Shows one record, season by season.
void draw_record_seasons(const VIEW_FRAME &frame, const std::vector<RECORD_LINE> &lines, int *top_row);
