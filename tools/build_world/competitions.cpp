// Reads competitions, awards and past winners.
#include "tools/build_world/steps.h"
#include "tools/build_world/world.h"

#include <algorithm>

namespace builder {

namespace {

/// Reads the columns that competitions and awards have in common.
template <class T> void read_title(const WORLD &world, const ROW &row, T &record)
{
    row.copy("shown", record.name);
    row.copy("short_name", record.short_name);
    record.continent = world.continents.named_in(row, "continent");
    record.nation = world.nations.named_in(row, "nation");
    world.read_colours(row, "colours", record.colours);
}

void read_competition(WORLD &world, const ROW &row)
{
    COMP_RECORD &comp = world.comps.add_named(row, row.text("name"));
    read_title(world, row, comp);
    row.copy("abbreviation", comp.abbreviation);
    comp.comp_rank_value = row.number("comp_rank_value");
    if (row.number("played")) world.played_divisions.insert(int(comp.id));
}

/// If `of_nations` is true, the column names a nation, which means its first side.
ref<CLUB> team_named(WORLD &world, const ROW &row, const char *column, bool of_nations)
{
    if (!of_nations || row.text(column).empty()) return world.clubs.named_in(row, column);
    return link_to(world.national_side(world.nations[world.nations.named_in(row, column)], 0));
}

void read_past_season(WORLD &world, const ROW &row)
{
    COMP_HISTORY &line = world.past_winners.add();
    line.comp = world.comps.named_in(row, "competition");
    line.season_year = row.number("season");
    const bool of_nations = line.comp.number() >= world.club_comp_count;
    line.winner = team_named(world, row, "winner", of_nations);
    line.runner_up = team_named(world, row, "runner_up", of_nations);
    line.third = team_named(world, row, "third", of_nations);
    line.fourth = team_named(world, row, "fourth", of_nations);
}

} // namespace

void read_competitions(WORLD &world)
{
    const std::vector<ROW> rows = world.read("competitions.tsv");
    for (const ROW &row : rows)
        if (row.text("table") == "club") read_competition(world, row);
    world.club_comp_count = int(world.comps.size());
    for (const ROW &row : rows)
        if (row.text("table") != "club") read_competition(world, row);
    for (const ROW &row : world.read("awards.tsv")) read_title(world, row, world.awards.add());
}

void read_past_winners(WORLD &world)
{
    for (const std::string &file : list_files(world.tables + "/history"))
        for (const ROW &row : world.read("history/" + file)) read_past_season(world, row);

    // If there were two championships in a season, they keep the order of their table.
    std::ranges::stable_sort(world.past_winners, {},
                             [](const COMP_HISTORY &line) { return std::pair(line.comp.number(), int(line.season_year)); });
    int number = 0;
    for (COMP_HISTORY &line : world.past_winners) line.id = number++;
}

} // namespace builder
