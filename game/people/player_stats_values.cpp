// Calculates averages and shares from the players' figures, and writes them as text.
#include "engine/language/text.h"
#include "engine/report.h"
#include "game/people/player_stats.h"

constexpr int MINUTES_FOR_A_RATE = 150, PASSES_FOR_A_SHARE = 20, STEADY_AFTER = 20;

/// Returns an average. If there are fewer than `enough` matches, the missing ones count as `assumed`.
static double steadied(double sum, int count, int enough, double assumed)
{
    return count >= enough ? sum / count : (sum + (enough - count) * assumed) / enough;
}

/// True if the player has shot so often that a percentage tells something.
static bool has_shot_enough(const CLASS_STATS &stats)
{
    return stats.shots > 24 || (stats.shots > 4 && stats.minutes / stats.shots <= 45) ||
           (stats.minutes > 540 && stats.shots > 10);
}

double PLAYER_STATS::get_stat_value(const CLASS_STATS &stats, int type, float default_value)
{
    const auto in_90_minutes = [&](int count) { return stats.minutes >= MINUTES_FOR_A_RATE ? count * 90.0 / stats.minutes : 0; };
    switch (type) {
    case STAT_APPEARANCES: return stats.appearances;
    case STAT_GOALS: return stats.goals;
    case STAT_GOALS_CONCEDED: return stats.goals_conceded;
    case STAT_PENALTIES: return stats.penalties_taken;
    case STAT_ASSISTS: return stats.assists;
    case STAT_TEAM_GOALS: return stats.team_goals;
    case STAT_TEAM_GOALS_CONCEDED: return stats.team_goals_conceded;
    case STAT_WON: return stats.won;
    case STAT_LOST: return stats.lost;
    case STAT_YELLOW_CARDS: return stats.yellow_cards;
    case STAT_RED_CARDS: return stats.red_cards;
    case STAT_MAN_OF_THE_MATCH: return stats.man_of_the_match;
    case STAT_PASS_SHARE:
        return stats.passes_tried >= PASSES_FOR_A_SHARE ? stats.passes_completed * 100.0 / stats.passes_tried : 0;
    case STAT_TACKLES: return in_90_minutes(stats.tackles);
    case STAT_DRIBBLES: return in_90_minutes(stats.dribbles);
    case STAT_SHOTS_ON_TARGET: return has_shot_enough(stats) ? stats.shots_on_target * 100.0 / stats.shots : 0;
    case STAT_AVERAGE_RATING: return stats.rated ? double(stats.rating_sum) / stats.rated : 0;
    case STAT_STEADIED_RATING: return steadied(stats.rating_sum, stats.rated, STEADY_AFTER, default_value);
    case STAT_STEADIED_POINTS: // the sum is three points for a win and one for a draw
        return steadied(2 * stats.won + stats.appearances - stats.lost, stats.appearances, STEADY_AFTER, 1.5);
    case STAT_SHOTS: return in_90_minutes(stats.shots);
    case STAT_MINUTES: return stats.minutes;
    }
    report_error("no such statistic");
    return 0;
}

const CLASS_STATS &PLAYER_STATS::get_class_stats(const PLAYER *player, int stats_class) const
{
    static constexpr CLASS_STATS no_match;
    const std::vector<CLASS_STATS> &season = entry_of(player).here.season;
    if (stats_class < 1 || stats_class > STATS_CLASS_COUNT) report_error("no such class of competition");
    return size_t(stats_class - 1) < season.size() ? season[stats_class - 1] : no_match;
}

CLASS_STATS PLAYER_STATS::get_season_at_club(const PLAYER *player, int stats_class) const
{
    CLASS_STATS total = get_class_stats(player, stats_class);
    const std::vector<CLASS_STATS> &earlier = entry_of(player).here.earlier;
    if (!earlier.empty()) total += earlier[size_t(stats_class - 1)];
    return total;
}

double PLAYER_STATS::get_player_stat(const PLAYER *player, int stats_class, int type, float default_value) const
{
    if (stats_class <= STATS_CLASS_COUNT && type != STAT_WEIGHTED_FORM) {
        const CLASS_STATS &stats = get_class_stats(player, stats_class);
        return stats.appearances == 0 && type == STAT_STEADIED_POINTS ? default_value
                                                                      : get_stat_value(stats, type, default_value);
    }
    if (stats_class < DOMESTIC_FORM || stats_class > INTERNATIONAL_FORM) return 0;
    static constexpr struct {
        double at_home, international, continental;
    } WEIGHTS[] = {{0.6, 0.15, 0.25}, {0.2, 0.3, 0.5}, {0.1, 0.5, 0.4}}; // for DOMESTIC_FORM and the two classes after it
    const auto &weights = WEIGHTS[stats_class - DOMESTIC_FORM];
    CLASS_STATS at_home = get_class_stats(player, LEAGUE_STATS);
    at_home += get_class_stats(player, CUP_STATS);
    const auto mean = [](const CLASS_STATS &stats, int enough, double assumed) {
        return steadied(stats.rating_sum, stats.rated, enough, assumed);
    };
    // Missing matches count as bad ones, so a few good matches are not enough.
    return weights.at_home * mean(at_home, STEADY_AFTER, 5) +
           weights.international * mean(get_class_stats(player, INTERNATIONAL_STATS), 5, 1) +
           weights.continental * mean(get_class_stats(player, CONTINENTAL_STATS), 8, 3);
}

static std::string numbered_text(std::span<const char *const> texts, int number)
{
    if (number >= 1 && number <= int(texts.size())) return translate(texts[number - 1]);
    report_error("no such statistic or class");
    return "";
}

std::string PLAYER_STATS::get_stat_column_name(int type)
{
    static const char *const NAMES[] = {"Apps",
                                        "Gls",
                                        "Con<%s - COMMENT - player goals conceded>",
                                        "Pens",
                                        "Asts",
                                        "Tgls",
                                        "Tcon",
                                        "Won<%s - COMMENT - games won>",
                                        "Lost",
                                        "Yel",
                                        "Red",
                                        "MoM",
                                        "Pass %",
                                        "Tck",
                                        "Drb",
                                        "Sh Tar",
                                        "Av R"};
    return numbered_text(NAMES, type);
}

std::string PLAYER_STATS::get_competition_class_name(int stats_class)
{
    static const char *const NAMES[] = {"Non Competitive<%s - COMMENT - includes friendly and reserve>",
                                        "League",
                                        "Cup",
                                        "Continental<%s - COMMENT - continental player stats>",
                                        "International<%s - COMMENT - international player stats>",
                                        "Senior Club"};
    return numbered_text(NAMES, stats_class);
}

/// Returns an empty text if there is nothing to show.
static std::string figure_text(const CLASS_STATS &stats, int type, STAT_STYLE style)
{
    const double value = PLAYER_STATS::get_stat_value(stats, type);
    const std::string whole = std::to_string(int(value));
    const auto pair = [](int first, int second) { return std::to_string(first) + " (" + std::to_string(second) + ")"; };
    if (type == STAT_APPEARANCES && style.detail && stats.as_substitute)
        return pair(stats.appearances - stats.as_substitute, stats.as_substitute);
    if (type == STAT_PENALTIES && style.detail && stats.penalties_taken)
        return pair(stats.penalties_taken, stats.penalties_scored);
    switch (type) {
    case STAT_PASS_SHARE: return stats.passes_tried >= PASSES_FOR_A_SHARE ? whole + "%" : "";
    case STAT_SHOTS_ON_TARGET: return has_shot_enough(stats) ? whole + "%" : "";
    case STAT_TACKLES:
    case STAT_DRIBBLES: // in quick results, these and passes are not counted
        return stats.minutes >= MINUTES_FOR_A_RATE && (stats.passes_tried || value > 0)
                   ? format_message("<%3.1f - number>", value)
                   : "";
    case STAT_AVERAGE_RATING: return stats.rated ? format_message("<%4.2f - number>", value) : "";
    default: return stats.appearances || style.show_zero ? whole : "";
    }
}

std::string PLAYER_STATS::format_stat_value(const CLASS_STATS &stats, int type, STAT_STYLE style)
{
    const std::string text = figure_text(stats, type, style);
    if (text.empty()) return type == STAT_AVERAGE_RATING ? "----" : "-";
    return style.with_appearances && type != STAT_APPEARANCES ? text + " / " + std::to_string(stats.appearances) : text;
}

std::string PLAYER_STATS::format_player_stat(const PLAYER *player, int stats_class, int type, STAT_STYLE style) const
{
    return format_stat_value(get_class_stats(player, stats_class), type, style);
}

int PLAYER_STATS::get_recent_form(const PLAYER *player) const
{
    int quarters = 0;
    // A missing match counts as 6.75.
    for (const int rating : entry_of(player).recent_ratings) quarters += rating ? 4 * rating : 27;
    return quarters / 4;
}

double PLAYER_STATS::get_last_rating(const PLAYER *player) const
{
    const int last = entry_of(player).recent_ratings.back();
    return last ? last : 6.5;
}

std::string PLAYER_STATS::format_recent_form(const PLAYER *player) const
{
    std::string text;
    for (const int rating : entry_of(player).recent_ratings)
        if (rating) text += (text.empty() ? "" : "-") + std::to_string(rating);
    return text.empty() ? "-" : text;
}

double PLAYER_STATS::get_mean_rating(bool quick_results) const
{
    return double(rating_means[quick_results].sum) / double(rating_means[quick_results].count);
}

int PLAYER_STATS::get_career_total(const PLAYER *player, int type) const
{
    return type == STAT_GOALS ? entry_of(player).here.league_goals : entry_of(player).here.league_appearances;
}
