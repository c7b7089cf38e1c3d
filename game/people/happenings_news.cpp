#include "game/people/happenings_news.h"

#include "game/transfer/transfer_manager.h"

static const NEWS_TYPES<SCOUT_WATCHING_NEWS, CLUB_STATEMENT_NEWS, FEUD_NEWS, FEUD_SETTLED_NEWS, UNHAPPY_WITH_ROLE_NEWS,
                        UNHAPPY_WITH_TRAINING_NEWS, TRAINING_REPORT_NEWS, THANKS_MANAGER_NEWS, PHYSIO_NEWS>
    types;

// ---- A scout was there

void SCOUT_WATCHING_NEWS::slots(SLOTS &slot)
{
    slot(player, watching_club, club);
    slot.limited(wording, 0, 2);
    slot.require(watching_club);
}

void SCOUT_WATCHING_NEWS::headline(NEWS_TEXT &text) const
{
    text.person_link = LINK_PERSON_CONTRACT; // the game's rule: a click in the body opens his profile instead
    text.say("<%s - Player Name> watched", player);
}

void SCOUT_WATCHING_NEWS::body(NEWS_TEXT &text) const
{
    text.say(
        "A scout from {}<%s - Club Name (eg. Everton)>{} was [seen|spotted|seen] at your last match.\n\n[It is rumoured he was "
        "watching <%s - Player Name>.|He is thought to have been impressed with <%s - Player Name>{s} performance.|He is "
        "thought to have recommended <%s - Player Name> as a potential star.]",
        watching_club, wording, wording, player, player, player);
}

// ---- Not for sale

void CLUB_STATEMENT_NEWS::slots(SLOTS &slot)
{
    slot(player, club);
    slot.limited(wording, 0, 2);
    slot(chairman);
    slot.require(club);
}

HUMANS CLUB_STATEMENT_NEWS::readers() const
{
    constexpr int KNOWN_EVERYWHERE = 8000;
    const STAFF *person = player.find();
    if (!person || !person->player) return {};
    if (person->player->world_reputation > KNOWN_EVERYWHERE) return everybody();
    HUMANS interested;
    for (const CLUB *other :
         transfer_manager->collect_interested_clubs(person, SHORTLISTING_CLUBS | ONLOOKERS | DIVISION_ONLOOKERS | FORM_ONLOOKERS))
        interested |= manager_of(other);
    return interested;
}

void CLUB_STATEMENT_NEWS::headline(NEWS_TEXT &text) const
{
    text.person_link = LINK_PERSON_CONTRACT; // the game's rule, as in SCOUT_WATCHING_NEWS
    text.say("{}<%s - Club Name (eg. Liverpool)>{} dismiss <%s - Player Name> transfer ", club, player);
}

void CLUB_STATEMENT_NEWS::body(NEWS_TEXT &text) const
{
    const bool chairman_speaks = chairman.staff != nullptr;
    if (wording == 2) {
        text.say(
            "{}<%s - Club Name (eg. Liverpool)>{} have [told|informed] the press that <%s - Player Name> is not for sale at any "
            "price.",
            club, chairman_speaks, player);
        if (chairman_speaks)
            text.say(
                "\n\nChairman <%s - Chairman name> told a press conference that <%s - Player Name> is completely happy at [the "
                "club|<%s - Stadium Name (eg. Anfield)>] and would not be moving elsewhere.",
                chairman, brief(player), club->stadium != nullptr, full(club->stadium));
        return;
    }
    const bool club_first = !chairman_speaks || (wording == 0 && chairman.staff.number() % 2 == 0);
    text.say(
        "{}<%s - Club Name (eg. Liverpool)>{} [have|chairman <%s - Chairman name> has] [hit out at rumours that <%s - Player "
        "Name> is on the verge of leaving the club|dismissed speculation linking <%s - Player Name> with a move away from the "
        "club].",
        club, !club_first, chairman, wording, player, player);
    if (chairman_speaks && club_first)
        text.say("\n\nChairman <%s - Chairman name> said that <%s - Player Name> is not for sale at any price.", chairman,
                 brief(player));
}

// ---- Feuds

void FEUD_NEWS::slots(SLOTS &slot)
{
    slot(player, rival);
    slot.limited(kind, MANAGER, TEAM_MATE);
    slot.limited(severity, 0, 5);
}

void FEUD_NEWS::headline(NEWS_TEXT &text) const
{
    if (kind == MANAGER) text.say("<%s - Staff Name> [in training ground bust-up|voices his concern]", player, severity > 1);
    else if (kind == ASSISTANT) text.say("<%s - Staff Name> speaks out on feud", player);
    else if (severity >= 1 && severity <= 3) text.say("<%s - Staff Name> voices concern", player);
    else text.say("Dressing room unrest reported");
}

void FEUD_NEWS::body(NEWS_TEXT &text) const
{
    static constexpr ROW_TEXT<WORD> ABOUT_MANAGER[] = {
        "After a bust-up during training, <%s - Staff Name> has indicated that he doesn't believe you are fit to manage the club.",
        "During a bust-up during training, <%s - Staff Name> indicated that he isn't happy with your style of management.",
        "In a private meeting, <%s - Staff Name> has indicated that he is unhappy with your style of management.",
        "<%s - Staff Name> has indicated that he finds your style of management abrasive.",
    };
    static constexpr ROW_TEXT<WORD, WORD> ABOUT_TEAM_MATE[] = {
        "<%s - Staff Name> has indicated that he isn't happy enduring <%s - Staff Name>{s} unprofessional behaviour.",
        "<%s - Staff Name> has indicated that he thinks <%s - Staff Name> is letting his team-mates down through a lack of effort.",
        "<%s - Staff Name> has indicated that he thinks <%s - Staff Name> is a selfish player.",
        "<%s - Staff Name> has indicated that he isn't happy playing in the same team as <%s - Staff Name>.",
        "There are rumours of dressing room unrest. It appears that <%s - Staff Name> is unhappy playing in the same team as <%s - "
        "Staff Name>.",
        "Friction between <%s - Staff Name> and <%s - Staff Name> appears to be causing dressing room unrest.",
    };
    if (kind == MANAGER) text.add(ABOUT_MANAGER[std::min(severity, 3)].english, {full(player)});
    else if (kind == ASSISTANT)
        text.say("<%s - Staff Name> has indicated that he isn't happy working with <%s - Staff Name>.", player, rival);
    else text.add(ABOUT_TEAM_MATE[severity].english, {full(player), full(rival)});
}

void FEUD_SETTLED_NEWS::headline(NEWS_TEXT &text) const
{
    text.say("<%s - Staff Name> and <%s - Staff Name> settle differences", player, team_mate);
}

void FEUD_SETTLED_NEWS::body(NEWS_TEXT &text) const
{
    text.say(
        "<%s - Staff Name> has apologised for the unrest caused by his feud with <%s - Staff Name>. The two players have now "
        "settled their grievances.",
        player, team_mate);
}

// ---- Role, training and manager

void UNHAPPY_WITH_ROLE_NEWS::body(NEWS_TEXT &text) const
{
    if (transfer_listed)
        text.say(
            "<%s - Staff Name> is unhappy that he has been transfer listed as he feels that given the opportunity he can offer "
            "a lot more to the club.",
            player);
    else
        text.say("<%s - Staff Name> has announced that he is unhappy because he wants a more influential role in the team.",
                 player);
}

void UNHAPPY_WITH_TRAINING_NEWS::body(NEWS_TEXT &text) const
{
    text.say(
        "<%s - Staff Name> [appears to have trouble motivating himself for training at the moment|is unhappy with his training "
        "schedule at the club].",
        player, wording != 0);
}

void TRAINING_REPORT_NEWS::slots(SLOTS &slot)
{
    slot(player, assistant);
    slot.limited(report, 0, MOST_CONCERNS);
    slot(tone);
}

void TRAINING_REPORT_NEWS::headline(NEWS_TEXT &text) const
{
    if ((player.staff.number() + report) % 2 == 0) text.say("Training report from <%s - Coach Name>", assistant);
    else text.say("<%s - player> training report", player);
}

void TRAINING_REPORT_NEWS::body(NEWS_TEXT &text) const
{
    static constexpr ROW_TEXT<WORD, WORD> CONCERNS[] = {
        "<%s - Coach Name Name> is concerned that <%s - Staff Name>{s} lax attitude towards training will translate itself into poor "
        "match performances in the future.",
        "<%s - Coach Name Name> is concerned that <%s - Staff Name>{} is getting complacent and may make mistakes in future games.",
        "<%s - Coach Name Name> is concerned that <%s - Staff Name>{} isn't handling the pressures of first team football very well "
        "and may well make mistakes in future games.",
        "<%s - Coach Name Name> is concerned that <%s - Staff Name>{} isn't capable of performing to his best ability while he is "
        "unhappy.",
        "<%s - Coach Name Name> has noticed that <%s - Staff Name>{} is hard to motivate during training. He believes this is due to "
        "his frustration at not getting regular first team football.",
        "<%s - Coach Name Name> is concerned about <%s - Staff Name>{s} current form in training.",
    };
    if (tone != PRAISE) text.add(CONCERNS[std::min<int>(report, FORM)].english, {full(assistant), full(player)});
    else if (report == 0)
        text.say(
            "<%s - Coach Name Name> believes that <%s - Staff Name>{s} recent performances in training should be rewarded with "
            "an extended run in the first team.",
            assistant, player);
    else if (report == 1)
        text.say("<%s - Staff Name>{s} recent performances in training have resulted in a glowing reference from your assistant "
                 "manager <%s - Coach Name Name>.",
                 player, assistant);
    else
        text.say(
            "Your assistant <%s - Coach Name Name> has informed you that <%s - Staff Name> is showing signs of developing into "
            "a quality player for the club.",
            assistant, player);
}

void THANKS_MANAGER_NEWS::slots(SLOTS &slot)
{
    slot(player, club);
    slot.limited(paper, LOCAL_PAPER, NATIONAL_PAPER);
    slot(manager);
}

void THANKS_MANAGER_NEWS::body(NEWS_TEXT &text) const
{
    const std::string kind = paper == LOCAL_PAPER ? format_message("local<%s - COMMENT: local newspaper>", "")
                                                  : format_message("national<%s - COMMENT: national newspaper>", "");
    text.say(
        "<%s - Player Name> has told the <%s - Paper type (either national or local)> press that he believes his wonderful form "
        "this season is due to the effect <%s - Manager Name> has had on his career.",
        player, kind, unlinked(full(manager)));
}

void PHYSIO_NEWS::body(NEWS_TEXT &text) const
{
    text.say(
        "<%s - Physio Name> expects <%s - Player Name> to be back in full training in <%s - Time>.[|\n\nHe is worried that the "
        "injury has come back.]",
        physio, player, time_span(days_out), came_back);
}
