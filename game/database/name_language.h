// The names of clubs, nations and competitions in the language of the game.
#pragma once

/// Writes the names of a `language::ID` into the tables. Names that its file lacks stay English. Returns false, with English
/// names, if there is no such file or it does not fit this database. Does nothing without a database.
bool reload_database_language(int language);
/// Returns the language of the names in the tables, or -1 without a database. Part of the interface; unused.
int get_database_language();

// Part of the interface; unused.
bool language_file_exists(int language);
