// The written histories of clubs, nations, competitions and players: ".his" files that people write and exchange.
//
//     {title: Arsenal} {category: CLUB} {section: The Gunners} {pic: highbury.hsr}
//     Workers of the arsenal founded the club in 1886.
//
//     An empty line begins a new paragraph.
#pragma once

#include <optional>
#include <string>
#include <vector>

enum HISTORY_CATEGORY { CLUB_HISTORIES, NATION_HISTORIES, COMP_HISTORIES, LEAGUE_HISTORIES, PLAYER_HISTORIES };

struct WRITTEN_HISTORY {
    struct PARAGRAPH {
        std::string text;
        std::string picture; ///< a file of the history folder; empty for none
    };
    struct SECTION_OF_TEXT {
        std::string name;
        std::vector<PARAGRAPH> paragraphs;
    };

    std::string title;
    std::optional<HISTORY_CATEGORY> category;
    std::vector<SECTION_OF_TEXT> sections;

    static WRITTEN_HISTORY parse(std::string_view text);
    /// Why nobody can read it, in words; empty when somebody can.
    std::string find_fault() const;
};

/// There is a written history under the name of this club, competition or person, in the player's language.
bool has_history_text(const std::string &name);
/// None when there is no such file.
std::optional<WRITTEN_HISTORY> read_history_text(const std::string &name);

struct LISTED_HISTORY {
    std::string name, title;
};
/// Those that can be read, sorted by title.
std::vector<LISTED_HISTORY> list_history_texts(HISTORY_CATEGORY category);

/// What is wrong with the written histories of the history folder, in words.
std::vector<std::string> verify_history_files();
