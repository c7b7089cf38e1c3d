#pragma once

#include "engine/date.h"

/// day(1, AUGUST) is 1 August 2000, the year in which the games of most tests begin.
inline DATE day(int day_of_month, int month, int year = 2000) { return DATE::from_day_month_year(day_of_month, month, year); }
