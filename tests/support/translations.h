// Takes translators' tables through the world's builder.
#pragma once

#include <string>

/// Copies the tables of the world to the folder "tables", with an empty folder for languages.
void copy_world_tables();
/// Runs the builder. Its messages are in the file "errors".
bool build_world(const std::string &arguments);
