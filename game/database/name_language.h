// The names of clubs, nations and competitions in the language of the game.
#pragma once

/// Writes the names of a `language::ID` into the tables: the English ones, and over them what its name file has. False when there
/// is no such file or it does not fit this database; then the names are English. Nothing happens without a database.
bool reload_database_language(int language);
/// That of the names in the tables; -1 without a database.
int get_database_language();

// Nothing in the game asks for it yet.
bool language_file_exists(int language);
