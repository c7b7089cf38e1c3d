// What loading does to make the records fit to be used.
#pragma once

/// Ends every text, and empties every link, date and figure that can't be true. Says on stderr how many links that were.
void mend_records();
/// The same for the fill-in players alone.
void mend_virtual_players();
/// Makes the links between senior clubs and reserve sides mutual and sets their flags.
void link_reserve_pairs();
/// Takes from the people of the data files the jobs that they can't hold.
void repair_people();
