// Clubs are said to want a player: who says it, who else wants him, and what his manager says.
#include "game/media/lettered_text.h"
#include "game/media/press_news.h"

#include <algorithm>
#include <span>

namespace {

using STORY = SPECULATION_NEWS;

enum TERMS { FOR_A_FEE, FREE, WITHOUT_CLUB };

/// The first row that fits is told. Letters: P player   C his club   B the club that he is linked with   R its rivals
/// F fee   D what kind of player he is   N nation whose press writes   8, 4 its adjective, as "media" and "radio station" need it
struct SPECULATION_TEXT {
    int kind, choice;  ///< choice: TERMS, or the number of rivals
    bool only_at_home; ///< for readers of that nation, or when there is none
    LETTERED_TEXT text;
};

#define KRESNIK "<%s - Player Name eg Davor Kresnik>"
#define MILAN "{}<%s - club name eg AC Milan>{}"
#define MILANS "{}<%s - club name eg AC Milan>{s}"
#define VILLA "{}<%s - club name eg Aston Villa>{}"
#define FEE "<%s - cash amount>"
#define ITALY "{}<%s - nation eg Italy>{}"
#define LO_FERRO "<%s - Player Name (eg. Lo Ferro)>"
#define ON_THE_VERGE " suggesting that " MILAN " may be on the verge of signing "

// clang-format off
constexpr SPECULATION_TEXT TELLINGS[] = {
    {STORY::LINKED, FOR_A_FEE, false, {"CPFB", MILANS " " KRESNIK " has been linked with {an}" FEE " move to " MILAN "."}},
    {STORY::LINKED, FREE, false, {"CPB", MILANS " " KRESNIK " has been linked with a move to " MILAN "."}},
    {STORY::LINKED, ANY, false, {"PB", KRESNIK "{s} advisors are rumoured to be on the verge of sealing a move to " MILAN "."}},

    {STORY::NEWSPAPER_REPORTS, FOR_A_FEE, true, {"BCPF", "Newspaper reports are" ON_THE_VERGE MILANS " " KRESNIK " in {an}" FEE " deal."}},
    {STORY::NEWSPAPER_REPORTS, FOR_A_FEE, false, {"8BCPF", "The <%s - nationality (eg Italian)> media are" ON_THE_VERGE MILANS " " KRESNIK " in {an}" FEE " deal."}},
    {STORY::NEWSPAPER_REPORTS, FREE, true, {"BCP", "Newspaper reports are" ON_THE_VERGE MILANS " " KRESNIK " on a free transfer."}},
    {STORY::NEWSPAPER_REPORTS, FREE, false, {"NBCP", "Newspaper reports in " ITALY " are" ON_THE_VERGE MILANS " " KRESNIK " on a free transfer."}},
    {STORY::NEWSPAPER_REPORTS, ANY, false, {"BP", "Newspaper reports are" ON_THE_VERGE KRESNIK "."}},

    {STORY::HE_SPEAKS, FOR_A_FEE, false, {"CDPBF", MILANS " {}<%s - player type eg striker>{} " KRESNIK " has revealed that he wants to make a move to " MILAN " in a deal worth " FEE ", according to a news agency."}},
    {STORY::HE_SPEAKS, FREE, false, {"CDPB", MILANS " {}<%s - player type eg striker>{} " KRESNIK " would like to move to " MILAN " when his contract expires."}},
    {STORY::HE_SPEAKS, ANY, false, {"PB", KRESNIK " has revealed that he is interested in joining " MILAN "."}},

    {STORY::HIS_AGENT_SPEAKS, FOR_A_FEE, false, {"PFCB", "According to his agent, " KRESNIK " could soon make {an}" FEE " move from " MILAN " to " MILAN "."}},
    {STORY::HIS_AGENT_SPEAKS, FREE, false, {"PBC", KRESNIK "{s} agent has announced that " MILAN " are close to concluding a deal that will take the player from " MILAN " on a free transfer."}},
    {STORY::HIS_AGENT_SPEAKS, ANY, false, {"PB", KRESNIK "{s} agent has announced that " MILAN " are close to concluding a deal for the player."}},
};

constexpr SPECULATION_TEXT RIVALS[] = {
    {STORY::LINKED, ANY, false, {"R", "\n\nHowever " VILLA " may also be in the frame for his signature."}},

    {STORY::NEWSPAPER_REPORTS, ANY, false, {"R", "\n\nHowever it is believed that " VILLA " could emerge as rivals for his signature."}},

    {STORY::HE_SPEAKS, 1, false, {"RD", "\n\n" VILLA " are also believed to be interested in securing the services of the {}<%s - player type eg striker>{}."}},
    {STORY::HE_SPEAKS, 2, false, {"DR", "\n\nHowever, his agent claimed that the {}<%s - player type eg striker>{} is also wanted by " VILLA "."}},
    {STORY::HE_SPEAKS, 3, false, {"R", "\n\nHowever, a posse of rivals, including " VILLA " are also interested in securing his services."}},
    {STORY::HE_SPEAKS, ANY, false, {"R", "\n\nHowever, a posse of rivals, including " VILLA " are also believed to be interested in securing his services."}},

    {STORY::HIS_AGENT_SPEAKS, 1, true, {"R", "\n\nIn addition, radio reports have claimed that " VILLA " are set to emerge as rivals for his signature."}},
    {STORY::HIS_AGENT_SPEAKS, 1, false, {"4R", "\n\nIn addition, {an}<%s - nationality (eg Italian)> radio station has claimed that " VILLA " are set to emerge as rivals for his signature."}},
    {STORY::HIS_AGENT_SPEAKS, 4, false, {"R", "\n\nHowever it is likely that " VILLA " would provide competition for his signature."}},
    {STORY::HIS_AGENT_SPEAKS, ANY, false, {"R", "\n\nThe agent also indicated that his client has received offers from " VILLA "."}},
};
// clang-format on

/// The nation whose press carries the story; none: everybody reads it at home.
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

void tell(std::span<const SPECULATION_TEXT> rows, const STORY &story, int choice, NEWS_TEXT &text)
{
    const NATION *nation = find_nation_of_press(story);
    const bool at_home = !nation || is_home_reader(text.reader, nation);
    const bool is_known_kind =
        story.kind == STORY::LINKED || story.kind == STORY::NEWSPAPER_REPORTS || story.kind == STORY::HE_SPEAKS;
    const int kind = is_known_kind ? story.kind : int(STORY::HIS_AGENT_SPEAKS);
    const auto row = std::ranges::find_if(rows, [&](const SPECULATION_TEXT &each) {
        return each.kind == kind && fits(each.choice, choice) && (at_home || !each.only_at_home);
    });
    row->text.tell(text, [&](char letter) -> ARGUMENT {
        switch (letter) {
        case 'P': return full(story.player);
        case 'C': return full(story.club);
        case 'B': return full(story.suitors[0]);
        case 'R': return rivals_of(story);
        case 'F': return money(story.amount, CASH_FULL | CASH_COARSE);
        case 'D': return describe_player_type(story.player, story.positions, story.qualities);
        case 'N': return brief(nation);
        case '8': return adjective_of(nation, 28);
        default: return adjective_of(nation, 24);
        }
    });
}

void tell_managers_own_answer(const STORY &story, NEWS_TEXT &text)
{
    const WORD player = brief(story.player);
    if (story.answer == BACKS_HIM && story.is_listed)
        text.say(
            "\n\nYou have circulated a press release indicating that you expect to receive a substantially higher amount for a player of " LO_FERRO
            "{s} ability.",
            player);
    else if (story.answer == BACKS_HIM)
        text.say("\n\nYou have circulated a press release denying that " LO_FERRO " is available for transfer.", player);
    else if (story.answer == CRITICISES_HIM && story.is_listed)
        text.say("\n\nYou have confirmed that " LO_FERRO " may be leaving the club soon.", player);
    else if (story.answer == CRITICISES_HIM)
        text.say("\n\nYou have confirmed that you would allow " LO_FERRO " to leave if you received an offer in this region.",
                 player);
    else if (story.answer == NO_COMMENT) text.say("\n\nYou have declined to comment on this news story.");
}

void tell_answer(const STORY &story, NEWS_TEXT &text)
{
    if (story.manager.staff && story.manager.find() == &text.reader) return tell_managers_own_answer(story, text);
    if (story.answer != BACKS_HIM && story.answer != CRITICISES_HIM) return;
    text.say("\n\n{}<%s - Club Name (eg. Everton>{} manager <%s - manager name (eg Fabio Ventrella)> "
             "[denied that " LO_FERRO " is available for transfer|confirmed that " LO_FERRO " may be leaving the club soon].",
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
