// The popups for the instructions to the team and to a player.
#include "game/screens/tactics/instructions.h"

#include "engine/graphics/input.h"
#include "game/database/database.h"
#include "game/screens/popups.h"
#include "game/screens/tactics/pitch_view.h"

size_t INSTRUCTION_GROUP::chosen(uint64_t instructions) const
{
    const auto found = std::ranges::find_if(options, [&](const INSTRUCTION_OPTION &option) { return instructions & option.bit; });
    return found == options.end() ? 0 : size_t(found - options.begin());
}

// Notes for translators, which are not printed. They tell apart words that are the same in English.
#define PASSING "<%s - COMMENT - passing instruction>"
#define TACKLING "<%s - COMMENT - tackling>"
#define PRESSING "<%s - COMMENT - pressing>"
#define PASS_TO "<%s - COMMENT - pass to>"
#define STYLE "<%s - COMMENT - playing style>"

static INSTRUCTION_GROUP no_or_yes(const char *label, uint64_t no, uint64_t yes) { return {label, {{"No", no}, {"Yes", yes}}}; }

// The labels begin with a blank, which keeps them off the edge of their column.

static const std::vector<INSTRUCTION_GROUP> &team_instruction_groups()
{
    static const std::vector<INSTRUCTION_GROUP> groups = {
        {" Mentality",
         {{"Normal" STYLE, TEAM_NORMAL_MENTALITY}, {"Defensive" STYLE, TEAM_DEFENSIVE}, {"Attacking" STYLE, TEAM_ATTACKING}}},
        {" Passing",
         {{"Mixed" PASSING, TEAM_PASS_MIXED},
          {"Short" PASSING, TEAM_PASS_SHORT},
          {"Direct" PASSING, TEAM_PASS_DIRECT},
          {"Long" PASSING, TEAM_PASS_LONG}}},
        {" Tackling",
         {{"Normal" TACKLING, TEAM_TACKLE_NORMAL}, {"Easy" TACKLING, TEAM_TACKLE_EASY}, {"Hard" TACKLING, TEAM_TACKLE_HARD}}},
        no_or_yes(" Pressing", TEAM_NO_PRESSING, TEAM_PRESSING),
        no_or_yes(" Offside Trap", TEAM_NO_OFFSIDE_TRAP, TEAM_OFFSIDE_TRAP),
        no_or_yes(" Counter Attack", TEAM_NO_COUNTER_ATTACK, TEAM_COUNTER_ATTACK),
        no_or_yes(" Men Behind Ball", TEAM_NO_MEN_BEHIND_BALL, TEAM_MEN_BEHIND_BALL)};
    return groups;
}

const std::vector<INSTRUCTION_GROUP> &player_instruction_groups()
{
    static const std::vector<INSTRUCTION_GROUP> groups = {
        {" Passing",
         {{"Team" PASSING, PLAYER_PASS_AS_TEAM},
          {"Mixed" PASSING, PLAYER_PASS_MIXED},
          {"Short" PASSING, PLAYER_PASS_SHORT},
          {"Direct" PASSING, PLAYER_PASS_DIRECT},
          {"Long" PASSING, PLAYER_PASS_LONG}}},
        {" Tackling",
         {{"Team" TACKLING, PLAYER_TACKLE_AS_TEAM},
          {"Normal" TACKLING, PLAYER_TACKLE_NORMAL},
          {"Easy" TACKLING, PLAYER_TACKLE_EASY},
          {"Hard" TACKLING, PLAYER_TACKLE_HARD}}},
        {" Pressing",
         {{"Team" PRESSING, PLAYER_PRESS_AS_TEAM}, {"No" PRESSING, PLAYER_NO_PRESSING}, {"Yes" PRESSING, PLAYER_PRESSING}}},
        {" Pass To",
         {{"R/L/C" PASS_TO, PLAYER_PASS_ANYWHERE},
          {"Left" PASS_TO, PLAYER_PASS_LEFT},
          {"Centre" PASS_TO, PLAYER_PASS_CENTRE},
          {"Right" PASS_TO, PLAYER_PASS_RIGHT}}},
        {" Set Pieces (A)",
         {{"Normal<%s - COMMENT - normal position for attacking set pieces>", PLAYER_ATTACKING_SET_PIECE_NORMAL},
          {"Back<%s - COMMENT - drop back for attacking set pieces>", PLAYER_ATTACKING_SET_PIECE_BACK},
          {"Forward<%s - COMMENT - push forward for attacking set pieces>", PLAYER_ATTACKING_SET_PIECE_FORWARD}}},
        {" Set Pieces (D)",
         {{"Normal<%s - COMMENT - normal position for defensive set pieces>", PLAYER_DEFENDING_SET_PIECE_NORMAL},
          {"Back<%s - COMMENT - drop back for defensive set pieces>", PLAYER_DEFENDING_SET_PIECE_BACK},
          {"Forward<%s - COMMENT - push forward for defensive set pieces>", PLAYER_DEFENDING_SET_PIECE_FORWARD}}},
        no_or_yes(" Free Role", PLAYER_NO_FREE_ROLE, PLAYER_FREE_ROLE),
        no_or_yes(" Forward Runs", PLAYER_NO_FORWARD_RUNS, PLAYER_FORWARD_RUNS),
        no_or_yes(" Run With Ball", PLAYER_NO_RUN_WITH_BALL, PLAYER_RUN_WITH_BALL),
        no_or_yes(" Hold Up Ball", PLAYER_NO_HOLD_UP_BALL, PLAYER_HOLD_UP_BALL),
        no_or_yes(" Long Shots", PLAYER_NO_LONG_SHOTS, PLAYER_LONG_SHOTS),
        no_or_yes(" Try Through Balls", PLAYER_NO_THROUGH_BALLS, PLAYER_THROUGH_BALLS),
        no_or_yes(" Cross Ball", PLAYER_NO_CROSS_BALL, PLAYER_CROSS_BALL)};
    return groups;
}

const INSTRUCTION_GROUP &marking_group()
{
    static const INSTRUCTION_GROUP group{" Marking<%s - COMMENT - marking type>",
                                         {{"Zonal<%s - COMMENT - zonal marking>", MARK_ZONAL},
                                          {"None<%s - COMMENT - no marking>", MARK_NONE},
                                          {"Man<%s - COMMENT - man to man marking>", MARK_MAN}}};
    return group;
}

namespace {

using STATE = TACTICS_SCREEN_STATE;

constexpr LOOK LABEL_LOOK{.format = TEXT_LEFT, .font = 2, .colour = colour_silver};
constexpr LOOK CHOSEN_NAME_LOOK{.format = TEXT_LEFT, .colour = colour_yellow};

/// Changes the state of the tactics screen at once, and restores it on "Cancel".
class INSTRUCTION_DIALOG : public POPUP_SCREEN
{
protected:
    explicit INSTRUCTION_DIALOG(STATE &edited) : POPUP_SCREEN(nullptr), state(edited), backup(edited)
    {
        background = SCREEN_BELOW;
    }

    /// There is no column: the screen below stays visible.
    void build_column() override {}

    /// Returns the rectangle for the options.
    RECT add_frame(const RECT &box, const std::string &title, int scale)
    {
        const RECT options = add_pitch_dialog(box, title, scale);
        const int buttons = add_area(get_dialog_buttons(box), {.columns = state.read_only ? AREA_SHARES(1) : AREA_SHARES{3, 1}});
        const HOT_SPOT cancel = on_click([this] {
            state = backup;
            return CLOSE_POPUP;
        });
        const HOT_SPOT accept = on_click([this] {
            state.undo_copy.reset(); // it would take back only the last of the changes made here
            return CLOSE_POPUP;
        });
        if (!state.read_only) add_button(in_cell(buttons, 0, 0), format_message("Cancel"), cancel, PITCH_DIALOG_BUTTON);
        const int ok_column = state.read_only ? 0 : 1;
        add_button(in_cell(buttons, ok_column, 0), format_message("Ok"), accept, PITCH_DIALOG_BUTTON);
        add_hot_key(KEY_ESCAPE, cancel);
        return options;
    }

    /// `give` puts an option into the formation.
    void add_options(int grid, int row, const INSTRUCTION_GROUP &group, uint64_t instructions,
                     const std::function<bool(FORMATION &, uint64_t option)> &give)
    {
        add_label(in_cell(grid, 0, row), translate(group.label), LABEL_LOOK);
        for (int column = 1; const INSTRUCTION_OPTION &option : group.options) {
            const PLACEMENT place = in_cell(grid, column++, row);
            const LOOK offered{.font = 2, .colour = make_colour(0, 192, 0)};
            if (instructions & option.bit)
                add_label(place, translate(option.text),
                          {.box = BOX_OUTLINE, .fill = colour_yellow, .font = 2, .colour = colour_yellow});
            else if (state.read_only) add_label(place, translate(option.text), offered);
            else
                add_link(place, translate(option.text), on_click([this, give, bit = option.bit] { change(give, bit); }), offered);
        }
    }

    void add_name(const PLACEMENT &place, const std::string &text, const STAFF *person, const LOOK &look = CHOSEN_NAME_LOOK) const
    {
        add_link(place, text, is_real_person(person) ? HOT_SPOT{state.person_link(), person->id} : HOT_SPOT(), look);
    }

    static int add_list_button(const PLACEMENT &place) { return add_drop_down(add_button(place, "")); }

    void change(const std::function<bool(FORMATION &, uint64_t option)> &give, uint64_t option)
    {
        state.change([&](TACTICS_EDIT_SET &set) { return give(set.formation, option); });
    }

    STATE &state;
    const STATE backup;
};

class TEAM_INSTRUCTIONS : public INSTRUCTION_DIALOG
{
public:
    explicit TEAM_INSTRUCTIONS(STATE &edited) : INSTRUCTION_DIALOG(edited) {}

private:
    static constexpr const char *ROLES[] = {" Free Kicks (L)", " Free Kicks (R)", " Corners (L)", " Corners (R)", " Playmaker"};
    static constexpr int PLAYMAKER = 4, ROLE_ROWS = std::size(ROLES);

    void choose(int role, int choice, const STAFF *person)
    {
        if (role == PLAYMAKER) state.set_playmaker(choice, person);
        else state.set_set_piece_taker(role, choice, person);
    }

    void add_role(int grid, int row, int role)
    {
        const auto &choices = role == PLAYMAKER ? state.current.roles.playmakers : state.current.roles.set_piece_takers[role];
        add_label(in_cell(grid, 0, row), translate(ROLES[role]), LABEL_LOOK);
        // There is no second choice without a first.
        for (int choice = 0; choice < (choices[0] ? 2 : 1); choice++) {
            int list = NO_AREA; // without candidates there is no button
            const auto choosing = [=, this](const STAFF *person) {
                return on_click([=, this] { choose(role, choice, person); });
            };
            bool in_the_eleven = false;
            for (int slot = 0; slot < TEAM_SELECTION::SLOTS; slot++) {
                const SQUAD_SLOT man = state.get_squad_slot(slot);
                if (!man.plays() || !man.person || man.person == choices[1 - choice]) continue;
                if (list == NO_AREA) list = add_list_button(in_cell(grid, 2 + 2 * choice, row));
                add_entry(list, state.format_squad_slot_label(slot, INITIAL_AND_SURNAME), choosing(man.person));
                in_the_eleven |= man.person == choices[choice];
            }
            add_entry(list, "", choosing(nullptr));
            if (const STAFF *chosen = choices[choice])
                add_name(in_cell(grid, 1 + 2 * choice, row),
                         format_message("  [|or ]<%s - player name>", choice, format_staff_name(chosen, INITIAL_AND_SURNAME)),
                         chosen, in_the_eleven ? CHOSEN_NAME_LOOK : CHOSEN_NAME_LOOK.with_colour(colour_grey));
        }
    }

    void build_page() override
    {
        const int height = state.read_only ? 325 : 490, top = (SCREEN_HEIGHT - height) / 2;
        const RECT options = add_frame({170, top, 719, top + height - 1}, format_message("Team Instructions"), 2);
        const int rows = int(team_instruction_groups().size()) + (state.read_only ? 0 : ROLE_ROWS);
        const int grid = add_area(options, {{2, 1, 1, 1, 1}, rows});
        int row = 0;
        for (const INSTRUCTION_GROUP &group : team_instruction_groups())
            add_options(grid, row++, group, state.current.formation.team_instructions,
                        [](FORMATION &plan, uint64_t option) { return plan.set_team_instruction(uint32_t(option)); });
        if (state.read_only) return;
        // Columns: the role, then the first and the second choice, each with the button of its list.
        const int roles = add_area(options, {{8, 7, 1, 7, 1}, rows});
        for (int role = 0; role < ROLE_ROWS; role++) add_role(roles, row++, role);
    }
};

class PLAYER_INSTRUCTIONS : public INSTRUCTION_DIALOG
{
public:
    PLAYER_INSTRUCTIONS(STATE &edited, int squad_slot) : INSTRUCTION_DIALOG(edited), slot(squad_slot) {}

private:
    int position() const { return state.get_squad_slot(slot).position; }

    /// If `opponent` is null, the player marks whoever plays opposite him.
    void mark(const STAFF *opponent)
    {
        state.change([&](TACTICS_EDIT_SET &set) {
            return set.formation.set_marking_type(position(), opponent ? MARK_NAMED_OPPONENT : MARK_OPPOSITION) &&
                   set.formation.set_marking_target(position(), opponent);
        });
    }

    void add_marking_target(int grid, int row)
    {
        const FORMATION &formation = state.current.formation;
        const bool named = formation.get_marking_type(position()) & MARK_NAMED_OPPONENT;
        const int list = add_list_button(in_cell(grid, 5, row));
        for (int other = 0; state.opponents && other < state.named_slots(); other++) {
            const SQUAD_SLOT man = state.get_squad_slot(other, STATE::OPPOSING_SIDE);
            if (!man.person || (state.occasion.engine && !man.plays())) continue;
            add_entry(list, state.format_squad_slot_label(other, FULL_NAME, STATE::OPPOSING_SIDE),
                      on_click([this, opponent = man.person] { mark(opponent); }));
            if (named && formation.get_marking_target(position()) == man.person)
                add_name(in_cell(grid, 4, row), "  " + format_staff_name(man.person, INITIAL_AND_SURNAME), man.person);
        }
        const int marked = state.get_marked_opponent_slot(slot);
        const std::string whoever = marked < 0
                                        ? format_message("Opposition")
                                        : format_message("Opp (<%s - player shirt and initials>)",
                                                         state.format_squad_slot_label(marked, INITIALS, STATE::OPPOSING_SIDE));
        add_entry(list, whoever, on_click([this] { mark(nullptr); }));
        if (!named) add_label(in_cell(grid, 4, row), "  " + whoever, CHOSEN_NAME_LOOK);
    }

    void build_page() override
    {
        const RECT options = add_frame({145, 55, 744, 544}, state.format_squad_slot_label(slot, FULL_NAME), 4);
        int others = NO_AREA;
        for (int other = 0; other < TEAM_SELECTION::SLOTS; other++) {
            if (other == slot || !state.get_squad_slot(other).plays()) continue;
            if (others == NO_AREA) others = add_list_button({160, 70, 172, 86});
            add_entry(others, state.format_squad_slot_label(other, FULL_NAME), on_click([this, other] { slot = other; }));
        }

        const FORMATION &formation = state.current.formation;
        const int rows = int(player_instruction_groups().size()) + 1, grid = add_area(options, {{5, 2, 2, 2, 2, 2}, rows});
        int row = 0;
        for (const INSTRUCTION_GROUP &group : player_instruction_groups())
            add_options(
                grid, row++, group, formation.get_player_instructions(position()),
                [his = position()](FORMATION &plan, uint64_t option) { return plan.set_player_instruction(his, option); });
        const int marking = add_area(options, {{40, 16, 16, 16, 27, 5}, rows});
        add_options(marking, row, marking_group(), formation.get_marking_type(position()),
                    [his = position()](FORMATION &plan, uint64_t option) { return plan.set_marking_type(his, uint8_t(option)); });
        if (formation.get_marking_type(position()) & MARK_MAN) add_marking_target(marking, row);
    }

    int slot;
};

} // namespace

void open_team_instructions(TACTICS_SCREEN_STATE &state) { screen_manager.open<TEAM_INSTRUCTIONS>(state); }
void open_player_instructions(TACTICS_SCREEN_STATE &state, int squad_slot)
{
    screen_manager.open<PLAYER_INSTRUCTIONS>(state, squad_slot);
}
