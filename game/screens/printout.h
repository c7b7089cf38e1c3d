// Text files in columns, which a manager keeps or prints by himself.
#pragma once

#include "game/screens/game_screen.h"

class PRINTOUT
{
public:
    /// A negative width puts the texts of the column at its right.
    struct COLUMN {
        std::string heading;
        int width;
    };

    /// Begins with the title and today's date.
    explicit PRINTOUT(const std::string &title);
    void add_section(const std::string &heading, std::vector<COLUMN> columns);
    void add_row(const std::vector<std::string> &cells);

    std::string text; ///< in the game's characters

private:
    std::vector<COLUMN> columns;
};

/// Asks for the name of a file and writes it; says so when that fails.
void save_printout(const PRINTOUT &printout, TITLE_COLOURS colours);
