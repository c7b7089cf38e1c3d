// Worlds for tests. No module is created: call `create_modules(nullptr)` afterwards where a test needs them.
#pragma once

#include "game/database/database.h"
#include "game/database/new_game.h"

#include <initializer_list>
#include <string>

/// The data folders that the build puts beside the test program.
std::string small_world_folder();
std::string whole_world_folder();
/// The small world without the blank people that only trimming needs.
std::string untrimmed_small_world_folder();

/// Loads the small world, untrimmed, with its players set up, on the morning of 1 January 2000, which is also the start date.
/// These nations run in the foreground with their lower divisions. Seeds the generator: every call gives the same world.
void load_small_world(std::initializer_list<NAME> running);
/// With the leagues of England and Denmark.
void load_small_world();
/// The same for the whole world, trimmed as for a new game. Without nations, all 26 run.
void load_whole_world(std::initializer_list<NAME> running = {}, GAME_SIZE size = NORMAL_GAME);
