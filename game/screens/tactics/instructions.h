// The instructions as the screens offer them: groups of options of which one is set.
#pragma once

#include "game/screens/tactics/tactics_state.h"

struct INSTRUCTION_OPTION {
    const char *text; ///< a source text
    uint64_t bit;
};
struct INSTRUCTION_GROUP {
    const char *label;
    std::vector<INSTRUCTION_OPTION> options; ///< the first asks for nothing special

    /// The place of the option that is set.
    size_t chosen(uint64_t instructions) const;
};

const std::vector<INSTRUCTION_GROUP> &player_instruction_groups();
const INSTRUCTION_GROUP &marking_group();

/// Popups over the tactics screen, whose state must outlive them.
void open_team_instructions(TACTICS_SCREEN_STATE &state);
void open_player_instructions(TACTICS_SCREEN_STATE &state, int squad_slot);
