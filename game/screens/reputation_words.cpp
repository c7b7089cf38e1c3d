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
    constexpr int LOWEST[] = {9500, 8000, 6000, 3750}; // the lowest reputations for "Superb", "Very Good", "Good" and "Ok"
    constexpr int UNPROVEN = std::size(LOWEST), POOR = UNPROVEN + 1, VERY_POOR = UNPROVEN + 2;
    // `key_of_reputation` in search/result_list.cpp repeats the limits of "Unproven": this age, and the reputation for "Ok".
    constexpr int UNPROVEN_BELOW_AGE = 35, LOWEST_FOR_POOR = 500;
    int word = 0;
    while (word < UNPROVEN && reputation < LOWEST[word]) word++;
    if (word == UNPROVEN && age >= UNPROVEN_BELOW_AGE) word = reputation >= LOWEST_FOR_POOR ? POOR : VERY_POOR;
    return format_message("[Superb<%s - COMMENT - staff reputation>|Very Good<%s - COMMENT - staff reputation>|"
                          "Good<%s - COMMENT - staff reputation>|Ok<%s - COMMENT - staff reputation>|"
                          "Unproven<%s - COMMENT - staff reputation>|Poor<%s - COMMENT - staff reputation>|"
                          "Very Poor<%s - COMMENT - staff reputation>]",
                          word);
}
