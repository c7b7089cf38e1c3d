// Text files in columns, which a manager can save and print.
#pragma once

#include "game/screens/game_screen.h"

class PRINTOUT
{
public:
    /// With a negative width the texts are at the right of the column. Widths are in characters.
    struct COLUMN {
        std::string heading;
        int width;
    };

    /// Begins the text with the title and today's date.
    explicit PRINTOUT(const std::string &title);
    void add_section(const std::string &heading, std::vector<COLUMN> columns);
    void add_row(const std::vector<std::string> &cells);

    std::string text; ///< in the game's character set

private:
    std::vector<COLUMN> columns;
};

/// Asks for a file name and writes the file. Tells the manager if that fails. A manager at another machine isn't asked: his
/// machine writes "~printout.txt".
void save_printout(const PRINTOUT &printout, TITLE_COLOURS colours);
