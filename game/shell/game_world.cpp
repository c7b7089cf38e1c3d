#include "game/shell/game_world.h"

#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/language/characters.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "engine/program.h"
#include "engine/random.h"
#include "engine/report.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/key_nations.h"
#include "game/database/name_language.h"
#include "game/database/place_names.h"
#include "game/finance/finance.h"
#include "game/manager/manager_manager.h"
#include "game/people/player_setup_config.h"
#include "game/shell/day_loop.h"
#include "game/shell/modules.h"
#include "game/shell/save_game.h"
#include "game/transfer/clubs/shortlist_manager.h"

#include <utility>

constexpr int DAYS_BEFORE_THE_SEASON = 28;

static std::string_view without_blanks(std::string_view text)
{
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    return text;
}

std::vector<std::string> NEW_GAME_CHOICES::add_nations(std::string_view list, bool foreground)
{
    std::vector<std::string> unknown;
    for (size_t end = 0; !list.empty(); list.remove_prefix(std::min(end + 1, list.size()))) {
        end = std::min(list.find(','), list.size());
        std::string_view name = without_blanks(list.substr(0, end));
        const bool lower_divisions = name.ends_with('+');
        name = without_blanks(name.substr(0, name.size() - lower_divisions));
        const size_t before = nations.size();
        for (const KEY_NATION &entry : key_nations)
            if (entry.nation && (name == "all" || compare_text_language(name, get_english_nation_name(entry.nation)) == 0))
                nations.push_back({entry.nation, foreground, lower_divisions});
        if (nations.size() == before && !name.empty()) unknown.emplace_back(name);
    }
    return unknown;
}

bool is_game_running() { return manager_manager != nullptr; }

void destroy_game_world()
{
    destroy_modules();
    free_database();
    default_nation = nullptr;
    game_changed = false;
    game_file.clear();
}

bool load_database_for_new_game(const std::string &folder)
{
    destroy_game_world();
    if (load_database_from_files(folder)) {
        reload_database_language(get_language());
        return true;
    }
    report_failure(FAILURE::DISK_IO, database_failure());
    return false;
}

/// If a nation is named twice, it gets the better of the two.
static void choose_nations(const NEW_GAME_CHOICES &choices)
{
    for (NATION &nation : all_nations()) nation.league_status = 0;
    default_nation = choices.default_nation;
    for (const NEW_GAME_CHOICES::RUNNING_NATION &running : choices.nations) {
        uint8_t &status = running.nation->league_status;
        status |= (running.foreground ? NATION::FOREGROUND : NATION::BACKGROUND) |
                  (running.lower_divisions ? NATION::LOWER_DIVISIONS : 0);
        if (status & NATION::FOREGROUND) status &= ~NATION::BACKGROUND;
        if (!default_nation && running.foreground) default_nation = running.nation;
    }
    if (!default_nation) default_nation = choices.nations.at(0).nation;
}

/// Returns the day four weeks before the nation's next season, in this year or the next.
static DATE get_start_date(const NATION *nation)
{
    const DATE initial = get_initial_game_date();
    const int rollover_day = find_key_nation(nation)->rollover_day;
    const DATE start = DATE(rollover_day, initial.year).subtract_days(DAYS_BEFORE_THE_SEASON);
    return start >= initial ? start : DATE(rollover_day, initial.year + 1).subtract_days(DAYS_BEFORE_THE_SEASON);
}

/// Plays the days before the humans begin. The competitions run, but there are no transfers.
static void initialise_game_world()
{
    const bool interactive = std::exchange(front_end_interactive, false);
    const int days = game_start_date.days_between(game_date);
    for (int day = 0; day < days; day++) {
        report_progress(game_date.format_abbreviated(), day, days);
        pump_messages();
        play_day_before_the_start();
    }
    shortlist_manager->assess_all_clubs();
    read_player_setup_config(SETUP_ON_THE_FIRST_DAY);
    front_end_interactive = interactive;
}

void create_new_game(const NEW_GAME_CHOICES &choices)
{
    choose_nations(choices);
    game_size = choices.size;
    use_real_players = choices.real_players;
    match_engine_enabled = choices.match_engine;
    computer_bids_enabled = choices.computer_bids;
    game_date = get_initial_game_date();
    game_time_of_day = MORNING;
    game_start_date = next_stop_date = get_start_date(default_nation);
    resume_step = RESUME_AT_NEW_TIME;
    game_seed = seed_random(choices.seed);

    report_progress(format_message("Setting up players"), 0, 2);
    prepare_database_for_new_game(game_size, game_start_date, use_real_players);
    if (has_switch("norealplhist")) free_staff_history(); // typed without a dash, like "checkgks"
    report_progress(format_message("Setting up fixtures"), 1, 2);
    create_modules(nullptr, choices.stored_matches);
    initialise_game_world();
    game_changed = false;
}
