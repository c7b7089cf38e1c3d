// A round of a knock-out: its ties and scores, and the draw, which a manager may make team by team.
#include "engine/language/language.h"
#include "game/comp/cups/cup.h"
#include "game/comp/round_names.h"
#include "game/database/game_state.h"
#include "game/screens/competition/competition_views.h"
#include "game/screens/fixture_cells.h"

#include <algorithm>

bool is_round_drawn(const CUP &tree, int round)
{
    return round >= 0 && round < std::ssize(tree.ties) && !tree.ties[size_t(round)].empty() &&
           tree.ties[size_t(round)].front().draw_state != CUP_TIE::NOT_DRAWN;
}

/// In a tie that is BEING_ARRANGED only the first team has been shown, so one is left to draw.
static int count_teams_to_draw(const CUP &tree, int round)
{
    int teams = 0;
    for (const CUP_TIE &tie : tree.ties[size_t(round)])
        if (tie.draw_state != CUP_TIE::ARRANGED) teams += tie.draw_state == CUP_TIE::BEING_ARRANGED ? 1 : 2;
    return teams;
}

int count_teams_to_draw(const COMP &comp, const COMP_CHOICES &choices)
{
    const CUP *tree = comp.get_tree(choices.stage);
    return tree && is_round_drawn(*tree, choices.round) ? count_teams_to_draw(*tree, choices.round) : 0;
}

/// If two rounds are drawn together, the second one has to wait until the first is complete.
static bool can_draw(const CUP &tree, int round)
{
    return is_round_drawn(tree, round) && count_teams_to_draw(tree, round) > 0 &&
           (round == 0 || count_teams_to_draw(tree, round - 1) == 0);
}

bool draw_next_team(COMP &comp, COMP_CHOICES &choices)
{
    CUP *tree = comp.get_tree(choices.stage);
    if (!tree || !can_draw(*tree, choices.round)) return false;
    choices.top_row() = int(tree->teams.size()); // shows the newest tie; the display stops at the end of the list
    choices.fixtures_date.reset();
    return tree->arrange_tie(choices.round);
}

/// Returns the latest round that has been drawn, or -1. The match for third place comes after the final in `rounds`, and is left
/// out.
static int find_round_under_way(const CUP &tree)
{
    int found = -1;
    for (int round = 0; round < std::ssize(tree.rounds) && is_round_drawn(tree, round); round++) {
        if (round > 0 && tree.rounds[size_t(round)].round_code == THIRD_PLACE) break;
        found = round;
    }
    return found;
}

namespace {

struct ROUND_PAGE {
    const COMP_PAGE &page;
    const CUP &tree;
    int round;

    CLUB_LIST list_candidates(int tie, int side) const
    {
        CLUB_LIST clubs;
        for (const int team : tree.get_slot_candidates(round, tie, side))
            if (CLUB *club = tree.teams[size_t(team)].club) clubs.push_back(club);
        return clubs;
    }

    void add_draw_controls(RECT &room) const
    {
        // The longer words of these languages need wider buttons.
        const bool is_wordy =
            get_language() == language::FRENCH || get_language() == language::ITALIAN || get_language() == language::SPANISH;
        const int columns = is_wordy ? 4 : 5;
        const int bar = add_area({room.x1, room.y1, room.x2, room.y1 + VIEW_FRAME::CONTROL_HEIGHT}, {.columns = columns});
        const auto add = [&](int column, const std::string &text, std::function<void()> work, int flags = 0) {
            add_button_or_dead(in_cell(bar, column, 0), text, can_draw(tree, round) ? on_click(std::move(work)) : HOT_SPOT(),
                               BUTTON_LOOK.with_flags(flags));
        };
        COMP &comp = page.comp;
        COMP_CHOICES &choices = page.choices;
        add(0, format_message("Draw Next Team"), [&comp, &choices] { draw_next_team(comp, choices); });
        add(1, format_message("Draw All Teams"), [&comp, &choices] {
            while (draw_next_team(comp, choices)) {
            }
        });
        add(
            2, format_message("Automatic Draw"), [&choices] { choices.automatic_draw = !choices.automatic_draw; },
            choices.automatic_draw ? GUIO::TICK_MARK : 0);
        const int teams = count_teams_to_draw(tree, round);
        add_label(in_cell(bar, columns - 1, 0), format_message("<%d - Number(e.g.10)> [teams|team] to draw", teams, teams == 1),
                  {.box = BOX_SHADED, .colour = colour_yellow});
        room.y1 += VIEW_FRAME::CONTROL_HEIGHT + 5;
    }

    /// Adds a row for each team that may still take the place. Returns the row below them.
    int put_candidates(LISTING &list, int first_row, const CLUB_LIST &clubs, SIDE_OF_SCORE place) const
    {
        list.row = first_row;
        for (const CLUB *club : clubs) {
            CELL name = team_cell(club, place, tree.comp_record);
            if (club != clubs.back()) name.text = format_message("{}<%s - club name>{} or", name.text);
            list.put(place == LEFT_OF_SCORE ? MATCH_ROW::LEFT_ORIGIN : MATCH_ROW::RIGHT_ORIGIN,
                     origin_cell(club, tree.comp_record));
            list.put(place == LEFT_OF_SCORE ? MATCH_ROW::LEFT_NAME : MATCH_ROW::RIGHT_NAME, name);
            list.row++;
        }
        return list.row;
    }

    /// Shows the score of the tie's latest match. The tie's first team is always at the left.
    void put_score(LISTING &list, int tie, const CLUB *first_team) const
    {
        const std::optional<FIXTURE> match = tree.find_tie_fixture(round, tie);
        if (!match) return list.put(MATCH_ROW::SCORE, figure_cell(format_message("v"), colour_light_cyan));
        const bool turned = match->home != first_team;
        put_outcomes(list, *match, turned);
        list.put(MATCH_ROW::SCORE, result_cell(format_result(*match, "", turned), match_link(*match)));
    }

    void add_tie(LISTING &list, int tie) const
    {
        const CUP_TIE::DRAW_STATE state = tree.ties[size_t(round)][size_t(tie)].draw_state;
        if (state < CUP_TIE::BEING_ARRANGED) return;
        const CLUB_LIST home = list_candidates(tie, 0), away = state == CUP_TIE::ARRANGED ? list_candidates(tie, 1) : CLUB_LIST();
        if (home.empty() && away.empty()) return;
        const int first_row = list.row;
        const bool is_bye = state == CUP_TIE::ARRANGED && (home.empty() || away.empty());
        if (is_bye) list.put(MATCH_ROW::SCORE, result_cell(format_message("bye")));
        else put_score(list, tie, home.empty() ? nullptr : home.front());
        const int below_home = put_candidates(list, first_row, home, LEFT_OF_SCORE),
                  below_away = put_candidates(list, first_row, away, RIGHT_OF_SCORE);
        list.row = std::max(below_home, below_away);
    }

    /// Lists the teams that have entered the cup, are still in it, and have no tie in this round.
    CLUB_LIST list_byes() const
    {
        const size_t next = size_t(round) + 1; // only the match for third place can follow the final
        if (next >= tree.rounds.size() || tree.rounds[next].round_code == THIRD_PLACE) return {};
        const CUP_ROUND &rules = tree.rounds[size_t(round)];
        CLUB_LIST byes;
        for (int team = 0; team < std::min<int>(rules.first_entrant_index + rules.new_entrants, int(tree.teams.size())); team++) {
            const CUP_TEAM &entry = tree.teams[size_t(team)];
            if (entry.club && (entry.status == STILL_IN || tree.last_round_of(team) > round)) byes.push_back(entry.club);
        }
        for (int tie = 0; tie < std::ssize(tree.ties[size_t(round)]); tie++)
            for (const int side : {0, 1})
                for (CLUB *club : list_candidates(tie, side)) std::erase(byes, club);
        return byes;
    }

    void build() const
    {
        const std::string name = format_stage_round(tree.stage_code, tree.rounds[size_t(round)].round_code);
        RECT room = page.frame.below_controls(add_stage_round_selectors(page) > 0);
        if (!name.empty()) VIEW_FRAME::add_title_in(room, name);
        const bool is_being_drawn = count_teams_to_draw(tree, round) > 0;
        const bool has_controls = round >= tree.current_round && tree.rounds[size_t(round)].round_code != THIRD_PLACE;
        if (has_controls) add_draw_controls(room);
        LISTING list(room, MATCH_ROW_COLUMNS, 3, &page.choices.top_row());
        for (int tie = 0; tie < std::ssize(tree.ties[size_t(round)]); tie++) add_tie(list, tie);
        const CLUB_LIST byes = is_being_drawn ? CLUB_LIST() : list_byes();
        if (byes.empty()) return;
        list.add_row();
        list.add_heading(format_message("Teams given bye"));
        for (const CLUB *club : byes) list.add_row({origin_cell(club, tree.comp_record), {}, club_cell(club, tree.comp_record)});
    }
};

} // namespace

void draw_cup_stage_view(const COMP_PAGE &page, CUP &tree)
{
    int &round = page.choices.round;
    if (!is_round_drawn(tree, round)) round = find_round_under_way(tree);
    if (round >= 0) return ROUND_PAGE{page, tree, round}.build();
    RECT room = page.frame.below_controls(add_stage_round_selectors(page) > 0);
    if (tree.stage_code) VIEW_FRAME::add_title_in(room, get_round_name(tree.stage_code));
    const bool has_a_day = !tree.rounds.empty() && tree.rounds.front().draw_date >= game_date;
    add_draw_notice(room, has_a_day ? tree.rounds.front().draw_date : std::optional<DATE>());
}
