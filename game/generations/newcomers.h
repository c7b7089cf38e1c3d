// Creates new people in the records of those who have left.
#pragma once

#include "game/database/records.h"

/// Turns the person into a young player, who may find a club at once. He must have a PLAYER record and a nation, and his past
/// must be forgotten.
void generate_regen_attributes(STAFF &person);
/// Turns the person into a new member of staff with the same job. His past must be forgotten.
void regenerate_staff(STAFF &person);
