// Leaving a club. The caller must deal with the person's disciplinary record and the news, and after `leave_club` also with the
// contract.
#pragma once

#include "game/database/records.h"

#include <optional>

/// Removes the person from the squad, the jobs and the team selections of his present club. With a date, he counts as unemployed
/// from that day on.
void leave_club(STAFF *person, std::optional<DATE> free_since);
/// Ends the person's loan. He returns to the club that holds his contract, or to its reserve side.
void return_from_loan(STAFF *person);
