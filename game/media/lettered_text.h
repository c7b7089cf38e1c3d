// Texts in tables: each says with letters what it names, and whoever tells it knows the letters.
#pragma once

#include "engine/language/text.h"
#include "game/news/news.h"

#include <array>

/// Capitals, digits and signs are words; small letters are numbers, which choose in "[a|b]" or are printed.
struct LETTERED_TEXT {
    std::string_view names, english;

    consteval LETTERED_TEXT(std::string_view letters, std::string_view text) : names(letters), english(text)
    {
        std::array<bool, 16> is_number{};
        for (size_t i = 0; i < names.size(); i++) is_number.at(i) = names[i] >= 'a' && names[i] <= 'z';
        if (source_text::taken(english, is_number.data(), names.size()) != int(names.size()))
            throw "the names do not fit the text";
    }
    /// `argument` finds what a letter stands for.
    template <class FINDER> void tell(NEWS_TEXT &text, const FINDER &argument) const
    {
        std::vector<ARGUMENT> arguments;
        for (const char letter : names) arguments.push_back(argument(letter));
        text.add(english, std::move(arguments));
    }
};
