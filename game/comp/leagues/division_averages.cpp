// Relegation by the average of points over several seasons.
#include "game/comp/leagues/division.h"
#include "game/comp/statistics/comp_stats.h"

#include <algorithm>
#include <tuple>

std::vector<TEAM_HISTORY_ENTRY> DIVISION::carry_averages_over() const
{
    std::vector<TEAM_HISTORY_ENTRY> entries;
    for (const LEAGUE *group : groups())
        for (const TEAM_HISTORY_ENTRY &old : group->average_points) {
            TEAM_HISTORY_ENTRY &entry = entries.emplace_back();
            entry.club = old.club;
            entry.points_last = old.points_this;
            entry.played_last = old.played_this;
            if (rules().seasons_averaged < 3) continue;
            entry.points_two_ago = old.points_last;
            entry.played_two_ago = old.played_last;
        }
    return entries;
}

/// A club that is new in the division has no earlier seasons in its average.
void DIVISION::start_averages(const std::vector<TEAM_HISTORY_ENTRY> &earlier)
{
    if (!rules().seasons_averaged) return;
    for (LEAGUE *group : groups()) {
        group->average_points.clear();
        for (const TABLE_ROW &row : group->rows) {
            const auto found =
                std::ranges::find_if(earlier, [&](const TEAM_HISTORY_ENTRY &entry) { return entry.club == row.club; });
            group->average_points.push_back(found == earlier.end() ? TEAM_HISTORY_ENTRY{row.club} : *found);
            group->average_points.back().season = season_year;
        }
    }
    refresh_combined_table();
}

void DIVISION::refresh_combined_table()
{
    std::vector<const LEAGUE *> halves;
    for (int index = 0; index < stage_count(); index++)
        if (is_half(index)) halves.push_back(&table(index));

    for (LEAGUE *group : groups()) {
        for (TEAM_HISTORY_ENTRY &entry : group->average_points) {
            RESULT_BLOCK season;
            if (const TABLE_ROW *row = group->find_table_row(entry.club)) season = row->total;
            for (const LEAGUE *half : halves)
                if (const TABLE_ROW *row = half->find_table_row(entry.club)) season.add(row->total);
            entry.points_this = season.points;
            entry.played_this = season.played;
            const int played = entry.played_two_ago + entry.played_last + entry.played_this;
            entry.average = played > 0 ? float(entry.points_two_ago + entry.points_last + entry.points_this) / float(played) : 0;
        }
        std::ranges::sort(group->average_points, {}, [](const TEAM_HISTORY_ENTRY &entry) {
            return std::tuple(-entry.average, -entry.points_this, entry.club.number());
        });
    }
}

CLUB_LIST DIVISION::by_average(const LEAGUE &group)
{
    CLUB_LIST clubs;
    for (const TEAM_HISTORY_ENTRY &entry : group.average_points)
        if (group.find_table_row(entry.club)) clubs.push_back(entry.club);
    return clubs;
}

void DIVISION::relegate_by_average()
{
    refresh_combined_table();
    averages_settled = relegating_by_average = true;
    for (LEAGUE *group : groups()) {
        CLUB_LIST clubs = by_average(*group);
        std::erase_if(clubs, [group](const CLUB *club) { return group->find_table_row(club)->status == RELEGATED; });
        clubs.erase(clubs.begin(), clubs.end() - std::min<int>(rules().relegated_by_average, int(clubs.size())));
        // The game's rule: the worst club is announced first, but last if the season has two halves with a champion each.
        if (!is_in_halves()) std::ranges::reverse(clubs);
        for (size_t i = 0; i < clubs.size(); i++) {
            group->give_status(*group->find_table_row(clubs[i]), RELEGATED);
            // For the statistics the club finishes last, whatever its place in the table. Several clubs share the last place, unless
            // two half-seasons leave the averages as the only table of the whole season.
            const size_t worse_clubs = is_in_halves() ? clubs.size() - 1 - i : 0;
            const uint8_t place = uint8_t(get_team_list().size() - worse_clubs);
            stats->add_team_row(clubs[i]).standing = {place, place, place};
        }
    }
    relegating_by_average = false;
}
