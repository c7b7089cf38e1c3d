// Puts a story about a club into words: chooses the wording that fits, and adds the manager's answer.
#include "game/media/club_story_rows.h"
#include "game/media/press_news.h"

#include <algorithm>

namespace {

using STORY = CLUB_STORY_NEWS;

bool is_host(const STORY &story) { return std::ranges::count(story.hosts, story.nation) > 0; }
bool is_manager(const STORY &story, const STAFF &reader) { return story.manager.find() == &reader; }

unsigned find_conditions(const STORY &story, const STAFF &reader)
{
    const bool elsewhere = !is_host(story) && story.hosts[0];
    const std::pair<unsigned, bool> conditions[] = {
        {BY_FIGURE, story.speaker() == STORY::PERSON_AT_ANOTHER_CLUB},
        {BY_FORMER, story.speaker() == STORY::FORMER_INTERNATIONAL},
        {PERSON_GIVEN, story.person.staff != nullptr},
        {AT_HOME, is_home_reader(reader, story.nation)},
        {TO_MANAGER, is_manager(story, reader)},
        {HOLDERS, story.is_holder},
        {IS_HOST, is_host(story)},
        {ONE_HOST, elsewhere && !story.hosts[1]},
        {TWO_HOSTS, elsewhere && story.hosts[1]},
        {BOASTFUL, story.boastful},
        {MODEST, story.modest},
    };
    unsigned met = ALWAYS;
    for (const auto &[condition, holds] : conditions)
        if (holds) met |= condition;
    return met;
}

bool has_round(const RESULT_RECORD &match) { return match.stage_code != 0 || match.round_code != 0; }

enum MARGIN { HEAVY, MANY_GOALS, PLAIN };
MARGIN margin_of(const RESULT_RECORD &match)
{
    constexpr int HEAVY_MARGIN = 4, GOALS_OF_A_THRILLER = 6;
    if (std::abs(match.goals_for - match.goals_against) >= HEAVY_MARGIN) return HEAVY;
    return match.goals_for + match.goals_against >= GOALS_OF_A_THRILLER ? MANY_GOALS : PLAIN;
}

/// A story about a striker needs a name even if no person is given.
WORD name_of(const PERSON &person, bool surname)
{
    if (!person.staff) return {surname ? "Wetherby" : "Tom Wetherby"};
    return surname ? brief(person) : full(person);
}

ARGUMENT find_argument(TEXT_ARGUMENT name, const STORY &story, const STAFF &reader)
{
    using enum TEXT_ARGUMENT;
    const RESULT_RECORD &match = story.match.result;
    switch (name) {
    case PLAYER_NAME:
    case SPEAKER_NAME: return name_of(story.person, false);
    case PLAYER_SURNAME:
    case SPEAKER_SURNAME: return name_of(story.person, true);
    case SPEAKER_TEAM: return brief(story.persons_club);
    case SPEAKER_JOB: return job_title(story.persons_job);
    case MANAGER_NAME: return full(story.manager);
    case CLUB_NAME: return brief(story.club);
    case NATION_NAME: return brief(story.nation);
    case CONTINENT_NAME: return continent_of(story.nation);
    case COMPETITION_NAME: return brief(story.comp);
    case FULL_COMPETITION_NAME: return full(story.comp);
    case HOST_NATION: return brief(story.hosts[0]);
    case CO_HOST_NATION: return brief(story.hosts[1]);
    case FULL_OPPONENT_NAME: return full(match.opponent);
    case OPPONENT_NAME: return brief(match.opponent);
    case MATCH_SCORE: return score(match);
    case MATCH_TITLE: return title(match);
    case OUTLET_NAME: return story.outlet.name(reader, story.nation);
    case MONEY_AMOUNT: return money(story.spent, CASH_FULL | CASH_COARSE);
    case MATCHES_IN_RUN: return story.run;
    case IS_HOLDER: return story.is_holder;
    case HAS_ROUND: return has_round(match);
    case MATCH_MARGIN: return margin_of(match);
    case LOST_OR_DRAWN:
        if (story.match.drawn()) return 2;
        return has_round(match) ? 1 : 0;
    case HOST_CHOICE:
        if (is_host(story)) return 0;
        if (!story.hosts[0]) return 3;
        return story.hosts[1] ? 2 : 1;
    default: return press_nationality(story.nation, name);
    }
}

void tell(std::span<const STORY_TEXT> rows, const STORY &story, int choice, NEWS_TEXT &text)
{
    const unsigned met = find_conditions(story, text.reader);
    tell_first(
        text, rows, [&](const STORY_TEXT &each) { return each.suits(story.code, choice, met); },
        [&](TEXT_ARGUMENT name) { return find_argument(name, story, text.reader); });
}

/// The wording depends on the club, so that clubs in the same continental story read differently.
int turn_of(const STORY &story) { return (story.club.number() + story.variant) % 3; }

void tell_answer(const STORY &story, NEWS_TEXT &text)
{
    if (story.answer != NO_COMMENT) return tell(club_story_answers(), story, story.answer, text);
    // At a third of the clubs the supporters' club speaks; at a quarter of these through a man, else through a woman.
    const int club = story.club.number();
    if (story.code == SUPPORTERS_LOSE_PATIENCE && club % 3 == 0)
        text.say("[A spokesman|A spokeswoman] for the supporters' club stated afterwards that the fans have every right to vent "
                 "their feelings if the players fail to show sufficient commitment on the pitch.",
                 club % 4 != 0);
    else if (is_manager(story, text.reader)) text.say("You have decided to ignore this news report.");
}

} // namespace

void CLUB_STORY_NEWS::headline(NEWS_TEXT &text) const
{
    int choice = variant;
    // The game's rule: the side decides this headline, so "Pundit tips" may stand above a text in which only the press speaks.
    if (code == NATION_TIPPED) choice = club.number() % 2;
    if (code == CONTINENT_WITHIN_REACH) choice = turn_of(*this);
    tell(club_story_headlines(), *this, choice, text);
}

void CLUB_STORY_NEWS::body(NEWS_TEXT &text) const
{
    const bool is_about_match = code == SUPPORTERS_LOSE_PATIENCE || code == UNBEATEN_RUN_ENDED || code == WINLESS_RUN_ENDED;
    if (match.given || !is_about_match) tell(club_story_tellings(), *this, variant, text);
    if (code == SUPPORTERS_LOSE_PATIENCE) match.tell_shoot_out(text, club);
    if (match.given && match.won()) tell(club_story_match_lines(), *this, turn_of(*this), text);
    text.add_plain("\n\n");
    tell_answer(*this, text);
}
