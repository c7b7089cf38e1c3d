// The texts of players' statements in public and in the dressing room, of their gestures to the crowd, and of clubs in debt.
#include "game/media/press_news.h"
#include "game/media/story_text.h"

#include <algorithm>
#include <span>

namespace {

using enum TEXT_ARGUMENT;

/// The occasion of a statement.
enum TOPIC { OUTBURST, LACK_OF_SERVICE, REPORT, REPORT_ON_MATCH };

struct STATEMENT_TEXT {
    int topic, is_captain, variant; ///< the last two may be ANY
    TABLE_TEXT text;
};

// story_text.h explains these names.
#define PLAYER_ "<%s - player name>"
#define CLUB_ "{}<%s - club name>{}"
#define CLUB_S_ "{}<%s - club name>{s}"
#define OUTLET_ "{an}<%s - media type>{}"
#define OPPONENT_ "{}<%s - opp team>{}"
#define BLAMES "Your assistant manager blames " PLAYER_ "{s} bad attitude for the team's poor performance in the "
#define HAD_BAD_INFLUENCE                                                                                                        \
    "Your assistant <%s - assistant name> believes that " PLAYER_ " had a bad influence on the team's performance in the "
#define STRIP_HIM ", and believes you should strip him of the captaincy."
#define NO_CAPTAIN ", and feels he is no longer the best choice to be club captain."
#define UNHAPPY_WITH_TEAM " is reported to be unhappy with the performance of his team-mates in recent games."
#define WANTS_INVESTMENT " that he believes his club needs to invest in better players if it is to be successful."

// clang-format off
constexpr STATEMENT_TEXT STATEMENTS[] = {
    {LACK_OF_SERVICE, ANY, 0, {{CLUB_NAME, PLAYER_NAME, OUTLET_NAME}, CLUB_S_ " " PLAYER_ " has told " OUTLET_ " that the lack of service provided to him as a front man is undermining his confidence."}},
    {LACK_OF_SERVICE, ANY, ANY, {{OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "According to " OUTLET_ ", " CLUB_S_ " " PLAYER_ " has blamed his lack of goalscoring opportunities during recent games on his team-mates."}},

    {REPORT, true, 0, {{ASSISTANT_NAME, PLAYER_NAME}, HAD_BAD_INFLUENCE "last match" NO_CAPTAIN}},
    {REPORT, true, ANY, {{PLAYER_NAME}, BLAMES "last match" STRIP_HIM}},
    {REPORT, false, 0, {{ASSISTANT_NAME, PLAYER_NAME}, HAD_BAD_INFLUENCE "last match."}},
    {REPORT, false, ANY, {{PLAYER_NAME}, BLAMES "last match."}},
    {REPORT_ON_MATCH, true, 0, {{ASSISTANT_NAME, PLAYER_NAME, MATCH_SCORE, MATCH_RESULT, FULL_OPPONENT_NAME}, HAD_BAD_INFLUENCE "<%s - score> [win over|draw with|loss against] " OPPONENT_ NO_CAPTAIN}},
    {REPORT_ON_MATCH, true, ANY, {{PLAYER_NAME, MATCH_SCORE, MATCH_RESULT, FULL_OPPONENT_NAME}, BLAMES "<%s - score> [win over|draw with|defeat by] " OPPONENT_ STRIP_HIM}},
    {REPORT_ON_MATCH, false, 0, {{ASSISTANT_NAME, PLAYER_NAME, MATCH_SCORE, MATCH_RESULT, FULL_OPPONENT_NAME}, HAD_BAD_INFLUENCE "<%s - score> [win over|draw with|defeat by] " OPPONENT_ "."}},
    {REPORT_ON_MATCH, false, ANY, {{PLAYER_NAME, MATCH_SCORE, MATCH_RESULT, FULL_OPPONENT_NAME}, BLAMES "<%s - score> [win over|draw with|loss against] " OPPONENT_ "."}},

    {OUTBURST, true, 0, {{CLUB_NAME, PLAYER_NAME, OUTLET_NAME}, CLUB_ " captain " PLAYER_ " has told " OUTLET_ WANTS_INVESTMENT}},
    {OUTBURST, true, ANY, {{OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "According to " OUTLET_ ", " CLUB_ " captain " PLAYER_ UNHAPPY_WITH_TEAM}},
    {OUTBURST, false, 0, {{CLUB_NAME, PLAYER_NAME, OUTLET_NAME}, CLUB_S_ " " PLAYER_ " has told " OUTLET_ WANTS_INVESTMENT}},
    {OUTBURST, false, ANY, {{OUTLET_NAME, CLUB_NAME, PLAYER_NAME}, "According to " OUTLET_ ", " CLUB_S_ " " PLAYER_ UNHAPPY_WITH_TEAM}},
};
// clang-format on

TOPIC topic_of(const STATEMENT_NEWS &news)
{
    if (news.code == STARVED_OF_CHANCES) return LACK_OF_SERVICE;
    if (!news.is_report || !news.assistant.staff) return OUTBURST;
    return news.match.given ? REPORT_ON_MATCH : REPORT;
}

/// The nation whose press reports the statement. A foreign striker may complain at home if his nation is well known for its
/// football. The same story always names the same nation.
const NATION *find_nation_of_press(const STATEMENT_NEWS &news)
{
    constexpr int KNOWN_FOOTBALL = 5000;
    const STAFF *player = news.player.find();
    const NATION *home = player ? player->nation : ref<NATION>();
    const bool talks_at_home = (news.player.staff.number() + news.sent.day) % 2;
    return news.code == STARVED_OF_CHANCES && talks_at_home && home && home->reputation > KNOWN_FOOTBALL ? home
                                                                                                         : news.club->nation;
}

} // namespace

void STATEMENT_NEWS::headline(NEWS_TEXT &text) const
{
    const TOPIC topic = topic_of(*this);
    if (topic == LACK_OF_SERVICE) text.say("<%s - Player name (eg. Varzetti)> blasts lack of service", player);
    else if (topic != OUTBURST) text.say("Feedback from Assistant Manager");
    else if (variant == 0 || is_captain) text.say("<%s - Player name (eg. Varzetti)> disheartened", player);
    else text.say("<%s - Player name (eg. Varzetti)>{s} blast at club", player);
}

void STATEMENT_NEWS::body(NEWS_TEXT &text) const
{
    const TOPIC topic = topic_of(*this);
    const auto fits_story = [&](const STATEMENT_TEXT &each) {
        return each.topic == topic && fits(each.is_captain, is_captain) && fits(each.variant, variant);
    };
    tell_first(text, STATEMENTS, fits_story, [&](TEXT_ARGUMENT name) -> ARGUMENT {
        switch (name) {
        case PLAYER_NAME: return full(player);
        case CLUB_NAME: return brief(club);
        case OUTLET_NAME: return outlet.name(text.reader, find_nation_of_press(*this));
        case ASSISTANT_NAME: return full(assistant);
        case FULL_OPPONENT_NAME: return full(match.result.opponent);
        case MATCH_SCORE: return score(match.result);
        default: return match.outcome(); // MATCH_RESULT
        }
    });

    text.add_plain("\n\n");
    const bool to_manager = club->manager == &text.reader;
    if (answer == BACKS_HIM)
        text.say("[His manager has indicated|You have indicated to the press] that the player may have a point.", to_manager);
    if (answer != CRITICISES_HIM) return;
    if (to_manager) text.say("You have indicated that the player's outburst will be dealt with internally by the club.");
    else text.say("His manager indicated that this matter will be dealt with internally by the club.");
}

void GESTURE_NEWS::headline(NEWS_TEXT &text) const
{
    text.person_link = LINK_PERSON_CONTRACT;
    // The game's rule: the headline doesn't depend on the text, which may not mention a camera.
    const bool on_camera = player.staff.number() * (variant + 1) % 7 > 3;
    text.say("<%s - Staff Name (eg. Penhale)> [banned for gesture|caught on camera]", player, on_camera);
}

void GESTURE_NEWS::body(NEWS_TEXT &text) const
{
    const RESULT_RECORD &result = match.result;
    if (variant != 0)
        text.say(
            "During {}<%s - Club Name eg Liverpool>{s} <%s - score eg 2-2> {}<%s - comp name eg Premiership>{} "
            "[win against|draw with|defeat against] {}<%s - Club Name (eg. Everton)>{}, <%s - Staff Name (eg. Danny Pellow)> incited "
            "fury amongst opposition fans by making a rude gesture to them.\n\n<%s - Player name eg Pellow> will now be banned for one "
            "game for bringing the game into disrepute.",
            club, score(result), result.comp, match.outcome(), full(result.opponent), player, brief(player));
    else if (match.drawn())
        text.say(
            "{}<%s - Club Name eg Liverpool>{s} <%s - Staff Name (eg. Danny Pellow)> has been captured on camera making obscene "
            "gestures to {}<%s - Club Name (eg. Everton)>{} fans during the <%s - score eg 2-2> draw in the {}<%s - comp name eg "
            "Premiership>{}.\n\nThe Football Association have banned him for 1 match for bringing the game into disrepute.",
            club, player, full(result.opponent), score(result), result.comp);
    else
        text.say(
            "<%s - Staff Name (eg. Danny Pellow)> has been captured on camera making obscene gestures to {}<%s - Club Name (eg. "
            "Everton)>{} fans during {}<%s - Club Name eg Liverpool>{s} <%s - score eg 2-2> [defeat|win] in the {}<%s - comp name eg "
            "Premiership>{}.\n\nThe Football Association have banned him for 1 match for bringing the game into disrepute.",
            player, full(result.opponent), club, score(result), match.won(), result.comp);
    match.tell_shoot_out(text, club);
}

constexpr int GREAT_CLUB = 6750, SMALL_CLUB = 3250;

void MONEY_TROUBLES_NEWS::headline(NEWS_TEXT &text) const
{
    if (reputation > GREAT_CLUB) text.say("{}<%s - Club Name (eg. Everton)>{} financial mess", club);
    else text.say("Financial trouble at {}<%s - Club Name (eg. Everton)>{}", club);
}

void MONEY_TROUBLES_NEWS::body(NEWS_TEXT &text) const
{
    if (reputation > GREAT_CLUB)
        text.say(
            "A national newspaper has run an exposé on the shocking state of {}<%s - Club Name (eg. Everton)>{s} finances.\n\n"
            "It is thought that the club will have to sell players if it is to appease its investors.",
            club);
    else if (reputation > SMALL_CLUB)
        text.say("{}<%s - Club Name (eg. Everton)>{} are reported to be struggling financially. \n\n"
                 "The report claims the club will have to slash its wage bill and sell players in order to keep afloat.",
                 club);
    else
        text.say("{}<%s - Club Name (eg. Everton)>{} are reportedly on the verge of closure.\n\n"
                 "It is rumoured that unless the club can quickly find an investor it will not survive much longer.",
                 club);
}
