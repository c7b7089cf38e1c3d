// What the club, competition and match screens share.
#pragma once

#include "game/database/records.h"

struct FIXTURE;

/// Whether he can play for the club in the fixture. Without a fixture everybody is shown as available.
bool is_player_available_for_fixture(const STAFF *person, const FIXTURE *fixture, const CLUB *club, DATE date);
