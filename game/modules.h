// The modules of a running game.
#pragma once

class SAVED_GAME;

/// Makes every module, in the order in which they need each other; from a save when one is named.
void create_modules(SAVED_GAME *save = nullptr);
/// Ends them in the opposite order. May be called at any time.
void destroy_modules();
