// A competition's tables and best players as a text file.
#include "game/news/words.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/printout.h"

static void print_table(PRINTOUT &printout, const LEAGUE &table)
{
    std::vector<PRINTOUT::COLUMN> columns{{"", -4}, {format_message("Team"), 30}};
    for (const std::string &heading : list_table_headings(table)) columns.push_back({heading, -4});
    printout.add_section(get_table_name(table), columns);
    for (int place = 1; const TABLE_ROW &row : table.provisional_table()) {
        std::vector<std::string> cells{format_ordinal(place++, ORDINAL_POSITION), format_club_name(row.club, row.reserve_side)};
        for (const int figure : list_table_figures(row.total)) cells.push_back(std::to_string(figure));
        printout.add_row(cells);
    }
}

static void print_best_players(PRINTOUT &printout, const COMP_STATS &stats, PLAYER_STAT stat)
{
    constexpr int PRINTED = 20;
    printout.add_section(COMP_STATS::get_player_stat_name(stat),
                         {{"", -4}, {format_message("Name"), 30}, {format_message("Team"), 30}, {"", -8}});
    for (int place = 1; const PLAYER_COMP_STATS &row : stats.rank_players_by_stat(stat, PRINTED))
        printout.add_row({format_ordinal(place++, ORDINAL_POSITION), full(row.person).text, format_club_name(row.club),
                          stats.format_player_stat(&row, stat)});
}

PRINTOUT make_competition_printout(const COMP &comp, int parts)
{
    constexpr std::pair<int, PLAYER_STAT> RANKINGS[] = {{PRINT_GOALS, PLAYER_STAT::GOALS},
                                                        {PRINT_ASSISTS, PLAYER_STAT::ASSISTS},
                                                        {PRINT_RATINGS, PLAYER_STAT::AVERAGE_RATING},
                                                        {PRINT_MAN_OF_MATCH, PLAYER_STAT::MAN_OF_MATCH}};
    PRINTOUT printout(comp.comp_record->name);
    for (const COMP *stage : comp.all_stages())
        if (const LEAGUE *table = comp.get_table(stage->stage_index); table && parts & PRINT_TABLES)
            print_table(printout, *table);
    for (const auto &[part, stat] : RANKINGS)
        if (comp.stats && parts & part) print_best_players(printout, *comp.stats, stat);
    return printout;
}
