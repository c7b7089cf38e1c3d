// Menus in which a nation or a continent is chosen.
#pragma once

#include "game/screens/game_screen.h"

// `choose`: what a click on one does.

/// All of them by name.
void list_continents_menu(int menu, const CONTINENT *chosen, const std::function<void(const CONTINENT *)> &choose);
void list_nations_menu(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose);
/// Those whose leagues run, under two headings when they are many.
void add_running_nations(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose);
