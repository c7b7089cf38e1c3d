// The texts for the records of a competition: their lines on the screens, and the news of a new record.
#include "engine/language/comp_text.h"
#include "game/comp/statistics/comp_records.h"
#include "game/news/news.h"
#include "game/news/table_text.h"

namespace {

using enum TEXT_ARGUMENT;

struct COMP_RECORD_WORDS {
    const char *name;
    TABLE_TEXT line, news;
};

// clang-format off
#define IN_SEASON "[| <%s - season e.g. 1998/99>]"
#define AT_ROUND "[| <%s - stage and round name>]"
#define IN_ROUND "[| in the {}<%s - stage and round name>]"
#define AGAINST "[at home to|away at|against] {}<%s - opposition team>{}" IN_ROUND
#define MATCH_LINE {{HOME_TEAM_SCORE, HOME_TEAM_NAME, AWAY_TEAM_NAME, HAS_ROUND, ROUND_TITLE, DAY_OF_MATCH}, "<%s - score> - {}<%s - home team>{} v {}<%s - away team>{}" AT_ROUND " {}<%s - date>"}
#define CROWD_LINE {{RECORD_VALUE, HOME_TEAM_NAME, AWAY_TEAM_NAME, HAS_ROUND, ROUND_TITLE, DAY_OF_MATCH}, "<%ld - attendance> - {}<%s - team>{} v {}<%s - opposition team>{}" AT_ROUND " {}<%s - date>"}
#define CROWD_NEWS(high) {{RECORD_VALUE, HOME_TEAM_NAME, AWAY_TEAM_NAME, HAS_ROUND, ROUND_TITLE}, "The attendance of <%ld - attendance> in the {}<%s - team>{} v {}<%s - opposition team>{}" AT_ROUND " match is a new record " high "."}
#define AGE_LINE {{PLAYER_NAME, CLUB_NAME, PLAYER_AGE, OPPONENT_NAME, VENUE_LETTER, HAS_ROUND, ROUND_TITLE, DAY_OF_MATCH}, "<%s - player name> (<%s - team>) - <%s - age> v {}<%s - opposition team>{} (<%s - venue e.g. H>)" AT_ROUND " {}<%s - date>"}
#define AGE_NEWS {{PLAYER_NAME, PLAYER_AGE, CLUB_NAME, MATCH_VENUE, OPPONENT_NAME, HAS_ROUND, ROUND_TITLE}, "<%s - player name>{s} appearance at the age of <%s - age> for {}<%s - team>{} " AGAINST " is a new record."}

constexpr COMP_RECORD_WORDS WORDS_OF[LAST_RECORD_KIND] = {
    {"Most Times Winner",
     {{CLUB_NAME, RECORD_VALUE}, "<%s - team> - <%d - wins>"},
     {{CLUB_NAME, RECORD_VALUE, IS_LEAGUE}, "{}<%s - team>{s} <%d - wins> [trophies|titles] is a new record."}},
    {"Most Team Points",
     {{RECORD_VALUE, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%d - points> - {}<%s - team>{}" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME}, "The <%d - points> points gained by {}<%s - team>{} is a new record."}},
    {"Most Team Goals",
     {{RECORD_VALUE, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%d - goals> - {}<%s - team>{}" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME}, "The <%d - goals> goals scored by {}<%s - team>{} is a new record."}},
    {"Most Team Conceded",
     {{RECORD_VALUE, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%d - goals> - {}<%s - team>{}" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME}, "The <%d - goals> goals conceded by {}<%s - team>{} is a new record."}},
    {"Worst Team Discipline",
     {{CLUB_NAME, RECORD_VALUE, SECOND_VALUE, HAS_SEASON, SEASON_NAME}, "{}<%s - team>{} - <%d - yellow cards> yellow cards / <%d - red cards> red cards" IN_SEASON},
     {{CLUB_NAME, RECORD_VALUE, SECOND_VALUE}, "{}<%s - team>{s} <%d - yellow cards> yellow cards and <%d - red cards> red cards is a new record."}},
    {"Highest Attendance", CROWD_LINE, CROWD_NEWS("high")},
    {"Lowest Attendance", CROWD_LINE, CROWD_NEWS("low")},
    {"Highest Average Attendance",
     {{RECORD_VALUE, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%ld - average attendance> - {}<%s - team>{}[| <%s - season year e.g. 1998/99>]"},
     {{CLUB_NAME, RECORD_VALUE}, "{}<%s - team>{s} average attendance of <%ld - average attendance> is a new record high."}},
    {"Biggest Win", MATCH_LINE, {{CLUB_NAME, WINNERS_SCORE, MATCH_VENUE, OPPONENT_NAME, HAS_ROUND, ROUND_TITLE}, "{}<%s - team>{s} <%s - score> win " AGAINST " is a new record win."}},
    {"Highest Scoring Game", MATCH_LINE,
     {{CLUB_NAME, WINNERS_SCORE, MATCH_RESULT, OPPONENT_NAME, HAS_ROUND, ROUND_TITLE}, "{}<%s - team>{s} <%s - score> [win against|draw with] {}<%s - opposition team>{}" IN_ROUND " is a new record high scoring game."}},
    {"Most Games Won in Row",
     {{RECORD_VALUE, CLUB_NAME, IS_PLURAL, START_OF_RUN, DAY_OF_MATCH}, "<%ld - games won in row> - {}<%s - team>{}[| {}<%s - start date> to <%s - end date>]"},
     {{CLUB_NAME, RECORD_VALUE, START_OF_RUN, DAY_OF_MATCH}, "{}<%s - team>{s} <%ld - games won in row> games won in a row between {}<%s - start date> and {}<%s - end date> is a new record."}},
    {"Most Games Lost in Row",
     {{RECORD_VALUE, CLUB_NAME, IS_PLURAL, START_OF_RUN, DAY_OF_MATCH}, "<%ld - games lost in row> - {}<%s - team>{}[| {}<%s - start date> to <%s - end date>]"},
     {{CLUB_NAME, RECORD_VALUE, START_OF_RUN, DAY_OF_MATCH}, "{}<%s - team>{s} <%ld - games lost in row> games lost in a row between {}<%s - start date> and {}<%s - end date> is a new record."}},
    {"Most Games Without Losing",
     {{RECORD_VALUE, CLUB_NAME, IS_PLURAL, START_OF_RUN, DAY_OF_MATCH}, "<%ld - games without losing> - {}<%s - team>{}[| <%s - start date> to <%s - end date>]"},
     {{CLUB_NAME, RECORD_VALUE, START_OF_RUN}, "{}<%s - team>{s} <%ld - games without losing> games unbeaten from {}<%s - start date> is a new record."}},
    {"Most Games Without Winning",
     {{RECORD_VALUE, CLUB_NAME, IS_PLURAL, START_OF_RUN, DAY_OF_MATCH}, "<%ld - games without winning> - {}<%s - team>{}[| <%s - start date> to <%s - end date>]"},
     {{CLUB_NAME, RECORD_VALUE, START_OF_RUN}, "{}<%s - team>{s} <%ld - games without winning> games without winning from {}<%s - start date> is a new record."}},
    {"Top Goalscorer",
     {{PLAYER_NAME, CLUB_NAME, RECORD_VALUE, HAS_SEASON, SEASON_NAME}, "<%s - player name> (<%s - team>) - <%d - goals>" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME, PLAYER_NAME}, "The <%d - goals> goals scored by {}<%s - team>{s} <%s - player name>{} is a new record."}},
    {"Most Goals in Match",
     {{RECORD_VALUE, PLAYER_NAME, CLUB_NAME, OPPONENT_NAME, VENUE_LETTER, HAS_ROUND, ROUND_TITLE, DAY_OF_MATCH}, "<%d - goals> - <%s - player name> (<%s - team>) v {}<%s - opposition team>{} (<%s - venue e.g. H>)" AT_ROUND " {}<%s - date>"},
     {{RECORD_VALUE, PLAYER_NAME, CLUB_NAME, MATCH_VENUE, OPPONENT_NAME, HAS_ROUND, ROUND_TITLE}, "The <%d - goals> goals scored by <%s - player name>{} for {}<%s - team>{} " AGAINST " is a new record."}},
    {"Most Assists",
     {{RECORD_VALUE, PLAYER_NAME, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%d - assists> - <%s - player name> (<%s - team>)" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME, PLAYER_NAME}, "The <%d - assists> assists made by {}<%s - team>{s} <%s - player name>{} is a new record."}},
    {"Highest Average Rating",
     {{MEAN_RATING, PLAYER_NAME, CLUB_NAME, SECOND_VALUE, HAS_SEASON, SEASON_NAME}, "<%4.2f - average rating> - <%s - player name> (<%s - team>) (<%d - appearances> apps)" IN_SEASON},
     {{MEAN_RATING, CLUB_NAME, PLAYER_NAME, SECOND_VALUE}, "The average rating of <%4.2f - average rating> by {}<%s - team>{s} <%s - player name>{} from <%d - appearances> appearances is a new record."}},
    {"Most Man of Match",
     {{RECORD_VALUE, PLAYER_NAME, CLUB_NAME, HAS_SEASON, SEASON_NAME}, "<%d - man of match> - <%s - player name> (<%s - team>)" IN_SEASON},
     {{RECORD_VALUE, CLUB_NAME, PLAYER_NAME}, "The <%d - man of match> man of the match awards received by {}<%s - team>{s} <%s - player name> is a new record."}},
    {"Worst Discipline",
     {{PLAYER_NAME, CLUB_NAME, RECORD_VALUE, SECOND_VALUE, HAS_SEASON, SEASON_NAME}, "<%s - player name> (<%s - team>) - <%d - yellow cards> yellow cards / <%d - red cards> red cards" IN_SEASON},
     {{RECORD_VALUE, SECOND_VALUE, CLUB_NAME, PLAYER_NAME}, "The <%d - yellow cards> yellow cards and <%d - red cards> red cards received by {}<%s - team>{s} <%s - player name> is a new record."}},
    {"Youngest Player", AGE_LINE, AGE_NEWS},
    {"Oldest Player", AGE_LINE, AGE_NEWS},
};
// clang-format on

struct COMP_RECORD_NEWS : NEWS_OF<1001> {
    ref<COMP_RECORD> comp;
    RECORD_KIND kind = MOST_TITLES;
    RECORD_ENTRY record;

    void slots(SLOTS &slot) override
    {
        slot(comp);
        slot.limited(kind, MOST_TITLES, LAST_RECORD_KIND);
        slot(record);
        slot.require(comp && record.club);
    }
    HUMANS readers() const override { return audience_of(comp); }
    void headline(NEWS_TEXT &text) const override { text.say("New {}<%s - competition name>{} record", comp); }
    void body(NEWS_TEXT &text) const override
    {
        const TABLE_TEXT &sentence = WORDS_OF[kind - 1].news;
        text.add(sentence.english,
                 record_words(sentence, {.record = record, .club = record.club, .comp = comp, .in_news = true}));
    }
};

const NEWS_TYPES<COMP_RECORD_NEWS> types;

} // namespace

void send_record_news(const COMP_RECORD *comp, RECORD_KIND kind, const RECORD_ENTRY &record)
{
    COMP_RECORD_NEWS piece;
    piece.comp = comp;
    piece.kind = kind;
    piece.record = record;
    news->send(piece);
}

std::string COMP_RECORDS::get_record_name(RECORD_KIND kind) { return translate(WORDS_OF[kind - 1].name); }

/// True if the run of games behind this record has not ended yet.
static bool runs_on(const COMP &comp, RECORD_KIND kind, const RECORD_ENTRY &record)
{
    if (kind < MOST_WON_IN_ROW || kind > MOST_WITHOUT_WINNING || !comp.stats) return false;
    const TEAM_STATS *row = comp.stats->get_team_row(record.club);
    const STREAK streak = row ? row->streaks[kind - MOST_WON_IN_ROW] : STREAK();
    return streak.length == record.value && streak.start == record.since;
}

COMP_TEXT COMP_RECORDS::format_record_text(RECORD_KIND kind, const RECORD_ENTRY &record) const
{
    return format_record_line(
        WORDS_OF[kind - 1].line,
        {.record = record, .club = record.club, .comp = owner.comp_record, .runs_on = runs_on(owner, kind, record)});
}
