// The texts about bans, on a person's page and in the news.
#include "game/ruling_body/discipline.h"

#include "engine/steps.h"
#include "game/comp/comp_util.h"
#include "game/comp/match_kind.h"
#include "game/comp/stage_codes.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/injury/injury_news.h"
#include "game/transfer/transfer_manager.h"

namespace {

/// The grammatical forms of a scope: before "ban", "match" and "matches".
enum SCOPE_FORM { BEFORE_BAN = 4, BEFORE_MATCH = 5, BEFORE_MATCHES = 6 };

std::string describe_ban(const BAN_RECORD &ban)
{
    const std::string scope = format_ban_scope(ban, BEFORE_BAN), reason = format_ban_reason(ban),
                      start = ban.start.format_short();
    const bool later = ban.start > game_date;
    if (ban.in_days())
        return format_message(
            "<%s - Time length(e.g.5 months)> {}<%s - Scope(e.g.World)> ban[| starting on <%s - Date(e.g.13/12/1998)>]  "
            "(<%s - Reason string(e.g.Misconduct)>)",
            format_duration_text(ban.end().days_between(std::max(game_date, ban.start))), scope, later, start, reason);
    const int left = ban.matches - ban.served;
    return format_message(
        "[1|<%d - Number(e.g.3)>] match {}<%s - Scope(e.g.European)> ban [|starting on {}<%s - Date(e.g.13/12/1998)>] "
        "(<%s - Reason string(e.g.Misconduct)>)",
        left != 1, left, scope, later, start, reason);
}

#define PLAYER_NAME "<%s - Player name(e.g.Sam Fielder)>"
#define SCOPE "{}<%s - scope(e.g.European)>{}"
#define TEAM "{}<%s - Team Name(e.g.Falkirk)>{}"
#define OPPONENT "{}<%s - Team Name(e.g.Hearts)>{}"

enum { A_BAN = 2002, AN_ADDITION = 2003 };

/// AN_ADDITION is for a ban that is added to another one for the same match. Nothing sends it yet.
template <int TYPE> struct BAN_NEWS_OF : NEWS_OF<TYPE> {
    static constexpr bool AS_ADDITION = TYPE == AN_ADDITION;
    STAFF_REF player;
    RESULT_RECORD match;
    int32_t matches = 0, days = 0;
    bool further = false, starts_later = false;
    DATE start;
    std::array<int32_t, BODY_KINDS> bodies = {};
    int32_t reason = 0, count = 0;
    bool global = false;

    void slots(SLOTS &slot) override
    {
        slot(player, match, matches, days, further, starts_later, start);
        for (int32_t &body : bodies) slot.limited(body, NO_BODY, RULING_BODY_COUNT - 1);
        slot.limited(reason, BAN_RECORD::POINTS, BAN_RECORD::SUCCESSIVE_YELLOW_CARDS);
        slot(count, global);
    }
    HUMANS readers() const override
    {
        constexpr int LONG_BAN = 50, INTERESTED = HIS_CLUB | SHORTLISTING_CLUBS | ONLOOKERS | DIVISION_ONLOOKERS | FORM_ONLOOKERS;
        return days > LONG_BAN ? readers_of_long_absence(player.staff, INTERESTED) : manager_of(player.staff->club);
    }
    int person_link() const override { return LINK_PERSON_BANS; }

    void headline(NEWS_TEXT &text) const override
    {
        text.say(PLAYER_NAME " banned for [<%s - length(e.g.2 weeks)>|one match|<%d - number(e.g.3)> matches]", player, length(),
                 format_duration_text(days, false), matches);
    }

    void body(NEWS_TEXT &text) const override
    {
        text.say(PLAYER_NAME, full(player));
        if (global)
            text.say(" has been banned for <%d - Number(e.g.10)> days after his assault on a referee in the "
                     "[|{}<%s - Competition(e.g.Reserve)>{} ]match between " TEAM " and " OPPONENT ".",
                     days, names_competition(), full(match.comp), brief(match.club), brief(match.opponent));
        else {
            if (AS_ADDITION) add_addition(text);
            else add_opening(text);
            add_reason(text);
        }
        if (names_match_without_score() && match.goals_for >= 0) add_result(text);
    }

private:
    enum LENGTH { DAYS, ONE_MATCH, MATCHES };
    LENGTH length() const
    {
        if (matches < 0) return DAYS;
        return matches == 1 ? ONE_MATCH : MATCHES;
    }

    WORD scope() const
    {
        BAN_RECORD ban;
        std::ranges::copy(bodies, ban.bodies);
        return {format_ban_scope(ban, length() == ONE_MATCH ? BEFORE_MATCH : BEFORE_MATCHES)};
    }

    /// False for reserve matches and for the play-offs of a league, which the texts don't call by the name of their competition.
    bool names_competition() const
    {
        const bool play_off = match.round_code || match.stage_code == PLAY_OFF || match.stage_code == PLAY_OFF_GROUP_1 ||
                              match.stage_code == PLAY_OFF_GROUP_2;
        return !match.empty() && kind_of(match.comp) != MATCH_KIND::RESERVE && !(is_club_league_comp(match.comp) && play_off);
    }

    bool is_for_a_tally() const
    {
        return reason == BAN_RECORD::POINTS || reason == BAN_RECORD::SUCCESSIVE_YELLOW_CARDS ||
               (reason == BAN_RECORD::YELLOW_CARDS && count != 1);
    }

    bool tells_competition() const { return length() != DAYS && !AS_ADDITION && names_competition(); }
    bool names_match_without_score() const { return !match.empty() && (global || (!is_for_a_tally() && tells_competition())); }

    void add_opening(NEWS_TEXT &text) const
    {
        if (length() == DAYS)
            text.say(" has been banned from " SCOPE " matches for [|a further ]<%d - Number(e.g.10)> days", scope(), further,
                     days);
        else if (length() == ONE_MATCH) text.say(" has been banned for [one|a further] " SCOPE " match", further, scope());
        else text.say(" has been banned for [|a further ]<%d - number(e.g.3)> " SCOPE " matches", further, matches, scope());
        text.say("[| starting on the {}<%s - Date(e.g.10th November 1998)>,] after ", starts_later && !further, date(start));
    }

    void add_addition(NEWS_TEXT &text) const
    {
        text.say(" has been given a further ban [in " SCOPE " matches|of one " SCOPE " match|of <%d - number(e.g.3)> " SCOPE
                 " matches] after ",
                 length(), scope(), scope(), matches, scope());
    }

    void add_reason(NEWS_TEXT &text) const
    {
        if (reason == BAN_RECORD::POINTS) return text.say("collecting <%d - number(e.g.21)> points.", count);
        if (is_for_a_tally())
            return text.say("collecting <%d - number(e.g.21)> yellow cards[| in successive matches].", count,
                            reason != BAN_RECORD::YELLOW_CARDS);
        int deed = length() == DAYS ? 2 : 3;
        if (reason == BAN_RECORD::YELLOW_CARDS) deed = 0;
        if (reason == BAN_RECORD::MISCONDUCT) deed = 1;
        text.say("[collecting a yellow card|his misconduct|collecting a red card|being sent off] in ", deed);
        if (tells_competition())
            return text.say("the {}<%s - Competition(e.g.Reserve)>{} match between " TEAM " and " OPPONENT ".", full(match.comp),
                            brief(match.club), brief(match.opponent));
        const int outcome = by_steps(match.goals_for - match.goals_against, {{0, 2}, {-1, 1}}, 0);
        text.say("{}<%s - Team Name(e.g.Falkirk)>{s} <%s - Score(e.g.2-1)> [defeat by|draw with|win over] " OPPONENT ".",
                 brief(match.club), score(match), outcome, brief(match.opponent));
    }

    void add_result(NEWS_TEXT &text) const
    {
        const int margin = match.goals_for - match.goals_against;
        const bool thriller = match.goals_for + match.goals_against >= 6;
        const WORD goals = score(match);
        if (margin >= 6) text.say("\n\n" TEAM " ran riot with a <%s - score line eg 7-0> victory.", match.club, goals);
        else if (margin >= 4) text.say("\n\n" TEAM " ran out easy <%s - score line eg 4-0> winners.", match.club, goals);
        else if (margin > 0)
            text.say("\n\n" TEAM " won [the match <%s - score line eg 1-0>|a thrilling game <%s - score line eg 5-4>].",
                     match.club, thriller, goals, goals);
        else if (margin == 0) {
            int draw = match.goals_for > 0 ? 1 : 0;
            if (thriller) draw = 2;
            text.say("\n\nThe match ended in a [<%s - score line eg 0-0> stalemate|<%s - score line eg 1-1> draw|"
                     "thrilling <%s - score line eg 3-3> draw].",
                     draw, goals, goals, goals);
        } else if (margin > -4)
            text.say("\n\n" TEAM " were beaten [<%s - score line eg 1-0>|<%s - score line eg 4-3> in a cracking match].",
                     match.club, thriller, goals, goals);
        else if (margin > -6) text.say("\n\n" TEAM " were easily beaten <%s - score line eg 4-0>.", match.club, goals);
        else
            text.say("\n\n" TEAM " found themselves on the wrong end of a humiliating <%s - score line eg 7-0> defeat.",
                     match.club, goals);
    }
};
using BAN_NEWS = BAN_NEWS_OF<A_BAN>;
const NEWS_TYPES<BAN_NEWS, BAN_NEWS_OF<AN_ADDITION>> types;

} // namespace

void send_ban_news(const STAFF &person, const BAN_RECORD &ban, const FIXTURE *fixture)
{
    BAN_NEWS item;
    if (fixture) {
        const CLUB *side = is_national_team(fixture->home) ? person.national_side : person.club;
        if (!side || !fixture->involves(side)) return;
        item.match = make_result_record(*fixture, side);
    }
    item.player = make_staff_ref(&person);
    item.matches = ban.matches;
    item.days = ban.days;
    item.further = ban.flags & BAN_RECORD::FURTHER;
    item.starts_later = ban.start > game_date;
    item.start = ban.start;
    std::ranges::copy(ban.bodies, item.bodies.begin());
    item.reason = ban.reason;
    item.count = ban.count;
    item.global = ban.flags & BAN_RECORD::GLOBAL;
    news->send(item);
}

std::string format_ban_scope(const BAN_RECORD &ban, int form)
{
    const auto names = [&](BODY_KIND kind) { return ban.bodies[kind] != NO_BODY; };
    const bool domestic = names(LEAGUE_BODY) && names(CUP_BODY);
    if (names(INTERNATIONAL_BODY) && ban.flags & BAN_RECORD::GLOBAL) return format_message("global");
    if (domestic && names(CONTINENTAL_BODY)) return format_message("[continental|world-wide]", names(INTERNATIONAL_BODY));
    if (domestic && !names(INTERNATIONAL_BODY)) return format_message("domestic");
    for (int body : ban.bodies)
        if (body != NO_BODY) return get_ruling_body(body).get_scope_name(form);
    return "";
}

std::string format_ban_reason(const BAN_RECORD &ban)
{
    const int count = ban.count;
    switch (ban.reason) {
    case BAN_RECORD::POINTS: return format_message("<%d - Number(e.g.16)> points", count);
    case BAN_RECORD::YELLOW_CARDS: return format_message("[Yellow card|<%d - Number(e.g.5)> yellow cards]", count != 1, count);
    case BAN_RECORD::RED_CARDS: return format_message("[Red card|<%d - Number(e.g.5)> red cards]", count != 1, count);
    case BAN_RECORD::MISCONDUCT: return format_message("Misconduct");
    case BAN_RECORD::SUCCESSIVE_YELLOW_CARDS: return format_message("<%d - Number(e.g.5)> successive yellow cards", count);
    default: return format_message("Unprofessional Behaviour");
    }
}

std::string format_ban_summary(const BAN_RECORD &ban)
{
    const std::string scope = format_ban_scope(ban, BEFORE_BAN), start = ban.start.format_short();
    const bool later = ban.start > game_date;
    if (ban.in_days())
        return format_message(
            "<%s - Time length(e.g.5 months)> {}<%s - Scope(e.g.World)> ban[| ( starts <%s - Date(e.g.13/12/1998)> )]",
            format_duration_text(ban.days), scope, later, start);
    return format_message(
        "[1|<%d - Number(e.g.3)>] match {}<%s - Scope(e.g.European)>{} ban[| ( starts {}<%s - Date(e.g.13/12/1998)> )]",
        ban.matches != 1, int(ban.matches), scope, later, start);
}

std::string DISCIPLINE::format_ban_status(const STAFF *person, BODY_KIND kind) const
{
    const PERSON_FILE *file = find(person);
    for (const CARD_RECORD &record : file ? std::span(file->cards) : std::span<const CARD_RECORD>()) {
        const RULING_BODY &body = get_ruling_body(record.body);
        if (body.kind != kind || record.parked) continue;
        if (const BAN_RECORD *ban = get_running_ban(person, record.body)) {
            // A ban under several bodies is described only by the first of them.
            const bool first = std::count(ban->bodies, ban->bodies + kind, NO_BODY) == kind;
            return first ? describe_ban(*ban) : "";
        }
        if (const int matches = matches_for_next_booking(*person, record.body))
            return format_message("One yellow card away from {an}<%s - Scope(e.g.European)> [1|<%d - Number(e.g.3)>] match ban",
                                  body.get_scope_name(BEFORE_BAN), matches != 1, matches);
    }
    return "";
}
