// Leaving a club. The caller also sees to the news, and after `leave_club` to the contract. Somebody who is released keeps his
// cards and bans. For a transfer and for the end of a loan, discipline.h has functions that the caller must call.
#pragma once

#include "game/database/records.h"

#include <optional>

/// Removes the person from the squad, the jobs and the team selections of his present club. With a date, he counts as unemployed
/// from that day on.
void leave_club(STAFF *person, std::optional<DATE> free_since);
/// Ends the person's loan. He returns to the club that holds his contract, or to its reserve side.
void return_from_loan(STAFF *person);
