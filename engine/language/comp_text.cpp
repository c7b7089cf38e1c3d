#include "engine/language/comp_text.h"

#include <algorithm>

using WIDTH_OF = std::function<int(std::string_view)>;

constexpr int SCROLL_BAR_WIDTH = 22; ///< in pixels, like AREA::SCROLL_BAR_ROOM

bool COMP_TEXT::add_item(std::string_view name, int kind, int32_t target)
{
    if (name.empty()) return false;
    for (const COMP_TEXT_ITEM &item : items)
        if (item.name == name) return item.kind == kind && item.target == target;
    items.push_back({std::string(name), kind, target});
    return true;
}

void COMP_TEXT::add_links(const WORD &word)
{
    if (word.link) add_item(word.text, word.link, word.target);
    for (const WORD &part : word.parts) add_links(part);
}

void COMP_TEXT::add(std::string_view english, std::vector<ARGUMENT> arguments)
{
    text += format_text(english, arguments);
    for (const ARGUMENT &argument : arguments) add_links(argument.word);
}

/// True if a line may end after this character. A question mark stays with the word before it.
static bool may_break_behind(std::string_view text, size_t at)
{
    if (text[at] != ' ') return false;
    const size_t next = text.find_first_not_of(' ', at);
    return next == text.npos || text[next] != '?';
}

/// The number of characters in the first line of a text, at least 1.
static size_t first_line_length(std::string_view text, int width, const WIDTH_OF &width_of)
{
    size_t to_last_blank = 0;
    for (size_t at = 0; at < text.size(); at++) {
        if (text[at] == '\n') return at + 1;
        if (width_of(text.substr(0, at + 1)) > width) return to_last_blank ? to_last_blank : std::max<size_t>(at, 1);
        if (may_break_behind(text, at)) to_last_blank = at + 1;
    }
    return text.size();
}

/// Each character is in exactly one line. A line break becomes a blank at the end of its line.
static std::vector<std::string> wrap(std::string_view text, int width, const WIDTH_OF &width_of)
{
    std::vector<std::string> lines;
    while (!text.empty()) {
        std::string &line = lines.emplace_back(text.substr(0, first_line_length(text, width, width_of)));
        text.remove_prefix(line.size());
        if (line.back() == '\n') line.back() = ' ';
    }
    return lines;
}

/// Puts a link on the characters from `first` to `end` - 1, with one piece for each line.
static void add_link(COMP_TEXT::LAYOUT &layout, const COMP_TEXT_ITEM &item, size_t first, size_t end, const WIDTH_OF &width_of)
{
    size_t line_start = 0;
    for (int row = 0; row < int(layout.lines.size()) && line_start < end; row++) {
        const COMP_TEXT::LAYOUT::LINE &line = layout.lines[row];
        const size_t line_end = line_start + line.text.size();
        const auto x_of = [&](size_t at) { return line.left + width_of(std::string_view(line.text).substr(0, at - line_start)); };
        if (first < line_end)
            layout.links.push_back({row, first > line_start ? x_of(first) : line.left, end <= line_end ? x_of(end) : line.right,
                                    item.kind, item.target});
        line_start = line_end;
    }
}

/// True if the name of this item at `at` is only a part of another item's longer name, as "£4,000" is of "£4,000 p/w".
static bool is_part_of_other_name(const COMP_TEXT &text, const COMP_TEXT_ITEM &item, size_t at)
{
    return std::ranges::any_of(text.items, [&](const COMP_TEXT_ITEM &other) {
        if (other.name.size() <= item.name.size()) return false;
        const size_t reach = other.name.size() - item.name.size();
        const size_t found = text.text.find(other.name, at > reach ? at - reach : 0);
        return found != std::string::npos && found <= at;
    });
}

COMP_TEXT::LAYOUT COMP_TEXT::lay_out(int left, int right, const WIDTH_OF &width_of, int flags, int maximum_rows) const
{
    std::vector<std::string> lines = wrap(text, right - left + 1, width_of);
    if (maximum_rows > 0 && int(lines.size()) > maximum_rows) {
        right -= SCROLL_BAR_WIDTH;
        lines = wrap(text, right - left + 1, width_of);
    }
    if (flags & FIRST_LINE_ONLY && lines.size() > 1) lines.resize(1);

    LAYOUT layout;
    for (std::string &line : lines) {
        const int width = flags & CENTRED ? width_of(line) : right - left + 1;
        const int line_left = left + (right - left + 1 - width) / 2;
        layout.lines.push_back({std::move(line), line_left, line_left + width - 1});
    }
    for (const COMP_TEXT_ITEM &item : items)
        for (size_t at = text.find(item.name); at != text.npos; at = text.find(item.name, at + 1))
            if (!is_part_of_other_name(*this, item, at)) add_link(layout, item, at, at + item.name.size(), width_of);
    return layout;
}
