// Reads colours, continents, nations, cities and stadiums.
#include "tools/build_world/steps.h"
#include "tools/build_world/world.h"

#include <algorithm>
#include <cctype>

namespace builder {

namespace {

void read_colour_table(WORLD &world)
{
    for (const ROW &row : world.read("colours.tsv")) {
        COLOUR &colour = world.colours.add_named(row, row.text("name"));
        row.copy("name", colour.name);
        colour.red = row.number("red");
        colour.green = row.number("green");
        colour.blue = row.number("blue");
    }
}

void read_continents(WORLD &world)
{
    for (const ROW &row : world.read("continents.tsv")) {
        CONTINENT &continent = world.continents.add_named(row, row.text("name"));
        row.copy("name", continent.name);
        row.copy("abbreviation", continent.abbreviation);
        row.copy("adjective", continent.adjective);
        row.copy("long_text", continent.long_text);
        row.copy("federation_name", continent.federation_name);
        continent.weight = row.real("weight");
    }
}

void read_nation(WORLD &world, const ROW &row)
{
    NATION &nation = world.nations.add_named(row, row.text("name"));
    row.copy("name", nation.name);
    row.copy("short_name", nation.short_name);
    row.copy("abbreviation", nation.abbreviation);
    row.copy("nationality", nation.nationality);
    nation.continent = world.continents.named_in(row, "continent");
    nation.region = row.number("region");
    nation.character = row.number("character");
    nation.language = row.number("language");
    nation.second_language = row.number("second_language");
    nation.third_language = row.number("third_language");
    nation.development_grade = row.number("level");
    nation.eu_status = row.number("eu_status");
    nation.travel_class = row.number("travel_class");
    nation.economy_level = row.number("economy_level");
    nation.player_count = row.number("player_count");
    nation.reputation = row.number("reputation");
    nation.strength = row.number("strength");
    nation.ranking_value = row.real("ranking_value");
    world.read_colours(row, "home", nation.colours);
    world.read_colours(row, "away", nation.colours + 2);

    const std::vector<std::string> coefficients = row.list("season_coefficients");
    if (coefficients.size() != 6) row.fail("six season coefficients are needed");
    for (int season = 0; season < 6; season++) nation.season_coefficients[season] = parse_number(coefficients[season]);
}

/// The city that is named in the column. If it is new, it is created with the position in the row.
ref<CITY> city_of_row(WORLD &world, const ROW &row, const std::string &nation, const char *column)
{
    const std::string key = city_key(nation, row.text(column));
    if (world.cities.by_name.contains(key)) return world.cities.find(row, key);
    CITY &city = world.cities.add_named(row, key);
    row.copy(column, city.name);
    city.nation = world.nations.find(row, nation);
    city.latitude = row.real("latitude");
    city.longitude = row.real("longitude");
    return link_to(city);
}

void read_cities(WORLD &world)
{
    const std::vector<std::string> files = list_files(world.tables + "/cities");
    for (const NATION &nation : world.nations) {
        if (!std::ranges::binary_search(files, file_of_nation(nation.name))) continue;
        for (const ROW &row : world.read("cities/" + file_of_nation(nation.name))) city_of_row(world, row, nation.name, "name");
    }
    for (const ROW &row : world.read("cities/others.tsv")) city_of_row(world, row, row.text("nation"), "name");
}

void link_nation(WORLD &world, const ROW &row)
{
    NATION &nation = world.nations[world.nations.named_in(row, "name")];
    nation.capital = city_of_row(world, row, nation.name, "capital");
    const std::vector<std::string> rivals = row.list("linked_nations");
    if (rivals.size() > 3) row.fail("more than three linked nations");
    for (size_t i = 0; i < rivals.size(); i++) nation.linked_nations[i] = world.nations.find(row, rivals[i]);
}

void read_grounds(WORLD &world)
{
    for (const ROW &row : world.read("grounds.tsv")) {
        city_of_row(world, row, row.text("nation"), "city");
        STADIUM &ground = ground_of_row(world, row, row.text("nation"), "name");
        ground.roof = row.number("roof");
        ground.undersoil_heating = row.number("heating");
    }
}

/// An entry of "weather.cfg" begins with a line that has its number and name.
std::map<std::string, int> read_climate_numbers(const WORLD &world)
{
    std::map<std::string, int> numbers;
    for (const std::string &line : read_lines(world.tables + "/weather.cfg")) {
        const std::vector<std::string> words = split(line, ' ');
        if (words.size() == 2 && std::isdigit(uint8_t(line[0]))) numbers[words[1]] = int(parse_number(words[0]));
    }
    return numbers;
}

bool lies_between(double value, const ROW &row, const char *low, const char *high)
{
    return (row.text(low).empty() || value >= row.real(low)) && (row.text(high).empty() || value <= row.real(high));
}

/// The first line that fits a city decides, so the lines are applied in reverse order.
void assign_climates(WORLD &world)
{
    const std::map<std::string, int> numbers = read_climate_numbers(world);
    const std::vector<ROW> rows = world.read("climates.tsv");
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        if (!numbers.contains(row->text("climate"))) row->fail("weather.cfg lacks this climate");
        std::set<int> nations;
        for (const std::string &name : row->list("nations")) nations.insert(world.nations.find(*row, name).number());
        for (CITY &city : world.cities) {
            if (!nations.empty() && !nations.contains(city.nation.number())) continue;
            if (lies_between(city.latitude, *row, "south", "north") && lies_between(city.longitude, *row, "west", "east"))
                city.climate = numbers.at(row->text("climate"));
        }
    }
}

} // namespace

void WORLD::read_colours(const ROW &row, const char *column, ref<COLOUR> *pair) const
{
    const std::vector<std::string> names = row.list(column, '/');
    if (names.empty()) return;
    if (names.size() != 2) row.fail(std::string(column) + " needs two colours");
    pair[0] = colours.find(row, names[0]);
    pair[1] = colours.find(row, names[1]);
}

STADIUM &ground_of_row(WORLD &world, const ROW &row, const std::string &nation, const char *name)
{
    const std::string key = ground_key(nation, row.text("city"), row.text(name));
    if (world.stadiums.by_name.contains(key)) return world.stadiums[world.stadiums.find(row, key)];
    STADIUM &ground = world.stadiums.add_named(row, key);
    row.copy(name, ground.name);
    ground.city = world.cities.find(row, city_key(nation, row.text("city")));
    ground.capacity = row.number("capacity");
    ground.seated_capacity = row.number("seated");
    ground.expansion_limit = ground.capacity + ground.capacity / 4;
    return ground;
}

void read_places(WORLD &world)
{
    read_colour_table(world);
    read_continents(world);
    const std::vector<ROW> nations = world.read("nations.tsv");
    for (const ROW &row : nations) read_nation(world, row);
    read_cities(world);
    for (const ROW &row : nations) link_nation(world, row);
    read_grounds(world);
    assign_climates(world);
}

} // namespace builder
