// The program's settings. They are edited in a copy of `game_config`, which "Ok" applies and writes to its file.
#include "engine/language/language.h"
#include "engine/program.h"
#include "game/database/cash.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/shell/game.h"
#include "game/shell/game_config.h"

namespace {

class PREFERENCES_SCREEN : public POPUP_SCREEN
{
public:
    PREFERENCES_SCREEN() : POPUP_SCREEN(nullptr) { wanted.language = get_language(); }

private:
    struct SETTING {
        const char *label;
        CHOICES<int> choices;
        int current;
        std::function<void(int)> set;
        bool is_for_texts = false; ///< the host of a network game writes the texts for his guests too
    };

    template <class VALUE>
    static SETTING setting(const char *label, VALUE &value, std::initializer_list<std::pair<const char *, int>> texts)
    {
        SETTING row{label, {}, int(value), [&value](int chosen) { value = VALUE(chosen); }};
        for (const auto &[text, number] : texts) row.choices.push_back({translate(text), number});
        return row;
    }

    std::vector<SETTING> settings()
    {
        SETTING languages{"Language", {}, wanted.language, [this](int id) { wanted.change_language(id); }};
        for (int id = 0; id < language::COUNT; id++)
            if (is_language_available(id)) languages.choices.push_back({get_language_title(id), id});
        SETTING currencies = setting("Currency", wanted.currency, {});
        for (int id = 0; id < CURRENCY_COUNT; id++) currencies.choices.push_back({get_currency_name(id), id});
        SETTING wages = setting("Wages", wanted.wages, {{"Weekly", 0}, {"Monthly", 1}, {"Yearly", 2}});
        SETTING fonts = setting("Fonts", wanted.truetype, {{"TrueType", 1}, {"Bitmap", 0}});
        for (SETTING *row : {&languages, &currencies, &wages, &fonts}) row->is_for_texts = true;
        return {languages,
                currencies,
                wages,
                setting("Display", wanted.full_screen, {{"Full Screen", 1}, {"Windowed", 0}}),
                fonts,
                setting("Background Pictures", wanted.pictures, {{"On", 1}, {"Off", 0}}),
                setting("Sound", wanted.sound, {{"On", 1}, {"Off", 0}}),
                {"Print To", {{translate("File"), 0}}, 0, {}}, // there are no printers to choose from
                setting("Stored Matches (next new game)", wanted.stored_matches,
                        {{"5000", 5000}, {"10000", 10000}, {"20000", 20000}}),
                setting("Latest Scores Come In", wanted.background_ticks, {{"Quickly", 1}, {"Slowly", 3}, {"Very Slowly", 6}})};
    }

    void build_page() override
    {
        constexpr int PITCH = 37, HEIGHT = 28;
        set_random_background();
        add_title(get_game_title());
        add_subtitle(screen_manager.is_guest() ? format_message("Language, Money and Fonts are the Host's")
                                               : format_message("Preferences"));
        add_area(CONTENT_RECT, {.box = BOX_SHADED});
        for (int y = CONTENT_RECT.y1 + 14; const SETTING &row : settings()) {
            if (row.is_for_texts && screen_manager.is_guest()) continue; // his choice would change nothing
            add_label({150, y, 460, y + HEIGHT}, translate(row.label), {.format = TEXT_LEFT, .font = 3});
            add_setting({470, y, 740, y + HEIGHT}, row);
            y += PITCH;
        }
        add_form_answers({closing_answer(format_message("Cancel")), {format_message("Ok"), [this] { return apply(); }}});
    }

    static void add_setting(const RECT &place, const SETTING &row)
    {
        constexpr LOOK look = BUTTON_LOOK.with_font(2);
        if (row.choices.size() < 2) {
            const std::string only_one = row.choices.empty() ? get_language_title(language::ENGLISH) : row.choices[0].text;
            add_label(place, only_one, dead_look(look));
            return;
        }
        const auto current = std::ranges::find(row.choices, row.current, &CHOICE<int>::value);
        const int list = add_drop_down(add_button(place, current->text, {}, look));
        for (const CHOICE<int> &choice : row.choices)
            add_entry(list, choice.text, on_click([set = row.set, value = choice.value] { set(value); }),
                      choice.value == row.current);
    }

    CODE apply() const
    {
        game_config = wanted;
        if (!game_config.apply()) end_program(-1);
        game_config.write();
        return CLOSE_POPUP;
    }

    GAME_CONFIG wanted = game_config;
};

} // namespace

void open_preferences_screen() { screen_manager.open<PREFERENCES_SCREEN>(); }
