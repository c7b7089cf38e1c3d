// The steps of a build, in their order. Each throws a std::runtime_error that says what is wrong and where.
#pragma once

#include <string>

namespace builder {

struct WORLD;

/// Colours, continents, nations, cities and the grounds that no club brings.
void read_places(WORLD &world);

/// Competitions and awards.
void read_competitions(WORLD &world);

/// Clubs with their grounds, then the two sides of every nation.
void read_clubs(WORLD &world);

void read_past_winners(WORLD &world);

/// Players, backroom staff, boards, the unemployed and the referees.
void invent_people(WORLD &world);

/// The files that are texts in the tables too, in the program's character set.
void write_texts(const WORLD &world, const std::string &output);

/// The few who begin a game injured, on loan or retired from their national side.
void write_player_setup(const WORLD &world, const std::string &folder);

/// The preset formations.
void write_formations(const WORLD &world, const std::string &folder);

/// "language.ldb", "eng.lng" and the name file of each language that has tables.
void write_language_files(const WORLD &world, const std::string &folder);

/// A table with every text of the game's program, for a translator to fill in.
void write_empty_translation(const std::string &program, const std::string &table);

/// The 22 tables, then "index.dat": a folder with an index is complete. Loading a database `for_new_game` adds the
/// blank people of whom trimming makes staff; any other loads as it stands.
void write_database(const WORLD &world, const std::string &folder, bool for_new_game = true);

} // namespace builder
