// The evening's passes over all people: rest, age, growth and decline, unrest.
#pragma once

void rest_all_people();
/// That, and all else that a day does to a person.
void process_daily_people();
/// Feuds begin and end.
void process_dressing_room();
void process_missed_training();
