// The report of a match that is over.
#include "engine/report.h"
#include "game/screens/match/match_panels.h"
#include "game/screens/openers.h"

namespace {

/// Keeps a copy of all that it shows, because a newer match may take this one's place in the store.
class MATCH_DETAILS_SCREEN : public MATCH_SCREEN
{
public:
    MATCH_DETAILS_SCREEN(const FIXTURE &played, const MATCH_STATS_RECORD &stored)
        : MATCH_SCREEN(PAGE, RATINGS_TAB), fixture(played), record(stored)
    {
        if (!record.quick_result) log = match_stats->commentary.read_events(record.commentary);
    }

private:
    void build_page() override
    {
        const MATCH_PICTURE match{fixture, record};
        draw_panel(match, add_frame(match), log);
    }

    void show_tactics(int side) override
    {
        const CLUB *club = record.clubs[side];
        if (match_stats->find_match_record(fixture))
            open_match_tactics_screen(club, fixture.match_stats, fixture.team_of(club) == FIXTURE::RESERVE_TEAM);
    }

    const FIXTURE fixture;
    const MATCH_STATS_RECORD record;
    std::vector<EVENT_RECORD> log;
};

} // namespace

void open_match_details_screen(int place)
{
    const MATCH_STATS_RECORD *record = match_stats->read_match_record(place);
    const std::optional<FIXTURE> fixture = match_stats->find_match_fixture(place);
    if (!record || !fixture) return report_error("the match is no longer kept");
    screen_manager.open<MATCH_DETAILS_SCREEN>(*fixture, *record);
}
