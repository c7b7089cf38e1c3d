// Reads the tables of world/ and writes files. Errors are thrown as std::runtime_error.
#pragma once

#include "engine/language/characters.h"

#include <memory>
#include <string>
#include <vector>

namespace builder {

/// A line of a table. Its texts are in Windows-1252.
class ROW
{
public:
    struct HEAD {
        std::string path;
        std::vector<std::string> columns;
    };

    ROW(std::shared_ptr<const HEAD> head, int line, std::vector<std::string> cells);

    bool has(const char *column) const;
    const std::string &text(const char *column) const;
    int number(const char *column) const; ///< 0 for an empty cell
    double real(const char *column) const;
    std::vector<std::string> list(const char *column, char separator = ';') const;

    /// Copies a cell into a text field of a record. Fails if it is too long.
    template <size_t SIZE> void copy(const char *column, char (&field)[SIZE]) const
    {
        if (text(column).size() >= SIZE) fail(std::string(column) + " is too long");
        copy_text(field, text(column));
    }

    [[noreturn]] void fail(const std::string &fault) const;

private:
    std::shared_ptr<const HEAD> head_;
    int line_;
    std::vector<std::string> cells_;
};

std::vector<ROW> read_table(const std::string &path);

/// Reads a UTF-8 file and returns its lines in Windows-1252, without line ends.
std::vector<std::string> read_lines(const std::string &path);

/// The names of a folder's tables in alphabetical order.
std::vector<std::string> list_files(const std::string &folder);

/// Splits a text and removes blanks around the parts. Empty parts are left out.
std::vector<std::string> split(const std::string &text, char separator);

double parse_number(const std::string &text);

/// "Republic Of Ireland" gives "republic-of-ireland.tsv".
std::string file_of_nation(const std::string &name);

/// Creates the folder if necessary. The file gets its name only when it is complete.
void write_whole_file(const std::string &path, const std::string &bytes);

} // namespace builder
