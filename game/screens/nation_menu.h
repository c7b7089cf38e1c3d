// Menus for choosing a nation or a continent. `choose` is called with the one that was clicked.
#pragma once

#include "game/screens/game_screen.h"

/// These two list all continents or nations by name.
void list_continents_menu(int menu, const CONTINENT *chosen, const std::function<void(const CONTINENT *)> &choose);
void list_nations_menu(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose);
/// Lists the nations whose leagues are run, in two sub-menus if there are many.
void add_running_nations(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose);
