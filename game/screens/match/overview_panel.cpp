// The overview of a match: its incidents with their minutes, and the facts around them.
#include "game/comp/round_names.h"
#include "game/database/database.h"
#include "game/screens/fixture_cells.h"
#include "game/screens/match/match_panels.h"

using INCIDENT = MATCH_STATS_EVENT;

std::string INCIDENT_LINE::name(const MATCH_PICTURE &match) const
{
    // Indexed by `MATCH_STATS_EVENT::KIND`, from GOAL on.
    static constexpr SOURCE_TEXT<std::string> TEXTS[] = {
        "  <%s - player name>",        "  <%s - player name> og",       "  <%s - player name>",
        "  <%s - player name> m/pen",  "  <%s - player name> sent off", "  <%s - player name> injured",
        "  <%s - player name> scored", "  <%s - player name> missed",
    };
    return format_message(TEXTS[kind - INCIDENT::GOAL], match.short_name(side, player));
}

PIXEL INCIDENT_LINE::colour() const
{
    // Indexed like the texts above.
    constexpr PIXEL COLOURS[] = {colour_light_grey, colour_orange, colour_light_grey, colour_mishap,
                                 colour_red,        colour_mishap, colour_light_cyan, colour_mishap};
    return COLOURS[kind - INCIDENT::GOAL];
}

std::vector<INCIDENT_LINE> list_incidents(const MATCH_STATS_RECORD &record, int last_minute)
{
    std::vector<INCIDENT_LINE> lines;
    for (const INCIDENT &incident : std::span(record.events, record.event_count())) {
        if (incident.kind >= INCIDENT::SHOOT_OUT_GOAL || incident.minute > last_minute) continue;
        const bool penalty = incident.kind == INCIDENT::PENALTY_GOAL;
        const INCIDENT::KIND kind = penalty ? INCIDENT::GOAL : incident.kind;
        auto line = std::ranges::find_if(lines, [&](const INCIDENT_LINE &known) {
            return known.side == incident.side && known.player == incident.player && known.kind == kind;
        });
        if (line == lines.end())
            line = lines.insert(line, {kind == INCIDENT::OWN_GOAL ? other_side(incident.side) : incident.side,
                                       incident.side,
                                       incident.player,
                                       kind,
                                       {}});
        const int minute = incident.minute + 1; // the clock shows full minutes: what happens at 68 is in the 69th
        line->minutes.push_back(penalty ? format_message("pen <%d - minute>", minute) : std::to_string(minute));
    }
    return lines;
}

/// In the American shoot-out, a player runs at the goalkeeper from 35 yards instead of taking a penalty.
std::string format_shoot_out_name(const FIXTURE &fixture)
{
    return format_message("[Penalty Shoot-out|35 Yard Shootout]", bool(fixture.tie_rules & SHOOT_OUT));
}

namespace {

constexpr int GAP = 5, TITLE_HEIGHT = 35, DATE_HEIGHT = 20, FOOTER_HEIGHT = 30, POSSESSION_HEIGHT = 36, COMMENTARY_HEIGHT = 70;

RECT cut_from_top(RECT &band, int height)
{
    const int top = band.y1;
    band.y1 += height + GAP;
    return {band.x1, top, band.x2, top + height};
}

RECT cut_from_bottom(RECT &band, int height)
{
    const int bottom = band.y2;
    band.y2 -= height + GAP;
    return {band.x1, bottom - height, band.x2, bottom};
}

std::string format_result_line(const MATCH_PICTURE &match)
{
    const FIXTURE &fixture = match.fixture;
    std::string line = format_fixture_title(fixture, NARROW_TITLE);
    if (fixture.home_half_time < 0) return line;
    line += format_message(" / HT <%d - score1>-<%d - score2>", fixture.home_half_time, fixture.away_half_time);
    if (fixture.home_extra >= 0)
        line += format_message(" FT <%d - score1>-<%d - score2> ET <%d - score3>-<%d - score4>", fixture.home_goals,
                               fixture.away_goals, fixture.home_extra, fixture.away_extra);
    // While the kicks are being taken, only the record of the match has the score.
    const bool kicking = match.record.shoot_out && !match.record.quick_result;
    const int home = kicking ? match.record.teams[HOME_SIDE].shoot_out_goals : fixture.home_shoot_out;
    const int away = kicking ? match.record.teams[AWAY_SIDE].shoot_out_goals : fixture.away_shoot_out;
    if (home < 0) return line;
    return line + (fixture.tie_rules & SHOOT_OUT ? format_message(" 35yd <%d - score1>-<%d - score2>", home, away)
                                                 : format_message(" Pens <%d - score1>-<%d - score2>", home, away));
}

void add_date_and_result(const MATCH_PICTURE &match, const RECT &rect)
{
    constexpr LOOK look{.box = BOX_SHADED, .colour = colour_light_cyan};
    const auto width_of = [](const std::string &text) { return std::max(get_text_width(look.font, text) + 15, 125); };
    const std::string day = match.fixture.date().format_long(), result = format_result_line(match);
    const int date_end = rect.x1 + width_of(day);
    add_label({rect.x1, rect.y1, date_end, rect.y2}, day, look);
    add_link({std::max(rect.x2 - width_of(result), date_end + GAP), rect.y1, rect.x2, rect.y2}, result, stage_link(match.fixture),
             look);
}

/// Splits a list of minutes into short rows: "12, 45," and "pen 78".
std::vector<std::string> wrap_minutes(const std::vector<std::string> &minutes)
{
    constexpr size_t LONGEST_ROW = 10;
    std::vector<std::string> rows;
    for (const std::string &minute : minutes) {
        if (!rows.empty()) rows.back() += ",";
        if (!rows.empty() && rows.back().size() + 1 + minute.size() <= LONGEST_ROW) rows.back() += " " + minute;
        else rows.push_back(minute);
    }
    return rows;
}

/// Each side has its own columns, filled from the top.
void add_incidents(const MATCH_PICTURE &match, const RECT &rect, int *top_row)
{
    LISTING list(rect, {2, 1, 2, 1}, 4, top_row);
    int rows[2] = {};
    const auto add_line = [&](const INCIDENT_LINE &line) {
        const int column = 2 * line.listed_side;
        list.row = rows[line.listed_side];
        list.put(column,
                 {line.name(match), {.format = TEXT_LEFT, .colour = line.colour()}, match.player_link(line.side, line.player)});
        for (const std::string &minutes : wrap_minutes(line.minutes)) {
            list.put(column + 1, text_cell(minutes, colour_yellow));
            list.row++;
        }
        rows[line.listed_side] = std::max(list.row, rows[line.listed_side] + 1);
    };
    for (const INCIDENT_LINE &line : list_incidents(match.record)) add_line(line);
    if (!match.record.shoot_out || match.record.quick_result) return;

    list.row = std::max(rows[HOME_SIDE], rows[AWAY_SIDE]) + 1; // leaves a row empty
    list.add_heading(format_shoot_out_name(match.fixture));
    rows[HOME_SIDE] = rows[AWAY_SIDE] = list.row;
    for (const INCIDENT &kick : std::span(match.record.events, match.record.event_count()))
        if (kick.kind >= INCIDENT::SHOOT_OUT_GOAL) add_line({kick.side, kick.side, kick.player, kick.kind, {}});
}

void add_possession(const MATCH_PICTURE &match, const RECT &rect)
{
    add_label({150, rect.y1, 740, rect.y2}, "", {.box = BOX_SHADED});
    add_label({175, rect.y1, 250, rect.y2}, format_message("Last 5 Mins"));
    add_share_bar(match, {275, rect.y1 + 9, 715, rect.y2 - 8}, match.record.teams[HOME_SIDE].possession[IN_LAST_MINUTES],
                  match.record.teams[AWAY_SIDE].possession[IN_LAST_MINUTES], WITH_FIGURES);
}

void add_footer(const MATCH_PICTURE &match, const RECT &rect)
{
    const int referee = match.fixture.referee;
    // The attendance is announced after the first half.
    const bool crowd_counted = match.record.attendance && match.record.period_end != END_OF_FIRST_HALF;
    const std::string texts[] = {
        referee >= 0 && referee < db_official_count
            ? format_message("Referee - <%s - referee>", format_official_name(&db_officials[referee]))
            : format_message("Referee - Unknown"),
        crowd_counted ? format_message("Attendance - <%ld - attendance>", match.record.attendance) : "",
        format_message("Weather - <%s - weather condition>", weather->get_weather_text(match.record.weather)),
    };
    const int footer = add_area(rect, {.columns = {3, 2, 3}, .box = BOX_SHADED});
    for (int column = 0; const std::string &text : texts)
        add_label(in_cell(footer, column++, 0), text,
                  {.font = fitting_font(text, rect.width() * 3 / 8 - 10, 2), .colour = colour_yellow});
}

} // namespace

std::optional<RECT> draw_match_overview_panel(const MATCH_PICTURE &match, RECT band, const OVERVIEW &overview, int *top_row)
{
    add_label(cut_from_top(band, TITLE_HEIGHT), overview.heading, PANEL_TITLE_LOOK);
    add_date_and_result(match, cut_from_top(band, DATE_HEIGHT));
    add_footer(match, cut_from_bottom(band, FOOTER_HEIGHT));
    if (match.live && !match.record.shoot_out) add_possession(match, cut_from_bottom(band, POSSESSION_HEIGHT));
    std::optional<RECT> commentary;
    if (match.abandoned())
        add_label(cut_from_bottom(band, COMMENTARY_HEIGHT), format_message("Match Abandoned"), {.box = BOX_BUTTON, .font = 3});
    else if (overview.with_commentary) commentary = cut_from_bottom(band, COMMENTARY_HEIGHT);
    add_incidents(match, band, top_row);
    return commentary;
}
