// The news of a competition's new all-time record.
#include "game/comp/comp_util.h"
#include "game/comp/statistics/comp_records.h"
#include "game/database/person_names.h"
#include "game/news/news.h"

namespace {

#define TEAM "{}<%s - team>{}"
#define TEAMS "{}<%s - team>{s}"
#define OPPONENT "{}<%s - opposition team>{}"
#define AT_VENUE "[at home to|away at|against] " OPPONENT
#define IN_ROUND "[| in the {}<%s - stage and round name>]"

struct COMP_RECORD_NEWS : NEWS_OF<1001> {
    ref<COMP_RECORD> comp;
    RECORD_KIND kind = MOST_TITLES;
    int value = 0, second = 0; ///< as in the RECORD_ENTRY
    ref<CLUB> club;
    STAFF_REF person;
    RESULT_RECORD match;
    DATE since;

    void slots(SLOTS &slot) override
    {
        slot(comp);
        slot.limited(kind, MOST_TITLES, LAST_RECORD_KIND);
        slot(value, second, club, person, match, since);
        slot.require(comp);
    }
    HUMANS readers() const override { return audience_of(comp); }
    void headline(NEWS_TEXT &text) const override { text.say("New {}<%s - competition name>{} record", comp); }
    void body(NEWS_TEXT &text) const override { kind < TOP_GOALSCORER ? tell_of_team(text) : tell_of_player(text); }

private:
    WORD round() const { return round_name(match.round_code); }
    bool has_round() const { return !round().text.empty(); }
    int venue() const { return match.venue == AT_HOME_GROUND ? 0 : match.venue == AWAY_GROUND ? 1 : 2; }

    void tell_of_team(NEWS_TEXT &text) const
    {
        const bool away = match.venue == AWAY_GROUND, lost = match.goals_for < match.goals_against;
        switch (kind) {
        case MOST_TITLES:
            return text.say(TEAMS " <%d - wins> [trophies|titles] is a new record.", club, value, is_club_league_comp(comp));
        case MOST_POINTS: return text.say("The <%d - points> points gained by " TEAM " is a new record.", value, club);
        case MOST_TEAM_GOALS:
        case MOST_CONCEDED:
            return text.say("The <%d - goals> goals [scored|conceded] by " TEAM " is a new record.", value, kind == MOST_CONCEDED,
                            club);
        case WORST_TEAM_DISCIPLINE:
            return text.say(TEAMS " <%d - yellow cards> yellow cards and <%d - red cards> red cards is a new record.", club,
                            value, second);
        case HIGHEST_ATTENDANCE:
        case LOWEST_ATTENDANCE:
            return text.say("The attendance of <%ld - attendance> in the " TEAM " v " OPPONENT
                            " [|{}<%s - stage and round name> ]match is a new record [high|low].",
                            value, away ? match.opponent : match.club, away ? match.club : match.opponent, has_round(), round(),
                            kind == LOWEST_ATTENDANCE);
        case HIGHEST_AVERAGE_ATTENDANCE:
            return text.say(TEAMS " average attendance of <%ld - average attendance> is a new record high.", club, value);
        case BIGGEST_WIN:
            return text.say(TEAMS " <%s - score> win " AT_VENUE IN_ROUND " is a new record win.", match.club, score(match),
                            venue(), match.opponent, has_round(), round());
        case HIGHEST_SCORING_GAME:
            return text.say(TEAMS " <%s - score> [win against|draw with] " OPPONENT IN_ROUND
                                  " is a new record high scoring game.",
                            lost ? match.opponent : match.club, score(match), match.goals_for == match.goals_against,
                            lost ? match.club : match.opponent, has_round(), round());
        case MOST_WON_IN_ROW:
        case MOST_LOST_IN_ROW:
            return text.say(
                TEAMS
                " <%ld - games in row> games [won|lost] in a row between {}<%s - start date> and {}<%s - end date> is a new record.",
                club, value, kind == MOST_LOST_IN_ROW, since.format_long_no_year(), match.date.format_long_no_year());
        default:
            return text.say(TEAMS
                            " <%ld - games in row> games [unbeaten|without winning] from {}<%s - start date> is a new record.",
                            club, value, kind == MOST_WITHOUT_WINNING, since.format_long_no_year());
        }
    }

    void tell_of_player(NEWS_TEXT &text) const
    {
        switch (kind) {
        case TOP_GOALSCORER:
        case MOST_ASSISTS:
        case MOST_MAN_OF_MATCH:
            return text.say("The <%d - number> [goals scored|assists made|man of the match awards received] by " TEAMS
                            " <%s - player name>{} is a new record.",
                            value,
                            kind == TOP_GOALSCORER ? 0
                            : kind == MOST_ASSISTS ? 1
                                                   : 2,
                            club, person);
        case MOST_GOALS_IN_MATCH:
            return text.say("The <%d - goals> goals scored by <%s - player name>{} for " TEAM " " AT_VENUE IN_ROUND
                            " is a new record.",
                            value, person, club, venue(), match.opponent, has_round(), round());
        case HIGHEST_AVERAGE_RATING:
            return text.say("The average rating of <%4.2f - average rating> by " TEAMS
                            " <%s - player name>{} from <%d - appearances> appearances is a new record.",
                            value / 100.0, club, person, second);
        case WORST_DISCIPLINE:
            return text.say("The <%d - yellow cards> yellow cards and <%d - red cards> red cards received by " TEAMS
                            " <%s - player name> is a new record.",
                            value, second, club, person);
        default:
            return text.say(
                "<%s - player name>{s} appearance at the age of <%s - age> for " TEAM " " AT_VENUE IN_ROUND " is a new record.",
                person, format_age_between(match.date, person.birth_date), club, venue(), match.opponent, has_round(), round());
        }
    }
};

const NEWS_TYPES<COMP_RECORD_NEWS> types;

} // namespace

void send_record_news(const COMP_RECORD *comp, RECORD_KIND kind, const RECORD_ENTRY &record)
{
    COMP_RECORD_NEWS piece;
    piece.comp = comp;
    piece.kind = kind;
    piece.value = record.value;
    piece.second = record.second;
    piece.club = record.club;
    piece.person = record.person;
    piece.match = record.match;
    piece.since = record.since;
    news->send(piece);
}
