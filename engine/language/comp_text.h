// A text that contains names which can be clicked.
#pragma once

#include "engine/language/text.h"

#include <functional>

/// A name in the text, and what a click on it opens.
struct COMP_TEXT_ITEM {
    std::string name;
    int kind = 0;        ///< becomes the command of the clicked object
    int32_t target = -1; ///< a record's number; becomes the data of the clicked object
};

class COMP_TEXT
{
public:
    enum FLAGS { CENTRED = 1, FIRST_LINE_ONLY = 2 };

    /// The position of lines and links after the text was wrapped between two x coordinates. Rows count from 0.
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
    /// Makes a name in the text a link. False if it already links to something else; that link stays.
    bool add_item(std::string_view name, int kind, int32_t target);
    /// Adds the link of a word and the links of its parts.
    void add_links(const WORD &word);
    /// Appends an English text, translated and filled in. The names in it become links.
    void add(std::string_view english, std::vector<ARGUMENT> arguments);
    /// The same for a text in the source. The compiler checks that the arguments fit it.
    template <class... ARGS> void say(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
    {
        add(english.english, {ARGUMENT(args)...});
    }
    void clear() { *this = COMP_TEXT(); }

    /// Wraps the text between `left` and `right`. If that gives more than `maximum_rows` lines, the text is wrapped again with
    /// room for a scroll bar; 0 means no limit.
    LAYOUT lay_out(int left, int right, const std::function<int(std::string_view)> &width_of, int flags = 0,
                   int maximum_rows = 0) const;

    std::string text;
    std::vector<COMP_TEXT_ITEM> items;
};
