#include "game/comp/squad_news.h"

#include "game/comp/squad_manager.h"
#include "game/database/names.h"
#include "game/news/news_actions.h"

static const NEWS_TYPES<SQUAD_NUMBERS_NEWS, EUROPEAN_SQUAD_NEWS> types;

void SQUAD_NUMBERS_NEWS::slots(SLOTS &slot)
{
    slot(club, done);
    slot.require(club);
}

void SQUAD_NUMBERS_NEWS::headline(NEWS_TEXT &text) const
{
    text.say("{}<%s - Club Name(e.g.Chelsea)>{} squad numbers to be decided", club);
}

void SQUAD_NUMBERS_NEWS::body(NEWS_TEXT &text) const
{
    text.say(
        "{}<%s - Club Name(e.g.Chelsea)>{} have been requested to submit their squad numbers list for the forthcoming season.",
        full(club));
    if (done) text.say("\n\nThe list has been submitted.");
}

ACTION SQUAD_NUMBERS_NEWS::action(const STAFF &human) const
{
    return done || human.club != club ? ACTION() : ACTION{ACTION::MUST, "Respond", open_squad_numbers_from_news};
}

void SQUAD_NUMBERS_NEWS::answer_for(STAFF &)
{
    squad_manager->assign_squad_numbers(club);
    squad_manager->submit_squad_numbers(club);
    done = true;
}

void EUROPEAN_SQUAD_NEWS::slots(SLOTS &slot)
{
    slot(club, comp);
    slot.limited(phase, FOR_QUALIFYING, FOR_LATER_STAGES);
    slot(done);
    slot.limited(limit, 0, SQUAD_MANAGER::LARGEST_EUROPEAN_SQUAD);
    slot.limited(registered, 0, 2 * CLUB::SQUAD_PLACES);
    slot(added);
    slot.require(club && comp);
}

void EUROPEAN_SQUAD_NEWS::headline(NEWS_TEXT &text) const
{
    text.say("{}<%s - Club Name(e.g.Chelsea)>{} to register players for [qualifying phase|next phase|later stages]", club,
             phase - 1);
}

static void describe_qualifying(const EUROPEAN_SQUAD_NEWS &item, NEWS_TEXT &text)
{
    text.say("{}<%s - Club Name(e.g.Chelsea)>{} have been requested to register a maximum of <%d - number(e.g.25)> players to be "
             "eligible for the qualifying phase of the {}<%s - Competition Name(e.g.UEFA Cup)>{}.",
             full(item.club), item.limit, full(item.comp));
    if (item.done && item.added != item.NOT_TOLD) text.say("\n\n<%d - Number(e.g.24)> players were registered.", item.added);
}

static void describe_first_rounds(const EUROPEAN_SQUAD_NEWS &item, NEWS_TEXT &text)
{
    const int room = item.limit - item.registered;
    const bool groups = item.comp == key::EUROPEAN_CHAMPIONS_CUP;
    if (room == 1)
        text.say(
            "{}<%s - Club Name(e.g.Chelsea)>{} may register one more player to be eligible for the first [three rounds|group "
            "stage] of the {}<%s - Competition Name(e.g.UEFA Cup)>{}.",
            full(item.club), groups, full(item.comp));
    else
        text.say(
            "{}<%s - Club Name(e.g.Chelsea)>{} may register <%d - number(e.g.2)> [|more ]players to be eligible for the first "
            "[three rounds|group stage] of the {}<%s - Competition Name(e.g.UEFA Cup)>{}.",
            full(item.club), room, item.registered > 0, groups, full(item.comp));
    if (!item.done || item.added == item.NOT_TOLD) return;
    if (item.added == 0) text.say("\n\nNo further players were registered.");
    else if (item.added == 1) text.say("\n\nOne more player has been registered.");
    else text.say("\n\n<%d - number(e.g.2)> [|more ]players were registered.", item.added, item.registered > 0);
}

static void describe_later_stages(const EUROPEAN_SQUAD_NEWS &item, NEWS_TEXT &text)
{
    const int room = item.limit - item.registered;
    if (room <= 0)
        text.say(
            "{}<%s - Club Name(e.g.Chelsea)>{} may register two additional players to be eligible for the later stages of the "
            "{}<%s - Competition Name(e.g.UEFA Cup)>{}. These players must replace two players already registered.",
            full(item.club), full(item.comp));
    else
        text.say(
            "{}<%s - Club Name(e.g.Chelsea)>{} may register [one additional player|two additional players] and two replacement "
            "players to be eligible for the later stages of the {}<%s - Competition Name(e.g.UEFA Cup)>{}.",
            full(item.club), room > 1, full(item.comp));
    if (item.done) text.say("\n\nThe registration list for this season has been finalised.");
}

void EUROPEAN_SQUAD_NEWS::body(NEWS_TEXT &text) const
{
    if (phase == FOR_QUALIFYING) describe_qualifying(*this, text);
    else if (phase == FOR_FIRST_ROUNDS) describe_first_rounds(*this, text);
    else describe_later_stages(*this, text);
}

ACTION EUROPEAN_SQUAD_NEWS::action(const STAFF &human) const
{
    return done || human.club != club ? ACTION() : ACTION{ACTION::MUST, "Respond", open_european_squad_from_news};
}

void EUROPEAN_SQUAD_NEWS::answer_for(STAFF &)
{
    squad_manager->register_computer_club(club, phase);
    done = true;
    added = NOT_TOLD;
}
