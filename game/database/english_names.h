// The copy of the English names, for the database itself; place_names.h has what others ask of it.
#pragma once

class SECTION;

/// Saves and loads the copies, which the module keeps to itself: the name index needs them when the tables were saved in another
/// language.
struct ENGLISH_NAMES {
    void fields(SECTION &section);
};

/// Puts the copies back into the tables.
void restore_english_names();
