// The cups, continental competitions and tournaments of national sides that a game has.
#pragma once

#include <memory>
#include <vector>

class COMP;
struct KEY_NATION;
struct PLAN;

/// The plans of a key-nation entry, in order, whether their records exist or not.
std::vector<const PLAN *> get_cup_plans(const KEY_NATION &entry);
/// Its cups, to stand behind its leagues. Each then gets `start_first_season` or `load_from_disk`.
std::vector<std::unique_ptr<COMP>> create_cups(const KEY_NATION &entry);
