// The pitch of the tactics screen. A `position` is a slot of the formation, and a `word` the role and lane that it has.
#include "game/screens/tactics/tactics_parts.h"

#include "game/database/database.h"

#include <numbers>

constexpr int ELEVEN = FORMATION::SLOTS, MARKER_RADIUS = 13;
constexpr int LIFT = 5; ///< in pixels: the markers of the overview are drawn higher, to leave room for the names below them
constexpr PIXEL colour_keeper = make_colour(0, 144, 0), colour_zone_grid = make_colour(0, 96, 0);

// ---- Editing

uint16_t PITCH_EDITOR::nearest_position(SCREEN_POINT to) const
{
    const auto distance = [&](uint16_t word) { return std::hypot(point_of(word).x - to.x, point_of(word).y - to.y); };
    uint16_t nearest = ROLE_GOALKEEPER;
    for (int role = 1; role < ROLE_COUNT; role++)
        for (int lane = 0; lane < LANE_COUNT; lane++)
            if (distance(position_word(role, lane)) < distance(nearest)) nearest = position_word(role, lane);
    return nearest;
}

void PITCH_EDITOR::move_position(int position, SCREEN_POINT to)
{
    const uint16_t word = nearest_position(to);
    const int holder = state.current.formation.find_slot_by_position(word);
    if (holder == position) return;
    state.change([&](TACTICS_EDIT_SET &set) {
        return holder >= 0 ? set.formation.swap_slots(position, holder) : set.formation.set_position(position, word);
    });
}

void PITCH_EDITOR::move_in_zone(int position, SCREEN_POINT to)
{
    // The marker is bigger than two cells. It goes to the lowest one on the left that it covers whole.
    const auto first_covered = [](int pixels, int cells, int size) {
        return int16_t(std::clamp((pixels * cells + size - 1) / size, 0, cells - 1));
    };
    const PITCH_POINT cell{first_covered(to.x - MARKER_RADIUS - playing.x1, PITCH_POINT::WIDTH, playing.width()),
                           first_covered(playing.y2 - to.y - MARKER_RADIUS, PITCH_POINT::LENGTH, playing.height())};
    const int holder = state.current.formation.find_slot_at(state.current.phase(), state.current.zone, cell);
    if (holder == position) return;
    state.change([&](TACTICS_EDIT_SET &set) {
        return holder >= 0 ? set.formation.swap_actual_positions(position, holder, set.phase(), set.zone)
                           : set.formation.set_actual_position(position, set.phase(), set.zone, cell);
    });
}

void PITCH_EDITOR::paste_positions()
{
    state.change([&](TACTICS_EDIT_SET &set) {
        return copied_zones ? set.formation.set_phase_positions(set.phase(), *copied_zones)
                            : copied_zone && set.formation.set_zone_positions(set.phase(), set.zone, *copied_zone);
    });
}

/// Mirrors the positions into the zone on the other side of the pitch, and then shows that zone.
static bool reflect(TACTICS_EDIT_SET &set)
{
    const bool done = set.formation.reflect_zone(set.phase(), set.zone);
    set.zone.across = BALL_ZONE::ACROSS - 1 - set.zone.across;
    return done;
}

/// Also remembers what was shown before, because the runs are drawn from there.
void PITCH_EDITOR::show_at(PITCH_MODE mode, BALL_ZONE zone)
{
    TACTICS_EDIT_SET &now = state.current;
    now.previous_mode = now.mode;
    now.previous_zone = now.zone;
    now.mode = mode;
    now.zone = zone;
}

void PITCH_EDITOR::list_edit_entries(int menu)
{
    TACTICS_EDIT_SET &now = state.current;
    const auto copy_all = [this] { copied_zones = state.current.formation.get_phase_positions(state.current.phase()); };
    const auto copy = [this] {
        copied_zone = state.current.formation.get_zone_positions(state.current.phase(), state.current.zone);
        copied_zones.reset();
    };
    const bool in_zone = now.mode != OVERVIEW;
    add_entry(menu, format_message("Undo"), task_if(state.undo_copy.has_value(), [this] { state.undo(); }));
    add_entry(menu, format_message("Copy"), task_if(in_zone, copy));
    add_entry(menu, format_message("Copy All"), task_if(in_zone, copy_all));
    add_entry(menu, format_message("Paste"), task_if(in_zone && (copied_zone || copied_zones), [this] { paste_positions(); }));
    add_entry(menu, format_message("Reflect"), task_if(in_zone, [this] { state.change(reflect); }));
    add_entry(menu, format_message("[Show Runs|Hide Runs]", now.show_runs),
              task_if(in_zone, [&now] { now.show_runs = !now.show_runs; }));
}

HOT_SPOT PITCH_EDITOR::on_drop_on_pitch(std::function<void(SCREEN_POINT to)> work) const
{
    return on_drop([this, work = std::move(work)](const SCREEN_EVENT::DROP &drop) {
        const SCREEN_POINT to = centre_of(drop.rect);
        if (playing.contains(to.x, to.y)) work(to);
    });
}

// ---- Building

void PITCH_EDITOR::add_mode_buttons()
{
    const int row = add_area({450, 105, 780, 140}, {.columns = 3});
    const LOOK look{.box = BOX_BUTTON, .fill = colour_grass, .font = 2};
    for (const PITCH_MODE mode : {OVERVIEW, WITH_BALL_MODE, WITHOUT_BALL_MODE}) {
        const PLACEMENT place = in_cell(row, mode - OVERVIEW, 0);
        const std::string text = format_message("[Overview|With Ball|Without Ball]", mode - OVERVIEW);
        const auto show = [this, mode] { show_at(mode, state.current.zone); };
        if (mode == state.current.mode) add_label(place, text, look.with_box(BOX_FOCUS).with_colour(colour_yellow));
        else add_button_or_dead(place, text, on_click_if(!state.read_only, show), look);
    }
}

bool PITCH_EDITOR::is_centre_lane_taken(uint16_t word) const
{
    const int in_the_centre = state.current.formation.find_slot_by_position((word & ANY_ROLE) | LANE_CENTRE);
    return in_the_centre >= 0 && state.find_squad_slot_of_position(in_the_centre) >= 0;
}

SCREEN_POINT PITCH_EDITOR::point_of(uint16_t word) const { return get_position_point(word, playing, is_centre_lane_taken(word)); }

SCREEN_POINT PITCH_EDITOR::point_of(PITCH_POINT cell) const
{
    const int width = playing.x2 - playing.x1, height = playing.y2 - playing.y1;
    return {playing.x1 + width * cell.x / PITCH_POINT::WIDTH + width / (2 * PITCH_POINT::WIDTH),
            playing.y2 - height * cell.y / PITCH_POINT::LENGTH - height / (2 * PITCH_POINT::LENGTH)};
}

static RECT around(SCREEN_POINT at, int radius) { return {at.x - radius, at.y - radius, at.x + radius - 1, at.y + radius - 1}; }

void PITCH_EDITOR::add_marker(SCREEN_POINT at, int position, bool shared, bool custom)
{
    const int slot = state.find_squad_slot_of_position(position);
    TITLE_COLOURS shirt = get_shirt_colours(state);
    if (state.current.formation.get_position(position) & ROLE_GOALKEEPER) {
        const int kit = std::clamp(state.kit, 1, 3) - 1;
        const COLOUR *main_colour = state.occasion.club->kit_colours[2 * kit]; // each kit has two
        shirt = {colour_black, main_colour && get_colour_family(main_colour) == GREENS ? colour_yellow : colour_keeper};
    }
    if (state.get_squad_slot(slot).hurt) shirt = {colour_green, colour_dark_green};
    const LOOK look{.box = BOX_CIRCLE | BOX_FILLED | BOX_BORDER, .fill = shirt.fill, .colour = shirt.text};
    if (shared) add_label(around({at.x - 4, at.y - 4}, MARKER_RADIUS), "", look);
    if (custom)
        add_label(around(at, MARKER_RADIUS + 1), "",
                  {.box = BOX_CIRCLE | BOX_BORDER, .fill = colour_yellow, .colour = colour_yellow});
    const RECT rect = around(at, MARKER_RADIUS);
    if (state.read_only) {
        add_label(rect, state.format_squad_slot_number(slot), look);
        return;
    }
    const auto move = [this, position](SCREEN_POINT to) {
        if (state.current.mode == OVERVIEW) move_position(position, to);
        else move_in_zone(position, to);
    };
    const auto send_running = [this, position](SCREEN_POINT to) {
        state.change(
            [&](TACTICS_EDIT_SET &set) { return set.formation.set_position(position, nearest_position(to), EXTRA_POSITION); });
    };
    add_link(rect, state.format_squad_slot_number(slot), on_drop_on_pitch(move),
             look.with_flags(GUIO::DRAGGABLE | GUIO::STAYS_RAISED));
    if (state.current.mode == OVERVIEW)
        add_link(rect, "", on_drop_on_pitch(send_running), {.flags = GUIO::DRAGGABLE | GUIO::RIGHT_BUTTON});
}

void PITCH_EDITOR::add_run(int position, PIXEL colour) const
{
    const FORMATION &formation = state.current.formation;
    const uint16_t aim = formation.get_position(position, EXTRA_POSITION);
    const SCREEN_POINT from = point_of(formation.get_position(position));
    SCREEN_POINT to = point_of(aim);
    if (formation.find_slot_by_position(aim) >= 0) {            // the arrow stops beside the player who is there
        constexpr int ABOVE = MARKER_RADIUS + LIFT, BELOW = 16; // below the marker is the player's name
        if (std::abs(to.y - from.y) <= std::abs(to.x - from.x)) to.x += to.x > from.x ? -MARKER_RADIUS : MARKER_RADIUS;
        else to.y += to.y < from.y ? BELOW : -ABOVE;
    }
    add_line(from.x, from.y, to.x, to.y, colour);
    const double back = std::atan2(from.y - to.y, from.x - to.x);
    for (const double turn : {std::numbers::pi / 7, -std::numbers::pi / 7})
        add_line(to.x, to.y, to.x + int(std::lround(8 * std::cos(back + turn))),
                 to.y + int(std::lround(8 * std::sin(back + turn))), colour);
}

void PITCH_EDITOR::add_overview()
{
    const FORMATION &formation = state.current.formation;
    for (const bool markers : {false, true}) // draw all runs first, so that the markers cover them
        for (int position = 0; position < ELEVEN; position++) {
            const int slot = state.find_squad_slot_of_position(position);
            bool shared = false;
            if (slot < 0 || !formation.follows_same_position(position, shared)) continue;
            const SCREEN_POINT at = point_of(formation.get_position(position));
            if (markers) {
                add_marker({at.x, at.y - LIFT}, position, shared, formation.has_custom_positions(position));
                constexpr int FONT = 1;
                const RECT place = get_name_place(at, playing, is_centre_lane_taken(formation.get_position(position)));
                const std::string name = state.format_squad_slot_name(slot, SURNAME, TACTICS_SCREEN_STATE::OWN_SIDE,
                                                                      TACTICS_SCREEN_STATE::NOTHING_INSTEAD);
                add_label(place, cut_to_width(name, FONT, place.width()), {.font = FONT});
            } else if (formation.get_position(position) != formation.get_position(position, EXTRA_POSITION))
                add_run(position, state.get_squad_slot(slot).hurt ? colour_green : colour_silver);
        }
}

void PITCH_EDITOR::add_zones()
{
    const TACTICS_EDIT_SET &set = state.current;
    const auto rect_of = [&](BALL_ZONE zone) {
        const int width = playing.x2 - playing.x1, height = playing.y2 - playing.y1;
        return RECT{
            playing.x1 + width * zone.across / BALL_ZONE::ACROSS, playing.y2 - height * (zone.along + 1) / BALL_ZONE::ALONG,
            playing.x1 + width * (zone.across + 1) / BALL_ZONE::ACROSS, playing.y2 - height * zone.along / BALL_ZONE::ALONG};
    };
    for (int index = 0; index < BALL_ZONE::COUNT; index++) {
        const BALL_ZONE zone{index / BALL_ZONE::ALONG, index % BALL_ZONE::ALONG};
        add_link(rect_of(zone), "", on_click([this, zone] { show_at(state.current.mode, zone); }),
                 {.box = BOX_OUTLINE, .fill = colour_zone_grid, .flags = GUIO::STAYS_RAISED});
    }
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

void PITCH_EDITOR::build()
{
    add_mode_buttons();
    playing = draw_pitch({450, 145, 780, 545}, STANDING, 4);
    if (state.current.mode == OVERVIEW) add_overview();
    else add_zones();
}
