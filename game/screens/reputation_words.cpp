#include "game/screens/reputation_words.h"

#include "engine/language/text.h"

#include <utility>

std::string describe_reputation(int reputation)
{
    static constexpr std::pair<int, const char *> BANDS[] = {
        {1250, "Very Poor<%s - COMMENT - staff reputation>"}, {3750, "Poor<%s - COMMENT - staff reputation>"},
        {5250, "Average<%s - COMMENT - staff reputation>"},   {6500, "Fair<%s - COMMENT - staff reputation>"},
        {7500, "Good<%s - COMMENT - staff reputation>"},      {8500, "Very Good<%s - COMMENT - staff reputation>"},
        {9500, "Superb<%s - COMMENT - staff reputation>"}};
    for (const auto &[end, name] : BANDS)
        if (reputation < end) return translate(name);
    return translate("World Class<%s - COMMENT - staff reputation>");
}
