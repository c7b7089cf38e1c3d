// A manager warns or fines one of his players.
#include "game/database/person_names.h"
#include "game/people/fine.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"

namespace {

class DISCIPLINE_SCREEN_PAGE : public POPUP_SCREEN
{
public:
    explicit DISCIPLINE_SCREEN_PAGE(STAFF *own_player) : POPUP_SCREEN(own_player), player(own_player) {}

private:
    void build_page() override
    {
        if (!player->club) return add_answers({go_back()});
        set_staff_background(player);
        add_title(format_staff_name(player), get_title_colours(player->club));
        add_subtitle(format_message("Discipline Player"));

        const int table = add_area(CONTENT_RECT, {.columns = {22, 8, 40, 8, 22}, .rows = 14, .box = BOX_SHADED});
        const LOOK heading{.format = TEXT_LEFT, .font = 3, .colour = colour_light_cyan};
        const int left = CONTENT_RECT.x1 + 10, right = CONTENT_RECT.x2 - 10;
        add_wrapped_text(table, left, right, 0,
                         said("Specify the details of the disciplinary action for <%s - Player name(e.g.Dale Merriton)>{}",
                              full(PERSON(player))),
                         {.font = 3});
        add_label(in_cell(table, 0, 2, {left, 0, right, 0}), format_message("Disciplinary action:"), heading);
        add_step(table, 1, "-", level > FINE::OFFICIAL_WARNING, -1);
        add_label(in_cell(table, 2, 3), FINE::get_level_text(level), {.font = 3, .colour = colour_yellow});
        add_step(table, 3, "+", level < FINE::TWO_WEEKS, 1);
        add_label(in_cell(table, 0, 5, {left, 0, right, 0}), format_message("Reason For Disciplinary Action:"), heading);
        for (int offered = 0; offered < FINE::REASONS_OFFERED; offered++)
            add_option_button(in_cell(table, 2, 6 + offered), FINE::get_reason_text(offered), offered == reason,
                              on_click([this, offered] { reason = FINE::REASON(offered); }));
        const auto confirm = [this] {
            fine->apply_fine(player, level, reason);
            return CLOSE_POPUP;
        };
        add_answers({closing_answer(format_message("Cancel")), {format_message("Confirm"), confirm}});
    }

    void add_step(int table, int column, const std::string &sign, bool possible, int step)
    {
        add_button_or_dead(in_cell(table, column, 3), sign, on_click_if(possible, [this, step] { level += step; }));
    }

    STAFF *const player;
    int level = FINE::OFFICIAL_WARNING;
    FINE::REASON reason = FINE::NO_REASON;
};

} // namespace

void open_discipline_screen(STAFF *player) { screen_manager.open<DISCIPLINE_SCREEN_PAGE>(player); }
