#include "game/database/english_names.h"

#include "engine/files/section.h"
#include "game/database/database.h"
#include "game/database/place_names.h"

#include <cstring>

namespace {

/// Copies of the records with their English names, by number.
template <class T> std::map<int32_t, T> english_records;

/// A new game drops clubs that it does not need and numbers the others anew (trimming.cpp). The copies use the numbers from before.
int32_t lasting_number(const CLUB &club) { return db_club_source_numbers.empty() ? club.id : db_club_source_numbers[club.id]; }
int32_t lasting_number(const auto &record) { return record.id; }

template <class VISIT> void for_each_copy(VISIT visit)
{
    visit(english_records<CONTINENT>);
    visit(english_records<NATION>);
    visit(english_records<CLUB>);
    visit(english_records<STADIUM>);
    visit(english_records<COMP_RECORD>);
    visit(english_records<STAFF_COMP>);
    visit(english_records<CITY>);
}

/// The position at which the names end. Every record begins with its number and its names.
template <class T> constexpr size_t END_OF_NAMES = 0;
template <> constexpr size_t END_OF_NAMES<CONTINENT> = offsetof(CONTINENT, weight);
template <> constexpr size_t END_OF_NAMES<NATION> = offsetof(NATION, continent);
template <> constexpr size_t END_OF_NAMES<CLUB> = offsetof(CLUB, nation);
template <> constexpr size_t END_OF_NAMES<STADIUM> = offsetof(STADIUM, city);
template <> constexpr size_t END_OF_NAMES<COMP_RECORD> = offsetof(COMP_RECORD, reserved_87);
template <> constexpr size_t END_OF_NAMES<STAFF_COMP> = offsetof(STAFF_COMP, continent);
template <> constexpr size_t END_OF_NAMES<CITY> = offsetof(CITY, nation);

/// If there is no copy, returns the text of the record itself.
template <class T, size_t SIZE> std::string english_text(const T *record, char (T::*text)[SIZE])
{
    if (!record) return "";
    const auto found = name_language_mode() ? english_records<T>.find(lasting_number(*record)) : english_records<T>.end();
    const char *letters = (found == english_records<T>.end() ? *record : found->second).*text;
    return {letters, strnlen(letters, SIZE)};
}

} // namespace

std::string get_english_continent_name(const CONTINENT *continent) { return english_text(continent, &CONTINENT::name); }
std::string get_english_continent_adjective(const CONTINENT *continent) { return english_text(continent, &CONTINENT::adjective); }
std::string get_english_nationality(const NATION *nation) { return english_text(nation, &NATION::nationality); }
std::string get_english_nation_name(const NATION *nation) { return english_text(nation, &NATION::name); }
std::string get_english_nation_abbreviation(const NATION *nation) { return english_text(nation, &NATION::abbreviation); }
std::string get_english_comp_name(const COMP_RECORD *comp) { return english_text(comp, &COMP_RECORD::name); }
std::string get_english_staff_comp_name(const STAFF_COMP *award) { return english_text(award, &STAFF_COMP::name); }
std::string get_english_club_name(const CLUB *club) { return english_text(club, &CLUB::name); }
std::string get_english_club_short_name(const CLUB *club) { return english_text(club, &CLUB::short_name); }
std::string get_english_stadium_name(const STADIUM *stadium) { return english_text(stadium, &STADIUM::name); }

void keep_english_names()
{
    if (name_language_mode()) return; // the tables no longer hold the English names
    for_each_copy([]<class T>(std::map<int32_t, T> &copies) {
        for (const T &record : all<T>()) copies[lasting_number(record)] = record;
    });
}

void restore_english_names()
{
    for_each_copy([]<class T>(std::map<int32_t, T> &copies) {
        std::span<T> records = all<T>();
        // The last competitions are left out: the game names them itself, and may have done so since the copies were made.
        if constexpr (std::is_same_v<T, COMP_RECORD>) records = records.first(records.size() - EXTRA_COMP_RECORDS);
        for (T &record : records)
            if (const auto copy = copies.find(lasting_number(record)); copy != copies.end())
                std::memcpy(reinterpret_cast<char *>(&record) + sizeof record.id,
                            reinterpret_cast<const char *>(&copy->second) + sizeof record.id, END_OF_NAMES<T> - sizeof record.id);
    });
}

void free_english_names()
{
    for_each_copy([](auto &copies) { copies.clear(); });
}

void ENGLISH_NAMES::fields(SECTION &section)
{
    for_each_copy([&](auto &copies) { section(copies); });
}
