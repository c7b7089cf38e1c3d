// A choice among the nations whose leagues run.
#pragma once

#include "game/screens/browsing.h"

/// Their entries in a menu, under two headings when they are many. `choose`: what a click on one does.
void add_running_nations(int menu, const NATION *chosen, const std::function<HOT_SPOT(const NATION *)> &choose);
