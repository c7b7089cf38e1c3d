// Texts in tables. Each text has a list of letters, one for each placeholder.
#pragma once

#include "engine/language/text.h"
#include "game/news/news.h"

#include <algorithm>
#include <array>

/// All tables share one alphabet. Capitals, digits and $ are words:
///   P the person the story is about   Q that person's surname   Y the person's nation   D the kind of player
///   M manager   L the manager's surname   A the assistant manager
///   C club   F its full name   N its nation   2 to 9, 0, 1 the nation's adjective, for a noun with grammar code 22 to 31
///   G the person who speaks   K that person's club, side or nation   J that person's job there
///   U competition   H, I the nations that host it   O opponent   S score   T round of the match
///   W the outlet that prints the story   $ a sum of money
/// Small letters are numbers, which choose in "[a|b]" or are printed:
///   r result: won, drawn, lost   v takes turns between three wordings
/// B, E, R, V, X, Z and the other small letters are free. A table that uses them explains them.
///
/// In the files of texts a name like PLAYER_ is a placeholder with its note to translators. A translation is found by the whole
/// English text, so PLAYER_2_ is the same placeholder with another note. CLUB_S_ asks for the genitive.
struct LETTERED_TEXT {
    std::string_view names, english;

    consteval LETTERED_TEXT(std::string_view letters, std::string_view text) : names(letters), english(text)
    {
        std::array<bool, 16> is_number{};
        for (size_t i = 0; i < names.size(); i++) is_number.at(i) = names[i] >= 'a' && names[i] <= 'z';
        if (source_text::taken(english, is_number.data(), names.size()) != int(names.size()))
            throw "the names do not fit the text";
    }
    /// Adds the text to `text`. `argument` returns the word or number for a letter.
    template <class FINDER> void tell(NEWS_TEXT &text, const FINDER &argument) const
    {
        std::vector<ARGUMENT> arguments;
        for (const char letter : names) arguments.push_back(argument(letter));
        text.add(english, std::move(arguments));
    }
};

/// Adds the `text` of the first row that fits. False if none does.
template <class ROWS, class FITS, class FINDER>
bool tell_first(NEWS_TEXT &text, const ROWS &rows, const FITS &fits, const FINDER &argument)
{
    const auto row = std::ranges::find_if(rows, fits);
    if (row == std::ranges::end(rows)) return false;
    row->text.tell(text, argument);
    return true;
}

/// Conditions of a row, joined with `|`. Each kind of story adds its own, from 1 << 2 on.
constexpr unsigned ALWAYS = 0;
constexpr unsigned AT_HOME = 1 << 0;    ///< the reader sees the home wording: see is_home_reader
constexpr unsigned TO_MANAGER = 1 << 1; ///< the reader is the manager in the story

/// One wording of a story, or of the manager's answer.
struct STORY_TEXT {
    int code;   ///< a PRESS_CODE or another number for the kind of story; or ANY
    int choice; ///< the number of the wording, or a PRESS_ANSWER; or ANY
    unsigned when;
    LETTERED_TEXT text;

    consteval STORY_TEXT(int story, int which, unsigned conditions, std::string_view letters, std::string_view english)
        : code(story), choice(which), when(conditions), text(letters, english)
    {
    }
    bool suits(int story, int which, unsigned met) const
    {
        return fits(code, story) && fits(choice, which) && (when & met) == when;
    }
};
