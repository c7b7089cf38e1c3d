// A saved game: named sections, one for each module.
#pragma once

#include "engine/files/section.h"

#include <functional>

/// The bytes of a section. They lie in memory, or still in the file from which the game is loaded.
class STORED_SECTION
{
public:
    STORED_SECTION(std::string in_memory = "") : bytes(std::move(in_memory)) {}
    STORED_SECTION(const std::string &file, size_t begin, size_t length) : path(file), offset(begin), size(length) {}

    /// Reads them when they are still in the file. Empty when that fails.
    const std::string &open() const;
    /// Frees the memory of what can be read again.
    void close() const;
    bool operator==(const STORED_SECTION &other) const { return open() == other.open(); }

private:
    mutable std::string bytes;
    std::string path;
    size_t offset = 0, size = 0;
};

/// Modules read their section in their constructor and write it in `save_to_disk`. The first section that is missing or
/// can't be true is remembered; who loads asks `damaged()` after each module and gives up there.
class SAVED_GAME
{
public:
    /// It stands first in the file, and its values in order, so that they can be read without the rest.
    static constexpr const char *FIRST_SECTION = "general.dat";

    /// Writes `state.fields(section)` under a name, in the form of this save's version.
    template <class STATE> void store(const std::string &name, STATE &state)
    {
        SECTION section(layout_of(name), version);
        section(state);
        sections[name] = section.take_data();
    }
    /// Reads it back. False when the section is missing, too short, too long or unsound.
    template <class STATE> bool load(const std::string &name, STATE &state)
    {
        const auto found = sections.find(name);
        if (found == sections.end()) return refuse(name);
        SECTION section(found->second.open(), layout_of(name), version);
        section(state);
        found->second.close();
        return section.finished() || refuse(name);
    }
    /// Marks a section as damaged. Always false.
    bool refuse(const std::string &name)
    {
        if (first_damaged.empty()) first_damaged = name;
        return false;
    }
    /// The name of the first damaged section, empty for none.
    const std::string &damaged() const { return first_damaged; }

    /// Hands the values of a section to `take`, a piece at a time.
    void read_values(const std::string &name, const std::function<void(std::string_view)> &take) const;

    /// As an archive, sealed with a check sum. After a failure the old file is whole, and `last_file_error()` says why.
    [[nodiscard]] bool write_to_file(const std::string &path, int content_value = 22) const;
    /// None for a file that is missing, is no saved game, or was cut or changed. Each section is read when it is loaded.
    static std::optional<SAVED_GAME> open_file(const std::string &path, int content_value = 22);

    std::map<std::string, STORED_SECTION> sections;
    int version = SECTION::VERSION;

private:
    static SECTION::LAYOUT layout_of(const std::string &name)
    {
        return name == FIRST_SECTION ? SECTION::IN_ORDER : SECTION::BY_TYPE;
    }

    std::string first_damaged;
};
