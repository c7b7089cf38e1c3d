// A training schedule: how hard its players train and which position they learn. It can be saved as a file.
#pragma once

#include "game/database/position.h"
#include "game/database/records.h"

#include <string>

/// The categories, in the order of all lists.
enum TRAINING_CATEGORY { FITNESS_TRAINING, TACTICS_TRAINING, SHOOTING_TRAINING, SKILLS_TRAINING, GOALKEEPING_TRAINING };
constexpr int TRAINING_CATEGORIES = 5;

enum TRAINING_INTENSITY : int8_t { NO_INTENSITY = 0, LIGHT_INTENSITY = 10, MEDIUM_INTENSITY = 25, FULL_INTENSITY = 50 };
constexpr TRAINING_INTENSITY TRAINING_INTENSITIES[] = {NO_INTENSITY, LIGHT_INTENSITY, MEDIUM_INTENSITY, FULL_INTENSITY};

std::string get_training_category_name(int category);
std::string get_training_intensity_name(int intensity);

/// The training load at the computer's clubs, on the scale of `get_training_load`.
constexpr int USUAL_LOAD = 50;

/// The roles and sides that a schedule can teach.
constexpr POSITION_BIT TRAINED_ROLES[] = {
    ROLE_GOALKEEPER,           ROLE_SWEEPER, ROLE_DEFENDER, ROLE_DEFENSIVE_MIDFIELDER, ROLE_MIDFIELDER,
    ROLE_ATTACKING_MIDFIELDER, ROLE_FORWARD};
constexpr POSITION_BIT TRAINED_SIDES[] = {LANE_LEFT, LANE_CENTRE, LANE_RIGHT};

/// How the training screen shows the players of a schedule. Schedules are saved with it, so the flags keep their numbers. The
/// masks (ANY_...) also cover bits that no flag uses. A new order or group of attributes takes one of those in its mask.
struct [[gnu::packed]] TRAINING_LIST_VIEW {
    enum FLAG : int32_t {
        GENERAL_COLUMNS = 0x1,
        ATTRIBUTE_COLUMNS = 0x4,
        ANY_COLUMNS = 0x800000F,
        PHYSICAL_COLUMNS = 0x10,
        MENTAL_COLUMNS = 0x20,
        GOALKEEPING_COLUMNS = 0x40,
        DEFENSIVE_COLUMNS = 0x80,
        ATTACKING_COLUMNS = 0x100,
        ANY_ATTRIBUTE_COLUMNS = 0x3F0,
        BY_STATUS = 0x800,
        BY_NAME = 0x1000,
        BY_POSITION = 0x8000,
        BY_VALUE = 0x10000,
        BY_ATTRIBUTE = 0x40000,
        BY_AGE = 0x100000,
        BY_FORM = 0x800000,
        BY_MORALE = 0x1000000,
        BY_CONDITION = 0x2000000,
        ANY_ORDER = 0x3FFFC00,
    };

    int32_t flags = GENERAL_COLUMNS | PHYSICAL_COLUMNS | BY_NAME;
    int8_t sort_attribute = -1; ///< a PLAYER_ATTRIBUTE, for BY_ATTRIBUTE
    int32_t reversed = 0;
    int32_t first_row = 0;
    int32_t filter = 0x21; ///< PLAYER_FILTER bits: one for the roles and one for the sides

    bool sound() const;
};
static_assert(sizeof(TRAINING_LIST_VIEW) == 17);

/// Its first 37 bytes are the body of a ".tsh" file.
struct [[gnu::packed]] TRAINING_SCHEDULE {
    enum TYPE : uint8_t {
        NO_TRAINING,
        GENERAL_TRAINING,
        FITNESS_SCHEDULE,
        SHOOTING_SCHEDULE,
        SKILL_SCHEDULE,
        TACTICS_SCHEDULE,
        GOALKEEPER_SCHEDULE,
        UNUSED_SCHEDULE,
        NAMED_BY_USER,
        OVERVIEW = 255, ///< a list of all players; no player follows it
    };
    static constexpr int FILE_BODY = 37, LONGEST_TYPED_NAME = 8, HEAVIEST_LOAD = 100;

    int8_t intensity[TRAINING_CATEGORIES] = {};
    char name[12] = "";
    uint8_t type = UNUSED_SCHEDULE;
    uint16_t retraining = 0; ///< at most one of TRAINED_ROLES and one of TRAINED_SIDES
    TRAINING_LIST_VIEW view;
    char file_name[101] = ""; ///< without folder or extension
    uint8_t unchanged = 1;    ///< no change since it was made, loaded or saved
    uint8_t has_file = 0;

    TRAINING_SCHEDULE() = default;
    explicit TRAINING_SCHEDULE(int its_type) { set_type(its_type); }

    /// Sets the type with its usual intensities and its name.
    void set_type(int new_type);
    /// Sets the name in the current language. A name that the user gave stays.
    void set_default_name();
    void set_intensity(int category, int value);
    void set_new_position(uint16_t role);
    void set_new_side(uint16_t side);
    uint16_t new_position() const { return retraining & ANY_ROLE; }
    uint16_t new_side() const { return retraining & ANY_LANE; }

    /// The strain of this training, 0 to 100.
    int get_training_load() const;
    /// True if players can follow it.
    bool takes_players() const { return type != OVERVIEW && type != UNUSED_SCHEDULE; }
    /// True if it can be edited, loaded and saved.
    bool can_change() const { return type != OVERVIEW && type != NO_TRAINING; }
    /// The name of its file or, without one, its own name.
    std::string title() const { return file_name[0] ? file_name : name; }

    /// False for a file that is missing or isn't a sound schedule. The schedule then stays as it was.
    [[nodiscard]] bool load_from_file(const std::string &path);
    /// False if writing fails. The old file is then still there.
    [[nodiscard]] bool save_to_file(const std::string &path);

    bool sound() const;
};
static_assert(offsetof(TRAINING_SCHEDULE, file_name) == TRAINING_SCHEDULE::FILE_BODY);

/// True if the file begins like a schedule.
bool read_training_schedule_header(const std::string &path);
/// Despite the name: returns a FILE_CLASS, for the file selector.
int is_training_schedule_file(const std::string &path);
