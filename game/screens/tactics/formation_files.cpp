// The tactics screen's presets and the manager's own formation files.
#include "engine/files/file.h"
#include "game/database/database.h"
#include "game/manager/current_human.h"
#include "game/manager/human_manager.h"
#include "game/screens/popups.h"
#include "game/screens/tactics/tactics_screen.h"

std::string TACTICS_SCREEN::preset_name(int index)
{
    static const char *const TRANSLATED[] = {"4-4-2 Defensive", "4-4-2 Attacking", "4-4-2 Diamond",   "3-5-2 Defensive",
                                             "3-5-2 Attacking", "5-3-2 Defensive", "5-3-2 Attacking", "Sweeper"};
    const std::string name = tactics->get_preset_formation(index)->name;
    for (const char *known : TRANSLATED)
        if (compare_text_language(name, known) == 0) return translate(known);
    return name;
}

/// The name of whoever has locked a file against the current human; none when it is open to him.
static std::optional<std::string> locked_by(const std::string &path)
{
    const std::optional<FORMATION_LOCK> lock = read_formation_lock(path);
    if (!lock || human_manager->opens_lock(lock->password)) return {};
    return lock->creator;
}

static int classify(const std::string &path)
{
    const FORMATION_FILE_CLASS found = classify_formation_file(path, human_manager->get_password());
    return found == FORMATION_LOCKED && !locked_by(path) ? FORMATION_OWN_LOCK : found;
}

static std::string shown_name(const std::string &path) { return from_utf8(base_name(path)); }

void TACTICS_SCREEN::choose_file(const std::string &title, FILE_CHOICE::MODE mode,
                                 std::function<void(const std::string &)> chosen) const
{
    const FORMATION &formation = state.current.formation;
    open_file_selector({.title = title,
                        .prompt = format_message("[Select File|Enter File Name]", mode == FILE_CHOICE::NAME),
                        .mode = mode,
                        .folder = HUMAN_MANAGER::get_file_folder(FORMATION_FILES),
                        .extension = ".tct",
                        .default_name = mode == FILE_CHOICE::NAME && formation.from_file ? formation.name : "",
                        .classifier = classify,
                        .colours = colours(),
                        .chosen = [chosen](const std::string &path) {
                            chosen(path);
                            return REBUILD;
                        }});
}

/// Asks first when that would lose changes.
void TACTICS_SCREEN::replace_formation(bool with_preset, const std::function<void()> &work) const
{
    const FORMATION &formation = state.current.formation;
    if (formation.saved) return work();
    tell(format_message("[Load Formation|Set To Default]", with_preset), format_message("Formation Not Saved"),
         format_message(
             "The formation \"<%s - name>\" has not been saved. [Load another formation|Set the formation to a default] ?",
             formation.name, with_preset),
         work);
}

void TACTICS_SCREEN::load_formation(const std::string &path)
{
    const auto refuse = [&](const std::string &why) {
        tell(format_message("Load Formation"), format_message("Unable To Load"), why);
    };
    if (const auto creator = locked_by(path))
        refuse(format_message("The formation \"<%s - file>\" has been locked by <%s - creator>.", shown_name(path), *creator));
    else if (!state.change([&](TACTICS_EDIT_SET &set) { return set.formation.load_from_disk(path, KEEP_SILENT); }))
        refuse(format_message("The formation \"<%s - file>\" could not be loaded.", shown_name(path)));
    else human_manager->set_file_path(path, FORMATION_FILES);
}

void TACTICS_SCREEN::save_formation(const std::string &path)
{
    const auto refuse = [&](const std::string &why) {
        tell(format_message("Save Formation"), format_message("Unable To Save"), why);
    };
    if (const auto creator = locked_by(path))
        return refuse(
            format_message("The formation \"<%s - file>\" has been locked by <%s - creator>. Please save the formation with a "
                           "different file name.",
                           shown_name(path), *creator));
    FORMATION written = state.current.formation;
    copy_text(written.creator, format_staff_name(current_human()));
    if (save_for) copy_text(written.password, human_manager->get_password(save_for));
    if (!written.save_to_disk(path, KEEP_SILENT))
        return refuse(
            with_file_error(format_message("The formation \"<%s - file>\" could not be saved.", shown_name(path))).text);

    copy_text(written.password, state.current.formation.password);
    state.current.formation = written;
    state.undo_copy.reset();
    human_manager->set_file_path(path, FORMATION_FILES);
    // In a match the screen works on the engine's formation; the one for the next match follows the file of its name.
    FORMATION &usual = *human_manager->get_current_formation();
    if (state.occasion.engine && !save_for && std::string_view(usual.name) == written.name) usual = written;
}

void TACTICS_SCREEN::choose_file_to_save()
{
    choose_file(format_message("Save Formation"), FILE_CHOICE::NAME, [this](const std::string &path) { save_formation(path); });
}

void TACTICS_SCREEN::set_lock(bool locked)
{
    state.change([&](TACTICS_EDIT_SET &set) {
        copy_text(set.formation.password, locked ? human_manager->get_password() : "");
        return true;
    });
    if (bool(state.current.formation.locked) == locked) return;
    tell(format_message("[Unlock|Lock] Formation", locked), format_message("Formation Not Saved"),
         format_message("The formation must be saved before the [unlocking|locking] takes effect. Save the formation ?", locked),
         [this] { choose_file_to_save(); });
}

bool TACTICS_SCREEN::handle_file_command(const SCREEN_EVENT &event)
{
    const int index = int(event.data);
    const auto load = [this](const std::string &path) { load_formation(path); };
    const auto take_preset = [index](TACTICS_EDIT_SET &set) {
        set.formation = *tactics->get_preset_formation(index);
        copy_text(set.formation.name, preset_name(index));
        return true;
    };
    switch (event.command) {
    case PRESET: replace_formation(true, [=, this] { state.change(take_preset); }); break;
    case LOAD:
        replace_formation(false, [=, this] { choose_file(format_message("Load Formation"), FILE_CHOICE::CHOOSE, load); });
        break;
    case RECENT_FILE: replace_formation(false, [=] { load(human_manager->get_file_path(index, FORMATION_FILES)); }); break;
    case SAVE:
        if (const std::string name = to_utf8(state.current.formation.name); !is_plain_file_name(name)) choose_file_to_save();
        else save_formation(join_path(HUMAN_MANAGER::get_file_folder(FORMATION_FILES), name + ".tct"));
        break;
    case SAVE_AS:
    case SAVE_FOR:
        save_for = event.command == SAVE_FOR ? &db_staff[index] : nullptr;
        choose_file_to_save();
        break;
    case DELETE: choose_file(format_message("Delete Formation"), FILE_CHOICE::DELETE, {}); break;
    case UNLOCK:
    case LOCK: set_lock(event.command == LOCK); break;
    default: return false;
    }
    return true;
}
