// A formation: the positions of eleven slots, and the instructions for them.
//
// A FORMATION has slots, not players: the `TEAM_SELECTION` in tactics.h says who plays in which slot. Each slot has a position
// such as "defender, left" and 24 points on the pitch: one for each of the 12 zones in which the ball may be, with and without
// the ball. Before a match `build_zone_grids` turns the points into cells of the match engine's grid.
#pragma once

#include "game/database/position.h"
#include "game/database/records.h"

#include <array>
#include <optional>
#include <string>

struct MATCH_PLAYER;
struct MATCH_STATS_RECORD;

/// The instructions for the team. There are seven groups, and one option of each is set.
// clang-format off
enum TEAM_INSTRUCTION : uint32_t {
    TEAM_PASS_MIXED = 0x1, TEAM_PASS_SHORT = 0x2, TEAM_PASS_DIRECT = 0x4, TEAM_PASS_LONG = 0x8,
    TEAM_TACKLE_NORMAL = 0x10, TEAM_TACKLE_EASY = 0x20, TEAM_TACKLE_HARD = 0x40,
    TEAM_NO_PRESSING = 0x80, TEAM_PRESSING = 0x100,
    TEAM_NO_OFFSIDE_TRAP = 0x200, TEAM_OFFSIDE_TRAP = 0x400,
    TEAM_NO_COUNTER_ATTACK = 0x800, TEAM_COUNTER_ATTACK = 0x1000,
    TEAM_NO_MEN_BEHIND_BALL = 0x2000, TEAM_MEN_BEHIND_BALL = 0x4000,
    TEAM_DEFENSIVE = 0x8000, TEAM_ATTACKING = 0x10000, TEAM_NORMAL_MENTALITY = 0x20000,

    DEFAULT_TEAM_INSTRUCTIONS = TEAM_PASS_MIXED | TEAM_TACKLE_NORMAL | TEAM_NO_PRESSING | TEAM_NO_OFFSIDE_TRAP |
                                TEAM_NO_COUNTER_ATTACK | TEAM_NO_MEN_BEHIND_BALL | TEAM_NORMAL_MENTALITY,
};
// clang-format on

/// The instructions for a slot. There are thirteen groups, and one option of each is set. `_AS_TEAM` means that the team's
/// instruction applies. Some bits are out of order. They must stay so, because formation files contain them.
enum PLAYER_INSTRUCTION : uint64_t {
    PLAYER_PASS_AS_TEAM = 0x1,
    PLAYER_PASS_MIXED = 0x2,
    PLAYER_PASS_SHORT = 0x4,
    PLAYER_PASS_DIRECT = 0x8,
    PLAYER_PASS_LONG = 0x10,
    PLAYER_PASS_ANYWHERE = 0x20,
    PLAYER_PASS_LEFT = 0x40,
    PLAYER_PASS_CENTRE = 0x80,
    PLAYER_PASS_RIGHT = 0x100,
    PLAYER_TACKLE_AS_TEAM = 0x200,
    PLAYER_TACKLE_NORMAL = 0x400,
    PLAYER_TACKLE_EASY = 0x800,
    PLAYER_TACKLE_HARD = 0x1000,
    PLAYER_PRESS_AS_TEAM = 0x2000,
    PLAYER_NO_PRESSING = 0x4000,
    PLAYER_PRESSING = 0x8000,
    PLAYER_ATTACKING_SET_PIECE_NORMAL = 0x10000,
    PLAYER_ATTACKING_SET_PIECE_FORWARD = 0x20000,
    PLAYER_ATTACKING_SET_PIECE_BACK = 0x40000000,
    PLAYER_DEFENDING_SET_PIECE_NORMAL = 0x40000,
    PLAYER_DEFENDING_SET_PIECE_BACK = 0x80000,
    PLAYER_DEFENDING_SET_PIECE_FORWARD = 0x80000000,
    PLAYER_NO_FREE_ROLE = 0x100000,
    PLAYER_FREE_ROLE = 0x200000,
    PLAYER_NO_FORWARD_RUNS = 0x400000,
    PLAYER_FORWARD_RUNS = 0x800000,
    PLAYER_NO_RUN_WITH_BALL = 0x1000000,
    PLAYER_RUN_WITH_BALL = 0x2000000,
    PLAYER_NO_HOLD_UP_BALL = 0x4000000,
    PLAYER_HOLD_UP_BALL = 0x8000000,
    PLAYER_NO_LONG_SHOTS = 0x10000000,
    PLAYER_LONG_SHOTS = 0x20000000,
    PLAYER_THROUGH_BALLS = 0x1'00000000,
    PLAYER_NO_THROUGH_BALLS = 0x2'00000000,
    PLAYER_CROSS_BALL = 0x4'00000000,
    PLAYER_NO_CROSS_BALL = 0x8'00000000,

    DEFAULT_PLAYER_INSTRUCTIONS = PLAYER_PASS_AS_TEAM | PLAYER_PASS_ANYWHERE | PLAYER_TACKLE_AS_TEAM | PLAYER_PRESS_AS_TEAM |
                                  PLAYER_ATTACKING_SET_PIECE_NORMAL | PLAYER_DEFENDING_SET_PIECE_NORMAL | PLAYER_NO_FREE_ROLE |
                                  PLAYER_NO_FORWARD_RUNS | PLAYER_NO_RUN_WITH_BALL | PLAYER_NO_HOLD_UP_BALL |
                                  PLAYER_NO_LONG_SHOTS | PLAYER_NO_THROUGH_BALLS | PLAYER_NO_CROSS_BALL,
};

/// The kind of marking and, for man marking, the opponent: the one named in the slot's target, or the one who plays opposite.
/// Formations from older saved games may have neither MARK_NAMED_OPPONENT nor MARK_OPPOSITION, which means the latter.
// clang-format off
enum MARKING : uint8_t {
    MARK_NONE = 0x1, MARK_ZONAL = 0x2, MARK_MAN = 0x4,
    MARK_NAMED_OPPONENT = 0x8, MARK_OPPOSITION = 0x10,

    DEFAULT_MARKING = MARK_ZONAL | MARK_OPPOSITION,
};
// clang-format on

enum BALL_PHASE : uint8_t { WITHOUT_BALL = 0, WITH_BALL = 1 };

/// A point on the pitch: `x` is 0 to 26 from the left touchline, `y` 0 to 35 from the own goal line. A cell of the match grid has
/// 3 x 3 points.
struct [[gnu::packed]] PITCH_POINT {
    static constexpr int WIDTH = 27, LENGTH = 36;
    int16_t x = 0, y = 0;

    bool on_pitch() const { return x >= 0 && x < WIDTH && y >= 0 && y < LENGTH; }
    friend bool operator==(PITCH_POINT a, PITCH_POINT b) { return a.x == b.x && a.y == b.y; }
};

/// The two positions of a slot: its normal one, and the one into which it runs.
enum SLOT_POSITION { GENERAL_POSITION, EXTRA_POSITION };

/// The kinds of formation file: saved by a human (".tct"), or a preset (".pct").
enum FORMATION_FILE { OWN_FORMATION, PRESET_FORMATION };
enum FILE_FAULTS { REPORT_FAULTS, KEEP_SILENT };

/// The zone in which the ball is: `across` is 0 (left) to 2, `along` 0 (at the own goal line) to 3.
struct BALL_ZONE {
    static constexpr int ACROSS = 3, ALONG = 4, COUNT = ACROSS * ALONG;
    int across = 0, along = 0;
};

/// A bad slot, phase, zone, point or option is reported and changes nothing; of several points, those before the bad one are set.
/// A change of its places, options or points clears `saved`.
struct [[gnu::packed]] FORMATION {
    static constexpr int SLOTS = 11;
    using ZONE_POINTS = std::array<PITCH_POINT, SLOTS>;
    using PHASE_POINTS = std::array<ZONE_POINTS, BALL_ZONE::COUNT>; ///< indexed by across x 4 + along

    char name[51] = "Uninitialised";
    char password[50] = ""; ///< empty if the file is not locked
    char creator[200] = "";
    uint16_t general_positions[SLOTS] = {};
    uint8_t display_order[SLOTS] = {};    ///< of two slots with one position, the higher is drawn later
    uint16_t extra_positions[SLOTS] = {}; ///< where the slot runs to; without a run, the general position
    PITCH_POINT actual_positions[SLOTS][2][BALL_ZONE::ACROSS][BALL_ZONE::ALONG];
    uint32_t team_instructions = DEFAULT_TEAM_INSTRUCTIONS;
    uint32_t reserved_1416[SLOTS] = {}; ///< unused; named after its position in the record, in bytes
    uint8_t marking_types[SLOTS] = {};
    ref<STAFF> marking_targets[SLOTS];
    /// [slot x 2 + phase][ball column][ball row]: the cell to which the slot moves, as row << 4 | column.
    uint8_t zone_grid[SLOTS * 2][9][12] = {};
    uint8_t mirrored_zone_grid[SLOTS * 2][9][12] = {}; ///< the same for the away side
    uint32_t formation_shape = 0;                      ///< the bits of all general positions, see `get_position_shape_bit`
    int32_t saved = 1;                                 ///< no change since it was made, loaded or saved
    int32_t locked = 0;                                ///< it had a password when it was last loaded or saved
    int32_t from_file = 0;
    uint64_t player_instructions[SLOTS] = {};

    /// A plain 4-4-2.
    FORMATION();
    /// The formation with which a side started a match.
    static FORMATION create_from_match_record(const MATCH_STATS_RECORD &record, int side);
    bool sound() const;
    void set_name(const std::string &text);

    uint16_t get_position(int slot, SLOT_POSITION which = GENERAL_POSITION) const;
    /// Setting the general position also sets the extra one. The slot's 24 points go back to their defaults.
    bool set_position(int slot, uint16_t word, SLOT_POSITION which = GENERAL_POSITION);
    /// The first slot with this general position, or -1.
    int find_slot_by_position(uint16_t word) const;
    bool swap_slots(int a, int b);
    /// Despite the name: true if the slot has a marker of its own on a screen. Two slots with the same position share
    /// the marker of the later one; `shared` is then set for that one.
    bool follows_same_position(int slot, bool &shared) const;
    /// The slots from the goal to the front. In each line the wide players come first.
    std::array<int8_t, SLOTS> sort_positions_for_display() const;

    PITCH_POINT get_actual_position(int slot, int phase, BALL_ZONE zone) const;
    /// Also sets the general and the extra position that are now nearest to the slot's points.
    bool set_actual_position(int slot, int phase, BALL_ZONE zone, PITCH_POINT point);
    ZONE_POINTS get_zone_positions(int phase, BALL_ZONE zone) const;
    bool set_zone_positions(int phase, BALL_ZONE zone, const ZONE_POINTS &points);
    PHASE_POINTS get_phase_positions(int phase) const;
    bool set_phase_positions(int phase, const PHASE_POINTS &points);
    /// The first slot on this point, or -1.
    int find_slot_at(int phase, BALL_ZONE zone, PITCH_POINT point) const;
    bool swap_actual_positions(int a, int b, int phase, BALL_ZONE zone);
    /// Mirrors a zone onto the one on the other side of the pitch. The slots of a line swap their points, so that each stays on
    /// its side.
    bool reflect_zone(int phase, BALL_ZONE zone);
    bool is_custom_position(int slot, int phase, BALL_ZONE zone) const;
    bool has_custom_positions(int slot) const;
    /// Like `follows_same_position`, for slots on the same point in this zone. They share the marker of the lower slot.
    bool shares_actual_position(int slot, int phase, BALL_ZONE zone, bool &shared) const;
    /// Updates the grids for the match engine. The setters do not do that, so call it before a match.
    void build_zone_grids();
    /// The same for one slot.
    void build_zone_grids(int slot);

    /// Sets one option, which replaces the present one of its group.
    bool set_team_instruction(uint32_t option);
    uint64_t get_player_instructions(int slot) const;
    bool set_player_instruction(int slot, uint64_t option);
    uint8_t get_marking_type(int slot) const;
    bool set_marking_type(int slot, uint8_t type);
    STAFF *get_marking_target(int slot) const;
    bool set_marking_target(int slot, const STAFF *person);
    /// Clears the opponents who were named for the last match. The slots that had to mark them change to zonal marking. `saved`
    /// stays as it is, because the human has changed nothing.
    void reset_marking_for_match();

    /// Reads a formation file of any version but the earliest ones, which are refused. A bad file changes nothing.
    bool load_from_disk(const std::string &path, FILE_FAULTS faults = REPORT_FAULTS, FORMATION_FILE kind = OWN_FORMATION);
    bool save_to_disk(const std::string &path, FILE_FAULTS faults = REPORT_FAULTS, FORMATION_FILE kind = OWN_FORMATION);

    // ---- Part of the interface; unused.

    /// True if the role of `word` is played in the centre. With a side's 20 `players`, one of them must still be in that slot.
    bool find_central_position_for_role(uint16_t word, const MATCH_PLAYER *players = nullptr) const;

private:
    void set_general_position(int slot, uint16_t word);
    void find_shape();
    void recognise_positions(int slot);
    void take_file_name(const std::string &path);
};
static_assert(sizeof(FORMATION) == 6371);

struct FORMATION_LOCK {
    std::string password, creator;
};
/// The password and the creator of a formation file. No value if the file is not a formation.
std::optional<FORMATION_LOCK> read_formation_lock(const std::string &path, FORMATION_FILE kind = OWN_FORMATION);

/// How a list of files shows a formation file. The values consist of FILE_CLASS bits (screens/file_selector.h).
enum FORMATION_FILE_CLASS { FORMATION_OPEN = 1, NOT_A_FORMATION = 2, FORMATION_LOCKED = 5, FORMATION_OWN_LOCK = 9 };
/// `password` is the one that the human who looks at the list uses for his files.
FORMATION_FILE_CLASS classify_formation_file(const std::string &path, const std::string &password);

// ---- Part of the interface; unused.

/// The default point of a position. For a word that is not a position, reports an error and returns no value.
std::optional<PITCH_POINT> get_default_position(uint16_t word, int phase, BALL_ZONE zone);
FORMATION_FILE_CLASS classify_preset_file(const std::string &path, const std::string &password);
