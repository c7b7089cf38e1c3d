#include "game/screens/file_selector.h"

#include "engine/files/file.h"
#include "engine/graphics/input.h"
#include "engine/report.h"
#include "game/screens/popups.h"

namespace {

constexpr int LONGEST_NAME = 200, FONT = 3;

class FILE_SELECTOR : public POPUP_SCREEN
{
public:
    explicit FILE_SELECTOR(FILE_CHOICE wanted) : POPUP_SCREEN(nullptr), choice(std::move(wanted)), name(choice.default_name)
    {
        background = screen_manager.get_screen_name(); // the picture of the screen below
        read_folder();
    }

private:
    /// Two selectors may do different things with the file, so one that was left open is never used again.
    bool is_same_popup(const SCREEN &) const override { return false; }

    struct LISTED_FILE {
        std::string name, path, description; ///< `name` is the file's name without its extension
        int file_class;
    };

    void read_folder()
    {
        files.clear();
        list_files(choice.folder);
        if (!choice.second_folder.empty()) list_files(choice.second_folder);
        std::ranges::stable_sort(files, [](const auto &a, const auto &b) { return compare_text_language(a.name, b.name) < 0; });
    }

    void list_files(const std::string &folder)
    {
        for (const FOLDER_ENTRY &entry : list_folder(folder, "*" + choice.extension)) {
            const std::string path = join_path(folder, entry.name);
            const int file_class = choice.classifier ? choice.classifier(path) : FILE_LISTED;
            if (!(file_class & FILE_LISTED)) continue;
            files.push_back({from_utf8(entry.name.substr(0, entry.name.size() - choice.extension.size())), path,
                             choice.describe ? choice.describe(path) : "", file_class});
        }
    }

    /// The files that "Ok" may mean: the one that was clicked, unless the manager has edited its name since; else those with the
    /// name that he has typed. Two files in different folders can have the same name. Then "Ok" is dead until one of them is
    /// clicked.
    std::vector<const LISTED_FILE *> meant_files() const
    {
        const std::string typed = to_lower_text(name);
        const std::function<bool(const LISTED_FILE &)> ways_to_mean_one[] = {
            [&](const LISTED_FILE &file) { return file.name == name && file.path == clicked_path; },
            [&](const LISTED_FILE &file) { return file.name == name; },
            // A name in other letters (capital or small) or with its extension still means the listed file. Otherwise it could
            // get round the file's lock, or make a second file with the same name.
            [&](const LISTED_FILE &file) {
                return to_lower_text(file.name) == typed || to_lower_text(file.name + choice.extension) == typed;
            }};
        std::vector<const LISTED_FILE *> meant;
        for (const auto &is_meant : ways_to_mean_one) {
            for (const LISTED_FILE &file : files)
                if (is_meant(file)) meant.push_back(&file);
            if (!meant.empty()) break;
        }
        return meant;
    }

    /// Returns an empty path if there is nothing that "Ok" could take.
    std::string chosen_path() const
    {
        const std::vector<const LISTED_FILE *> meant = meant_files();
        if (meant.size() == 1) return meant[0]->file_class & FILE_LOCKED ? "" : meant[0]->path;
        if (!meant.empty() || choice.mode != FILE_CHOICE::NAME) return "";
        if (!is_plain_file_name(name) || name[0] == '.' || name[0] == ' ') return "";
        return join_path(choice.folder, to_utf8(name) + (name_matches("*" + choice.extension, name) ? "" : choice.extension));
    }

    void add_file_row(int list, int row, const std::string &chosen)
    {
        const LISTED_FILE &file = files[row];
        PIXEL colour = file.file_class & FILE_OWN_LOCKED ? colour_orange : colour_light_grey;
        if (file.file_class & FILE_LOCKED) colour = colour_grey;
        const LOOK look{.box = file.path == chosen ? BOX_FILLED : 0,
                        .fill = colour_navy,
                        .format = TEXT_LEFT,
                        .font = FONT,
                        .colour = colour};
        const HOT_SPOT pick = on_click_if(!(file.file_class & FILE_LOCKED), [this, picked = file.name, path = file.path] {
            name = picked;
            clicked_path = path;
        });
        add_link(in_cell(list, 0, row), "  " + file.name, pick, look);
        if (choice.describe)
            add_link(in_cell(list, 1, row), file.description, pick, look.with_font(2).with_colour(colour_yellow));
    }

    void build_page() override
    {
        add_title(choice.title, choice.colours);
        add_subtitle(choice.prompt);
        RECT rect = CONTENT_RECT;
        if (choice.mode == FILE_CHOICE::NAME) {
            rect.y2 -= 45;
            add_label({110, 505, 200, 535}, format_message("Name"), {.box = BOX_SHADED, .font = FONT});
            add_edit_field({202, 505, 780, 535}, name, LONGEST_NAME, {},
                           FIELD_LOOK.with_font(FONT).with_flags(GUIO::STARTS_EDITING |
                                                                 (name == choice.default_name ? GUIO::TYPING_REPLACES : 0)));
        }
        const AREA_SHARES columns = choice.describe ? AREA_SHARES{2, 3} : AREA_SHARES(1);
        const int list =
            add_area(rect, {columns, rect.height() / (get_font_height(FONT) + 4), BOX_SHADED, colour_black, &top_row});
        const std::string chosen = chosen_path();
        for (int row = 0; row < int(files.size()); row++) add_file_row(list, row, chosen);
        if (files.empty())
            add_label(in_cell(list, 0, 0), "  " + format_message("No files"),
                      {.format = TEXT_LEFT, .font = FONT, .colour = colour_grey});
        ok_is_live = !chosen.empty();
        const TASK take_it = [this] { return accept(); };
        add_form_answers({closing_answer(format_message("Cancel")), {format_message("Ok"), task_if(ok_is_live, take_it)}});
        add_hot_key(KEY_RETURN, on_click(take_it)); // works even if the last letter has only just completed the name
    }

    CODE accept()
    {
        const std::string path = chosen_path();
        if (path.empty()) return STAY;
        const std::string file = from_utf8(base_name(path));
        const TASK hand_over = [chosen = choice.chosen, path] { return chosen ? chosen(path) : STAY; };
        if (choice.mode == FILE_CHOICE::DELETE)
            ask_to_confirm(format_message("Delete <%s - file> ?", file), [this, path] { return remove(path); });
        else if (choice.mode == FILE_CHOICE::NAME && file_exists(path))
            ask_to_confirm(format_message("Overwrite <%s - file> ?", file), [hand_over] { return close_popup_then(hand_over); });
        else return close_popup_then(hand_over);
        return REBUILD;
    }

    CODE remove(const std::string &path)
    {
        if (delete_file(path)) name.clear();
        else if (choice.not_deleted)
            show_notice(format_message("Unable To Delete"), with_file_error(choice.not_deleted(from_utf8(base_name(path)))),
                        nullptr, choice.title);
        else show_notice(format_message("Error"), last_file_error());
        read_folder();
        return REBUILD;
    }

    /// Builds the page again when the typed name begins or ceases to mean a file, because "Ok" needs one.
    CODE own_action(const SCREEN_EVENT &event) override
    {
        return ok_is_live == chosen_path().empty() && !event.is_input() ? REBUILD : STAY;
    }

    FILE_CHOICE choice;
    std::string name, clicked_path;
    std::vector<LISTED_FILE> files;
    int top_row = 0;
    bool ok_is_live = false;
};

} // namespace

bool open_file_selector(FILE_CHOICE choice)
{
    return !choice.folder.empty() && HUMAN_MANAGER::may_use_folder(choice.folder) &&
           screen_manager.open<FILE_SELECTOR>(std::move(choice));
}

void add_recent_files(int menu, USER_FILE_KIND kind, const std::function<TASK(const std::string &path)> &load)
{
    for (int index = 0; index < HUMAN_MANAGER::RECENT_FILES; index++) {
        const std::string name = human_manager->get_short_file_path(index, kind);
        if (name.empty()) continue;
        if (index == 0) add_separator(menu);
        add_entry(menu, std::to_string(index + 1) + ". " + from_utf8(name), load(human_manager->get_file_path(index, kind)));
    }
}
