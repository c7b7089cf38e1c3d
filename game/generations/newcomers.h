// New people in the records of those who have left.
#pragma once

#include "game/database/records.h"

/// Makes somebody who has just been given playing data and a nation, and whose past is forgotten, a young player. He may find a
/// club at once.
void generate_regen_attributes(STAFF &person);
/// A new member of staff in the job of the old one, who must be forgotten.
void regenerate_staff(STAFF &person);
