// The modules of a running game.
#pragma once

class SAVED_GAME;

/// Makes every module and the competitions, in the order in which they need each other. With a save they are read from it,
/// up to the first damaged section. The database must be loaded.
void create_modules(SAVED_GAME *save = nullptr, int stored_matches = 10000);
void save_modules(SAVED_GAME &save);
/// Ends them in the opposite order. May be called at any time.
void destroy_modules();
/// After a nation's roll-over the statistics of the leagues that don't run begin afresh.
void renew_simulated_stats();
