// Checks a selection before the match: what makes it impossible to play, and what the manager should know.
#include "game/comp/friendly/friendly.h"
#include "game/contract/contract_manager.h"
#include "game/database/database.h"
#include "game/database/names.h"
#include "game/database/person_names.h"
#include "game/injury/injury.h"
#include "game/match/manager/match_manager.h"
#include "game/match/match_types.h"
#include "game/national/national_teams.h"
#include "game/news/words.h"
#include "game/people/availability.h"
#include "game/ruling_body/discipline.h"
#include "game/screens/match/match_screens.h"
#include "game/transfer/transfer_manager.h"
#include "game/transfer/transfer_rules.h"

int choose_default_captain(const CLUB *club, bool reserves)
{
    int best = -1, best_value = 0;
    for (int slot = 0; slot < PLAYERS_PER_TEAM; slot++) {
        const STAFF *person = tactics->get_squad_player(club, slot, reserves);
        const int value = person ? get_player_selection_value(person, club) : 0;
        if (!person || (best >= 0 && value <= best_value)) continue;
        best = slot;
        best_value = value;
    }
    return best;
}

namespace {

using PLAYERS = std::vector<const STAFF *>;

struct WORDING {
    SOURCE_TEXT<std::string> one, several;
};

/// Indexed by ELIGIBILITY - 1. The values 6 and 7, for two more deadlines, are not in use.
constexpr WORDING INELIGIBLE[] = {
    {"<%s - player> is cup-tied for this match.", "<%s - players list> are cup-tied for this match."},
    {"<%s - player> is in-eligible for this match.", "<%s - players list> are in-eligible for this match."},
    {"Trialist <%s - player> is not allowed to play in this fixture.",
     "Trialists <%s - players list> are not allowed to play in this fixture."},
    {"<%s - player> cannot play for a second club in this competition.",
     "<%s - players list> cannot play for a second club in this competition."},
    {"<%s - player> was not signed before the deadline on the 31st August.",
     "<%s - players list> were not signed before the deadline on the 31st August."},
    {"<%s - player> was not signed before the deadline on the 30th September.",
     "<%s - players list> were not signed before the deadline on the 30th September."},
    {"<%s - player> was not signed before the deadline on the 31st January.",
     "<%s - players list> were not signed before the deadline on the 31st January."},
    {"<%s - player> has not been registered to play in European competitions.",
     "<%s - players list> have not been registered to play in European competitions."},
    {"<%s - player> cannot play as he is absent without permission.",
     "<%s - players list> cannot play as they are absent without permission."},
    {"<%s - player> cannot play in this competition due to a clause in his loan contract.",
     "<%s - players list> cannot play in this competition due to a clause in their loan contracts."},
    {"<%s - player> cannot play in this match due to a clause in his loan contract.",
     "<%s - players list> cannot play in this match due to a clause in their loan contracts."},
};
constexpr WORDING ON_DUTY{"<%s - player> is away on international duty, and is unavailable for this match.",
                          "<%s - players list> are away on international duty, and are unavailable for this match."};
constexpr WORDING BANNED{"<%s - player> is banned for this match.", "<%s - players list> are banned for this match."};
constexpr WORDING INJURED{"<%s - player> is injured, and is unavailable for this match.",
                          "<%s - players list> are injured, and are unavailable for this match."};
constexpr WORDING WITHOUT_PERMIT{"<%s - player> does not have a work permit, and is unavailable for this match.",
                                 "<%s - players list> do not have work permits, and are unavailable for this match."};
constexpr WORDING ABSENT_TAKERS{"<%s - player> has been specified as a set piece taker, but is not in the first eleven.",
                                "<%s - players list> have been specified as set piece takers, but are not in the first eleven."};

class SELECTION_CHECK
{
public:
    SELECTION_CHECK(const CLUB *of_club, const FIXTURE &to_play)
        : club(of_club), fixture(to_play), reserves(fixture.team_of(club) == FIXTURE::RESERVE_TEAM),
          selection(tactics->get_team_selection(club, reserves))
    {
        for (int slot = 0; slot < TEAM_SELECTION::SLOTS; slot++) {
            if (!selection.squad[slot]) continue;
            if (slot < PLAYERS_PER_TEAM + fixture.subs_named()) named.push_back(selection.squad[slot]);
            else beyond_the_bench++;
            starters += slot < PLAYERS_PER_TEAM;
        }
    }

    TEAM_CHECK run()
    {
        const bool may_play = !tell_who_is_unavailable() && !tell_broken_quota() && !tell_missing_starters();
        if (may_play) ask_to_proceed();
        return {may_play, text};
    }

private:
    template <class TEST> PLAYERS named_who(TEST test) const
    {
        PLAYERS found;
        std::ranges::copy_if(named, std::back_inserter(found), test);
        return found;
    }

    /// Returns the names as a list. They become links in the message.
    std::string join(const PLAYERS &players)
    {
        const int link = is_national_team(club) ? LINK_NATIONAL_PERSON : LINK_PERSON;
        std::vector<WORD> names;
        for (const STAFF *player : players)
            names.push_back({format_staff_name(player), NO_GRAMMAR_CODE, is_real_person(player) ? link : 0, player->id});
        const WORD list = list_players(names);
        text.add_links(list);
        return list.text;
    }

    void add_paragraph(const std::string &words) { text.append_text(text.text.empty() ? words : "\n\n" + words); }

    /// Tells the manager about the players. Returns false if there are none.
    bool tell(const WORDING &wording, const PLAYERS &players)
    {
        if (!players.empty()) add_paragraph(format_message(players.size() == 1 ? wording.one : wording.several, join(players)));
        return !players.empty();
    }

    bool tell_who_is_on_loan()
    {
        const PLAYERS lent = named_who([&](const STAFF *person) { return is_out_on_loan(person, club); });
        if (lent.size() == 1)
            add_paragraph(format_message("<%s - player> is currently on loan to {}<%s - Club Name(e.g.Hearts)>{}.", join(lent),
                                         brief(contract_manager->get_second_staff_contract(lent[0])->club)));
        if (lent.size() > 1)
            add_paragraph(format_message("<%s - players list> have been loaned out to other clubs.", join(lent)));
        return !lent.empty();
    }

    bool tell_who_is_ineligible()
    {
        const auto reason_of = [&](const STAFF *person) { return transfer_manager->check_match_eligibility(person, fixture); };
        const PLAYERS barred = named_who(reason_of);
        return !barred.empty() && tell(INELIGIBLE[reason_of(barred[0]) - 1],
                                       named_who([&](const STAFF *person) { return reason_of(person) == reason_of(barred[0]); }));
    }

    /// Tells only the first problem that it finds.
    bool tell_who_is_unavailable()
    {
        const bool needs_permit = fixture.comp != key::RESERVE && !friendly->is_friendly_comp(fixture.comp);
        return tell(ON_DUTY, named_who([&](const STAFF *person) { return is_away_on_duty(person, club, fixture.date()); })) ||
               tell_who_is_on_loan() || tell_who_is_ineligible() ||
               tell(BANNED, named_who([&](const STAFF *person) { return discipline->is_player_banned(person, fixture.comp); })) ||
               tell(INJURED,
                    named_who([](const STAFF *person) { return injury->get_injury_status(person) == INJURY::INJURED; })) ||
               tell(WITHOUT_PERMIT, named_who([&](const STAFF *person) {
                        return needs_permit && transfer_manager->work_permit_required(person, club);
                    }));
    }

    bool tell_broken_quota() { return transfer_manager->check_foreign_player_limit(club, fixture, {}, nullptr, &text.text); }

    bool tell_missing_starters()
    {
        if (starters == PLAYERS_PER_TEAM) return false;
        const std::string squad = in_words(PLAYERS_PER_TEAM + fixture.subs_named());
        if (starters > 1)
            add_paragraph(format_message(
                "You have only selected <%s - number1> players. You must select eleven players, and may select a squad of up to <%s - number2>.",
                in_words(starters), squad));
        else
            add_paragraph(format_message("You have [not selected any players|only selected one player]. You "
                                         "must select eleven players, and may select a squad of up to <%s - number>.",
                                         starters, squad));
        return true;
    }

    bool starts(const STAFF *person) const
    {
        return person && std::ranges::count(named.begin(), named.begin() + starters, person);
    }
    static std::string in_words(int number) { return format_number_words(number, LOWER_CASE); }

    void ask_to_proceed()
    {
        if (!starts(selection.captain))
            add_paragraph(format_message("You have not selected a captain. <%s - player> will be selected as captain.",
                                         join({selection.squad[choose_default_captain(club, reserves)]})));
        PLAYERS absent;
        for (const auto &takers : selection.set_piece_takers)
            for (const STAFF *taker : takers)
                if (taker && !starts(taker) && !std::ranges::count(absent, taker)) absent.push_back(taker);
        tell(ABSENT_TAKERS, absent);

        const int substitutes = int(named.size()) - starters;
        const std::string allowed = in_words(fixture.subs_named());
        if (substitutes < fixture.subs_named())
            add_paragraph(
                substitutes > 1
                    ? format_message("You have only selected <%s - number1> substitutes from a possible <%s - number2>.",
                                     in_words(substitutes), allowed)
                    : format_message(
                          "You have [not selected any substitutes|only selected one substitute] from a possible <%s - number>.",
                          substitutes, allowed));
        if (beyond_the_bench == 1) add_paragraph(format_message("You have selected one substitute outside the match squad."));
        if (beyond_the_bench > 1)
            add_paragraph(format_message("You have selected <%s - number> substitutes outside the match squad.",
                                         in_words(beyond_the_bench)));
        add_paragraph(format_message("Proceed to the match ?"));
    }

    const CLUB *club;
    const FIXTURE &fixture;
    const bool reserves;
    const TEAM_SELECTION selection;
    PLAYERS named; ///< the starters, then the substitutes that the match allows
    int starters = 0, beyond_the_bench = 0;
    COMP_TEXT text;
};

} // namespace

TEAM_CHECK check_team_selection(const CLUB *club, const FIXTURE &fixture) { return SELECTION_CHECK(club, fixture).run(); }
