#include "game/people/fine_news.h"

namespace {

const NEWS_TYPES<FINE_REACTION_NEWS, BOARD_ON_FINES_NEWS, ASSISTANT_ON_FINE_NEWS> types;

enum CIRCUMSTANCE : uint32_t { LEAVING = 1, NOT_NEEDED = 2, STAR = 4, SECOND_WORDING = 8, IMPROVES = 16, SENIOR = 32 };

/// A text and the circumstances that it needs. The first row that fits is used.
struct REACTION_TEXT {
    bool warning;
    int reaction, reason;
    uint32_t circumstances;
    ROW_TEXT<WORD, std::string> text; ///< the arguments are the player and the reason
};

#define PERSON_ "<%s - Staff Name (eg. Rory Calder)> "
#define FOR_REASON "for <%s - fine reason (eg. Unprofessional Behaviour)>"
#define SHOCKED_BY_WARNING PERSON_ "is shocked that you issued him with an official warning " FOR_REASON ".\n\nHe believes that "
#define SHOCKED_BY_FINE                                                                                                          \
    PERSON_ "is shocked that you have fined him " FOR_REASON ". He believes that this fine is totally undeserved "
#define AGGRESSION "He has indicated however that he believes his aggressive nature is an important part of his game."
#define EVEN_THE_BEST                                                                                                            \
    "however he feels even the best players can't always be on-form and this is just something that you should learn to accept."
#define NEXT_TIME "He has said that he will try to motivate himself more for future matches."

// clang-format off
constexpr int UNFAIR = FINE_REACTION_NEWS::FEELS_TREATED_UNFAIRLY, PROTEST = FINE_REACTION_NEWS::TEAM_MATES_PROTEST,
              ACCEPTED = FINE_REACTION_NEWS::ACCEPTS;
constexpr REACTION_TEXT REACTIONS[] = {
    {true, UNFAIR, ANY, LEAVING, SHOCKED_BY_WARNING "you are victimising him because he is leaving the club."},
    {true, UNFAIR, ANY, NOT_NEEDED, SHOCKED_BY_WARNING "you are trying to force him out of the club."},
    {true, UNFAIR, ANY, STAR, SHOCKED_BY_WARNING "this action was totally undeserved."},
    {true, UNFAIR, ANY, 0, PERSON_ "feels your official warning " FOR_REASON " was unfair."},
    {true, PROTEST, ANY, SECOND_WORDING,
     "Several team members have commented that they feel that the official warning given to " PERSON_ FOR_REASON " was unfair."},
    {true, PROTEST, ANY, 0,
     "The official warning you gave " PERSON_ FOR_REASON " appears to have caused some unrest amongst his fellow players."},
    {true, ACCEPTED, FINE::UNPROFESSIONAL, IMPROVES,
     PERSON_ "has acknowledged that his unprofessional behaviour is unacceptable and that he deserved a warning.\n\n"
         "He has indicated a willingness to improve his behaviour in future."},
    {true, ACCEPTED, FINE::UNPROFESSIONAL, STAR | SENIOR,
     PERSON_ "has grudgingly accepted his warning about his unprofessional behaviour.\n\n"
         "He believes however that as a senior squad member he should be given special treatment by the manager."},
    {true, ACCEPTED, FINE::UNPROFESSIONAL, STAR,
     PERSON_ "has grudgingly accepted his warning about his unprofessional behaviour without comment."},
    {true, ACCEPTED, FINE::UNPROFESSIONAL, 0,
     PERSON_ "has accepted his warning about his unprofessional behaviour without comment."},
    {true, ACCEPTED, FINE::DISMISSAL, STAR,
     PERSON_ "has grudgingly accepted that he deserved an official warning for his dismissal."},
    {true, ACCEPTED, FINE::DISMISSAL, 0, PERSON_ "has accepted that he deserved an official warning for his dismissal."},
    {true, ACCEPTED, FINE::VIOLENCE, IMPROVES,
     PERSON_ "has accepted that he deserved his warning about his violent conduct. "
         "He has indicated a willingness to control his temperament in future matches."},
    {true, ACCEPTED, FINE::VIOLENCE, STAR,
     PERSON_ "has grudgingly accepted that he deserved an official warning for his violent conduct. " AGGRESSION},
    {true, ACCEPTED, FINE::POOR_PERFORMANCE, IMPROVES,
     PERSON_ "has apologised for his poor performance in his previous match and admits that he deserved his official warning. "
         NEXT_TIME},
    {true, ACCEPTED, FINE::POOR_PERFORMANCE, STAR,
     PERSON_ "has admitted that his performance in the previous match was poor, " EVEN_THE_BEST},
    {true, ACCEPTED, FINE::POOR_PERFORMANCE, 0, PERSON_ "has accepted his warning about his poor performance without comment."},
    {true, ACCEPTED, ANY, 0, PERSON_ "has accepted his warning without comment."},

    {false, UNFAIR, ANY, LEAVING,
     SHOCKED_BY_FINE "and feels that you are victimising him because he is leaving the club in the near future."},
    {false, UNFAIR, ANY, NOT_NEEDED, SHOCKED_BY_FINE "and feels you are trying to force him out of the club."},
    {false, UNFAIR, ANY, STAR,
     SHOCKED_BY_FINE "and warns you that if this treatment continues he may find it difficult to motivate himself during matches."},
    {false, UNFAIR, ANY, 0, PERSON_ "feels that his fine " FOR_REASON " was unfair."},
    {false, PROTEST, ANY, SECOND_WORDING,
     "Several team members have commented that they feel that the fine placed on " PERSON_ FOR_REASON " was unfair."},
    {false, PROTEST, ANY, 0,
     "The fine you imposed on " PERSON_ FOR_REASON " appears to have caused some unrest amongst his fellow players."},
    {false, ACCEPTED, FINE::UNPROFESSIONAL, IMPROVES,
     PERSON_ "has acknowledged that his unprofessional behaviour is unacceptable and that he deserved his fine.\n\n"
         "He has indicated a willingness to improve his behaviour in future."},
    {false, ACCEPTED, FINE::DISMISSAL, 0, PERSON_ "has accepted that he deserved the fine for his dismissal."},
    {false, ACCEPTED, FINE::VIOLENCE, IMPROVES,
     PERSON_ "has accepted that he deserved his fine for his violent conduct. "
         "He has indicated a willingness to control his temperament in future matches."},
    {false, ACCEPTED, FINE::VIOLENCE, STAR,
     PERSON_ "has grudgingly accepted that he deserved his fine for his violent conduct. " AGGRESSION},
    {false, ACCEPTED, FINE::VIOLENCE, 0, PERSON_ "has accepted his fine for violent conduct without comment."},
    {false, ACCEPTED, FINE::POOR_PERFORMANCE, IMPROVES,
     PERSON_ "has apologised for his poor performance in his previous match and admits that he deserved his fine. " NEXT_TIME},
    {false, ACCEPTED, FINE::POOR_PERFORMANCE, 0, PERSON_ "has accepted the fine for his poor performance without comment."},
    {false, ACCEPTED, ANY, 0, PERSON_ "has accepted his fine without comment."},
};
// clang-format on

} // namespace

void FINE_REACTION_NEWS::slots(SLOTS &slot)
{
    slot(player);
    slot.limited(reason, FINE::NO_REASON, FINE::ABSENCE);
    slot.limited(reaction, FEELS_TREATED_UNFAIRLY, ACCEPTS);
    slot(second_wording, star, warning, not_needed, leaving, improvements, senior);
}

void FINE_REACTION_NEWS::headline(NEWS_TEXT &text) const
{
    if (reaction == FEELS_TREATED_UNFAIRLY)
        text.say("<%s - Staff Name (eg. Rory Calder)> feels [fine was unfair|warning was harsh]", player, warning);
    else if (reaction == TEAM_MATES_PROTEST)
        text.say("Players protest over <%s - Staff Name (eg. Rory Calder)>{s} [fine|warning]", player, warning);
    else text.say("<%s - Staff Name (eg. Rory Calder)> accepts his [fine|warning]", player, warning);
}

void FINE_REACTION_NEWS::body(NEWS_TEXT &text) const
{
    uint32_t given = 0;
    for (const auto &[holds, circumstance] : {std::pair{leaving, LEAVING},
                                              {not_needed, NOT_NEEDED},
                                              {star, STAR},
                                              {second_wording, SECOND_WORDING},
                                              {improvements != 0, IMPROVES},
                                              {senior, SENIOR}})
        if (holds) given |= circumstance;
    for (const REACTION_TEXT &row : REACTIONS)
        if (row.warning == warning && row.reaction == reaction && fits(row.reason, reason) && !(row.circumstances & ~given))
            return text.add(row.text.english, {full(player), FINE::get_reason_text(reason, FINE::IN_SENTENCE)});
}

void BOARD_ON_FINES_NEWS::body(NEWS_TEXT &text) const
{
    if (first_concern)
        text.say("The board are concerned that your frequent fining of players will damage the squad's morale. We recommend you "
                 "take a more lenient stance when reviewing players' actions.");
    else
        text.say("The board are upset that you haven't heeded their warning about your excessive fining of players. If you "
                 "continue to disregard our feelings on this matter we may be forced to look for a new manager.");
}

void ASSISTANT_ON_FINE_NEWS::slots(SLOTS &slot)
{
    slot(assistant, player);
    slot.limited(change, PRESSURE_HALVED, PRESSURE_RAISED);
    slot.limited(wording, 0, 4);
}

void ASSISTANT_ON_FINE_NEWS::headline(NEWS_TEXT &text) const
{
    if (change == PRESSURE_HALVED)
        text.say("<%s - Player Name (eg. Pryde)> pleased by <%s - Player (eg. Hallard)>{s} reaction", assistant, player);
    else
        text.say("<%s - Player Name (eg. Pryde)> thinks <%s - Player (eg. Hallard)> can't handle the pressure", assistant,
                 player);
}

void ASSISTANT_ON_FINE_NEWS::body(NEWS_TEXT &text) const
{
    if (change != PRESSURE_HALVED)
        return text.say("<%s - Coach Name (eg. Ewan Pryde)> has indicated to you that he thinks <%s - Player (ie. Tom Hallard)> "
                        "is having trouble handling the pressure of first team football at the club.",
                        assistant, player);
    text.say(
        "<%s - Coach Name (eg. Ewan Pryde)> has indicated to you that he believes your disciplinary measures have [helped to "
        "motivate <%s - Player (ie. Tom Hallard)>.|had the right effect on <%s - Player (ie. Tom Hallard)>.\n\nThe player "
        "was the first one into training this morning.|helped to focus <%s - Player (ie. Tom Hallard)> on the areas of his "
        "game where he needs to improve. He now also appears to be more determined in his approach towards training.]",
        assistant, std::min(wording, 2), player, player, player);
}
