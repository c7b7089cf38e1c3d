// Texts in tables, of which the first that fits is told. Each says with letters what it names.
#pragma once

#include "engine/language/text.h"
#include "game/news/news.h"

#include <algorithm>
#include <array>

/// One alphabet for all tables. Capitals, digits and $ are words:
///   P whom the story is about   Q his surname   Y his nation   D what kind of player he is
///   M manager   L his surname   A his assistant
///   C club   F its full name   N its nation   2 to 9, 0, 1 its adjective before a noun with grammar code 22 to 31
///   G who speaks   K his club, side or nation   J his job there
///   U competition   H, I where it is held   O opponent   S score   T round of the match
///   W who prints it   $ a sum of money
/// Small letters are numbers, which choose in "[a|b]" or are printed:
///   r result: won, drawn, lost   v takes turns with three wordings
/// B, E, R, V, X, Z and the other small letters are free: a table that has them says what for.
///
/// In the files of texts a name like PLAYER_ stands for a placeholder with its note to translators. A text is found by all of its
/// words, so PLAYER_2_ is the same with another note. CLUB_S_ asks for the genitive.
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

/// A row's `text` is told. False when none fits.
template <class ROWS, class FITS, class FINDER>
bool tell_first(NEWS_TEXT &text, const ROWS &rows, const FITS &fits, const FINDER &argument)
{
    const auto row = std::ranges::find_if(rows, fits);
    if (row == std::ranges::end(rows)) return false;
    row->text.tell(text, argument);
    return true;
}

/// What must hold for a row, joined with `|`. Each kind of story adds conditions of its own, from 1 << 2 on.
constexpr unsigned ALWAYS = 0;
constexpr unsigned AT_HOME = 1 << 0;    ///< for a reader of the club's country
constexpr unsigned TO_MANAGER = 1 << 1; ///< for the manager himself

/// A wording of a story, or of what the manager has answered.
struct STORY_TEXT {
    int code;   ///< a PRESS_CODE, or what else tells the stories apart; or ANY
    int choice; ///< which wording, or which PRESS_ANSWER; or ANY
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
