// The texts of transfer speculation: the source, the other suitors and the manager's answer.
#include "game/media/press_news.h"
#include "game/media/story_text.h"

#include <algorithm>
#include <span>

namespace {

using enum TEXT_ARGUMENT;

using STORY = SPECULATION_NEWS;

enum TERMS { FOR_A_FEE, FREE, WITHOUT_CLUB };

// The code of a row is the kind of story, its choice the TERMS or the number of rivals. NATION_NAME is the nation whose press
// reports the story, and AT_HOME means a reader in that nation.

// story_text.h explains these names.
#define PLAYER_ "<%s - Player Name eg Davor Kresnik>"
#define CLUB_ "{}<%s - club name eg AC Milan>{}"
#define CLUB_S_ "{}<%s - club name eg AC Milan>{s}"
#define RIVALS_ "{}<%s - club name eg Aston Villa>{}"
#define FEE_ "<%s - cash amount>"
#define NATION_ "{}<%s - nation eg Italy>{}"
#define SURNAME_ "<%s - Player Name (eg. Lo Ferro)>"
#define ON_THE_VERGE " suggesting that " CLUB_ " may be on the verge of signing "

// clang-format off
constexpr STORY_TEXT TELLINGS[] = {
    {STORY::LINKED, FOR_A_FEE, ALWAYS, {FULL_CLUB_NAME, PLAYER_NAME, MONEY_AMOUNT, FULL_SUITOR_NAME}, CLUB_S_ " " PLAYER_ " has been linked with {an}" FEE_ " move to " CLUB_ "."},
    {STORY::LINKED, FREE, ALWAYS, {FULL_CLUB_NAME, PLAYER_NAME, FULL_SUITOR_NAME}, CLUB_S_ " " PLAYER_ " has been linked with a move to " CLUB_ "."},
    {STORY::LINKED, ANY, ALWAYS, {PLAYER_NAME, FULL_SUITOR_NAME}, PLAYER_ "{s} advisors are rumoured to be on the verge of sealing a move to " CLUB_ "."},

    {STORY::NEWSPAPER_REPORTS, FOR_A_FEE, AT_HOME, {FULL_SUITOR_NAME, FULL_CLUB_NAME, PLAYER_NAME, MONEY_AMOUNT}, "Newspaper reports are" ON_THE_VERGE CLUB_S_ " " PLAYER_ " in {an}" FEE_ " deal."},
    {STORY::NEWSPAPER_REPORTS, FOR_A_FEE, ALWAYS, {NATIONALITY_OF_MEDIA, FULL_SUITOR_NAME, FULL_CLUB_NAME, PLAYER_NAME, MONEY_AMOUNT}, "The <%s - nationality (eg Italian)> media are" ON_THE_VERGE CLUB_S_ " " PLAYER_ " in {an}" FEE_ " deal."},
    {STORY::NEWSPAPER_REPORTS, FREE, AT_HOME, {FULL_SUITOR_NAME, FULL_CLUB_NAME, PLAYER_NAME}, "Newspaper reports are" ON_THE_VERGE CLUB_S_ " " PLAYER_ " on a free transfer."},
    {STORY::NEWSPAPER_REPORTS, FREE, ALWAYS, {NATION_NAME, FULL_SUITOR_NAME, FULL_CLUB_NAME, PLAYER_NAME}, "Newspaper reports in " NATION_ " are" ON_THE_VERGE CLUB_S_ " " PLAYER_ " on a free transfer."},
    {STORY::NEWSPAPER_REPORTS, ANY, ALWAYS, {FULL_SUITOR_NAME, PLAYER_NAME}, "Newspaper reports are" ON_THE_VERGE PLAYER_ "."},

    {STORY::HE_SPEAKS, FOR_A_FEE, ALWAYS, {FULL_CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, FULL_SUITOR_NAME, MONEY_AMOUNT}, CLUB_S_ " {}<%s - player type eg striker>{} " PLAYER_ " has revealed that he wants to make a move to " CLUB_ " in a deal worth " FEE_ ", according to a news agency."},
    {STORY::HE_SPEAKS, FREE, ALWAYS, {FULL_CLUB_NAME, PLAYER_TYPE, PLAYER_NAME, FULL_SUITOR_NAME}, CLUB_S_ " {}<%s - player type eg striker>{} " PLAYER_ " would like to move to " CLUB_ " when his contract expires."},
    {STORY::HE_SPEAKS, ANY, ALWAYS, {PLAYER_NAME, FULL_SUITOR_NAME}, PLAYER_ " has revealed that he is interested in joining " CLUB_ "."},

    {STORY::HIS_AGENT_SPEAKS, FOR_A_FEE, ALWAYS, {PLAYER_NAME, MONEY_AMOUNT, FULL_CLUB_NAME, FULL_SUITOR_NAME}, "According to his agent, " PLAYER_ " could soon make {an}" FEE_ " move from " CLUB_ " to " CLUB_ "."},
    {STORY::HIS_AGENT_SPEAKS, FREE, ALWAYS, {PLAYER_NAME, FULL_SUITOR_NAME, FULL_CLUB_NAME}, PLAYER_ "{s} agent has announced that " CLUB_ " are close to concluding a deal that will take the player from " CLUB_ " on a free transfer."},
    {STORY::HIS_AGENT_SPEAKS, ANY, ALWAYS, {PLAYER_NAME, FULL_SUITOR_NAME}, PLAYER_ "{s} agent has announced that " CLUB_ " are close to concluding a deal for the player."},
};

constexpr STORY_TEXT RIVALS[] = {
    {STORY::LINKED, ANY, ALWAYS, {OTHER_SUITORS}, "\n\nHowever " RIVALS_ " may also be in the frame for his signature."},

    {STORY::NEWSPAPER_REPORTS, ANY, ALWAYS, {OTHER_SUITORS}, "\n\nHowever it is believed that " RIVALS_ " could emerge as rivals for his signature."},

    {STORY::HE_SPEAKS, 1, ALWAYS, {OTHER_SUITORS, PLAYER_TYPE}, "\n\n" RIVALS_ " are also believed to be interested in securing the services of the {}<%s - player type eg striker>{}."},
    {STORY::HE_SPEAKS, 2, ALWAYS, {PLAYER_TYPE, OTHER_SUITORS}, "\n\nHowever, his agent claimed that the {}<%s - player type eg striker>{} is also wanted by " RIVALS_ "."},
    {STORY::HE_SPEAKS, 3, ALWAYS, {OTHER_SUITORS}, "\n\nHowever, a posse of rivals, including " RIVALS_ " are also interested in securing his services."},
    {STORY::HE_SPEAKS, ANY, ALWAYS, {OTHER_SUITORS}, "\n\nHowever, a posse of rivals, including " RIVALS_ " are also believed to be interested in securing his services."},

    {STORY::HIS_AGENT_SPEAKS, 1, AT_HOME, {OTHER_SUITORS}, "\n\nIn addition, radio reports have claimed that " RIVALS_ " are set to emerge as rivals for his signature."},
    {STORY::HIS_AGENT_SPEAKS, 1, ALWAYS, {NATIONALITY_OF_RADIO_STATION, OTHER_SUITORS}, "\n\nIn addition, {an}<%s - nationality (eg Italian)> radio station has claimed that " RIVALS_ " are set to emerge as rivals for his signature."},
    {STORY::HIS_AGENT_SPEAKS, 4, ALWAYS, {OTHER_SUITORS}, "\n\nHowever it is likely that " RIVALS_ " would provide competition for his signature."},
    {STORY::HIS_AGENT_SPEAKS, ANY, ALWAYS, {OTHER_SUITORS}, "\n\nThe agent also indicated that his client has received offers from " RIVALS_ "."},
};
// clang-format on

/// The nation whose press reports the story. Null if every reader sees the home wording.
const NATION *find_nation_of_press(const STORY &story)
{
    constexpr int KNOWN_FOOTBALL = 6000;
    if (!story.club) return nullptr;
    const STAFF *player = story.player.find();
    const int turn =
        story.manager.staff.number() + int(story.suitors.size()) + story.kind + story.club.number() + story.player.staff.number();
    switch (turn % 6) {
    case 1:
    case 2: return story.club->nation;
    case 3: return player && player->nation && player->nation->reputation >= KNOWN_FOOTBALL ? player->nation : ref<NATION>();
    case 4:
    case 5: return story.suitors[0] ? story.suitors[0]->nation : ref<NATION>();
    default: return nullptr;
    }
}

TERMS terms_of(const STORY &story)
{
    if (!story.club) return WITHOUT_CLUB;
    return story.amount > 0 ? FOR_A_FEE : FREE;
}

WORD rivals_of(const STORY &story)
{
    std::vector<WORD> rivals;
    for (size_t i = 1; i < story.suitors.size(); i++) rivals.push_back(full(story.suitors[i]));
    return list(rivals);
}

void tell(std::span<const STORY_TEXT> rows, const STORY &story, int choice, NEWS_TEXT &text)
{
    const NATION *nation = find_nation_of_press(story);
    const unsigned met = !nation || is_home_reader(text.reader, nation) ? AT_HOME : ALWAYS;
    const auto fits_story = [&](const STORY_TEXT &each) { return each.suits(story.kind, choice, met); };
    tell_first(text, rows, fits_story, [&](TEXT_ARGUMENT name) -> ARGUMENT {
        switch (name) {
        case PLAYER_NAME: return full(story.player);
        case PLAYER_TYPE: return describe_player_type(story.player, story.positions, story.qualities);
        case FULL_CLUB_NAME: return full(story.club);
        case FULL_SUITOR_NAME: return full(story.suitors[0]);
        case OTHER_SUITORS: return rivals_of(story);
        case MONEY_AMOUNT: return money(story.amount, CASH_FULL | CASH_COARSE);
        case NATION_NAME: return brief(nation);
        default: return press_nationality(nation, name);
        }
    });
}

void tell_managers_own_answer(const STORY &story, NEWS_TEXT &text)
{
    const WORD player = brief(story.player);
    if (story.answer == BACKS_HIM && story.is_listed)
        text.say(
            "\n\nYou have circulated a press release indicating that you expect to receive a substantially higher amount for a player of " SURNAME_
            "{s} ability.",
            player);
    else if (story.answer == BACKS_HIM)
        text.say("\n\nYou have circulated a press release denying that " SURNAME_ " is available for transfer.", player);
    else if (story.answer == CRITICISES_HIM && story.is_listed)
        text.say("\n\nYou have confirmed that " SURNAME_ " may be leaving the club soon.", player);
    else if (story.answer == CRITICISES_HIM)
        text.say("\n\nYou have confirmed that you would allow " SURNAME_ " to leave if you received an offer in this region.",
                 player);
    else if (story.answer == NO_COMMENT) text.say("\n\nYou have declined to comment on this news story.");
}

void tell_answer(const STORY &story, NEWS_TEXT &text)
{
    if (story.manager.staff && story.manager.find() == &text.reader) return tell_managers_own_answer(story, text);
    if (story.answer != BACKS_HIM && story.answer != CRITICISES_HIM) return;
    text.say("\n\n{}<%s - Club Name (eg. Everton>{} manager <%s - manager name (eg Fabio Ventrella)> "
             "[denied that " SURNAME_ " is available for transfer|confirmed that " SURNAME_ " may be leaving the club soon].",
             story.club, story.manager, story.answer == CRITICISES_HIM, brief(story.player), brief(story.player));
}

} // namespace

void SPECULATION_NEWS::headline(NEWS_TEXT &text) const
{
    const int number = player.staff.number();
    const bool several = suitors.size() > 1;
    if (kind == HE_SPEAKS && !club)
        text.say("<%s - Player Name (eg. Penhale)> eyes {}<%s - club name eg Juve>{} move", player, suitors[0]);
    else if (kind == HE_SPEAKS)
        text.say("<%s - Player Name (eg. Luke Penhale)> [unsettled|fuels transfer talk]", player, number % 2);
    else if (number % 3 == 0) text.say("<%s - Player Name (eg. Luke Penhale)> transfer speculation", player);
    else if (number % 3 == 1) text.say("<%s - Player Name (eg. Luke Penhale)> [rumour|rumours]", player, several);
    else if (several)
        text.say("{}<%s - club name eg Juve>{} lead chase for <%s - Player Name (eg. Luke Penhale)>", suitors[0], player);
    else text.say("<%s - Player Name (eg. Luke Penhale)> linked with {}<%s - club name eg Juve>{}", player, suitors[0]);
}

void SPECULATION_NEWS::body(NEWS_TEXT &text) const
{
    tell(TELLINGS, *this, terms_of(*this), text);
    if (suitors.size() > 1) tell(RIVALS, *this, int(suitors.size()) - 1, text);
    tell_answer(*this, text);
}
