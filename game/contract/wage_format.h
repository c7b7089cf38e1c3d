// How wages are shown: by the week, month or year, as the preferences say.
#pragma once

struct WAGE_FORMAT {
    int weeks;    ///< the number of weeks that one amount covers
    int rounding; ///< CASH_FLAG bits
};
WAGE_FORMAT get_wage_format();
