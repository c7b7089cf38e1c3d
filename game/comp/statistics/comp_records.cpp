#include "game/comp/statistics/comp_records.h"

#include "engine/files/section.h"
#include "engine/language/text.h"
#include "game/comp/comp_util.h"
#include "game/comp/friendly/friendly.h"
#include "game/database/database.h"

namespace {

/// In seasons. Before that, nearly everything is a record, and little of it is news.
constexpr int SEASONS_TO_MATURITY = 3;

bool beats(RECORD_KIND kind, const RECORD_ENTRY &feat, const RECORD_ENTRY &record)
{
    const auto measure = [kind](const RECORD_ENTRY &entry) -> std::pair<int, int> {
        switch (kind) {
        case WORST_TEAM_DISCIPLINE:
        case WORST_DISCIPLINE: return {entry.value + 3 * entry.second, 0}; // a red card counts as three yellow ones
        case LOWEST_ATTENDANCE:
        case YOUNGEST_PLAYER: return {-entry.value, -entry.second};
        case HIGHEST_AVERAGE_RATING: return {int(entry.value), 0};
        default: return {int(entry.value), int(entry.second)};
        }
    };
    return !feat.empty() && (record.empty() || measure(feat) > measure(record));
}

} // namespace

void RECORD_SET::fields(SECTION &section) { section(season_year, entries); }

COMP_RECORDS::COMP_RECORDS(const COMP &its_owner) : owner(its_owner) { count_titles(); }

void COMP_RECORDS::fields(SECTION &section) { section(best_ever, this_season, past, seasons_completed, unannounced); }

/// Counts the titles of all clubs and records the most. True if another club than before has them.
bool COMP_RECORDS::count_titles()
{
    RECORD_ENTRY &most = best_ever[MOST_TITLES];
    const ref<CLUB> holder = most.club;
    std::map<int, int> titles;
    for (const COMP_HISTORY &line : all<COMP_HISTORY>())
        if (line.comp == owner.comp_record && line.winner) {
            int &won = titles[line.winner.number()];
            won++;
            if (won > most.value) most = {.value = won, .club = line.winner};
        }
    return most.club != holder;
}

void COMP_RECORDS::offer(RECORD_KIND kind, RECORD_ENTRY feat)
{
    if (!beats(kind, feat, this_season[kind]) || !has_record(kind)) return;
    this_season[kind] = feat;
    if (!beats(kind, feat, best_ever[kind])) return;
    feat.season = owner.season_year;
    if (is_news(kind, feat, best_ever[kind])) unannounced |= 1u << kind;
    best_ever[kind] = feat;
}

/// A record of a single match is news each time it is broken, that of the youngest or oldest player only if somebody else breaks
/// it. A record that grows during a season or a run is reported once, not each time that it grows.
bool COMP_RECORDS::is_news(RECORD_KIND kind, const RECORD_ENTRY &record, const RECORD_ENTRY &old) const
{
    const bool mature = seasons_completed >= SEASONS_TO_MATURITY;
    const bool mature_league = mature && is_club_league_comp(owner.comp_record);
    const bool other_person = record.person.staff != old.person.staff;
    const bool other_holder = record.season != old.season || (record.person.staff ? other_person : record.club != old.club);
    const auto is_news_at = [&](int length) {
        const bool other_run = record.since != old.since || record.club != old.club;
        return record.value >= length && (old.value < length || other_run);
    };
    switch (kind) {
    case WORST_TEAM_DISCIPLINE:
    case WORST_DISCIPLINE: return mature_league && other_holder && record.value >= 2 && record.second >= 2;
    case HIGHEST_ATTENDANCE:
    case LOWEST_ATTENDANCE: return mature_league;
    case BIGGEST_WIN: return record.value >= 8;
    case HIGHEST_SCORING_GAME: return record.value >= 10;
    case MOST_WON_IN_ROW:
    case MOST_LOST_IN_ROW: return is_news_at(12);
    case MOST_WITHOUT_LOSING:
    case MOST_WITHOUT_WINNING: return is_news_at(24);
    case MOST_GOALS_IN_MATCH: return record.value >= 5;
    case YOUNGEST_PLAYER: return mature && record.value < 20 && other_person;
    case OLDEST_PLAYER: return mature && record.value > 35 && other_person;
    default: return mature_league && other_holder;
    }
}

RECORD_ENTRY COMP_RECORDS::best_average_attendance() const
{
    for (const TEAM_STATS &row : owner.stats->rank_teams_by_stat(TEAM_STAT::AVERAGE_ATTENDANCE))
        if (!owner.stats->is_visitor(row.club)) return {.value = row.home_attendance / row.home_games, .club = row.club};
    return {};
}

RECORD_ENTRY COMP_RECORDS::best_average_rating() const
{
    const std::vector<PLAYER_COMP_STATS> best = owner.stats->rank_players_by_stat(PLAYER_STAT::AVERAGE_RATING, 1);
    if (best.empty()) return {};
    const PLAYER_COMP_STATS &row = best[0];
    return {.value = rating_for_record(double(row.rating_sum) / row.appearances),
            .second = row.appearances,
            .club = row.club,
            .person = row.person};
}

void COMP_RECORDS::complete_season()
{
    constexpr int TITLES_WORTH_NEWS = 5;
    if (has_record(MOST_TITLES) && count_titles() && best_ever[MOST_TITLES].value >= TITLES_WORTH_NEWS)
        unannounced |= 1u << MOST_TITLES;
    offer(HIGHEST_AVERAGE_ATTENDANCE, best_average_attendance());
    offer(HIGHEST_AVERAGE_RATING, best_average_rating());
    seasons_completed++;
}

void COMP_RECORDS::announce_new_records()
{
    for (int kind = MOST_TITLES; unannounced && kind <= LAST_RECORD_KIND; kind++)
        if (unannounced >> kind & 1) send_record_news(owner.comp_record, RECORD_KIND(kind), best_ever[RECORD_KIND(kind)]);
    unannounced = 0;
}

void COMP_RECORDS::archive_season(bool keep)
{
    this_season.season_year = owner.season_year;
    if (keep) past.push_back(this_season);
    // The other two sets are the records of all time and of the present season.
    if (past.size() > MOST_SETS - 2) past.erase(past.begin());
    this_season = {};
}

std::vector<RECORD_SET> COMP_RECORDS::build_history_table() const
{
    RECORD_SET current = this_season;
    current.season_year = owner.season_year;
    // These two are entered only when the season is over.
    if (current[HIGHEST_AVERAGE_ATTENDANCE].empty()) current[HIGHEST_AVERAGE_ATTENDANCE] = best_average_attendance();
    if (current[HIGHEST_AVERAGE_RATING].empty()) current[HIGHEST_AVERAGE_RATING] = best_average_rating();
    std::vector<RECORD_SET> table = {best_ever, current};
    table.insert(table.end(), past.rbegin(), past.rend());
    return table;
}

bool COMP_RECORDS::has_record(RECORD_KIND kind) const
{
    if (friendly->is_friendly_comp(owner.comp_record)) return false;
    if (kind == MOST_POINTS) return is_club_league_comp(owner.comp_record);
    return kind != HIGHEST_AVERAGE_ATTENDANCE || owner.team_label_kind != COMP::NATIONAL_SIDES;
}

std::string COMP_RECORDS::get_record_set_name(VIEW view) { return translate(view == ALL_TIME ? "All Time" : "Current"); }
