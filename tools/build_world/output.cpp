// The files that the program reads.
#include "engine/file.h"
#include "tools/build_world/steps.h"
#include "tools/build_world/world.h"

#include <algorithm>

namespace builder {

namespace {

template <class T> void append(std::string &bytes, const T &value)
{
    bytes.append(reinterpret_cast<const char *>(&value), sizeof value);
}

void append_numbers(std::string &bytes, std::initializer_list<size_t> numbers)
{
    for (size_t number : numbers) append(bytes, int32_t(number));
}

/// Writes tables into files of their own and keeps the index of them.
class DATABASE_WRITER
{
public:
    explicit DATABASE_WRITER(const std::string &folder) : folder_(folder)
    {
        append_numbers(index_, {0, 0}); // no competitions made by a game, no human managers
    }

    template <class T>
    void table(size_t type, std::string file, size_t version, const RECORDS<T> &records, size_t first = 0, size_t end = SIZE_MAX)
    {
        end = std::min(end, records.size());
        std::string bytes;
        for (size_t i = first; i < end; i++) append(bytes, records.at(i));
        write_whole_file(folder_ + "/" + file, bytes);
        file.resize(FILE_NAME_SIZE);
        index_ += file;
        append_numbers(index_, {type, end - first, 0, version});
    }

    /// The index ends with its entries. That marks a database from which no game has been made yet.
    void finish() { write_whole_file(folder_ + "/index.dat", index_); }

private:
    static constexpr size_t FILE_NAME_SIZE = 51;
    std::string folder_;
    std::string index_;
};

/// A record of a name file is the database record's own names, which follow its number, filled up to `size`.
template <class T> void append_names(std::string &bytes, const RECORDS<T> &records, size_t taken, size_t size, size_t first = 0,
                                     size_t end = SIZE_MAX)
{
    for (size_t i = first; i < std::min(end, records.size()); i++) {
        bytes.append(reinterpret_cast<const char *>(&records.at(i)) + sizeof(int32_t), taken);
        bytes.append(size - taken, '\0');
    }
}

void convert_text(const std::string &from, const std::string &to)
{
    std::string text;
    for (const std::string &line : read_lines(from)) text += line + "\n";
    write_whole_file(to, text);
}

} // namespace

void write_database(const WORLD &world, const std::string &folder)
{
    const size_t club_winners = std::ranges::count_if(
        world.past_winners, [&](const COMP_HISTORY &line) { return line.comp.number() < world.club_comp_count; });
    DATABASE_WRITER writer(folder);
    writer.table(0, "club.dat", 2, world.clubs, 0, world.club_count);
    writer.table(1, "nat_club.dat", 2, world.clubs, world.club_count);
    writer.table(2, "colour.dat", 1, world.colours);
    writer.table(3, "continent.dat", 1, world.continents);
    writer.table(4, "nation.dat", 2, world.nations);
    writer.table(5, "stadium.dat", 1, world.stadiums);
    writer.table(6, "staff.dat", 2, world.staff);
    writer.table(7, "officials.dat", 1, world.officials);
    writer.table(9, "non_player.dat", 2, world.non_players);
    writer.table(10, "player.dat", 2, world.players);
    writer.table(11, "staff_comp.dat", 2, world.awards);
    writer.table(12, "club_comp.dat", 2, world.comps, 0, world.club_comp_count);
    writer.table(13, "first_names.dat", 1, world.first_names);
    writer.table(14, "second_names.dat", 1, world.second_names);
    writer.table(15, "common_names.dat", 1, world.common_names);
    writer.table(16, "nation_comp.dat", 2, world.comps, world.club_comp_count);
    writer.table(17, "staff_history.dat", 1, world.careers);
    writer.table(18, "staff_comp_history.dat", 1, RECORDS<STAFF_COMP_HISTORY>());
    writer.table(19, "club_comp_history.dat", 1, world.past_winners, 0, club_winners);
    writer.table(20, "nation_comp_history.dat", 1, world.past_winners, club_winners);
    writer.table(21, "city.dat", 2, world.cities);
    writer.table(22, "staff_preferences.dat", 1, world.preferences);
    writer.finish();
}

void write_language_files(const WORLD &world, const std::string &folder)
{
    // Format 1, no texts, one column, which is English: the program's own texts need no translation.
    std::string translations;
    append_numbers(translations, {1, 0, 1, 0});
    write_whole_file(folder + "/language.ldb", translations);

    const size_t club_comps = world.club_comp_count;
    std::string names;
    append_numbers(names, {world.clubs.size(), world.continents.size(), world.comps.size() - club_comps, world.nations.size(),
                           world.cities.size(), club_comps, world.stadiums.size(), world.awards.size()});
    append_names(names, world.clubs, 79, 79);
    append_names(names, world.continents, 186, 186);
    append_names(names, world.comps, 83, 83, club_comps);
    append_names(names, world.nations, 109, 109);
    append_names(names, world.stadiums, 52, 52);
    append_names(names, world.cities, sizeof(CITY::name), 52);
    append_names(names, world.awards, 79, 79);
    append_names(names, world.comps, 83, 83, 0, club_comps);
    write_whole_file(folder + "/eng.lng", names);
}

void write_texts(const WORLD &world, const std::string &output)
{
    for (const char *file : {"events_eng.cfg", "weather.cfg", "euro.cfg", "pundit.cfg"})
        convert_text(world.tables + "/" + file, output + "/data/" + file);
    if (world.small) return;
    convert_text(world.tables + "/quick_start.cfg", output + "/qstart/quick_start.cfg");
    for (const FOLDER_ENTRY &story : list_folder(world.tables + "/stories", "*.his"))
        convert_text(world.tables + "/stories/" + story.name, output + "/history/" + story.name);
    if (!make_folder(output + "/help")) throw std::runtime_error(last_file_error());
}

} // namespace builder
