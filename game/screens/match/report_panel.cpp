// The events of a match, minute by minute. A period is reported when it is over.
#include "engine/language/language.h"
#include "game/screens/match/match_panels.h"

static PIXEL colour_of_event(int id)
{
    constexpr PIXEL colour_goal = make_colour(0, 150, 255);
    const auto kind = MATCH_STATS_EVENT::kind_of(id);
    if (!kind) return id == ev::BOOKING ? colour_yellow : colour_silver;
    switch (*kind) {
    case MATCH_STATS_EVENT::OWN_GOAL: return colour_orange;
    case MATCH_STATS_EVENT::SENT_OFF: return colour_red;
    case MATCH_STATS_EVENT::INJURED:
    case MATCH_STATS_EVENT::MISSED_PENALTY:
    case MATCH_STATS_EVENT::SHOOT_OUT_MISS: return colour_mishap;
    default: return colour_goal;
    }
}

constexpr int MATCH_OVER = 256; ///< a minute that no event can have

/// The minute in which the running period began. MATCH_OVER after the last one, even if a shoot-out follows: its kicks are
/// reported at once.
static int first_unreported_minute(int period_end)
{
    switch (period_end) {
    case END_OF_FIRST_HALF: return 0;
    case END_OF_SECOND_HALF: return 45;
    case END_OF_FIRST_EXTRA_HALF: return 90;
    case END_OF_EXTRA_TIME: return 105;
    default: return MATCH_OVER;
    }
}

static std::string format_minute(int minute)
{
    if (get_language() == language::FRENCH) return format_ordinal(minute, ORDINAL_MINUTE) + " min"; // "12ème min"
    return format_message("<%d - minutes> min", minute);
}

void draw_match_report_panel(const MATCH_PICTURE &match, const RECT &band, std::span<const EVENT_RECORD> log, int *top_row)
{
    std::optional<LISTING> report;
    const int first_unreported = match.abandoned() ? MATCH_OVER : first_unreported_minute(match.record.period_end);
    int last_minute = -1;
    for (const EVENT_RECORD &event : log) {
        if (event.minute >= first_unreported) continue;
        for (int part = 0;; part++) {
            const std::string line =
                MATCH_EVENT_HANDLER::format_event_text(event, match.record, match.fixture.comp.number(), part);
            if (line.empty()) break;
            if (!report) report.emplace(band, std::vector{1, 5}, 2, top_row);
            if (event.minute != last_minute) report->put(0, figure_cell(format_minute(event.minute + 1), colour_yellow));
            last_minute = event.minute;
            report->add_text(1, COMP_TEXT(line), colour_of_event(event.id));
        }
    }
    if (!report) add_message(band, format_message("There is no match report available."));
}
