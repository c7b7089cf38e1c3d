// Whether a text of the game is fit to be read.
#pragma once

#include "engine/language/comp_text.h"

/// What no reader may see; empty when the text is in order.
inline std::string flaw_of(const COMP_TEXT &text)
{
    if (text.text.empty()) return "empty";
    for (const char *leftover : {"<%", "{", "[", "!?!", "  ", " .", " ,"})
        for (size_t at = text.text.find(leftover); at != std::string::npos; at = text.text.find(leftover, at + 1))
            if (at == 0 || text.text.compare(at - 1, 3, ":  ") != 0) return leftover; // lists are set off from their labels
    return "";
}
