// The best managers of all games played on this machine.
#pragma once

/// After every save. Reports its own failure.
void save_hall_of_fame();

struct NATION;
struct STAFF;

class HALL_OF_FAME
{
public:
    /// A human's manager points of a calendar year, and of a season in one nation.
    static void add_year_points(const STAFF *human, int points);
    static void add_season_points(const STAFF *human, const NATION *nation, int points);
};
