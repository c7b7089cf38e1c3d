// Decides whether a person can play for a club on a given day.
#pragma once

#include "game/database/records.h"

struct FIXTURE;

/// True if the club has lent the person to another club.
bool is_out_on_loan(const STAFF *person, const CLUB *club);
/// True if the person is with a national side or an all-star club on this day. Always false if `club` is one itself.
bool is_away_on_duty(const STAFF *person, const CLUB *club, DATE date);
/// True if the person can play for the club in the fixture. Without a fixture, everybody counts as available.
bool is_player_available_for_fixture(const STAFF *person, const FIXTURE *fixture, const CLUB *club, DATE date);
