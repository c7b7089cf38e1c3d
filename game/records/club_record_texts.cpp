#include "game/database/clubs.h"
#include "game/news/news.h"
#include "game/records/club_record_rules.h"

#include <climits>

namespace {

constexpr int FANS_PLAYER = CLUB_RECORDS::FANS_PLAYER;
constexpr int NEW_HOLDER_OR_SEASON = NEW_HOLDER | NEW_SEASON, ANY_VALUE = INT_MIN;

// clang-format off
#define IN_SEASON "[| <%s - season e.g. 1998/99>]"
#define IN_MATCH "{}<%s - opposition team>{} in the {}<%s - fixture name e.g. FA Cup Final>{}"
#define IN_LEAGUE "{}<%s - opposition team>{} in the {}<%s - fixture name e.g. FA Premiership>{}"
#define OF_SEASON(is) " for {}<%s - club name>{} this season " is " a new record."
#define PLACE_LINE {"NKyY", "<%s - position e.g. 3rd> in {}<%s - competition e.g. FA Premiership>{}[| <%s - season year e.g. 1998/99>]"}
#define PLACE_NEWS(high) {"CNK", "{}<%s - club name>{s} final league position of <%s - position e.g. 3rd> in the {}<%s - competition e.g. FA Premiership>{} is a new record " high "."}
#define CROWD_LINE {"vOFD", "<%ld - attendance> v {}<%s - opposition team> {}<%s - fixture name e.g. FA Cup Final>{} {}<%s - date>"}
#define CROWD_NEWS(high) {"CvOF", "{}<%s - club name>{s} attendance of <%ld - attendance> at home to " IN_MATCH " is a new record " high "."}
#define RESULT_LINE {"SOHFD", "<%s - score> v {}<%s - opposition team> (<%s - venue e.g. H>) {}<%s - fixture name e.g. FA Cup Final>{} {}<%s - date>"}
#define AGE_LINE {"BAOHFD", "<%s - player name> - <%s - age> v {}<%s - opposition team> (<%s - venue e.g. H>) {}<%s - fixture name e.g. FA Cup Final>{} {}<%s - date>"}
#define AGE_NEWS {"PACgOF", "<%s - player name>{s} appearance at the age of <%s - age> for {}<%s - club name>{} [at home to|away at|against] " IN_MATCH " is a new record."}

// National sides have no accounts, and no squad that stays together.
constexpr CLUB_RECORD_RULES RULES[CLUB_RECORDS::LAST_KIND] = {
    {"Highest League Position", "vcy", CLUBS_ONLY, BY_PLACE, 5, 0, ALWAYS_NEWS, PLACE_LINE, PLACE_NEWS("high")},
    {"Lowest League Position", "vcy", CLUBS_ONLY, BY_PLACE_FROM_BELOW, 5, 0, ALWAYS_NEWS, PLACE_LINE, PLACE_NEWS("low")},
    {"Highest Attendance", "vm", ALL_TEAMS, BY_VALUE, 0, 0, FIFTY_HOME_MATCHES, CROWD_LINE, CROWD_NEWS("high")},
    {"Highest Gate Receipts", "vm", CLUBS_ONLY, BY_VALUE, 0, 0, FIFTY_HOME_MATCHES,
     {"MOFD", "<%s - gate receipts(e.g.£1,000,000)> v {}<%s - opposition team> {}<%s - fixture name e.g. FA Cup Final>{} {}<%s - date>"},
     {"CEOF", "{}<%s - club name>{s} gate receipts of <%s - gate receipts> from the game at home to " IN_MATCH " is a new record high."}},
    {"Lowest Attendance", "vm", ALL_TEAMS, LOWEST_FIRST, 0, ANY_VALUE, FIFTY_HOME_MATCHES, CROWD_LINE, CROWD_NEWS("low")},
    {"Average Attendance", "vy", CLUBS_ONLY, BY_VALUE, 5, 0, ALWAYS_NEWS,
     {"vyY", "<%ld - average attendance>[| - <%s - season year e.g. 1998/99>]"},
     {"Cv", "{}<%s - club name>{s} average attendance of <%ld - average attendance> this season is a new record high."}},
    {"Biggest Win", "vwm", ALL_TEAMS, BY_BOTH_VALUES, 0, 6, ALWAYS_NEWS, RESULT_LINE,
     {"CTgOF", "{}<%s - club name>{s} <%s - score> win [at home to|away at|against] " IN_MATCH " is a new record win."}},
    {"Biggest League Win", "vwm", CLUBS_ONLY, BY_BOTH_VALUES, 0, 6, ALWAYS_NEWS, RESULT_LINE,
     {"CTgOF", "{}<%s - club name>{s} <%s - score> win [at home to|away at|against] " IN_LEAGUE " is a new record league win."}, CLUB_RECORDS::BIGGEST_WIN},
    {"Biggest Defeat", "vwm", ALL_TEAMS, BY_BOTH_VALUES, 0, 6, ALWAYS_NEWS, RESULT_LINE,
     {"CTgOF", "{}<%s - club name>{s} <%s - score> defeat [at home to|away at|against] " IN_MATCH " is a new record defeat."}},
    {"Highest Scoring Game", "vwm", ALL_TEAMS, BY_VALUE, 0, 8, ALWAYS_NEWS, RESULT_LINE,
     {"CTrOF", "{}<%s - club name>{s} <%s - score> [win against|draw with|defeat against] " IN_MATCH " is a new record high scoring game."}},
    {"Highest Scoring League Game", "vwm", CLUBS_ONLY, BY_VALUE, 0, 8, ALWAYS_NEWS, RESULT_LINE,
     {"CTrOF", "{}<%s - club name>{s} <%s - score> [win against|draw with|defeat against] " IN_LEAGUE " is a new record high scoring league game."}, CLUB_RECORDS::HIGHEST_SCORING_GAME},
    {"Most Games Won in Row", "vld", ALL_TEAMS, BY_VALUE, 0, 6, NEW_RUN,
     {"vuLD", "<%ld - games won in row>[| - <%s - start date> to <%s - end date>]"},
     {"CvLD", "{}<%s - club name>{s} <%ld - games won in row> games won in a row between {}<%s - start date> and {}<%s - end date> are a new record."}},
    {"Most Games Lost in Row", "vld", ALL_TEAMS, BY_VALUE, 0, 6, NEW_RUN,
     {"vuLD", "<%ld - games lost in row>[| - <%s - start date> to <%s - end date>]"},
     {"CvLD", "{}<%s - club name>{s} <%ld - games lost in row> games lost in a row between {}<%s - start date> and {}<%s - end date> are a new record."}},
    {"Most Games Without Losing", "vld", ALL_TEAMS, BY_VALUE, 0, 12, NEW_RUN,
     {"vuLD", "<%ld - games without losing>[| - <%s - start date> to <%s - end date>]"},
     {"CvL", "{}<%s - club name>{s} <%ld - games without losing> games unbeaten from {}<%s - start date> are a new record."}},
    {"Most Games Without Winning", "vld", ALL_TEAMS, BY_VALUE, 0, 12, NEW_RUN,
     {"vuLD", "<%ld - games without winning>[| - <%s - start date> to <%s - end date>]"},
     {"CvL", "{}<%s - club name>{s} <%ld - games without winning> games without winning from {}<%s - start date> are a new record."}},
    {"Top Goalscorer", "vyp", ALL_TEAMS, BY_VALUE, 3, 0, NEW_HOLDER_OR_SEASON,
     {"PvyY", "<%s - player name> - <%d - goals>" IN_SEASON}, {"PvuCu", "<%s - player name>{s} <%d - goals> [goal|goals]" OF_SEASON("[is|are]")}, 0, 100},
    {"Top League Goalscorer", "vyp", CLUBS_ONLY, BY_VALUE, 3, 0, NEW_HOLDER_OR_SEASON,
     {"PvyY", "<%s - player name> - <%d - goals>" IN_SEASON}, {"PvuCu", "<%s - player name>{s} <%d - goals> league [goal|goals]" OF_SEASON("[is|are]")}, CLUB_RECORDS::TOP_GOALSCORER, 100},
    {"Most Goals in Match", "vpm", ALL_TEAMS, BY_VALUE, 0, 4, ALWAYS_NEWS,
     {"vBOHFD", "<%d - goals> - <%s - player name> v {}<%s - opposition team> (<%s - venue e.g. H>) {}<%s - fixture name e.g. FA Cup Final>{} {}<%s - date>"},
     {"vPCgOF", "The <%d - goals> goals scored by <%s - player name>{} for {}<%s - club name>{} [at home to|away at|against] " IN_MATCH " are a new record."}, 0, 50},
    {"Most Assists", "vyp", ALL_TEAMS, BY_VALUE, 3, 0, NEW_HOLDER_OR_SEASON,
     {"vPyY", "<%d - assists> - <%s - player name>" IN_SEASON}, {"vuPCu", "The <%d - assists> [assist|assists] made by <%s - player name>{}" OF_SEASON("[is|are]")}, 0, 50},
    {"Highest Average Rating", "vwyp", CLUBS_ONLY, BY_VALUE, 5, 0, ALWAYS_NEWS,
     {"aPwyY", "<%4.2f - average rating> - <%s - player name> (<%d - appearances> apps)" IN_SEASON},
     {"aPwC", "The average rating of <%4.2f - average rating> by <%s - player name>{} from <%d - appearances> appearances" OF_SEASON("is")}},
    {"Most Man of Match", "vyp", ALL_TEAMS, BY_VALUE, 3, 0, NEW_HOLDER_OR_SEASON,
     {"vPyY", "<%d - man of match> - <%s - player name>" IN_SEASON},
     {"vuPCu", "The <%d - man of match> man of the match [award|awards] received by <%s - player name>" OF_SEASON("[is|are]")}, 0, 50},
    {"Worst Discipline", "vwyp", ALL_TEAMS, BY_CARDS, 3, 0, NEW_HOLDER_OR_SEASON | TWO_OF_EACH,
     {"PvwyY", "<%s - player name> - <%d - yellow cards> yellow cards / <%d - red cards> red cards" IN_SEASON},
     {"PvwC", "<%s - player name>{s} <%d - yellow cards> yellow cards and <%d - red cards> red cards" OF_SEASON("are")}},
    {"Most League Apps for Club", "vp", CLUBS_ONLY, BY_VALUE, 3, 0, NEW_HOLDER, {"vP", "<%d - appearances> - <%s - player name>"},
     {"vuPCu", "The <%d - appearances> league [appearance|appearances] made by <%s - player name>{} in his {}<%s - club name>{} career [is|are] a new record."}, 0, 100},
    {"Most League Goals for Club", "vp", CLUBS_ONLY, BY_VALUE, 3, 0, NEW_HOLDER, {"vP", "<%d - goals> - <%s - player name>"},
     {"vuPCu", "The <%d - goals> league [goal|goals] scored by <%s - player name>{} in his {}<%s - club name>{} career [is|are] a new record."}, 0, 100},
    {"Youngest Player", "vwpm", ALL_TEAMS, LOWEST_FIRST, 3, -19, NEW_HOLDER, AGE_LINE, AGE_NEWS},
    {"Oldest Player", "vwpm", ALL_TEAMS, BY_BOTH_VALUES, 3, 36, NEW_HOLDER, AGE_LINE, AGE_NEWS},
    {"Most Capped Player", "vp", NATIONAL_SIDES_ONLY, BY_VALUE, 0, 0, NEW_HOLDER, {"Pv", "<%s - player name> - <%d - caps>"},
     {"PCv", "<%s - player name> has become {}<%s - nation name>{s} most capped player with <%d - caps> international appearances."}},
    {"Highest Transfer Fee Paid", "vwpod", CLUBS_ONLY, BY_VALUE, 0, 300'000, BY_REPUTATION,
     {"MwPOD", "<%s - cash>[| p/x] - <%s - player name> from {}<%s - club>{} - {}<%s - date>"},
     {"MwPOC", "The <%s - cash> [|part-exchange ]transfer of <%s - player name>{} from {}<%s - selling club>{} to {}<%s - buying_club>{} is a new record purchase."}},
    {"Highest Transfer Fee Received", "vwpod", CLUBS_ONLY, BY_VALUE, 0, 300'000, BY_REPUTATION,
     {"MwPOD", "<%s - cash>[| p/x] - <%s - player name> to {}<%s - club>{} - {}<%s - date>"},
     {"MwPCO", "The <%s - cash> [|part-exchange ]transfer of <%s - player name>{} from {}<%s - selling club>{} to {}<%s - buying_club>{} is a new record sale."}},
    {"Total Transfer Spending", "vy", CLUBS_ONLY, BY_VALUE, 0, 500'000, AFTER_A_GREAT_ONE | NEW_SEASON | BY_REPUTATION, {"Myz", "<%s - cash>[| - <%d - year>]"},
     {"MC", "The <%s - cash> spent by {}<%s - club>{} on transfer fees this season is a new record."}},
    {"Total Transfer Income", "vy", CLUBS_ONLY, BY_VALUE, 0, 500'000, NEW_SEASON | BY_REPUTATION, {"Myz", "<%s - cash>[| - <%d - year>]"},
     {"MC", "The <%s - cash> received by {}<%s - club>{} on transfer fees this season is a new record."}},
    {"Fans Player Of The Year", "vp", CLUBS_ONLY, BY_VALUE, 0, 0, ALWAYS_NEWS, {"P", "<%s - player name>"},
     {"PGQ", "<%s - Player Name(e.g.Dale Merriton)> has been voted {}<%s - Club Name(e.g.Newcastle)>{} {}<%s - Player of the Year award name)> by supporters."}},
};
// clang-format on

constexpr size_t size_of_stored_set()
{
    constexpr std::pair<char, size_t> SIZES[] = {{'v', sizeof(RECORD_ENTRY::value)},
                                                 {'w', sizeof(RECORD_ENTRY::second)},
                                                 {'y', sizeof(RECORD_ENTRY::season)},
                                                 {'p', sizeof(STAFF_REF)},
                                                 {'m', sizeof(RESULT_RECORD)},
                                                 {'c', sizeof(RESULT_RECORD::comp)},
                                                 {'o', sizeof(RESULT_RECORD::opponent)},
                                                 {'d', sizeof(DATE)},
                                                 {'l', sizeof(DATE)}};
    size_t size = sizeof(CLUB_RECORD_SET::season_year) + sizeof(bool);
    for (const CLUB_RECORD_RULES &rules : RULES)
        for (const char part : rules.parts)
            for (const auto &[letter, bytes] : SIZES) size += letter == part ? bytes : 0;
    return size;
}
static_assert(size_of_stored_set() == CLUB_RECORD_SET::STORED_SIZE);

struct CLUB_RECORD_NEWS : NEWS_OF<1000> {
    ref<CLUB> club;
    int32_t kind = 1;
    RECORD_ENTRY record;

    void slots(SLOTS &slot) override
    {
        slot(club);
        slot.limited(kind, 1, CLUB_RECORDS::LAST_KIND);
        slot(record);
        slot.require(club);
    }
    HUMANS readers() const override { return is_national_team(club) ? humans_of(club->nation) : manager_of(club); }
    void headline(NEWS_TEXT &text) const override
    {
        const WORD award{format_message("Fans Player of the Year"), NO_GRAMMAR_CODE, LINK_CLUB_HISTORY, club->id};
        if (kind == FANS_PLAYER)
            text.say("{}<%s - Club Name(e.g.Falkirk)>{} <%s - Fans Player of the Year award name)> decided", club, award);
        else text.say("New {}<%s - club name>{} [club |]record", club, is_national_team(club));
    }
    void body(NEWS_TEXT &text) const override
    {
        const RECORD_TEXT &sentence = rules_of_club_record(kind).news;
        text.add(sentence.english, record_words(sentence, {.record = record, .club = club, .in_news = true}));
    }
};

const NEWS_TYPES<CLUB_RECORD_NEWS> types;

} // namespace

const CLUB_RECORD_RULES &rules_of_club_record(int kind) { return RULES[kind - 1]; }

/// What a saved game keeps of it. The news holds no more, so that they are the same after loading.
static RECORD_ENTRY kept_parts(const RECORD_ENTRY &record, std::string_view parts)
{
    RECORD_ENTRY kept;
    for (const char part : parts) switch (part) {
        case 'v': kept.value = record.value; break;
        case 'w': kept.second = record.second; break;
        case 'y': kept.season = record.season; break;
        case 'p': kept.person = record.person; break;
        case 'm': kept.match = record.match; break;
        case 'c': kept.match.comp = record.match.comp; break;
        case 'o': kept.match.opponent = record.match.opponent; break;
        case 'd': kept.match.date = record.match.date; break;
        case 'l': kept.since = record.since; break;
        }
    return kept;
}

void send_club_record_news(const CLUB *club, int kind, const RECORD_ENTRY &record)
{
    CLUB_RECORD_NEWS piece;
    piece.club = club;
    piece.kind = kind;
    piece.record = kept_parts(record, rules_of_club_record(kind).parts);
    news->send(piece);
}

std::string CLUB_RECORDS::get_set_name(VIEW view) { return translate(view == MODERN_DAY ? "Modern Day" : "This Season"); }
std::string CLUB_RECORDS::get_record_name(int kind) { return translate(rules_of_club_record(kind).name); }

bool CLUB_RECORDS::is_record_applicable(int kind, const CLUB *club, VIEW view)
{
    if (view == MODERN_DAY ? kind == FANS_PLAYER : kind == MOST_CAPPED_PLAYER) return false;
    const KEPT_BY kept_by = rules_of_club_record(kind).kept_by;
    return kept_by == ALL_TEAMS || (kept_by == NATIONAL_SIDES_ONLY) == is_national_team(club);
}

COMP_TEXT CLUB_RECORDS::format_record_text(const CLUB *club, int kind, const RECORD_ENTRY &record) const
{
    const auto runs_on = [&] {
        if (kind < MOST_WON_IN_ROW || kind > MOST_WITHOUT_WINNING) return false;
        const RESULT_RUN &run = book_of(club).runs[size_t(kind - MOST_WON_IN_ROW)];
        return run.count == record.value && run.first_date == record.since;
    };
    return format_record_line(rules_of_club_record(kind).line, {.record = record, .club = club, .runs_on = runs_on()});
}
