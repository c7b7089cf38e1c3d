// The tactical instructions as the screens offer them: in groups, of which one option is always set.
#pragma once

#include "game/screens/tactics/tactics_state.h"

struct INSTRUCTION_OPTION {
    const char *text; ///< a text to translate
    uint64_t bit;
};
struct INSTRUCTION_GROUP {
    const char *label;
    std::vector<INSTRUCTION_OPTION> options; ///< the first means no instruction, but for marking the second, "None"

    /// The index of the option that is set.
    size_t chosen(uint64_t instructions) const;
};

const std::vector<INSTRUCTION_GROUP> &player_instruction_groups();
const INSTRUCTION_GROUP &marking_group();

/// Open popups over the tactics screen. `state` must live longer than they do.
void open_team_instructions(TACTICS_SCREEN_STATE &state);
void open_player_instructions(TACTICS_SCREEN_STATE &state, int squad_slot);
