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

std::string describe_coach_reputation(int reputation, int age)
{
    constexpr int BANDS[] = {9500, 8000, 6000, 3750}, YOUNG = 35, POOR = 500;
    int word = 0;
    while (word < 4 && reputation < BANDS[word]) word++;
    if (word == 4 && age >= YOUNG) word += reputation >= POOR ? 1 : 2;
    return format_message("[Superb<%s - COMMENT - staff reputation>|Very Good<%s - COMMENT - staff reputation>|"
                          "Good<%s - COMMENT - staff reputation>|Ok<%s - COMMENT - staff reputation>|"
                          "Unproven<%s - COMMENT - staff reputation>|Poor<%s - COMMENT - staff reputation>|"
                          "Very Poor<%s - COMMENT - staff reputation>]",
                          word);
}
