// How wages are shown in the period that the preferences name.
#pragma once

struct WAGE_FORMAT {
    int weeks;    ///< that one amount covers
    int rounding; ///< CASH_FLAG bits
};
WAGE_FORMAT get_wage_format();
