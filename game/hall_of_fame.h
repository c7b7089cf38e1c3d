// The best managers of all games played on this machine.
#pragma once

/// After every save. Reports its own failure.
void save_hall_of_fame();
