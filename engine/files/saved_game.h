// A saved game in memory: named sections, one for each module.
#pragma once

#include "engine/files/section.h"

/// Modules read their section in their constructor and write it in `save_to_disk`. The first section that is missing or
/// can't be true is remembered; who loads asks `damaged()` after each module and gives up there.
class SAVED_GAME
{
public:
    /// It stands first in the file and is not packed, so that it can be read without the rest.
    static constexpr const char *FIRST_SECTION = "general.dat";

    /// Writes `state.fields(section)` under a name.
    template <class STATE> void store(const std::string &name, STATE &state)
    {
        SECTION section(SECTION::BY_TYPE);
        section(state);
        sections[name] = section.take_data();
    }
    /// Reads it back. False when the section is missing, too short, too long or unsound.
    template <class STATE> bool load(const std::string &name, STATE &state)
    {
        const auto found = sections.find(name);
        if (found == sections.end()) return refuse(name);
        SECTION section(found->second, SECTION::BY_TYPE, version);
        section(state);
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

    /// As an archive of packed sections, sealed with a check sum. After a failure the old file is whole, and `last_file_error()` says why.
    [[nodiscard]] bool write_to_file(const std::string &path, int content_value = 22) const;
    /// None for a file that is missing, is no saved game, or was cut or changed.
    static std::optional<SAVED_GAME> read_from_file(const std::string &path, int content_value = 22);

    std::map<std::string, std::string> sections;
    int version = SECTION::VERSION;

private:
    std::string first_damaged;
};
