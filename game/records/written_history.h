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

struct STAFF;

enum HISTORY_CATEGORY { CLUB_HISTORIES, NATION_HISTORIES, COMP_HISTORIES, LEAGUE_HISTORIES, PLAYER_HISTORIES };

struct WRITTEN_HISTORY {
    struct PARAGRAPH {
        std::string text;
        std::string picture; ///< a file in the history folder; empty if there is no picture
    };
    struct SECTION_OF_TEXT {
        std::string name;
        std::vector<PARAGRAPH> paragraphs;
    };

    std::string title;
    std::optional<HISTORY_CATEGORY> category;
    std::vector<SECTION_OF_TEXT> sections;

    static WRITTEN_HISTORY parse(std::string_view text);
    /// Says in words why the text cannot be shown. Empty if it can.
    std::string find_fault() const;
};

/// Like "John Smith 3.7.1971", because two players may have the same name.
std::string get_history_name(const STAFF &person);
/// True if the file `name` + ".his" can be shown. The name is the full name of a club, nation or competition, or a person's
/// `get_history_name`. False in every language but English, and at a machine that has joined a network game.
bool has_history_text(const std::string &name);
/// Empty if there is no such file.
std::optional<WRITTEN_HISTORY> read_history_text(const std::string &name);

struct LISTED_HISTORY {
    std::string name, title;
};
/// The histories that can be read, sorted by title.
std::vector<LISTED_HISTORY> list_history_texts(HISTORY_CATEGORY category);

/// Describes in words each fault in the files of the history folder.
std::vector<std::string> verify_history_files();
