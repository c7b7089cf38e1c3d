// The columns of the squad lists. Each is identified by the key that sorts it.
#pragma once

#include "game/screens/browsing.h"

struct STAFF_CONTRACT;

struct SQUAD_COLUMN {
    std::string heading;
    int weight;     ///< the width in relation to the other columns; in a printout, the width in characters
    uint32_t key;   ///< a PLAYER_SORT
    int detail = 0; ///< the statistic or the attribute that it shows
};

/// Returns the columns that a layout has after the name. `view` holds SQUAD_VIEW_BITs.
std::vector<SQUAD_COLUMN> get_squad_columns(int32_t view, const CLUB *club);
/// Returns the nine attributes of a group in the order of the training page. `get_squad_columns` sorts them by name.
std::vector<SQUAD_COLUMN> get_attribute_columns(int32_t group);
/// `stats_class` is only needed for SORT_STAT.
CELL make_squad_cell(const STAFF *person, const CLUB *club, uint32_t key, int detail = 0, int stats_class = 0);
/// Shortens a wage that would be too long for its column, which happens in some currencies.
std::string format_wage_for_column(const STAFF_CONTRACT &contract);
