// A text with names in it that can be clicked.
#pragma once

#include "engine/language/text.h"

#include <functional>

/// A name that occurs in the text, and what a click on it opens.
struct COMP_TEXT_ITEM {
    std::string name;
    int kind = 0;        ///< becomes the command of the clicked object
    int32_t target = -1; ///< record number; becomes its data
};

class COMP_TEXT
{
public:
    enum FLAGS { CENTRED = 1, FIRST_LINE_ONLY = 2 };

    /// Where lines and links stand when the text is wrapped between two edges. Rows count from 0.
    struct LAYOUT {
        struct LINE {
            std::string text;
            int left, right;
        };
        struct LINK {
            int row, left, right, kind;
            int32_t target;
        };
        std::vector<LINE> lines;
        std::vector<LINK> links;
    };

    COMP_TEXT() = default;
    COMP_TEXT(std::string words) : text(std::move(words)) {}

    void set_text(std::string words) { text = std::move(words); }
    void append_text(std::string_view words) { text += words; }
    /// False when the name is there already with another meaning; that one stays.
    bool add_item(std::string_view name, int kind, int32_t target);
    /// Adds the link of a word and those of its parts.
    void add_links(const WORD &word);
    /// Appends a source text; the names in it become links.
    void add(std::string_view english, std::vector<ARGUMENT> arguments);
    template <class... ARGS> void say(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
    {
        add(english.english, {ARGUMENT(args)...});
    }
    void clear() { *this = COMP_TEXT(); }

    /// With more lines than `maximum_rows` (0: no limit) the text is wrapped narrower, to leave room for a scroll bar.
    LAYOUT lay_out(int left, int right, const std::function<int(std::string_view)> &width_of, int flags = 0,
                   int maximum_rows = 0) const;

    std::string text;
    std::vector<COMP_TEXT_ITEM> items;
};
