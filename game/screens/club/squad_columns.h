// The columns of the squad lists. A column is known by the key that sorts it.
#pragma once

#include "game/screens/browsing.h"

struct STAFF_CONTRACT;

struct SQUAD_COLUMN {
    std::string heading;
    int weight;
    uint32_t key;   ///< a PLAYER_SORT
    int detail = 0; ///< the statistic or the attribute
};

/// Those of a layout, behind the name; `view` holds SQUAD_VIEW_BITs.
std::vector<SQUAD_COLUMN> get_squad_columns(int32_t view, const CLUB *club);
/// `stats_class` counts only for SORT_STAT.
CELL make_squad_cell(const STAFF *person, const CLUB *club, uint32_t key, int detail = 0, int stats_class = 0);
/// A whole wage from a thousand on is too long there, and in some currencies much too long.
std::string format_wage_for_column(const STAFF_CONTRACT &contract);
