// The modules of a running game: the global objects such as `news`, `finance` or `transfer_manager`.
#pragma once

class SAVED_GAME;

/// Creates all modules and competitions. With `save`, each of them loads its section. Modules after a damaged section are not
/// created. The database must be loaded. `stored_matches` is the number of matches that `match_stats` keeps in a new game; a
/// saved game has its own number.
void create_modules(SAVED_GAME *save = nullptr, int stored_matches = 10000);
void save_modules(SAVED_GAME &save);
/// Destroys the modules in the opposite order. It can be called at any time.
void destroy_modules();
/// Sorts the clubs whose leagues are not run into new groups for their simulated matches. Called when a nation's season has
/// ended.
void renew_simulated_stats();
