#include "game/screens/name_matching.h"

#include "engine/characters.h"

bool text_contains(std::string_view text, std::string_view search)
{
    for (; text.size() >= search.size(); text.remove_prefix(1))
        if (compare_text_language(text.substr(0, search.size()), search) == 0) return true;
    return false;
}
