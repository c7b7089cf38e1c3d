// The choices for a new game: the nations whose leagues are run, the home nation, and the size of the game.
#include "engine/program.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/screens/popups.h"
#include "game/screens/shell/shell.h"
#include "game/shell/game_config.h"

namespace {

/// The name of the divisions that are run only if the player wants them. Null if the nation has none.
const char *lower_divisions_of(const NATION *nation)
{
    static constexpr std::pair<NAME, const char *> NAMES[] = {
        {key::ENGLAND, "Conference Division"}, {key::GERMANY, "Regional Divisions"}, {key::ITALY, "Serie C2"},
        {key::PORTUGAL, "Second Division B"},  {key::SPAIN, "Second Division B"},    {key::SWEDEN, "Second Division"}};
    for (const auto &[name, text] : NAMES)
        if (nation == name) return text;
    return nullptr;
}

/// The game's rule. Every present machine has more.
int needed_memory_mb(size_t running_nations) { return 32 + 4 * int(running_nations); }

class NEW_GAME_SCREEN : public GAME_SCREEN
{
public:
    explicit NEW_GAME_SCREEN(std::optional<NEW_GAME_ANSWER> &result) : answer(result)
    {
        for (const int index : sort_key_nations())
            if (key_nations[index].nation) nations.push_back({key_nations[index].nation});
    }

private:
    enum RUNS { NOT_RUN, IN_BACKGROUND, IN_FOREGROUND };
    static constexpr int ROWS = 13;

    struct NATION_ROW {
        ref<NATION> nation;
        RUNS runs = NOT_RUN;
        bool lower_divisions = false;
    };

    static LOOK toggle_look(bool on)
    {
        return {.box = BOX_BUTTON, .fill = on ? colour_green : colour_dark_navy, .colour = on ? colour_white : colour_silver};
    }

    void add_nation_row(int list, int row, NATION_ROW &entry)
    {
        const HOT_SPOT step = on_click([this, &entry] { step_nation(entry); });
        PIXEL colour = colour_light_grey;
        if (entry.runs == IN_FOREGROUND) colour = colour_yellow;
        if (entry.runs == IN_BACKGROUND) colour = colour_light_cyan;
        add_link(in_cell(list, 0, row), std::string(" ") + entry.nation->short_name, step,
                 {.format = TEXT_LEFT, .font = 2, .colour = colour});
        if (entry.runs == NOT_RUN) return;
        add_link(in_cell(list, 1, row), format_message("[Background|Foreground]", entry.runs == IN_FOREGROUND), step,
                 {.colour = colour});
        if (const char *text = lower_divisions_of(entry.nation))
            add_button(in_cell(list, 2, row), translate(text),
                       on_click([&entry] { entry.lower_divisions = !entry.lower_divisions; }),
                       toggle_look(entry.lower_divisions));
        if (entry.runs == IN_FOREGROUND)
            add_button(in_cell(list, 3, row), format_message("Home"),
                       on_click([this, &entry] { choices.default_nation = entry.nation; }),
                       toggle_look(entry.nation == choices.default_nation));
    }

    /// Adds a row of buttons that set `chosen`.
    template <class VALUE> static void add_choice(int x1, int x2, const std::string &label, VALUE &chosen,
                                                  std::initializer_list<std::pair<const char *, VALUE>> options)
    {
        add_label({x1, 485, x2, 510}, label, {.box = BOX_SHADED, .font = 2});
        const int row = add_area({x1, 513, x2, 543}, {.columns = int(options.size())});
        for (int column = 0; const auto &[text, value] : options)
            add_button(in_cell(row, column++, 0), translate(text), on_click([&chosen, value] { chosen = value; }),
                       toggle_look(value == chosen).with_font(2));
    }

    void build_column() override {}
    void add_history_buttons() override {}

    void build_page() override
    {
        set_random_background();
        add_label({10, 10, 790, 60}, format_message("New Game"), {.box = BOX_BUTTON, .fill = colour_navy, .font = 7});
        add_label({10, 66, 790, 122},
                  format_message("Click a nation once to run its leagues in the background, twice to play there.\n"
                                 "To manage a club of its lowest divisions, also click the button that appears beside it.\n"
                                 "The game begins in the break before the new season of your home nation."),
                  {.box = BOX_SHADED, .font = 2, .colour = colour_yellow});
        for (const int side : {0, 1}) {
            const int list = add_area({10 + 393 * side, 128, 397 + 393 * side, 478}, {{26, 18, 28, 11}, ROWS, BOX_SHADED});
            for (int index = side * ROWS; index < std::min<int>((side + 1) * ROWS, int(nations.size())); index++)
                add_nation_row(list, index % ROWS, nations[index]);
        }
        add_choice(10, 330, format_message("Game Size:"), game_config.game_size,
                   {{"Normal", NORMAL_GAME}, {"Small", SMALL_GAME}, {"Smallest", SMALLEST_GAME}});
        add_choice(340, 560, format_message("Use Real Players:"), choices.real_players, {{"Yes", true}, {"No", false}});
        add_choice(570, 790, format_message("Keep For Quick Start"), keep, {{"Yes", true}, {"No", false}});
        const int band = add_area({10, BOTTOM_BAND.y1, 790, BOTTOM_BAND.y2}, {.columns = 2});
        add_button(in_cell(band, 0, 0), format_message("Cancel"), on_click([] { return END_LOOP; }), BUTTON_LOOK.with_font(3));
        add_button_or_dead(in_cell(band, 1, 0), format_message("Start"),
                           on_click_if(choices.default_nation, [this] { return start(); }), BUTTON_LOOK.with_font(3));
    }

    /// The default nation must be run in the foreground. If it no longer is, another one takes its place.
    void step_nation(NATION_ROW &entry)
    {
        entry.runs = RUNS((entry.runs + 1) % 3);
        if (choices.default_nation == entry.nation) choices.default_nation = nullptr;
        for (const NATION_ROW &other : nations)
            if (!choices.default_nation && other.runs == IN_FOREGROUND) choices.default_nation = other.nation;
    }

    CODE start()
    {
        choices.size = game_config.game_size;
        choices.nations.clear();
        for (const NATION_ROW &entry : nations)
            if (entry.runs != NOT_RUN)
                choices.nations.push_back({entry.nation, entry.runs == IN_FOREGROUND, entry.lower_divisions});
        if (!has_switch("-dontcheckram") && get_total_memory_mb() < needed_memory_mb(choices.nations.size())) {
            show_notice(format_message("Not enough memory"), format_message("Not enough memory to select that many leagues"));
            return REBUILD;
        }
        answer = {choices, keep};
        return END_LOOP;
    }

    std::optional<NEW_GAME_ANSWER> &answer;
    std::vector<NATION_ROW> nations;
    NEW_GAME_CHOICES choices{.stored_matches = game_config.stored_matches};
    bool keep = false;
};

} // namespace

std::optional<NEW_GAME_ANSWER> run_new_game_screen()
{
    std::optional<NEW_GAME_ANSWER> answer;
    screen_manager.open<NEW_GAME_SCREEN>(answer);
    screen_manager.monitor();
    return answer;
}
