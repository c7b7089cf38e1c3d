// The parts of a club's screen as a text file.
#include "game/news/words.h"
#include "game/people/player_stats.h"
#include "game/screens/club/club_views.h"
#include "game/screens/club/player_list.h"
#include "game/screens/club/squad_columns.h"
#include "game/screens/printout.h"
#include "game/transfer/transfer_manager.h"

/// Lists the players of both teams, whichever of them the manager looks at: the reserves too, and a nation's "B" side.
static void print_players(PRINTOUT &printout, const CLUB *club, const std::string &heading,
                          const std::vector<SQUAD_COLUMN> &columns)
{
    std::vector<PRINTOUT::COLUMN> layout{{format_message("Name"), 30}};
    for (const SQUAD_COLUMN &column : columns) layout.push_back({column.heading, -column.weight}); // negative: at the right
    printout.add_section(heading, layout);
    for (const STAFF *person : fill_club_player_list({.club = club})) {
        std::vector<std::string> row{format_staff_name(person, SURNAME_FIRST)};
        for (const SQUAD_COLUMN &column : columns)
            row.push_back(make_squad_cell(person, club, column.key, column.detail,
                                          is_national_team(club) ? INTERNATIONAL_STATS : SENIOR_CLUB_STATS)
                              .text);
        printout.add_row(row);
    }
}

static void print_squad(PRINTOUT &printout, const CLUB *club)
{
    print_players(printout, club, format_message("Squad"),
                  {{format_message("Position"), 14, SORT_POSITION},
                   {format_message("Nat."), 4, SORT_NATION},
                   {format_message("Age"), 4, SORT_AGE},
                   {format_message("Caps"), 5, SORT_CAPS},
                   {format_message("Basic Wage"), 20, SORT_WAGE},
                   {format_message("Contract Expiry"), 20, SORT_EXPIRY},
                   {format_message("Value"), 12, SORT_VALUE}});
}

static void print_transfers(PRINTOUT &printout, CLUB_SEASON season)
{
    for (const auto category :
         {TRANSFERS_VIEW::PLAYERS_IN, TRANSFERS_VIEW::PLAYERS_OUT, TRANSFERS_VIEW::LOANS_IN, TRANSFERS_VIEW::LOANS_OUT}) {
        printout.add_section(get_transfer_category_name(category), {{format_message("Date"), 9},
                                                                    {format_message("Name"), 30},
                                                                    {format_message("Club"), 26},
                                                                    {format_message("Fee"), -14}});
        for (const PAST_TRANSFER &move : list_past_transfers(season, category))
            printout.add_row({move.date.format_short(), full(move.person).text,
                              brief(move.to == season.club ? move.from : move.to).text,
                              format_transfer_fee(move.fee, move.kind)});
    }
}

static void print_fixtures(PRINTOUT &printout, SHOWN_TEAM team, CLUB_SEASON season)
{
    printout.add_section(format_message("Fixtures"), {{format_message("Date"), 14},
                                                      {format_message("Opponent"), 28},
                                                      {"", 3}, // the nation of an opponent from abroad
                                                      {"", 1}, // the letter for home or away
                                                      {format_message("Competition"), 44},
                                                      {format_message("Result"), -6}});
    for (const FIXTURE &fixture : team.get_fixtures(season.first_day(), season.last_day())) {
        std::vector<std::string> row;
        for (const CELL &cell : make_fixture_row(team.club, fixture))
            row.push_back(cell.text.substr(std::min(cell.text.find_first_not_of(' '), cell.text.size())));
        printout.add_row(row);
    }
}

PRINTOUT make_club_printout(SHOWN_TEAM team, int parts)
{
    const CLUB_SEASON season = CLUB_SEASON::current(team.club);
    PRINTOUT printout(format_club_name(team.club, team.reserves, LONG_CLUB_NAME));
    if (parts & PRINT_SQUAD) print_squad(printout, team.club);
    if (parts & PRINT_STATS)
        print_players(printout, team.club, format_message("Stats"), get_squad_columns(STATS_LAYOUT, team.club));
    if (parts & PRINT_TRANSFERS && !team.is_national()) print_transfers(printout, season);
    if (parts & PRINT_FIXTURES) print_fixtures(printout, team, season);
    return printout;
}
