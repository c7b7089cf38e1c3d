// A saved game. It consists of sections with names, one for each module of the game.
//
// To save, each module stores its state with `store`, in its function `save_to_disk`. Then `write_to_file` writes all sections.
// To load, `open_file` finds the sections, and each module reads its state with `load`, in its constructor. After each module the
// caller checks `damaged`, and stops loading if a section is missing or damaged.
#pragma once

#include "engine/files/section.h"

#include <functional>

/// The bytes of a section. They are in memory, or still in the file from which the game is loaded.
class STORED_SECTION
{
public:
    STORED_SECTION(std::string in_memory = "") : bytes(std::move(in_memory)) {}
    STORED_SECTION(const std::string &file, size_t begin, size_t length) : path(file), offset(begin), size(length) {}

    /// The bytes, which are read from the file if necessary. Empty after a failure.
    const std::string &open() const;
    /// Frees the memory if the bytes can be read from the file again.
    void close() const;
    bool operator==(const STORED_SECTION &other) const { return open() == other.open(); }

private:
    mutable std::string bytes;
    std::string path;
    size_t offset = 0, size = 0;
};

/// Remembers the first section that was missing or damaged.
class SAVED_GAME
{
public:
    /// The first section in the file. Its values are stored in order, so that a list of saved games can be shown
    /// without reading the rest.
    static constexpr const char *FIRST_SECTION = "general.dat";

    /// Saves a module's state as the section `name`. `state` has a function `fields(SECTION &)`.
    template <class STATE> void store(const std::string &name, STATE &state)
    {
        SECTION section(layout_of(name), version);
        section(state);
        sections[name] = section.take_data();
    }
    /// Loads a module's state. False if the section is missing or damaged.
    template <class STATE> bool load(const std::string &name, STATE &state)
    {
        const auto found = sections.find(name);
        if (found == sections.end()) return refuse(name);
        SECTION section(found->second.open(), layout_of(name), version);
        section(state);
        found->second.close();
        return section.finished() || refuse(name);
    }
    /// Marks a section as damaged. Always returns false.
    bool refuse(const std::string &name)
    {
        if (first_damaged.empty()) first_damaged = name;
        return false;
    }
    /// The name of the first damaged section, or an empty text.
    const std::string &damaged() const { return first_damaged; }

    /// Passes the values of a section to `take`, in pieces.
    void read_values(const std::string &name, const std::function<void(std::string_view)> &take) const;

    /// Writes all sections and a check sum. After a failure the old file is unchanged, and `last_file_error()` has the reason.
    /// `content_value` is a ZIPDIR::CONTENT; 22 means a saved game.
    [[nodiscard]] bool write_to_file(const std::string &path, int content_value = 22) const;
    /// Empty if the file is missing, is not a saved game, or has been changed. A section is read from the file when it is loaded.
    static std::optional<SAVED_GAME> open_file(const std::string &path, int content_value = 22);

    std::map<std::string, STORED_SECTION> sections;
    int version = SECTION::VERSION; ///< of the values in the sections; set it before the first of them is loaded

private:
    static SECTION::LAYOUT layout_of(const std::string &name)
    {
        return name == FIRST_SECTION ? SECTION::IN_ORDER : SECTION::BY_TYPE;
    }

    std::string first_damaged;
};
