// The wordings of the press's stories, in tables. The first row that fits a story is used.
//
// In the files of texts a name like PLAYER_ is a placeholder with its note to translators. A translation is found by the whole
// English text, so PLAYER_2_ is the same placeholder with another note. CLUB_S_ asks for the genitive.
#pragma once

#include "game/news/news.h"
#include "game/news/table_text.h"

/// Adds the `text` of the first row that fits. False if none does. `argument` returns the word or number for a TEXT_ARGUMENT.
template <class ROWS, class FITS, class FINDER>
bool tell_first(NEWS_TEXT &text, const ROWS &rows, const FITS &fits, const FINDER &argument)
{
    const auto row = std::ranges::find_if(rows, fits);
    if (row == std::ranges::end(rows)) return false;
    text.add(row->text.english, row->text.find_arguments(argument));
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
    TABLE_TEXT text;

    consteval STORY_TEXT(int story, int which, unsigned conditions, std::initializer_list<TEXT_ARGUMENT> names,
                         std::string_view english)
        : code(story), choice(which), when(conditions), text(names, english)
    {
    }
    bool suits(int story, int which, unsigned met) const
    {
        return fits(code, story) && fits(choice, which) && (when & met) == when;
    }
};
