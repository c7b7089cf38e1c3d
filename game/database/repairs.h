// Repairs that make loaded records safe to use.
#pragma once

/// Ends every text with a zero, and clears every link and date that is impossible, and the numbers that `mend_fields` checks.
/// Prints how many links were cleared.
void mend_records();
/// Mends the fill-in players in the same way, but prints nothing.
void mend_virtual_players();
/// Makes senior clubs and reserve sides point to each other, and sets `has_partner_club`.
void link_reserve_pairs();
/// Corrects what is impossible or missing in the data files about people: jobs for which they lack the data, nations, names, and
/// since when they have been free.
void repair_people();
