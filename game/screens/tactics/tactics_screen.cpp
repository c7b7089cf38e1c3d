#include "game/screens/tactics/tactics_screen.h"

#include "game/screens/club/club_views.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/screens/tactics/instructions.h"

void open_tactics_screen(const TACTICS_OCCASION &occasion) { screen_manager.open<TACTICS_SCREEN>(occasion); }
void open_tactics_screen(const CLUB *club, bool reserves) { open_tactics_screen({.club = club, .reserves = reserves}); }
void open_match_tactics_screen(const CLUB *club, int place, bool reserves)
{
    open_tactics_screen({.club = club, .reserves = reserves, .stored_match = place});
}

TACTICS_SCREEN::TACTICS_SCREEN(const TACTICS_OCCASION &occasion)
    : state(occasion), view(occasion.engine ? MATCH_RATING : CONDITION)
{
    if (!state.read_only) kind = WORKING_POPUP;
}

bool TACTICS_SCREEN::is_same_popup(const SCREEN &other) const
{
    const auto *screen = dynamic_cast<const TACTICS_SCREEN *>(&other);
    return screen && screen->state.occasion.club == state.occasion.club &&
           screen->state.occasion.reserves == state.occasion.reserves;
}

void TACTICS_SCREEN::tell(const std::string &title, const std::string &heading, const COMP_TEXT &text, TASK on_yes) const
{
    ask({.heading = heading,
         .text = text,
         .answers = on_yes ? no_or_yes_then(on_yes) : std::vector{leave(format_message("Ok"))},
         .title = title,
         .colours = colours()});
}

static SCREEN_POINT centre_of(const RECT &rect) { return {(rect.x1 + rect.x2 + 1) / 2, (rect.y1 + rect.y2 + 1) / 2}; }

/// Whatever of a row is hit, it is its player who is meant.
void TACTICS_SCREEN::drop_on_row(const SCREEN_EVENT &event)
{
    const SCREEN_POINT at = centre_of(event.dropped_on.rect);
    for (int slot = 0; slot < TEAM_SELECTION::SLOTS; slot++) {
        const RECT &row = screen_manager.display().object(row_objects[slot]).rect;
        if (at.y < row.y1 || at.y > row.y2 + 1 || at.x > row.x2) continue;
        if (event.command == CAPTAIN) state.set_captain(slot);
        else if (event.command == PENALTY_TAKER) state.set_penalty_taker(int(event.data), slot);
        else state.swap_squad_slots(int(event.data), slot);
        return;
    }
}

static uint64_t next_option(const INSTRUCTION_GROUP &group, uint64_t set)
{
    return group.options[(group.chosen(set) + 1) % group.options.size()].bit;
}

static uint8_t next_marking(int type)
{
    if (type & MARK_NONE) return MARK_ZONAL;
    return type & MARK_ZONAL ? MARK_MAN : MARK_NONE;
}

bool TACTICS_SCREEN::edit_list(const SCREEN_EVENT &event)
{
    const int number = int(event.data);
    switch (event.command) {
    case SET_VIEW: view = number; break;
    case ROW: open_player_instructions(state, number); break;
    case CAPTAIN:
    case PENALTY_TAKER:
    case NUMBER: drop_on_row(event); break;
    case NEXT_INSTRUCTION:
        state.change([&](TACTICS_EDIT_SET &set) {
            const INSTRUCTION_GROUP &group = player_instruction_groups().at(view - FIRST_INSTRUCTION);
            return set.formation.set_player_instruction(number,
                                                        next_option(group, set.formation.get_player_instructions(number)));
        });
        break;
    case NEXT_MARKING:
        state.change([&](TACTICS_EDIT_SET &set) {
            return set.formation.set_marking_type(number, next_marking(set.formation.get_marking_type(number)));
        });
        break;
    default: return false;
    }
    return true;
}

uint16_t TACTICS_SCREEN::nearest_position(SCREEN_POINT to) const
{
    const auto distance = [&](uint16_t word) { return std::hypot(point_of(word).x - to.x, point_of(word).y - to.y); };
    uint16_t nearest = ROLE_GOALKEEPER;
    for (int role = 1; role < ROLE_COUNT; role++)
        for (int lane = 0; lane < LANE_COUNT; lane++)
            if (distance(position_word(role, lane)) < distance(nearest)) nearest = position_word(role, lane);
    return nearest;
}

void TACTICS_SCREEN::move_position(int position, SCREEN_POINT to)
{
    const uint16_t word = nearest_position(to);
    const int holder = state.current.formation.find_slot_by_position(word);
    if (holder == position) return;
    state.change([&](TACTICS_EDIT_SET &set) {
        return holder >= 0 ? set.formation.swap_slots(position, holder) : set.formation.set_position(position, word);
    });
}

void TACTICS_SCREEN::move_in_zone(int position, SCREEN_POINT to)
{
    const PITCH_POINT cell{int16_t((to.x - playing.x1) * PITCH_POINT::WIDTH / playing.width()),
                           int16_t((playing.y2 - to.y) * PITCH_POINT::LENGTH / playing.height())};
    const int holder = state.current.formation.find_slot_at(state.current.phase(), state.current.zone, cell);
    if (holder == position) return;
    state.change([&](TACTICS_EDIT_SET &set) {
        return holder >= 0 ? set.formation.swap_actual_positions(position, holder, set.phase(), set.zone)
                           : set.formation.set_actual_position(position, set.phase(), set.zone, cell);
    });
}

void TACTICS_SCREEN::paste_positions()
{
    state.change([&](TACTICS_EDIT_SET &set) {
        return copied_zones ? set.formation.set_phase_positions(set.phase(), *copied_zones)
                            : copied_zone && set.formation.set_zone_positions(set.phase(), set.zone, *copied_zone);
    });
}

static bool reflect(TACTICS_EDIT_SET &set)
{
    const bool done = set.formation.reflect_zone(set.phase(), set.zone);
    set.zone.across = BALL_ZONE::ACROSS - 1 - set.zone.across;
    return done;
}

bool TACTICS_SCREEN::edit_pitch(const SCREEN_EVENT &event)
{
    TACTICS_EDIT_SET &now = state.current;
    const int number = int(event.data);
    const SCREEN_POINT to = centre_of(event.dropped_on.rect);
    const bool on_the_pitch = playing.contains(to.x, to.y);
    if (event.command == SET_MODE || event.command == SET_ZONE) {
        now.previous_mode = now.mode;
        now.previous_zone = now.zone;
    }
    switch (event.command) {
    case SET_MODE: now.mode = PITCH_MODE(number); break;
    case SET_ZONE: now.zone = {number / BALL_ZONE::ALONG, number % BALL_ZONE::ALONG}; break;
    case TOGGLE_RUNS: now.show_runs = !now.show_runs; break;
    case UNDO: state.undo(); break;
    case COPY:
        copied_zone = now.formation.get_zone_positions(now.phase(), now.zone);
        copied_zones.reset();
        break;
    case COPY_ALL: copied_zones = now.formation.get_phase_positions(now.phase()); break;
    case PASTE: paste_positions(); break;
    case REFLECT: state.change(reflect); break;
    case MARKER:
        if (!on_the_pitch) break;
        if (now.mode == OVERVIEW) move_position(number, to);
        else move_in_zone(number, to);
        break;
    case RUN_HANDLE:
        if (on_the_pitch)
            state.change([&](TACTICS_EDIT_SET &set) { return set.formation.set_position(number, nearest_position(to), true); });
        break;
    default: return false;
    }
    return true;
}

void TACTICS_SCREEN::show_last_match() const { SHOWN_TEAM{state.occasion.club, state.occasion.reserves}.show_last_tactics(); }

SCREEN::CODE TACTICS_SCREEN::cancel()
{
    if (!state.current.changes_made) return CLOSE_POPUP;
    tell(format_message("Tactics"), format_message("Changes Made"),
         format_message("Changes have been made to the current tactics. Cancel all changes ?"), [] { return CLOSE_POPUP; });
    return REBUILD;
}

SCREEN::CODE TACTICS_SCREEN::confirm()
{
    const TASK apply = [this] {
        state.apply_changes();
        return CLOSE_POPUP;
    };
    const COMP_TEXT question = state.build_confirmation();
    if (question.text.empty()) return apply();
    tell(format_message("Tactics"), format_message("Please Confirm"), question, apply);
    return REBUILD;
}

SCREEN::CODE TACTICS_SCREEN::own_action(const SCREEN_EVENT &event)
{
    switch (event.command) {
    case CANCEL: return cancel();
    case OK: return confirm();
    case TEAM_INSTRUCTIONS: open_team_instructions(state); break;
    case PENALTY_TAKERS: open_penalty_takers_screen(state.occasion.club, state.occasion.reserves); break;
    case LAST_MATCH: show_last_match(); break;
    default:
        if (!edit_list(event) && !edit_pitch(event) && !handle_file_command(event)) return STAY;
    }
    return REBUILD;
}
