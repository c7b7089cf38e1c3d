// Who can play for his club on a day.
#pragma once

#include "game/database/records.h"

struct FIXTURE;

/// The club has lent him to another.
bool is_out_on_loan(const STAFF *person, const CLUB *club);
/// A player who is with his national side is of course there for that side.
bool is_away_on_duty(const STAFF *person, const CLUB *club, DATE date);
/// Whether he can play for the club in the fixture. Without a fixture everybody is shown as available.
bool is_player_available_for_fixture(const STAFF *person, const FIXTURE *fixture, const CLUB *club, DATE date);
