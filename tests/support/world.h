// Loads worlds for tests. Creates no modules: a test that needs them calls `create_modules(nullptr)` afterwards.
#pragma once

#include "game/database/database.h"
#include "game/database/new_game.h"

#include <initializer_list>
#include <string>

/// The data folders that the build puts next to the test program.
std::string small_world_folder();
std::string whole_world_folder();
/// The small world without the blank people, who are needed only for trimming.
std::string untrimmed_small_world_folder();

/// Loads the small world, untrimmed and with its players set up, on the morning of 1 January 2000, which is also the start date.
/// The nations in `running` are played in the foreground with their lower divisions. Seeds the random generator, so every call
/// gives the same world.
void load_small_world(std::initializer_list<NAME> running);
/// Loads it with the leagues of England and Denmark.
void load_small_world();
/// Loads the whole world, trimmed as for a new game. If `running` is empty, all 26 nations are played.
void load_whole_world(std::initializer_list<NAME> running = {}, GAME_SIZE size = NORMAL_GAME);
