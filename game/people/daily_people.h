// The evening's changes to all people: they rest, grow older, get better or worse, and may become unhappy.
#pragma once

/// Only lets people rest. For the weeks before the human managers begin, in which they don't develop.
void rest_all_people();
/// Lets people rest, and does everything else that a day does to a person.
void process_daily_people();
/// Starts and ends quarrels between players.
void process_dressing_room();
void process_missed_training();
