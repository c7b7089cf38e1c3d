// The texts of news from scouts and coaches. A sentence has its variants in brackets, "[good|bad]", and an argument chooses one by its
// index. The enumerators and tables before a sentence are therefore in the order of its variants.
#include "game/search/scout_news.h"

#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/names.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/database/position.h"
#include "game/people/player_description.h"
#include "game/search/scout_manager.h"

static const NEWS_TYPES<SCOUT_STARTS_NEWS, SCOUT_PROGRESS_NEWS, RECOMMENDATION_NEWS, SCOUTED_MATCH_NEWS, COACH_OPINION_NEWS>
    types;

#define NAMED_SEARCH                                                                                                             \
    "[{}<%s - nationality>{} search|{}<%s - regionality>{} search|{}<%s - competition>{} search|<%s - youth search>]"
#define YEAR_OLD_MAN "<%d - age> year old {}<%s - position>{} <%s - player>"

// ---- The scout's task

void SCOUT_TARGET::slots(SLOTS &slot)
{
    slot(nation, region, comp, youth);
    slot.require(region == NO_REGION || (region >= 1 && region <= REGION_COUNT));
}

SCOUT_TARGET::KIND SCOUT_TARGET::kind() const
{
    if (nation) return A_NATION;
    if (region != NO_REGION) return A_REGION;
    if (comp) return A_COMPETITION;
    return youth ? YOUTH : NOWHERE;
}

WORD SCOUT_TARGET::place() const
{
    if (nation) return full(nation);
    return region != NO_REGION ? WORD{format_region_name(region), region_adjective_form(region)} : full(comp);
}

WORD SCOUT_TARGET::adjective() const
{
    constexpr int SEARCH_FORM = 1; // the grammar code of the noun "search"
    if (nation) return {format_nationality_adjective(nation, SEARCH_FORM), nation->name_code};
    return region != NO_REGION ? WORD{format_region_name(region, SEARCH_FORM)} : unlinked(full(comp));
}

/// Links the words to the search, if it still belongs to that scout.
static WORD linked(WORD target, const NEWS_TEXT &text, int assignment, const STAFF_REF &scout)
{
    const STAFF *person = scout.find();
    if (!person || scout_manager->get_searches(text.reader)[size_t(assignment)].get_search_subject() != person) return target;
    target.link = LINK_SEARCH;
    target.target = assignment;
    return target;
}

// ---- The progress of the search

void SCOUT_STARTS_NEWS::slots(SLOTS &slot)
{
    slot.limited(assignment, 0, PLAYER_SEARCH::SLOTS - 1);
    slot(scout, target);
    slot.require(target.is_set());
}

void SCOUT_STARTS_NEWS::headline(NEWS_TEXT &text) const
{
    const WORD where = linked(target.adjective(), text, assignment, scout);
    text.say("[{}<%s - nationality>{} search started|{}<%s - regionality>{} search started|{}<%s - competition>{} search started|"
             "Youth search started]",
             target.kind(), where, where, where);
}

void SCOUT_STARTS_NEWS::body(NEWS_TEXT &text) const
{
    const WORD where = linked(target.adjective(), text, assignment, scout),
               youth = linked({format_message("search for youth players")}, text, assignment, scout);
    text.say("Scout <%s - scout> has started his [{}<%s - nationality>{} search|{}<%s - regionality>{} search|"
             "{}<%s - competition>{} search|<%s - search for youth players>], and will report back with his findings.",
             scout, target.kind(), where, where, where, youth);
}

void SCOUT_PROGRESS_NEWS::slots(SLOTS &slot)
{
    slot.limited(assignment, 0, PLAYER_SEARCH::SLOTS - 1);
    slot(scout, found, completed, target);
    slot.require(target.is_set());
}

void SCOUT_PROGRESS_NEWS::headline(NEWS_TEXT &text) const
{
    if (target.kind() == SCOUT_TARGET::YOUTH) return text.say("Youth [scout update|search completed]", completed);
    const WORD where = linked(target.adjective(), text, assignment, scout);
    text.say("[{}<%s - nationality>{}|{}<%s - regionality>{}|{}<%s - competition>{}] search [update|completed]", target.kind(),
             where, where, where, completed);
}

void SCOUT_PROGRESS_NEWS::body(NEWS_TEXT &text) const
{
    const WORD where = linked(target.adjective(), text, assignment, scout),
               youth = linked({format_message("youth search")}, text, assignment, scout);
    const int count = std::min(found, 2);
    if (!completed)
        return text.say("Scout <%s - scout> has [not found any suitable players|only found one suitable player|"
                        "found <%d - number> suitable players] so far in his " NAMED_SEARCH ".",
                        scout, count, found, target.kind(), where, where, where, youth);
    text.say("Scout <%s - scout> has completed his " NAMED_SEARCH ", ", scout, target.kind(), where, where, where, youth);
    if (target.kind() == SCOUT_TARGET::YOUTH && count < 2)
        text.say("but was [unable to find anyone suitable|only able to find one suitable player].", count);
    else
        text.say("[but was unable to find any suitable players|but only found one suitable player|"
                 "after finding <%d - number> suitable players].",
                 count, found);
}

// ---- The report on a player

void SCOUT_REPORT::slots(SLOTS &slot)
{
    slot.limited(assignment, 0, PLAYER_SEARCH::SLOTS - 1);
    slot(scout, age, positions, player, club);
    slot.limited(grade, 0, SEARCH_ENTRY::TOP_GRADE);
    slot.limited(future_grade, 0, SEARCH_ENTRY::TOP_GRADE);
    slot(target, watched, reserves, noticed);
    slot.limited(permit, NO_MATTER, SPARED_BY_SECOND_NATIONALITY);
    slot(granted, qualities.good, qualities.bad);
    if (watched) {
        slot(match);
        slot.require(match.club && match.opponent);
    }
    slot(marker, style);
}

void SCOUT_REPORT::tell_headline(NEWS_TEXT &text) const
{
    if (noticed) return text.say("Scout report on <%s - player name eg Wendling>", player);
    const WORD where = linked(target.adjective(), text, assignment, scout);
    text.say("[Recommended player in {}<%s - nationality>{} search|Recommended player in {}<%s - regionality>{} search|"
             "Recommended player in {}<%s - competition>{} search|Recommended youth player|Recommended player]",
             target.kind(), where, where, where);
}

void SCOUT_REPORT::tell(NEWS_TEXT &text) const
{
    constexpr int WORTH_A_DESCRIPTION = 3;
    const bool has_style = marker == STYLE_FOLLOWS && grade >= WORTH_A_DESCRIPTION;
    WORD type_of_player =
        has_style ? format_player_style_description(player.find(), uint16_t(positions), uint32_t(style)) : WORD();
    if (type_of_player.text.empty()) type_of_player = format_position_description(uint16_t(positions));
    if (watched) tell_after_match(text, type_of_player);
    else tell_from_search(text, type_of_player);
    text.text.add_links(brief(scout));
    text.text.add_links(brief(player));
    tell_about_permit(text);
}

/// The game's rule: after a match the same two grades may give another verdict than after a search.
void SCOUT_REPORT::tell_after_match(NEWS_TEXT &text, const WORD &type_of_player) const
{
    enum { EXCELLENT, GOOD, EXCELLENT_PROSPECT, GOOD_PROSPECT, DECENT, MAY_STRUGGLE, SOME_POTENTIAL, UNLIKELY, LITTLE, NO };
    static constexpr struct {
        int grade, future_grade, verdict;
    } VERDICTS[] = {{5, ANY, EXCELLENT},
                    {4, 5, EXCELLENT},
                    {4, ANY, GOOD},
                    {3, 5, GOOD},
                    {3, 4, GOOD_PROSPECT},
                    {3, ANY, DECENT},
                    {ANY, 5, EXCELLENT_PROSPECT},
                    {ANY, 4, GOOD_PROSPECT},
                    {2, ANY, MAY_STRUGGLE},
                    {ANY, 3, SOME_POTENTIAL},
                    {1, ANY, UNLIKELY},
                    {0, 2, LITTLE},
                    {ANY, ANY, NO}};
    // For each verdict, the verb that the sentence below needs: 0 "recommends" to 6 "does not recommend".
    static constexpr int VERBS[] = {0, 0, 1, 1, 1, 2, 3, 4, 5, 6};
    const int verdict = std::ranges::find_if(VERDICTS, [this](auto &row) {
                            return fits(row.grade, grade) && fits(row.future_grade, future_grade);
                        })->verdict;

    WORD round = reserves ? WORD{format_message("reserve")} : title(nullptr, match.stage_code, match.round_code);
    if (round.text == "Friendly") round.text = to_lower_text(round.text);
    if (!reserves && match.comp) round.link = LINK_COMP, round.target = match.comp.number();
    const bool has_round = reserves || match.stage_code || match.round_code;
    enum { WIN, DRAW, DEFEAT, VICTORY };
    const int margin = match.goals_for - match.goals_against;
    int result = margin == 0 ? DRAW : DEFEAT;
    // The game's wording: the last two verdicts say "victory over" if the round is named.
    if (margin > 0) result = has_round && verdict >= LITTLE ? VICTORY : WIN;
    text.say(
        "Scout <%s - scout> [recommends|rates|feels|believes|considers|feels that|does not recommend that you follow up your "
        "interest in] " YEAR_OLD_MAN
        "[ as an excellent signing| as a good signing| as an excellent prospect for the future| as a good prospect for the "
        "future| as a decent player| may struggle to hold down a regular place in your side| has some potential| unlikely to "
        "improve your squad| has little to offer your squad at the present time|], after watching him in {}<%s - team>{s} "
        "<%s - score> [|{}<%s - stage> ][win against|draw with|defeat against|victory over] {}<%s - opposition team>{}.",
        scout, VERBS[verdict], age, type_of_player, player, verdict, full(match.club), score(match), has_round, round, result,
        full(match.opponent));
}

/// Verdicts after a search, from 0 for an excellent signing to 9.
constexpr int LAST_RECOMMENDATION = 5, UNLIKELY_TO_HELP = 8, NOT_GOOD_ENOUGH = 9;

/// Each best grade from 5 to 2 has two verdicts: the first if he is that good today, the second if only his future is.
static int rank_verdict(int grade, int future_grade)
{
    const int best = std::max(grade, future_grade);
    if (best < 2) return grade == 1 ? UNLIKELY_TO_HELP : NOT_GOOD_ENOUGH;
    const int verdict_for_today = 2 * (SEARCH_ENTRY::TOP_GRADE - best);
    return grade == best ? verdict_for_today : verdict_for_today + 1;
}

/// The verb for a verdict: 0 "recommends" or "rates", 1 "feels", 2 "does not believe".
static int verb_for(int verdict)
{
    if (verdict <= LAST_RECOMMENDATION) return 0;
    return verdict < NOT_GOOD_ENOUGH ? 1 : 2;
}

void SCOUT_REPORT::tell_from_search(NEWS_TEXT &text, const WORD &type_of_player) const
{
    const int verdict = rank_verdict(grade, future_grade);
    text.say(
        "Scout <%s - scout> [recommends|feels|does not believe] " YEAR_OLD_MAN "[| of {}<%s - club>{}]"
        "[ as an excellent signing| as an excellent prospect for the future| as a good signing| as a good prospect for the "
        "future| as a possible good signing| as a player of some potential| could be a useful addition to your squad| could be "
        "a useful addition to your squad in the future| is unlikely to improve your squad| is good enough for your squad].",
        scout, verb_for(verdict), age, type_of_player, player, club != nullptr, full(club), verdict);
    const std::string paragraph =
        club ? format_quality_phrases(qualities, club->reputation, age, brief(scout).text, brief(player).text) : "";
    if (!paragraph.empty()) text.add_plain("\n\n" + paragraph);
}

void SCOUT_REPORT::tell_about_permit(NEWS_TEXT &text) const
{
    constexpr int RECOMMENDED = 4;
    if (permit == NEEDED) {
        const bool is_wanted = std::max(grade, future_grade) >= RECOMMENDED;
        text.say(
            "\n\n[He also believes the player would have difficulty attaining a work permit.|Unfortunately, he believes the "
            "player would have some problems attaining a work permit.|He believes the player would have no problem getting a "
            "work permit if required.]",
            granted ? 2 : int(is_wanted));
    }
    const STAFF *person = player.find();
    if (permit != SPARED_BY_SECOND_NATIONALITY || !person || !person->second_nation) return;
    constexpr int PASSPORT_FORM = 21; // the grammar code of the noun "passport"
    const bool british = is_one_of(person->second_nation, {key::ENGLAND, key::SCOTLAND, key::WALES, key::NORTHERN_IRELAND});
    const WORD passport = british ? WORD{format_message("British<%s - COMMENT - type of passport>")}
                                  : adjective(person->second_nation, PASSPORT_FORM);
    text.say("\n\n<%s - player name eg Corvallo> would not require a work permit because he holds {an}<%s - nationality name eg "
             "Italian>{} passport.",
             brief(player), passport);
}

// ---- The opinion of a coach

int COACH_REPORT::verdict() const { return rank_verdict(grade, future_grade); }

void COACH_REPORT::tell(COMP_TEXT &text) const
{
    const STAFF *person = player.find();
    if (!person || !person->player) return;
    text.say(
        "<%s - coach> [rates|feels|does not believe] " YEAR_OLD_MAN
        "[ as an excellent player| as an excellent prospect for the future| as a good player| as a good prospect for the future|"
        " as a decent player| as a player of some potential| is useful to have in a squad| could be useful to have in a squad in "
        "the future| is unlikely to improve a squad like yours| is good enough for your squad].",
        full(coach), verb_for(verdict()), int(person->age),
        format_position_description(get_player_position_flags(person->player)), full(player), verdict());
    const std::string paragraph = format_quality_phrases(qualities, person->club ? person->club->reputation : 0, person->age,
                                                         brief(coach).text, brief(player).text);
    if (!paragraph.empty()) text.append_text("\n\n" + paragraph);
}

void COACH_OPINION_NEWS::slots(SLOTS &slot)
{
    slot(report.coach, report.player);
    slot.limited(report.grade, 0, SEARCH_ENTRY::TOP_GRADE);
    slot.limited(report.future_grade, 0, SEARCH_ENTRY::TOP_GRADE);
    slot(report.qualities.good, report.qualities.bad);
}

void COACH_OPINION_NEWS::headline(NEWS_TEXT &text) const
{
    text.say("<%s - Coach Name>{s} opinion of <%s - Player Name>", report.coach, report.player);
}

void COACH_OPINION_NEWS::body(NEWS_TEXT &text) const { report.tell(text.text); }
