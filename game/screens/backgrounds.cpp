// Background pictures. "pics.cfg" assigns them to clubs, people and other records.
#include "engine/files/file.h"
#include "engine/program.h"
#include "engine/random.h"
#include "game/comp/comp_util.h"
#include "game/database/database.h"
#include "game/database/person_names.h"
#include "game/database/place_names.h"
#include "game/screens/game_screen.h"

namespace {

/// The file names of the pictures. The key is a kind of record and an English name in small letters, such as "club arsenal". The
/// pictures for any page have the key "random ".
using PICTURE_LISTS = std::map<std::string, std::vector<std::string>>;

std::string key_of(std::string_view kind, std::string_view name)
{
    return to_lower_text(std::string(kind) + " " + std::string(name));
}

std::vector<std::string> quoted_tokens(std::string_view line)
{
    std::vector<std::string> tokens;
    while (true) {
        const size_t open = line.find('"');
        if (open == line.npos) return tokens;
        const size_t close = line.find('"', open + 1);
        if (close == line.npos) return tokens;
        tokens.emplace_back(line.substr(open + 1, close - open - 1));
        line.remove_prefix(close + 1);
    }
}

const PICTURE_LISTS &picture_lists()
{
    static const PICTURE_LISTS lists = [] {
        PICTURE_LISTS read;
        for (const std::string &line : read_config_file(make_path(FBK_DATA, "pics.cfg")).value_or(std::vector<std::string>()))
            if (const auto tokens = quoted_tokens(line); tokens.size() == 3 && is_plain_file_name(tokens[2]))
                read[key_of(tokens[0], tokens[1])].push_back(make_path(FBK_PICTURES, to_utf8(tokens[2])));
        return read;
    }();
    return lists;
}

/// Shows one of the record's pictures. If the screen has one of them already, it keeps it. False if there are
/// no pictures of the record.
///
/// Pictures have their own random numbers, so that looking at screens never changes the course of a game.
bool set_picture(std::string_view kind, std::string_view name)
{
    static uint32_t generator = uint32_t(get_clock());
    const auto found = picture_lists().find(key_of(kind, name));
    if (found == picture_lists().end()) return false;
    const std::vector<std::string> &paths = found->second;
    if (std::ranges::count(paths, screen_manager.get_screen_name()) == 0)
        screen_manager.set_screen_name(paths[next_rand(generator) % paths.size()]);
    return true;
}

} // namespace

bool set_random_background()
{
    if (set_picture("random", "")) return true;
    screen_manager.set_screen_name(DEFAULT_BACKGROUND);
    return false;
}

bool set_nation_background(const NATION *nation, PICTURE_CHOICE choice)
{
    return (nation && set_picture("nation", get_english_nation_name(nation))) ||
           (choice == OWN_OR_ANOTHER && set_random_background());
}

bool set_club_background(const CLUB *club, PICTURE_CHOICE choice)
{
    if (!club) return choice == OWN_OR_ANOTHER && set_random_background();
    return set_picture("club", get_english_club_name(club)) || (choice == OWN_OR_ANOTHER && set_nation_background(club->nation));
}

bool set_competition_background(const COMP_RECORD *comp, PICTURE_CHOICE choice)
{
    if (!comp) return choice == OWN_OR_ANOTHER && set_random_background();
    if (set_picture("comp", get_english_comp_name(comp))) return true;
    return choice == OWN_OR_ANOTHER &&
           (set_club_background(get_comp_winner(comp), ONLY_ITS_OWN) || set_nation_background(comp->nation));
}

bool set_stadium_background(const STADIUM *stadium, PICTURE_CHOICE choice)
{
    return (stadium && set_picture("stadium", get_english_stadium_name(stadium))) ||
           (choice == OWN_OR_ANOTHER && set_random_background());
}

bool set_staff_background(const STAFF *person, PICTURE_CHOICE choice)
{
    if (!person) return choice == OWN_OR_ANOTHER && set_random_background();
    if (set_picture("staff", format_staff_name(person, FORMAL_NAME))) return true;
    return choice == OWN_OR_ANOTHER && (set_club_background(person->club, ONLY_ITS_OWN) || set_nation_background(person->nation));
}

bool set_award_background(const STAFF_COMP *award, PICTURE_CHOICE choice)
{
    if (!award) return choice == OWN_OR_ANOTHER && set_random_background();
    return set_picture("award", get_english_staff_comp_name(award)) ||
           (choice == OWN_OR_ANOTHER && set_nation_background(award->nation));
}

std::vector<std::string> verify_pictures()
{
    std::set<std::string> records{key_of("random", "")};
    for (const NATION &nation : all_nations()) records.insert(key_of("nation", get_english_nation_name(&nation)));
    for (const CLUB &club : all_clubs()) records.insert(key_of("club", get_english_club_name(&club)));
    for (const COMP_RECORD &comp : all_comps()) records.insert(key_of("comp", get_english_comp_name(&comp)));
    for (const STADIUM &stadium : all<STADIUM>()) records.insert(key_of("stadium", get_english_stadium_name(&stadium)));
    for (const STAFF &person : all_staff()) records.insert(key_of("staff", format_staff_name(&person, FORMAL_NAME)));
    for (const STAFF_COMP &award : all<STAFF_COMP>()) records.insert(key_of("award", get_english_staff_comp_name(&award)));
    std::vector<std::string> faults;
    for (const auto &[key, paths] : picture_lists()) {
        if (!records.contains(key)) faults.push_back("There is no " + key);
        for (const std::string &path : paths)
            if (!file_exists(path)) faults.push_back("There is no picture " + from_utf8(base_name(path)));
    }
    return faults;
}
