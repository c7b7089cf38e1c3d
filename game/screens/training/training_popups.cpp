#include "game/screens/training/training_popups.h"

#include "game/database/person_names.h"
#include "game/screens/popups.h"
#include "game/screens/tactics/pitch_view.h"

#include <utility>

namespace {

constexpr LOOK FREE = BUTTON_LOOK.with_font(2), TAKEN = FREE.with_fill(colour_navy).with_colour(colour_yellow);
constexpr LOOK LABEL{.format = TEXT_LEFT, .font = 2, .colour = colour_light_cyan};

class SCHEDULE_EDITOR : public POPUP_SCREEN
{
public:
    explicit SCHEDULE_EDITOR(std::shared_ptr<TRAINING_EDIT_SESSION> for_session)
        : POPUP_SCREEN(for_session->club), session(std::move(for_session)), schedule(session->current_schedule())
    {
        if (schedule.type != TRAINING_SCHEDULE::UNUSED_SCHEDULE) name = schedule.name;
    }

private:
    bool has_name() const { return name.find_first_not_of(' ') != std::string::npos; }

    void build_page() override
    {
        add_club_frame(session->club, format_message("{}<%s - Club Name(e.g.Falkirk)>{} Training", brief(session->club)),
                       session->current_schedule().name);
        draw_pitch(CONTENT_RECT, LYING, 4, add_area(CONTENT_RECT));
        const int table = add_area(CONTENT_RECT, {.columns = {30, 17, 17, 17, 17}, .rows = 12});
        int row = 1;
        add_label(in_cell(table, 0, row), format_message(" Name"), LABEL);
        add_edit_field(in_cell(table, 1, row++, {315, 0, 540, 0}), name, TRAINING_SCHEDULE::LONGEST_TYPED_NAME, {},
                       FIELD_LOOK.with_flags(std::exchange(first_build, false) && name.empty() ? GUIO::STARTS_EDITING : 0));
        row++;
        for (int category = 0; category < TRAINING_CATEGORIES; category++) add_intensities(table, row++, category);
        row++;
        add_places(table, row++,
                   {format_message(" New Position"), format_message("None<%s - COMMENT - new training position>"),
                    format_message("Specific<%s - COMMENT - new training position>")},
                   TRAINED_ROLES, schedule.new_position(), &TRAINING_SCHEDULE::set_new_position);
        add_places(table, row,
                   {format_message(" New Side"), format_message("None<%s - COMMENT - new training side>"),
                    format_message("Specific<%s - COMMENT - new training side>")},
                   TRAINED_SIDES, schedule.new_side(), &TRAINING_SCHEDULE::set_new_side);
        ok_is_live = has_name();
        add_form_answers(
            {closing_answer(format_message("Cancel")), {format_message("Ok"), task_if(ok_is_live, [this] { return apply(); })}});
    }

    void add_intensities(int table, int row, int category)
    {
        add_label(in_cell(table, 0, row), " " + get_training_category_name(category), LABEL);
        int column = 1;
        for (const int intensity : TRAINING_INTENSITIES)
            add_option_button(in_cell(table, column++, row), get_training_intensity_name(intensity),
                              schedule.intensity[category] == intensity,
                              on_click([=, this] { schedule.set_intensity(category, intensity); }));
    }

    struct PLACE_TEXTS {
        std::string label, none, specific;
    };

    void add_places(int table, int row, const PLACE_TEXTS &texts, std::span<const POSITION_BIT> places, uint16_t chosen,
                    void (TRAINING_SCHEDULE::*choose)(uint16_t))
    {
        const auto choosing = [this, choose](uint16_t place) { return on_click([=, this] { (schedule.*choose)(place); }); };
        add_label(in_cell(table, 0, row), texts.label, LABEL);
        add_option_button(in_cell(table, 1, row), texts.none, !chosen, choosing(0));
        add_option_button(in_cell(table, 2, row), texts.specific, chosen, choosing(places.front()));
        if (!chosen) return;
        const int list = add_drop_down(
            add_button(in_cell(table, 3, row, {554, 0, 775, 0}), get_position_part_text(chosen), {}, BUTTON_LOOK.with_font(2)));
        for (const POSITION_BIT place : places) add_entry(list, get_position_part_text(place), choosing(place), place == chosen);
    }

    CODE apply()
    {
        if (name != schedule.name) {
            schedule.type = TRAINING_SCHEDULE::NAMED_BY_USER;
            schedule.unchanged = 0;
            copy_text(schedule.name, name);
        }
        session->replace_current_schedule(schedule);
        return CLOSE_POPUP;
    }

    /// Builds the page again if typing has made "Ok" live or dead. An input event is left to the menu bar and the links.
    CODE own_action(const SCREEN_EVENT &event) override { return ok_is_live != has_name() && !event.is_input() ? REBUILD : STAY; }

    std::shared_ptr<TRAINING_EDIT_SESSION> session;
    TRAINING_SCHEDULE schedule;
    std::string name;
    bool first_build = true, ok_is_live = false;
};

class COACH_ASSIGNMENT : public POPUP_SCREEN
{
public:
    explicit COACH_ASSIGNMENT(std::shared_ptr<TRAINING_EDIT_SESSION> for_session)
        : POPUP_SCREEN(for_session->club), session(std::move(for_session)), coaches(session->get_coaches())
    {
    }

private:
    void build_page() override
    {
        const std::vector<STAFF *> staff = list_training_staff(session->club);
        for (TRAINING_COACH &entry : coaches)
            if (!std::ranges::count(staff, entry.coach.get())) entry = {};

        add_club_frame(session->club, format_message("{}<%s - Club Name(e.g.Falkirk)>{} Training", brief(session->club)),
                       format_message("Coaches"));
        draw_pitch(CONTENT_RECT, LYING, 4, add_area(CONTENT_RECT));
        const int table = add_area(CONTENT_RECT, {.columns = {30, 14, 14, 14, 14, 14}, .rows = int(coaches.size()) * 2 + 1});
        int row = 1;
        // In `ratings`, any number but 0 means that he takes the category. How good he is at it is worked out when the training
        // is stored.
        for (TRAINING_COACH &entry : coaches) {
            if (entry.coach)
                add_link(in_cell(table, 0, row), " " + format_staff_name(entry.coach), link_to(entry.coach),
                         LABEL.with_colour(colour_light_grey));
            for (int category = 0; category < TRAINING_CATEGORIES; category++)
                add_button_or_dead(in_cell(table, category + 1, row), get_training_category_name(category),
                                   on_click_if(entry.coach != nullptr,
                                               [&entry, category] { entry.ratings[category] = !entry.ratings[category]; }),
                                   entry.ratings[category] ? TAKEN : FREE);
            row += 2;
        }
        const auto accept = [this] {
            session->replace_coaches(coaches);
            return CLOSE_POPUP;
        };
        add_answers({closing_answer(format_message("Cancel")), {format_message("Ok"), accept}});
    }

    std::shared_ptr<TRAINING_EDIT_SESSION> session;
    TRAINING_COACHES coaches;
};

} // namespace

void open_schedule_editor(const std::shared_ptr<TRAINING_EDIT_SESSION> &session)
{
    screen_manager.open<SCHEDULE_EDITOR>(session);
}

void open_coach_assignment(const std::shared_ptr<TRAINING_EDIT_SESSION> &session)
{
    screen_manager.open<COACH_ASSIGNMENT>(session);
}
