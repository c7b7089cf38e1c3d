// Puts a story that praises or criticises a player into words for one reader.
#pragma once

#include "game/media/press_news.h"
#include "game/media/story_text.h"

#include <span>

class PLAYER_STORY_TELLER
{
public:
    /// Adds the first row for this code and choice whose conditions the reader meets.
    void tell(std::span<const STORY_TEXT> rows, int code, int choice) const;
    void tell(const TABLE_TEXT &words) const;
    void note(unsigned condition, bool holds)
    {
        if (holds) met |= condition;
    }
    WORD position_of_player() const;
    bool suits_reader(unsigned when) const { return (when & met) == when; }

protected:
    PLAYER_STORY_TELLER(const PLAYER_STORY &its_story, NEWS_TEXT &its_text);
    ~PLAYER_STORY_TELLER() = default;

    /// The word or number for an argument that only this kind of story uses.
    virtual ARGUMENT find_own_argument(TEXT_ARGUMENT name) const = 0;

private:
    ARGUMENT find_argument(TEXT_ARGUMENT name) const;
    WORD kind_of_player() const;

    const PLAYER_STORY &story;
    NEWS_TEXT &text;
    unsigned met = ALWAYS; ///< the conditions that hold, as bits
};
