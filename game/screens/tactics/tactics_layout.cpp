#include "engine/graphics/input.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/injury/injury.h"
#include "game/manager/current_human.h"
#include "game/manager/human_manager.h"
#include "game/match/match_engine.h"
#include "game/people/player_stats.h"
#include "game/screens/tactics/instructions.h"
#include "game/screens/tactics/tactics_screen.h"

#include <numbers>

constexpr int ELEVEN = FORMATION::SLOTS, MARKER_RADIUS = 13;
constexpr PIXEL colour_bench = make_colour(0, 0, 64), colour_keeper = make_colour(0, 144, 0),
                colour_zone_grid = make_colour(0, 96, 0);
enum LIST_COLUMN { NUMBER_COLUMN, CARD_COLUMN = 2, NAME_COLUMN = 4, ROLE_COLUMN, FIRST_FIGURE, SECOND_FIGURE, THIRD_FIGURE };

static void add_choice(int list, const std::string &text, HOT_SPOT hot_spot, bool live)
{
    if (live) add_entry(list, text, hot_spot);
    else add_disabled_entry(list, text);
}

static const INSTRUCTION_GROUP &group_of_view(int index)
{
    return index < int(player_instruction_groups().size()) ? player_instruction_groups()[index] : marking_group();
}

TITLE_COLOURS TACTICS_SCREEN::colours() const
{
    const COLOUR_PAIR kit = get_club_kit_colours(state.occasion.club, state.kit);
    return {readable_on(kit.first, kit.second), kit.first};
}

void TACTICS_SCREEN::list_tactics_entries(int list) const
{
    const FORMATION &formation = state.current.formation;
    add_entry(list, format_message("Team Instructions"), {TEAM_INSTRUCTIONS});
    add_entry(list, format_message("Penalty Takers"), {PENALTY_TAKERS});
    const int presets = add_drop_down(add_entry(list, format_message("Set To Default")));
    for (int index = 0; index < tactics->named_preset_count(); index++) add_entry(presets, preset_name(index), {PRESET, index});
    add_separator(list);
    add_entry(list, format_message("Load"), {LOAD});
    add_choice(list, format_message("Save"), {SAVE}, !formation.saved && formation.from_file);
    add_entry(list, format_message("Save As"), {SAVE_AS});
    if (count_human_managers() > 1) {
        const int others = add_drop_down(add_entry(list, format_message("Save For")));
        for (const STAFF &human : human_staff())
            if (human.kind == STAFF::HUMAN_ACTIVE && &human != current_human())
                add_choice(others, format_staff_name(&human), {SAVE_FOR, human.id}, !human_manager->get_password(&human).empty());
    }
    add_entry(list, format_message("Delete"), {DELETE});
    if (formation.password[0]) add_entry(list, format_message("Unlock"), {UNLOCK});
    else if (!human_manager->get_password().empty()) add_entry(list, format_message("Lock"), {LOCK});
    for (int index = 0; index < HUMAN_MANAGER::RECENT_FILES; index++) {
        const std::string name = human_manager->get_short_file_path(index, FORMATION_FILES);
        if (name.empty()) continue;
        if (index == 0) add_separator(list);
        add_entry(list, std::to_string(index + 1) + ". " + from_utf8(name), {RECENT_FILE, index});
    }
}

void TACTICS_SCREEN::list_views(int list) const
{
    const auto add_view = [&](int number, const char *text) {
        add_entry(list, translate(text), {SET_VIEW, number}, view == number);
    };
    add_view(POSITIONS, " Position(s)");
    add_view(CONDITION, " Condition");
    if (state.occasion.engine) add_view(MATCH_RATING, " Match Rating");
    else
        for (int number = GOALS; const char *text : {" Goals", " Form", " Average Rating"}) add_view(number++, text);
    add_separator(list);
    for (int number = FIRST_INSTRUCTION; number <= MARKING; number++)
        add_view(number, group_of_view(number - FIRST_INSTRUCTION).label);
    if (!state.occasion.engine) return;
    add_separator(list);
    add_view(MARKED_BY, " Marker");
}

void TACTICS_SCREEN::list_edit_entries(int list) const
{
    const bool in_zone = state.current.mode != OVERVIEW;
    add_choice(list, format_message("Undo"), {UNDO}, state.undo_copy.has_value());
    add_choice(list, format_message("Copy"), {COPY}, in_zone);
    add_choice(list, format_message("Copy All"), {COPY_ALL}, in_zone);
    add_choice(list, format_message("Paste"), {PASTE}, in_zone && (copied_zone || copied_zones));
    add_choice(list, format_message("Reflect"), {REFLECT}, in_zone);
    add_choice(list, format_message("[Show Runs|Hide Runs]", state.current.show_runs), {TOGGLE_RUNS}, in_zone);
}

void TACTICS_SCREEN::add_menus() const
{
    if (state.read_only) return void(add_button({110, 80, 235, 100}, format_message("Team Instructions"), {TEAM_INSTRUCTIONS}));
    const int left = add_area({110, 80, 360, 100}, {.columns = 2}), right = add_area({530, 80, 780, 100}, {.columns = 2});
    list_tactics_entries(add_drop_down(add_button(in_cell(left, 0, 0), format_message("Tactics"))));
    list_views(add_drop_down(add_button(in_cell(left, 1, 0), format_message("View"))));
    add_button(in_cell(right, 0, 0), format_message("Last Match"), {LAST_MATCH});
    list_edit_entries(add_drop_down(add_button(in_cell(right, 1, 0), format_message("Edit"))));
}

void TACTICS_SCREEN::add_mode_buttons() const
{
    const int row = add_area({450, 105, 780, 140}, {.columns = 3});
    const LOOK look{.box = BOX_BUTTON, .fill = colour_grass, .font = 2};
    for (int mode = OVERVIEW; mode <= WITHOUT_BALL_MODE; mode++) {
        const std::string text = format_message("[Overview|With Ball|Without Ball]", mode - OVERVIEW);
        if (mode == state.current.mode)
            add_label(in_cell(row, mode - OVERVIEW, 0), text, look.with_box(BOX_FOCUS).with_colour(colour_yellow));
        else add_button_or_dead(in_cell(row, mode - OVERVIEW, 0), text, {state.read_only ? 0 : SET_MODE, mode}, look);
    }
}

void TACTICS_SCREEN::add_role_marker(const PLACEMENT &place, int slot) const
{
    const auto add = [&](const std::string &text, HOT_SPOT hot_spot, PIXEL colour) {
        if (state.read_only) add_label(place, text, {.colour = colour});
        else add_link(place, text, hot_spot, {.colour = colour, .flags = GUIO::DRAGGABLE});
    };
    const TEAM_SELECTION &roles = state.current.roles;
    if (state.occasion.penalty_takers) {
        for (int order = 0; order < ELEVEN; order++)
            if (roles.penalty_order[order] == slot)
                add(format_message("pen <%d - number>", order + 1), {PENALTY_TAKER, order},
                    order < 5 ? colour_yellow : colour_grey);
        return;
    }
    int captain_slot = -1;
    for (int other = 0; other < TEAM_SELECTION::SLOTS; other++)
        if (roles.captain && state.get_squad_slot(other).person == roles.captain) captain_slot = other;
    if (slot == std::max(captain_slot, 0))
        add(format_message("capt"), {CAPTAIN}, captain_slot >= 0 ? colour_yellow : colour_silver);
}

static void add_match_status(const PLACEMENT &place, const MATCH_PLAYER &player, const SQUAD_SLOT &man)
{
    const LOOK gone{.colour = colour_silver};
    if (player.minute_injured_off >= 0)
        add_label(place, format_message("inj <%d - minute>", player.minute_injured_off + 1), gone);
    else if (player.minute_off >= 0) add_label(place, format_message("off <%d - minute>", player.minute_off + 1), gone);
    else if (man.minute_subbed >= 0) add_label(place, format_message("sub <%d - minute>", man.minute_subbed + 1), gone);
    else if (man.minute_on >= 0)
        add_label(place, format_message("on <%d - minute>", man.minute_on + 1), {.colour = colour_orange});
}

/// Two cards share the room of one.
static void add_cards(int list, int row, const MATCH_PLAYER &player)
{
    constexpr int LEFT = 149, MIDDLE = 154, RIGHT = 160;
    const bool booked = player.bookings > 0, sent_off = player.minute_off >= 0;
    const auto add_card = [&](int x1, int x2, PIXEL colour) {
        add_label(in_cell(list, CARD_COLUMN, row, {x1, 0, x2, 0}), "", {.box = BOX_FILLED, .fill = colour});
    };
    if (booked) add_card(LEFT, sent_off ? MIDDLE : RIGHT, colour_yellow);
    if (sent_off) add_card(booked ? MIDDLE + 1 : LEFT, RIGHT, colour_red);
}

void TACTICS_SCREEN::add_match_figures(int list, int row, int slot) const
{
    const SQUAD_SLOT man = state.get_squad_slot(slot);
    const MATCH_PLAYER *player = state.match_player(slot);
    const LOOK look{.colour = man.plays() ? colour_yellow : colour_grey};
    if (player) add_match_status(in_cell(list, FIRST_FIGURE, row), *player, man);
    if (view == MATCH_RATING) {
        if (player->position == MATCH_PLAYER::ON_BENCH) return;
        add_label(in_cell(list, SECOND_FIGURE, row), std::to_string(player->display_rating), {.colour = colour_light_cyan});
        if (player->goals > 0)
            add_label(in_cell(list, THIRD_FIGURE, row), std::to_string(player->goals), {.colour = colour_yellow});
    } else if (state.occasion.stored_match < 0) {
        const bool injured = !player && injury->get_injury_status(man.person) == INJURY::INJURED;
        const int condition = player ? int(player->condition) / 100 : injury->get_fitness(man.person, true);
        add_label(in_cell(list, SECOND_FIGURE, row), injured ? format_message("Inj") : std::to_string(condition) + "%", look);
    }
}

void TACTICS_SCREEN::add_figures(int list, int row, int slot) const
{
    const SQUAD_SLOT man = state.get_squad_slot(slot);
    if (view == CONDITION || view == MATCH_RATING) add_role_marker(in_cell(list, ROLE_COLUMN, row), slot);
    if (!man.person || !man.person->player) return;
    if (view == CONDITION || view == MATCH_RATING) return add_match_figures(list, row, slot);
    const PLAYER *player = man.person->player;
    const int stats_class = is_national_team(state.occasion.club) ? INTERNATIONAL_STATS : SENIOR_CLUB_STATS;
    std::string text;
    switch (view) {
    case POSITIONS: text = format_player_positions(player); break;
    case GOALS: text = player_stats->format_player_stat(player, stats_class, STAT_GOALS); break;
    case FORM: text = player_stats->format_recent_form(player); break;
    default: text = player_stats->format_player_stat(player, stats_class, STAT_AVERAGE_RATING);
    }
    add_label(in_cell(list, FIRST_FIGURE, row), text, {.colour = man.plays() ? colour_yellow : colour_grey});
}

void TACTICS_SCREEN::add_instruction(const PLACEMENT &place, int slot) const
{
    const int position = state.get_squad_slot(slot).position;
    if (position < 0) return;
    if (view == MARKED_BY) {
        const STAFF *marker = state.get_marker_person(slot);
        return void(
            add_link(place, marker ? format_staff_name(marker, INITIALS) : "--", link_to(marker), {.colour = colour_yellow}));
    }
    const FORMATION &formation = state.current.formation;
    const INSTRUCTION_GROUP &group = group_of_view(view - FIRST_INSTRUCTION);
    const size_t chosen =
        group.chosen(view == MARKING ? formation.get_marking_type(position) : formation.get_player_instructions(position));
    const bool plain = view == MARKING ? group.options[chosen].bit == MARK_NONE : chosen == 0;
    const STAFF *marked = view == MARKING ? state.get_marking_target_person(slot) : nullptr;
    const std::string text =
        marked ? format_message("Man (<%s - initials>)<%s - COMMENT - man to man marking>", format_staff_name(marked, INITIALS))
               : translate(group.options[chosen].text);
    add_link(place, text, {view == MARKING ? NEXT_MARKING : NEXT_INSTRUCTION, position},
             {.colour = plain ? colour_silver : colour_yellow});
}

void TACTICS_SCREEN::add_row(int list, int row, int slot) const
{
    const SQUAD_SLOT man = state.get_squad_slot(slot);
    const LOOK number{.box = BOX_FILLED, .fill = slot < ELEVEN ? colour_navy : colour_bench};
    const PLACEMENT number_place = in_cell(list, NUMBER_COLUMN, row);
    const bool may_come_on =
        man.on_bench && state.occasion.live && (state.substitutions_left() > 0 || !state.current.substitutions.empty());
    if (slot >= state.named_slots())
        add_label(number_place, state.format_squad_slot_number(slot), dead_look(number).with_colour(colour_dark_grey));
    else if (state.read_only || !(man.plays() || may_come_on))
        add_label(number_place, state.format_squad_slot_number(slot), number);
    else add_link(number_place, state.format_squad_slot_number(slot), {NUMBER, slot}, number.with_flags(GUIO::DRAGGABLE));

    const MATCH_PLAYER *player = state.match_player(slot);
    if (player && man.person) add_cards(list, row, *player);
    if (view >= FIRST_INSTRUCTION) add_instruction(in_cell(list, ROLE_COLUMN, row), slot);
    else add_figures(list, row, slot);

    LOOK name{.format = TEXT_LEFT, .colour = scale_colour(colour_silver, 80)};
    if (man.plays() && man.person) name.colour = colour_light_grey;
    if (player && man.person && state.occasion.engine->player_of_match == man.person->id) name.colour = colour_light_cyan;

    // Only the name itself is a link: the rest of the row leads to his instructions.
    constexpr int NAME_LEFT = 165, LONGEST_NAME = 155;
    const std::string text = state.format_squad_slot_name(slot, FULL_NAME);
    const int width = std::min(get_text_width(name.font, text) + 4, LONGEST_NAME);
    const PLACEMENT place = in_cell(list, NAME_COLUMN, row, {NAME_LEFT, 0, NAME_LEFT + width, 0});
    if (is_real_person(man.person)) add_link(place, text, {state.person_link(), man.person->id}, name);
    else add_label(place, text, name);
}

void TACTICS_SCREEN::add_player_list()
{
    const int heading = view >= FIRST_INSTRUCTION, rows = TEAM_SELECTION::SLOTS + heading;
    const RECT rect = heading ? RECT{110, 145, 440, 545} : RECT{110, 153, 440, 537};
    const int behind = add_area(rect, {{14, 112}, rows, BOX_SHADED | AREA_NO_MARGINS});
    for (int slot = 0; slot < TEAM_SELECTION::SLOTS; slot++) {
        const PLACEMENT place = in_cell(behind, 1, slot + heading);
        row_objects[slot] =
            !state.read_only && state.get_squad_slot(slot).plays() ? add_link(place, "", {ROW, slot}, {}) : add_label(place, "");
    }
    std::vector<int> columns{14, 1, 5, 1, 60, 15, 30, 0, 0}; // in the order of LIST_COLUMN
    if (heading) columns = {14, 1, 5, 1, 60, 45, 0, 0, 0};
    if (view == CONDITION) columns = {14, 1, 5, 1, 60, 15, 16, 14, 0};
    if (view == MATCH_RATING) columns = {14, 1, 5, 1, 60, 15, 16, 7, 7};
    const int list = add_area(rect, {columns, rows});
    if (heading)
        add_label(in_cell(list, ROLE_COLUMN, 0),
                  translate(view == MARKED_BY ? " Marker" : group_of_view(view - FIRST_INSTRUCTION).label), BUTTON_LOOK);
    for (int slot = 0; slot < TEAM_SELECTION::SLOTS; slot++) add_row(list, slot + heading, slot);
}

SCREEN_POINT TACTICS_SCREEN::point_of(uint16_t word) const
{
    const FORMATION &formation = state.current.formation;
    const int in_the_centre = formation.find_slot_by_position((word & ANY_ROLE) | LANE_CENTRE);
    return get_position_point(word, playing, in_the_centre >= 0 && state.find_squad_slot_of_position(in_the_centre) >= 0);
}

SCREEN_POINT TACTICS_SCREEN::point_of(PITCH_POINT cell) const
{
    const int width = playing.x2 - playing.x1, height = playing.y2 - playing.y1;
    return {playing.x1 + width * cell.x / PITCH_POINT::WIDTH + width / PITCH_POINT::WIDTH / 2,
            playing.y2 - height * cell.y / PITCH_POINT::LENGTH - width / (2 * PITCH_POINT::WIDTH)};
}

static RECT around(SCREEN_POINT at, int radius) { return {at.x - radius, at.y - radius, at.x + radius - 1, at.y + radius - 1}; }

void TACTICS_SCREEN::add_marker(SCREEN_POINT at, int position, bool shared, bool custom) const
{
    const int slot = state.find_squad_slot_of_position(position);
    TITLE_COLOURS shirt = colours();
    if (state.current.formation.get_position(position) & ROLE_GOALKEEPER) {
        const COLOUR *first = state.occasion.club->kit_colours[2 * (std::clamp(state.kit, 1, 3) - 1)];
        shirt = {colour_black, first && get_colour_family(first) == GREENS ? colour_yellow : colour_keeper};
    }
    if (state.get_squad_slot(slot).hurt) shirt = {colour_green, colour_dark_green};
    const LOOK look{.box = BOX_CIRCLE | BOX_FILLED | BOX_BORDER, .fill = shirt.fill, .colour = shirt.text};
    if (shared) add_label(around({at.x - 4, at.y - 4}, MARKER_RADIUS), "", look);
    if (custom)
        add_label(around(at, MARKER_RADIUS + 2), "",
                  {.box = BOX_CIRCLE | BOX_BORDER, .fill = colour_yellow, .colour = colour_yellow});
    const RECT rect = around(at, MARKER_RADIUS);
    if (state.read_only) return void(add_label(rect, state.format_squad_slot_number(slot), look));
    add_link(rect, state.format_squad_slot_number(slot), {MARKER, position},
             look.with_flags(GUIO::DRAGGABLE | GUIO::STAYS_RAISED));
    if (state.current.mode == OVERVIEW)
        add_link(rect, "", {RUN_HANDLE, position}, {.flags = GUIO::DRAGGABLE | GUIO::RIGHT_BUTTON});
}

void TACTICS_SCREEN::add_run(int position, PIXEL colour) const
{
    const FORMATION &formation = state.current.formation;
    const uint16_t aim = formation.get_position(position, true);
    const SCREEN_POINT from = point_of(formation.get_position(position));
    SCREEN_POINT to = point_of(aim);
    if (formation.find_slot_by_position(aim) >= 0) { // the arrow stops short of the man who stands there
        if (std::abs(to.y - from.y) <= std::abs(to.x - from.x)) to.x += to.x > from.x ? -13 : 13;
        else to.y += to.y < from.y ? 16 : -18;
    }
    add_line(from.x, from.y, to.x, to.y, colour);
    const double back = std::atan2(from.y - to.y, from.x - to.x);
    for (const double turn : {std::numbers::pi / 7, -std::numbers::pi / 7})
        add_line(to.x, to.y, to.x + int(std::lround(8 * std::cos(back + turn))),
                 to.y + int(std::lround(8 * std::sin(back + turn))), colour);
}

void TACTICS_SCREEN::add_overview() const
{
    const FORMATION &formation = state.current.formation;
    for (const bool markers : {false, true}) // all runs lie below all markers
        for (int position = 0; position < ELEVEN; position++) {
            const int slot = state.find_squad_slot_of_position(position);
            bool shared = false;
            if (slot < 0 || !formation.follows_same_position(position, shared)) continue;
            const SCREEN_POINT at = point_of(formation.get_position(position));
            if (markers) {
                add_marker({at.x, at.y - 5}, position, shared, formation.has_custom_positions(position));
                add_label({at.x - 38, at.y + 7, at.x + 38, at.y + 21},
                          state.format_squad_slot_name(slot, SURNAME, TACTICS_SCREEN_STATE::OWN_SIDE, true));
            } else if (formation.get_position(position) != formation.get_position(position, true))
                add_run(position, state.get_squad_slot(slot).hurt ? colour_green : colour_silver);
        }
}

void TACTICS_SCREEN::add_zones() const
{
    const TACTICS_EDIT_SET &set = state.current;
    const auto rect_of = [&](BALL_ZONE zone) {
        const int width = playing.x2 - playing.x1, height = playing.y2 - playing.y1;
        return RECT{
            playing.x1 + width * zone.across / BALL_ZONE::ACROSS, playing.y2 - height * (zone.along + 1) / BALL_ZONE::ALONG,
            playing.x1 + width * (zone.across + 1) / BALL_ZONE::ACROSS, playing.y2 - height * zone.along / BALL_ZONE::ALONG};
    };
    for (int index = 0; index < BALL_ZONE::COUNT; index++)
        add_link(rect_of({index / BALL_ZONE::ALONG, index % BALL_ZONE::ALONG}), "", {SET_ZONE, index},
                 {.box = BOX_OUTLINE, .fill = colour_zone_grid, .flags = GUIO::STAYS_RAISED});
    if (set.show_runs) add_label(rect_of(set.previous_zone), "", {.box = BOX_OUTLINE, .fill = colour_grey});
    add_label(rect_of(set.zone), "", {.box = BOX_OUTLINE, .fill = colour_yellow});

    for (const bool markers : {false, true})
        for (int position = 0; position < ELEVEN; position++) {
            const int slot = state.find_squad_slot_of_position(position);
            bool shared = false;
            if (slot < 0 || !set.formation.shares_actual_position(position, set.phase(), set.zone, shared)) continue;
            const SCREEN_POINT at = point_of(set.formation.get_actual_position(position, set.phase(), set.zone));
            const SCREEN_POINT from =
                point_of(set.formation.get_actual_position(position, set.phase_of(set.previous_mode), set.previous_zone));
            if (markers) add_marker(at, position, shared, set.formation.is_custom_position(position, set.phase(), set.zone));
            else if (set.show_runs)
                add_line(from.x, from.y, at.x, at.y, state.get_squad_slot(slot).hurt ? colour_green : colour_orange);
        }
}

void TACTICS_SCREEN::build()
{
    const FORMATION &formation = state.current.formation;
    human_manager->select_formation_slot(state.occasion.reserves, state.occasion.club);
    if (!state.fixture) set_club_background(state.occasion.club);
    else if (!set_stadium_background(state.fixture->stadium, true)) set_competition_background(state.fixture->comp);
    add_title(state.format_title(), colours());
    build_menubar();
    add_menus();
    const std::string name = formation.name + std::string(formation.saved ? "" : "*");
    add_label({110, 105, 440, 140}, name, {.box = BOX_SHADED, .font = fitting_font(name, 320, 4), .colour = colour_yellow});
    if (formation.password[0])
        add_label({340, 105, 440, 125}, format_message("LOCKED  "), {.format = TEXT_RIGHT, .colour = colour_orange});
    add_mode_buttons();
    add_player_list();

    playing = draw_pitch({450, 145, 780, 545}, false, 4);
    if (state.current.mode == OVERVIEW) add_overview();
    else add_zones();
    if (state.read_only) return add_back_next_buttons();
    const int buttons = add_area(BOTTOM_BAND, {.columns = {3, 1}});
    add_button(in_cell(buttons, 0, 0), format_message("Cancel"), {CANCEL}, BUTTON_LOOK.with_font(3));
    add_button(in_cell(buttons, 1, 0), format_message("Ok"), {OK}, BUTTON_LOOK.with_font(3));
    add_hot_key(KEY_ESCAPE, {CANCEL});
}
