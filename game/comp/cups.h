// The cups, continental competitions and tournaments of national sides that a game has.
#pragma once

#include "game/database/records.h"

#include <memory>
#include <vector>

class COMP;
class SAVED_GAME;

/// The cups of a key nation, to be made after its leagues and put into `comp_table`. `nation` is the nation's built-in name.
/// They choose their entrants in their first `update`, draw no random number here, and begin each new season by themselves
/// unless they wait for `new_season` on the nation's roll-over day. With a saved game each reads its own section.
std::vector<std::unique_ptr<COMP>> create_national_cups(NAME nation, SAVED_GAME *save);
