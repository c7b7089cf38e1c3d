// Copies of the English names, kept while the tables hold names in another language. Only the database itself needs this header:
// place_names.h has the functions that return English names.
#pragma once

class SECTION;

/// Saves and loads the copies. A loaded game needs them to find the records that the program knows by name.
struct ENGLISH_NAMES {
    void fields(SECTION &section);
};

/// Writes the English names back into the tables.
void restore_english_names();
