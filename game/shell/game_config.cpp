#include "game/shell/game_config.h"
#include "game/database/name_language.h"

#include "engine/display/display.h"
#include "engine/files/file.h"
#include "engine/language/language.h"
#include "engine/platform/headless.h"
#include "engine/program.h"
#include "engine/report.h"
#include "engine/sound.h"
#include "game/database/cash.h"
#include "game/match_day/match_day.h"
#include "game/shell/game.h"

#include <charconv>

/// The bits of the key FLAGS in the file. The lowest three are the game size.
enum OPTION : uint32_t {
    SIZE_BITS = 0x7,
    FULL_SCREEN = 0x8,
    WINDOWED = 0x10,
    FEW_MATCHES = 0x400,
    MANY_MATCHES = 0x800,
    ONE_TICK_IN_3 = 0x40000,
    ONE_TICK_IN_6 = 0x80000,
    TRUETYPE = 0x8000000,
    BITMAP_FONTS = 0x10000000,
};

static const char *const WAGE_NAMES[] = {"Weekly", "Monthly", "Yearly"};

static std::string config_path() { return make_path(FBK_PREFS, "game.cfg"); }

std::optional<CONFIG_VALUES> read_config_values(const std::string &path)
{
    const auto lines = read_config_file(path);
    if (!lines) return {};
    CONFIG_VALUES values;
    for (const std::string &line : *lines)
        if (const size_t sign = line.find('='); sign != line.npos)
            values[line.substr(0, sign)] = line.substr(sign + 1, line.find_last_not_of(" \t") - sign);
    return values;
}

int config_number(const CONFIG_VALUES &values, const std::string &key, int otherwise)
{
    if (const auto found = values.find(key); found != values.end())
        std::from_chars(found->second.data(), found->second.data() + found->second.size(), otherwise);
    return otherwise;
}

template <class CHOICE> static void read_choice(const std::string &text, const char *const (&names)[3], CHOICE &choice)
{
    if (const auto found = std::ranges::find(names, text); found != std::end(names)) choice = CHOICE(found - names);
}

GAME_CONFIG GAME_CONFIG::read()
{
    GAME_CONFIG config;
    CONFIG_VALUES values = read_config_values(config_path()).value_or(CONFIG_VALUES());
    const uint32_t options = config_number(values, "FLAGS", 0), size = options & SIZE_BITS;
    if (size == SMALL_GAME || size == SMALLEST_GAME) config.game_size = GAME_SIZE(size);
    config.full_screen = (options & (FULL_SCREEN | WINDOWED)) == FULL_SCREEN && !has_switch("-windowed");
    config.truetype = (options & (TRUETYPE | BITMAP_FONTS)) != BITMAP_FONTS;
    config.stored_matches = options & MANY_MATCHES ? 20000 : 10000;
    if (options & FEW_MATCHES) config.stored_matches = 5000;
    config.background_ticks = options & ONE_TICK_IN_6 ? 6 : 1;
    if (options & ONE_TICK_IN_3) config.background_ticks = 3;
    config.language = config_number(values, "LANGUAGE", -1);
    if (const int currency = config_number(values, "CURRENCY", 0); currency >= 0 && currency < CURRENCY_COUNT)
        config.currency = currency;
    config.pictures = config_number(values, "PICTURES", 1) != 0;
    config.sound = config_number(values, "SOUND", 1) != 0;
    read_choice(values["WAGES"], WAGE_NAMES, config.wages);
    return config;
}

bool GAME_CONFIG::write() const
{
    uint32_t options = uint32_t(game_size) | (full_screen ? FULL_SCREEN : WINDOWED) | (truetype ? TRUETYPE : BITMAP_FONTS);
    if (stored_matches != 10000) options |= stored_matches < 10000 ? FEW_MATCHES : MANY_MATCHES;
    if (background_ticks != 1) options |= background_ticks == 3 ? ONE_TICK_IN_3 : ONE_TICK_IN_6;
    const std::string text = "FLAGS=" + std::to_string(options) + "\nLANGUAGE=" + std::to_string(language) +
                             "\nCURRENCY=" + std::to_string(currency) + "\nPICTURES=" + std::to_string(pictures) +
                             "\nSOUND=" + std::to_string(sound) + "\nWAGES=" + WAGE_NAMES[wages] + "\n";
    if (write_file(config_path(), text)) return true;
    report_failure(FAILURE::DISK_SPACE, last_file_error());
    return false;
}

bool GAME_CONFIG::change_language(int id)
{
    if (!is_language_available(id)) {
        report_error("the language database has no such language");
        return false;
    }
    // For each language the row of its currency in cash.cpp.
    static constexpr int CURRENCIES[language::COUNT] = {0, 24, 9, 10, 14, 20, 6, 11, 16, 18, 21};
    language = id;
    currency = CURRENCIES[id];
    return true;
}

static void switch_sound(bool on)
{
    static std::unique_ptr<SOUND_PLAYER> player;
    if (!on) player.reset();
    else if (!player) player = std::make_unique<SOUND_PLAYER>();
    sound_player = player.get();
}

bool GAME_CONFIG::apply()
{
    if (language != get_language() && is_language_available(language)) set_language(language, !graphics_unavailable);
    reload_database_language(get_language());
    set_currency(currency);
    wage_period = wages;
    truetype_fonts = truetype;
    background_pictures_off = !pictures;
    background_match_interval = background_ticks;
    switch_sound(sound && !has_switch("-nosound") && !platform::headless::active);
    if (!graphics_unavailable && is_full_screen() == full_screen) return true;
    // If the full screen fails, a window takes its place. If a window fails, the full screen comes back if it was there before.
    const bool may_fall_back = full_screen || !graphics_unavailable;
    if (init_graphics(full_screen, get_game_title())) return true;
    full_screen = !full_screen;
    return may_fall_back && init_graphics(full_screen, get_game_title());
}
