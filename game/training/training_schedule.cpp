#include "game/training/training_schedule.h"

#include "engine/files/file.h"
#include "engine/language/text.h"
#include "engine/report.h"
#include "game/training/training_categories.h"

#include <bit>

namespace {

struct READY_SCHEDULE {
    int type;
    const char *name;
    std::array<int8_t, TRAINING_CATEGORIES> intensity; ///< fitness, tactics, shooting, skills, goalkeeping
};
constexpr READY_SCHEDULE READY_SCHEDULES[] = {
    {TRAINING_SCHEDULE::NO_TRAINING, "No Training<%s - COMMENT - max 11 characters>", {}},
    {TRAINING_SCHEDULE::GENERAL_TRAINING,
     "General<%s - COMMENT - general training schedule, max 11 characters>",
     {25, 25, 25, 25, 0}},
    {TRAINING_SCHEDULE::FITNESS_SCHEDULE, "Fitness<%s - COMMENT - max 11 characters>", {50, 10, 10, 10, 0}},
    {TRAINING_SCHEDULE::SHOOTING_SCHEDULE, "Shooting<%s - COMMENT - max 11 characters>", {10, 10, 50, 10, 0}},
    {TRAINING_SCHEDULE::SKILL_SCHEDULE, "Skill<%s - COMMENT - max 11 characters>", {10, 10, 10, 50, 0}},
    {TRAINING_SCHEDULE::TACTICS_SCHEDULE, "Tactics<%s - COMMENT - max 11 characters>", {10, 50, 10, 10, 0}},
    {TRAINING_SCHEDULE::GOALKEEPER_SCHEDULE, "Gk<%s - COMMENT - max 11 characters>", {10, 10, 0, 10, 50}},
    {TRAINING_SCHEDULE::UNUSED_SCHEDULE, "Unused<%s - COMMENT - unused training schedule, max 11 characters>", {}},
    {TRAINING_SCHEDULE::OVERVIEW, "Overview<%s - COMMENT - max 11 characters>", {}},
};

const READY_SCHEDULE *find_ready_schedule(int type)
{
    const auto found = std::ranges::find(READY_SCHEDULES, type, &READY_SCHEDULE::type);
    return found == std::end(READY_SCHEDULES) ? nullptr : found;
}

struct [[gnu::packed]] FILE_HEADER {
    static constexpr int32_t MAGIC = 131275;

    int32_t magic = MAGIC;
    uint8_t version = 1;
    char file_name[sizeof TRAINING_SCHEDULE::file_name] = ""; ///< the name before this save; nothing reads it

    bool sound() const { return magic == MAGIC && version == 1; }
};
static_assert(sizeof(FILE_HEADER) == 106);

bool is_printable(const char *text, size_t size)
{
    const char *end = static_cast<const char *>(std::memchr(text, 0, size));
    return end && std::all_of(text, end, [](char letter) { return uint8_t(letter) >= ' '; });
}

/// True if exactly one bit is set. With `or_none`, 0 is allowed too.
bool has_one_bit(int32_t value, bool or_none = false) { return std::has_single_bit(uint32_t(value)) || (or_none && !value); }

void take_file_name(TRAINING_SCHEDULE &schedule, const std::string &path)
{
    const std::string file = base_name(path);
    copy_text(schedule.file_name, from_utf8(file.substr(0, file.rfind('.'))));
    schedule.unchanged = schedule.has_file = 1;
}

} // namespace

std::string get_training_category_name(int category)
{
    if (category >= 0 && category < TRAINING_CATEGORIES) return translate(TRAINING_RULES[category].name);
    report_error();
    return "";
}

std::string get_training_intensity_name(int intensity)
{
    switch (intensity) {
    case NO_INTENSITY: return format_message("None<%s - COMMENT - intensity of training>");
    case LIGHT_INTENSITY: return format_message("Light<%s - COMMENT - intensity of training>");
    case MEDIUM_INTENSITY: return format_message("Medium<%s - COMMENT - intensity of training>");
    case FULL_INTENSITY: return format_message("Intensive<%s - COMMENT - intensity of training>");
    }
    report_error();
    return "";
}

bool TRAINING_LIST_VIEW::sound() const
{
    constexpr int32_t ANY_ROLE_FILTER = 0x1F, ANY_SIDE_FILTER = 0x1E0; // as in PLAYER_FILTER, which belongs to the screens
    const int32_t columns = flags & ANY_COLUMNS, order = flags & ANY_ORDER;
    return (columns == GENERAL_COLUMNS || columns == ATTRIBUTE_COLUMNS) && has_one_bit(flags & ANY_ATTRIBUTE_COLUMNS) &&
           has_one_bit(order, true) && !(flags & ~(ANY_COLUMNS | ANY_ATTRIBUTE_COLUMNS | ANY_ORDER)) && sort_attribute >= -1 &&
           sort_attribute <= PLAYER_ATTRIBUTE_COUNT && (order != BY_ATTRIBUTE || sort_attribute > 0) && !(reversed & ~1) &&
           first_row >= 0 && has_one_bit(filter & ANY_ROLE_FILTER) && has_one_bit(filter & ANY_SIDE_FILTER) &&
           !(filter & ~(ANY_ROLE_FILTER | ANY_SIDE_FILTER));
}

void TRAINING_SCHEDULE::set_type(int new_type)
{
    type = uint8_t(new_type);
    if (const READY_SCHEDULE *ready = find_ready_schedule(type)) std::ranges::copy(ready->intensity, intensity);
    set_default_name();
}

void TRAINING_SCHEDULE::set_default_name()
{
    if (const READY_SCHEDULE *ready = find_ready_schedule(type)) copy_text(name, translate(ready->name));
}

void TRAINING_SCHEDULE::set_intensity(int category, int value)
{
    intensity[category] = int8_t(value);
    unchanged = 0;
}

void TRAINING_SCHEDULE::set_new_position(uint16_t role)
{
    retraining = uint16_t(new_side() | role);
    unchanged = 0;
}

void TRAINING_SCHEDULE::set_new_side(uint16_t side)
{
    retraining = uint16_t(new_position() | side);
    unchanged = 0;
}

int TRAINING_SCHEDULE::get_training_load() const
{
    int load = 0;
    for (int category = 0; category < TRAINING_CATEGORIES; category++)
        load += int(TRAINING_RULES[category].load * intensity[category]);
    return std::min(load, HEAVIEST_LOAD);
}

bool TRAINING_SCHEDULE::sound() const
{
    const auto is_intensity = [](int value) { return std::ranges::count(TRAINING_INTENSITIES, value) == 1; };
    const uint16_t role = new_position(), side = new_side();
    return std::ranges::all_of(intensity, is_intensity) && (type <= NAMED_BY_USER || type == OVERVIEW) &&
           is_printable(name, sizeof name) && std::ranges::count(file_name, '\0') > 0 && retraining == (role | side) &&
           (!role || std::ranges::count(TRAINED_ROLES, role)) && (!side || std::ranges::count(TRAINED_SIDES, side)) &&
           view.sound();
}

bool TRAINING_SCHEDULE::load_from_file(const std::string &path)
{
    const auto bytes = read_file(path, sizeof(FILE_HEADER) + FILE_BODY + 1);
    if (!bytes || bytes->size() != sizeof(FILE_HEADER) + FILE_BODY || !read_training_schedule_header(path)) return false;
    constexpr uint16_t ROLE_LEFT_OPEN = 0x2000, SIDE_LEFT_OPEN = 0x4000; // no role, no side: they teach nothing
    TRAINING_SCHEDULE loaded;
    bytes->copy(reinterpret_cast<char *>(&loaded), FILE_BODY, sizeof(FILE_HEADER));
    loaded.retraining &= ~(ROLE_LEFT_OPEN | SIDE_LEFT_OPEN);
    if (!loaded.sound() || !loaded.can_change() || !loaded.takes_players()) return false;
    take_file_name(loaded, path);
    *this = loaded;
    return true;
}

bool TRAINING_SCHEDULE::save_to_file(const std::string &path)
{
    FILE_HEADER header;
    copy_text(header.file_name, file_name);
    std::string bytes(reinterpret_cast<const char *>(&header), sizeof header);
    bytes.append(reinterpret_cast<const char *>(this), FILE_BODY);
    if (!write_file(path, bytes)) return false;
    take_file_name(*this, path);
    return true;
}

bool read_training_schedule_header(const std::string &path)
{
    const auto bytes = read_file(path, sizeof(FILE_HEADER));
    if (!bytes || bytes->size() != sizeof(FILE_HEADER)) return false;
    FILE_HEADER header;
    std::memcpy(&header, bytes->data(), sizeof header);
    return header.sound();
}

int is_training_schedule_file(const std::string &path)
{
    constexpr int LISTED = 1, NOT_LISTED = 2;
    return read_training_schedule_header(path) ? LISTED : NOT_LISTED;
}
