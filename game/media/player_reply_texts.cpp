// The texts with which players react to what their manager has told the press.
#include "game/media/press_news.h"
#include "game/media/story_text.h"

#include <algorithm>

namespace {

using enum TEXT_ARGUMENT;

/// Finds the arguments of a text.
struct NAMES {
    PERSON player;
    const CLUB *club;
    PERSON manager = {}, assistant = {};

    ARGUMENT operator()(TEXT_ARGUMENT name) const
    {
        switch (name) {
        case PLAYER_NAME: return full(player);
        case PLAYER_SURNAME: return brief(player);
        case CLUB_NAME: return brief(club);
        case FULL_CLUB_NAME: return full(club);
        case MANAGER_NAME: return full(manager);
        case MANAGER_SURNAME: return brief(manager);
        default: return full(assistant); // ASSISTANT_NAME
        }
    }
};

enum GRATITUDE_CONDITION : unsigned { ADMITS_TRUTH = 1 << 2, HAS_ASSISTANT = 1 << 3 };

struct GRIEVANCE_TEXT {
    int speaker, code, level, about;
    int is_listed; ///< ANY, 0 or 1
    TABLE_TEXT text;
};

// story_text.h explains these names.
#define PLAYER_ "<%s - Player Name (eg. Mark Tallis)>"
#define PLAYER_2_ "<%s - Player Name (eg. Neil Tarrant)>"
#define PLAYER_3_ "<%s - Player Name (eg. Varzetti)>"
#define CLUB_ "{}<%s - Club Name (eg. Everton)>{}"
#define MANAGER_ "<%s - Manager Name (eg. Hector Gilles)>"

/// All thanks for praise use the texts of this story.
constexpr PRESS_CODE PRAISED = NEAR_FIRST_CAP;

// clang-format off
constexpr STORY_TEXT APOLOGIES[] = {
    {PLAYER_CRITICISED, 0, ALWAYS, {PLAYER_NAME, FULL_CLUB_NAME}, PLAYER_ " recognises that his performances have not been up to the standards expected by " CLUB_ ".\n\nHe has made a public apology to all concerned."},
    {PLAYER_CRITICISED, 1, ALWAYS, {PLAYER_NAME}, "A press report appeared today containing an apology by " PLAYER_ " for his recent poor performances."},
    {PLAYER_CRITICISED, 2, ALWAYS, {PLAYER_NAME}, PLAYER_ " has indicated to you privately that he is sorry for his below par performances.\n\nHe feels that you were perfectly justified in your criticism of him."},
    {PLAYER_CRITICISED, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has publicly apologised to club supporters for his performances so far this season and has promised them that there is better to come."},
    {LOYALTY_QUESTIONED, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has admitted privately that he is embarrassed about quotes attributed to him in the media and has assured you of his commitment to the club."},
    {TOO_INDISCIPLINED, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has privately apologised to you for his dubious disciplinary record and has promised to keep his temper in check."},
    {LAX_IN_TRAINING, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has apologised for missing training and has assured you that it will not happen again."},
    {ANGRY_AT_LEAVING_PITCH, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has apologised for his petulant behaviour after being substituted and has accepted that the decision was yours to make."},
    {UNDER_ACHIEVING, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has admitted to you privately that his performances have fallen slightly short of the standards he sets himself.\n\nHe indicated that he has no complaints about what you told the press."},
    {BLAMES_TEAM_MATES, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " apologised to his team-mates in training this morning for the quotes that were attributed to him in the press."},
    {INSULTED_FANS, ANY, ALWAYS, {PLAYER_NAME, CLUB_NAME}, PLAYER_ " has publicly apologised to {}<%s - Club Name (eg. Everton)>{s} supporters over quotes that were attributed to him by a national newspaper.\n\nHe insists that he has nothing but respect for them."},
    {LEFT_OUT, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has apologised for the comments that he made about you in a recent interview and has promised to win back his place on the training ground."},
    {ANY, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_ " has apologised for letting the club down with his recent unprofessional behaviour.\n\nHe has indicated a willingness to improve his conduct in the future."},
};

#define ACKNOWLEDGED "In a private meeting " PLAYER_2_ " acknowledged your support during the last few days."
#define THANKED_YOU "In a private meeting " PLAYER_2_ " thanked you for your words of support during the last few days."
#define HELPED_DEFUSE "In a private meeting " PLAYER_2_ " thanked you for trying to help defuse the media situation"
#define WORKS_HARDER PLAYER_2_ " has redoubled his efforts in training since you defended him in the press."
#define TRAINS_HARDER PLAYER_2_ " is training harder than ever since you defended him in the press."
#define YOUR_ASSISTANT_ "Your assistant <%s - Staff Name (eg. Danny Pellow)> has reported that "

constexpr STORY_TEXT THANKS[] = {
    {PLAYER_CRITICISED, ANY, ADMITS_TRUTH, {PLAYER_NAME}, HELPED_DEFUSE " although he is aware that there may be some truth in their accusations."},
    {PLAYER_CRITICISED, 0, HAS_ASSISTANT, {ASSISTANT_NAME, PLAYER_NAME}, YOUR_ASSISTANT_ WORKS_HARDER},
    {PLAYER_CRITICISED, 0, ALWAYS, {PLAYER_NAME}, "A member of your coaching staff reported that " WORKS_HARDER},
    {PLAYER_CRITICISED, 1, HAS_ASSISTANT, {ASSISTANT_NAME, PLAYER_NAME}, YOUR_ASSISTANT_ TRAINS_HARDER},
    {PLAYER_CRITICISED, 1, ALWAYS, {PLAYER_NAME}, "A member of your coaching staff reported that " TRAINS_HARDER},
    {PLAYER_CRITICISED, 2, ALWAYS, {PLAYER_NAME}, "Your dismissal of press criticism of " PLAYER_2_ "{s} form has prompted the player to issue a press statement in which he thanks you for your support."},
    {PLAYER_CRITICISED, 3, ALWAYS, {PLAYER_NAME, MANAGER_NAME}, PLAYER_2_ " has revealed in a press interview that he is keen to repay " MANAGER_ " for the faith that he has shown in him."},
    {PLAYER_CRITICISED, ANY, ALWAYS, {PLAYER_NAME}, THANKED_YOU "\n\nHe hopes that his future performances on the pitch will repay you."},

    {OUT_OF_FORM, 0, ALWAYS, {PLAYER_NAME, MANAGER_NAME, CLUB_NAME}, PLAYER_2_ " has told the press that " MANAGER_ "{s} willingness to stick by him as he adjusts to life at " CLUB_ " will be rewarded with better performances."},
    {OUT_OF_FORM, ANY, ALWAYS, {PLAYER_NAME, CLUB_NAME}, PLAYER_2_ " has stated his gratitude to you for the understanding shown while adjusting to life at " CLUB_ "."},

    {OUT_OF_FAVOUR, ANY, ALWAYS, {PLAYER_NAME}, THANKED_YOU "\n\nHe is looking forward to playing an active part in the team again in the near future."},

    {TOO_OLD, ANY, ADMITS_TRUTH, {PLAYER_NAME}, HELPED_DEFUSE ".\n\nHowever he is aware that there may be some truth in their accusations."},
    {TOO_OLD, 0, ALWAYS, {MANAGER_NAME, PLAYER_NAME}, MANAGER_ "{s} response to press accusations that " PLAYER_2_ " is past his prime has been acknowledged by the player, who is keen to prove that he still has plenty to offer."},
    {TOO_OLD, 1, ALWAYS, {PLAYER_NAME, MANAGER_NAME}, PLAYER_2_ " has voiced his confidence in manager " MANAGER_ " after being given his backing in the press."},
    {TOO_OLD, ANY, ALWAYS, {PLAYER_NAME}, "Press speculation that " PLAYER_2_ " should be looking to move down a division has been dismissed by the player, who thanked you for your continued faith in him."},

    {COPES_BADLY, 0, ALWAYS, {PLAYER_NAME}, PLAYER_2_ " has expressed his gratitude to his manager in an interview with a club fanzine.\n\nHe said that it makes all the difference to a young player to know that his manager believes in him."},
    {COPES_BADLY, 1, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME}, CLUB_ " youngster " PLAYER_2_ " has told the press that he could not have a better mentor than manager " MANAGER_ "."},
    {COPES_BADLY, 2, ALWAYS, {PLAYER_NAME, CLUB_NAME}, "Press speculation that " PLAYER_2_ " cannot handle the strain of first team football at " CLUB_ " has been dismissed by the player, who thanked you for your support."},
    {COPES_BADLY, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME}, CLUB_ " starlet " PLAYER_2_ " has described his admiration for manager " MANAGER_ " after being given his backing in the press."},

    {POOR_BUY, 0, ALWAYS, {PLAYER_NAME}, PLAYER_2_ " has made his appreciation known after the way you hit back at press comments that signing him was a poor decision."},
    {POOR_BUY, 1, ALWAYS, {PLAYER_NAME}, "Your rebuttal of press criticism of your new signing " PLAYER_2_ " has been welcomed by the player, who is determined to prove you right."},
    {POOR_BUY, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_2_ " hopes to be working with you for a long time to come after the way you defended your decision to sign him."},

    {BLAMES_TEAM_MATES, 0, ALWAYS, {MANAGER_NAME, PLAYER_NAME, CLUB_NAME}, MANAGER_ "{s} defence of " PLAYER_2_ " after recent stories concerning the player insulting his colleagues at " CLUB_ " has been welcomed by the player."},
    {BLAMES_TEAM_MATES, 1, ALWAYS, {PLAYER_NAME, MANAGER_NAME}, PLAYER_2_ " is pleased that " MANAGER_ " has stepped in to defend him after recent stories that he had insulted his team-mates."},

    {RIFT_REPORTED, 0, ALWAYS, {PLAYER_NAME, MANAGER_NAME}, PLAYER_2_ " has stated that " MANAGER_ "{s} comments about his form were obvious but welcome."},
    {RIFT_REPORTED, 1, ALWAYS, {MANAGER_NAME, PLAYER_NAME}, "In the wake of " MANAGER_ " refuting media suggestions of a loss of form, " PLAYER_2_ " acknowledged that his manager's support was welcome."},
    {RIFT_REPORTED, ANY, ALWAYS, {PLAYER_NAME}, ACKNOWLEDGED},
    {NO_PROBLEM_LEFT, ANY, ALWAYS, {PLAYER_NAME}, ACKNOWLEDGED},

    {LEFT_OUT, ANY, ALWAYS, {PLAYER_NAME}, PLAYER_2_ " has privately apologised for his remarks and thanked you for your support in spite of them."},
    {PRAISED, ANY, ALWAYS, {PLAYER_NAME}, "In a private meeting " PLAYER_2_ " thanked you for your words of praise."},
    {ANY, ANY, ALWAYS, {PLAYER_NAME}, THANKED_YOU},
};

#define BE_MORE_SUPPORTIVE PLAYER_3_ "{s} agent has asked you to be more supportive if his client receives any more negative media attention."

constexpr int AGENT = GRIEVANCE_NEWS::HIS_AGENT, HIMSELF = GRIEVANCE_NEWS::HE_HIMSELF;
constexpr int WANTS_BACKING = GRIEVANCE_NEWS::WANTS_BACKING, HURT = GRIEVANCE_NEWS::HURT;
constexpr GRIEVANCE_TEXT GRIEVANCES[] = {
    {HIMSELF, OUT_OF_FAVOUR, ANY, ANY, ANY, {{PLAYER_NAME}, PLAYER_3_ " has indicated that he is very disappointed by your public announcement of the end of his career at the club."}},
    {HIMSELF, PRAISED, ANY, ANY, ANY, {{PLAYER_NAME}, PLAYER_3_ " is disappointed that you played down the praise that he has been receiving in the press."}},
    {HIMSELF, ANY, WANTS_BACKING, ANY, ANY, {{PLAYER_NAME}, PLAYER_3_ " would like a public indication of support from you in the face of the negative media attention he is receiving."}},
    {HIMSELF, ANY, HURT, GRIEVANCE_NEWS::CRITICISM_OF_HIS_WORDS, ANY, {{PLAYER_NAME}, PLAYER_3_ " is upset that he has been misquoted by the media and feels that you should have stood up for him."}},
    {HIMSELF, ANY, HURT, ANY, ANY, {{PLAYER_NAME}, PLAYER_3_ " is upset that the media are casting doubts on his future at the club and feels that you should have stood up for him."}},
    {HIMSELF, ANY, ANY, ANY, ANY, {{PLAYER_NAME}, "In a training ground argument " PLAYER_3_ " commented that he feels the club isn't being very supportive of him in the face of negative media attention he is receiving."}},

    {AGENT, PRAISED, ANY, ANY, ANY, {{PLAYER_NAME}, PLAYER_3_ "{s} agent has asked you why you played down the praise that his client has been receiving in the press."}},
    {AGENT, OUT_OF_FAVOUR, ANY, ANY, false, {{PLAYER_NAME, CLUB_NAME}, PLAYER_3_ "{s} agent has informed you that he hopes you will facilitate his player's move from " CLUB_ "."}},
    {AGENT, OUT_OF_FAVOUR, ANY, ANY, true, {{PLAYER_NAME, CLUB_NAME}, PLAYER_3_ "{s} agent has informed you that his player will be talking to other clubs in the near future as he is no longer needed at " CLUB_ "."}},
    {AGENT, ANY, WANTS_BACKING, ANY, ANY, {{PLAYER_NAME}, BE_MORE_SUPPORTIVE}},
    {AGENT, ANY, HURT, ANY, ANY, {{PLAYER_NAME}, BE_MORE_SUPPORTIVE "\n\nHe would like to point out that his client was misquoted in this article."}},
    {AGENT, ANY, ANY, GRIEVANCE_NEWS::CRITICISM, ANY, {{PLAYER_NAME}, PLAYER_3_ "{s} agent has expressed disbelief at your vicious attack on him in the press."}},
    {AGENT, ANY, ANY, ANY, ANY, {{PLAYER_NAME, PLAYER_SURNAME}, PLAYER_3_ "{s} agent has angrily asked you to be more supportive if " PLAYER_3_ " receives any more negative media attention."}},
};

#define CLUB_S_PLAYER_ "{}<%s - Club Name (eg. Aston Villa)>{s} <%s - Player Name (eg. Beni Varzetti)>"

using ANSWER = PLAYER_ANSWER_NEWS;
/// The code of a row is the kind of reaction, its choice the manager's answer.
constexpr STORY_TEXT ANSWERS[] = {
    {ANSWER::PLAIN, CRITICISES_HIM, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME, MANAGER_SURNAME}, CLUB_S_PLAYER_ " has acknowledged manager " MANAGER_ "{s} criticism of him.\n\nHe is sure that he can convince " MANAGER_ " of his worth in the future."},
    {ANSWER::PLAIN, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME}, CLUB_S_PLAYER_ " appears to be unperturbed by the media attention he is currently receiving.\n\nHe said that he would rather do his talking on the pitch."},
    {ANSWER::ARROGANT, CRITICISES_HIM, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME}, CLUB_S_PLAYER_ " appears unconcerned by manager " MANAGER_ "{s} recent criticism of him.\n\nHe said that a player of his own ability has nothing to prove to anybody."},
    {ANSWER::ARROGANT, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME}, CLUB_S_PLAYER_ " appears to be unaffected by the media attention he is currently receiving.\n\nHe said that a player of his own ability is not easily distracted by such trivialities."},
    {ANSWER::ARROGANT_AND_UNSETTLED, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME, MANAGER_SURNAME}, CLUB_S_PLAYER_ " has dismissed manager " MANAGER_ "{s} criticism of him.\n\nHe said he doesn't expect " MANAGER_ " to keep his job for much longer anyway."},
    {ANSWER::WOUNDED_AND_UNSETTLED, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME, MANAGER_SURNAME}, CLUB_S_PLAYER_ " has dismissed manager " MANAGER_ "{s} criticism of him.\n\nHe said that he has been a loyal servant to the club for many years and deserves better from " MANAGER_ "."},
    {ANY, CRITICISES_HIM, ALWAYS, {CLUB_NAME, PLAYER_NAME, MANAGER_NAME}, CLUB_S_PLAYER_ " appears unconcerned by manager " MANAGER_ "{s} criticism of him.\n\nHis response pointed out that he has given the club many years of good service."},
    {ANY, ANY, ALWAYS, {CLUB_NAME, PLAYER_NAME}, CLUB_S_PLAYER_ " appears to be unruffled by the media attention he is currently receiving.\n\nHe said that he has seen it all before in his years at the club."},
};
// clang-format on

/// The story whose apologies are also used for this one.
PRESS_CODE apologised_like(PRESS_CODE code)
{
    static constexpr PRESS_CODE POOR_PERFORMANCES[] = {OUT_OF_FORM, OUT_OF_FAVOUR, TOO_OLD,
                                                       COPES_BADLY, COMPLACENT,    ABILITY_QUESTIONED};
    return std::ranges::count(POOR_PERFORMANCES, code) ? PLAYER_CRITICISED : code;
}

PRESS_CODE praised_like(PRESS_CODE code) { return is_praise(code) ? PRAISED : code; }

/// The story whose thanks are also used for this one.
PRESS_CODE thanked_like(PRESS_CODE code)
{
    switch (code) {
    case TOO_INDISCIPLINED:
    case COMPLACENT:
    case ABILITY_QUESTIONED:
    case UNDER_ACHIEVING: return PLAYER_CRITICISED;
    case NOT_READY: return COPES_BADLY;
    case NOT_GIVING_HIS_ALL:
    case RIFT_ADMITTED: return NO_PROBLEM_LEFT;
    default: return praised_like(code);
    }
}

bool admits_truth(const GRATITUDE_NEWS &news) { return news.context == 1; }

} // namespace

void APOLOGY_NEWS::headline(NEWS_TEXT &text) const
{
    text.say("<%s - Player Name (eg. Varzetti)> [admits his mistake|apologises]", player, variant % 2);
}

void APOLOGY_NEWS::body(NEWS_TEXT &text) const
{
    const auto fits_story = [&](const STORY_TEXT &each) { return each.suits(apologised_like(code), variant, ALWAYS); };
    tell_first(text, APOLOGIES, fits_story, NAMES{player, club});
}

void GRATITUDE_NEWS::headline(NEWS_TEXT &text) const
{
    const PRESS_CODE alike = thanked_like(code);
    const bool about_him = alike == PLAYER_CRITICISED || code == LEFT_OUT;
    if (about_him && admits_truth(*this)) text.say("<%s - Player Name (eg. Neil Tarrant)> reacts to manager", player);
    else if (alike == PLAYER_CRITICISED && variant < 2) text.say("Report from assistant manager");
    else if (code == NO_PROBLEM_LEFT || code == RIFT_REPORTED || code == RIFT_ADMITTED)
        text.say("<%s - Player Name (eg. Neil Tarrant)> acknowledges support", player);
    else text.say("<%s - Player Name (eg. Neil Tarrant)> thanks manager", player);
}

void GRATITUDE_NEWS::body(NEWS_TEXT &text) const
{
    unsigned met = ALWAYS;
    if (admits_truth(*this)) met |= ADMITS_TRUTH;
    if (assistant.staff) met |= HAS_ASSISTANT;
    const auto fits_story = [&](const STORY_TEXT &each) { return each.suits(thanked_like(code), variant, met); };
    tell_first(text, THANKS, fits_story, NAMES{player, club, manager, assistant});
}

void GRIEVANCE_NEWS::headline(NEWS_TEXT &text) const
{
    const bool wants_backing = level == WANTS_BACKING;
    if (speaker == HE_HIMSELF)
        text.say("<%s - Player Name (eg. Varzetti)> [demands support|requests backing]", player, wants_backing);
    else if (wants_backing) text.say("<%s - Player Name (eg. Varzetti)> agent request", player);
    else text.say("Agent demands support for <%s - Player Name (eg. Varzetti)>", player);
}

void GRIEVANCE_NEWS::body(NEWS_TEXT &text) const
{
    const int who = speaker == HE_HIMSELF ? HE_HIMSELF : HIS_AGENT;
    const auto fits_story = [&](const GRIEVANCE_TEXT &each) {
        return each.speaker == who && fits(each.code, praised_like(code)) && fits(each.level, level) && fits(each.about, about) &&
               fits(each.is_listed, is_listed);
    };
    tell_first(text, GRIEVANCES, fits_story, NAMES{player, club});
}

void PLAYER_ANSWER_NEWS::headline(NEWS_TEXT &text) const
{
    const bool questions_boss = manager_in_trouble && (kind == ARROGANT_AND_UNSETTLED || kind == WOUNDED_AND_UNSETTLED);
    text.say("<%s - Player Name (eg. Varzetti)> [quoted in media|questions boss]", player, questions_boss);
}

void PLAYER_ANSWER_NEWS::body(NEWS_TEXT &text) const
{
    const auto fits_story = [&](const STORY_TEXT &each) { return each.suits(kind, context, ALWAYS); };
    tell_first(text, ANSWERS, fits_story, NAMES{player, club, manager});
}
