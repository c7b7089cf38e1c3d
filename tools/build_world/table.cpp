#include "tools/build_world/table.h"

#include "engine/files/file.h"
#include "engine/language/characters.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace builder {

namespace {

std::string convert_line(const std::string &utf8, const std::string &path)
{
    std::string text;
    for (std::string_view rest = utf8; !rest.empty();) {
        const int character = take_utf8_character(rest);
        if (character < 0) throw std::runtime_error(path + ": a character that Windows-1252 lacks in " + utf8);
        text += char(character);
    }
    return text;
}

std::vector<std::string> cells_of(const std::string &line, char separator)
{
    std::vector<std::string> cells(1);
    for (char character : line) {
        if (character == separator) cells.emplace_back();
        else cells.back() += character;
    }
    return cells;
}

} // namespace

ROW::ROW(std::shared_ptr<const HEAD> head, int line, std::vector<std::string> cells)
    : head_(std::move(head)), line_(line), cells_(std::move(cells))
{
    if (cells_.size() != head_->columns.size()) fail("wrong number of cells");
}

bool ROW::has(const char *column) const { return std::ranges::count(head_->columns, column) > 0; }

const std::string &ROW::text(const char *column) const
{
    const auto place = std::ranges::find(head_->columns, column);
    if (place == head_->columns.end()) fail(std::string("no column ") + column);
    return cells_[place - head_->columns.begin()];
}

int ROW::number(const char *column) const { return int(real(column)); }

double ROW::real(const char *column) const
{
    const std::string &cell = text(column);
    try {
        return cell.empty() ? 0 : parse_number(cell);
    } catch (const std::runtime_error &error) {
        fail(error.what());
    }
}

std::vector<std::string> ROW::list(const char *column, char separator) const { return split(text(column), separator); }

void ROW::fail(const std::string &fault) const
{
    throw std::runtime_error(head_->path + ":" + std::to_string(line_) + ": " + fault);
}

std::vector<ROW> read_table(const std::string &path)
{
    const std::vector<std::string> lines = read_lines(path);
    if (lines.empty()) throw std::runtime_error(path + " is empty");
    const auto head = std::make_shared<const ROW::HEAD>(ROW::HEAD{path, cells_of(lines[0], '\t')});
    std::vector<ROW> rows;
    for (size_t i = 1; i < lines.size(); i++)
        if (!lines[i].empty() && lines[i][0] != '#') rows.emplace_back(head, int(i + 1), cells_of(lines[i], '\t'));
    return rows;
}

std::vector<std::string> read_lines(const std::string &path)
{
    const std::optional<std::string> text = read_file(path);
    if (!text) throw std::runtime_error("cannot read " + path);
    std::vector<std::string> lines = cells_of(*text, '\n');
    if (lines.back().empty()) lines.pop_back();
    for (std::string &line : lines) line = convert_line(line, path);
    return lines;
}

std::vector<std::string> list_files(const std::string &folder)
{
    std::vector<std::string> names;
    for (const FOLDER_ENTRY &entry : list_folder(folder, "*.tsv")) names.push_back(entry.name);
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> split(const std::string &text, char separator)
{
    std::vector<std::string> pieces;
    for (const std::string &cell : cells_of(text, separator)) {
        const size_t first = cell.find_first_not_of(' ');
        if (first != std::string::npos) pieces.push_back(cell.substr(first, cell.find_last_not_of(' ') + 1 - first));
    }
    return pieces;
}

double parse_number(const std::string &text)
{
    double value = 0;
    const char *end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    if (result.ec != std::errc() || result.ptr != end) throw std::runtime_error("not a number: " + text);
    return value;
}

std::string file_of_nation(const std::string &name)
{
    std::string file = to_lower_text(name);
    std::ranges::replace(file, ' ', '-');
    return file + ".tsv";
}

void write_whole_file(const std::string &path, const std::string &bytes)
{
    const size_t slash = path.rfind('/');
    const bool has_folder = slash == path.npos || make_folder(path.substr(0, slash));
    if (!has_folder || !write_file(path, bytes)) throw std::runtime_error(last_file_error());
}

} // namespace builder
