// The cups, continental competitions and tournaments of national sides that a game has.
#pragma once

#include <memory>
#include <vector>

class COMP;
struct KEY_NATION;
struct PLAN;

/// Returns the plans of a key-nation entry in order, including those without a competition record.
std::vector<const PLAN *> get_cup_plans(const KEY_NATION &entry);
/// Creates the cups of the entry, to be listed after its leagues. Call `start_first_season` or `load_from_disk` for each of them.
std::vector<std::unique_ptr<COMP>> create_cups(const KEY_NATION &entry);
