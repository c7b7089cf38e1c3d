// Checks that a text of the game can be shown to a reader.
#pragma once

#include "engine/language/comp_text.h"

/// Returns a part that no reader should see. Empty if the text is in order. "!?!" marks a word with a wrong grammar code.
inline std::string flaw_of(const COMP_TEXT &text)
{
    if (text.text.empty()) return "empty";
    for (const char *leftover : {"<%", "{", "[", "!?!", "  ", " .", " ,"})
        for (size_t at = text.text.find(leftover); at != std::string::npos; at = text.text.find(leftover, at + 1))
            // Two blanks are allowed only between a label and its list.
            if (at == 0 || text.text.compare(at - 1, 3, ":  ") != 0) return leftover;
    return "";
}
