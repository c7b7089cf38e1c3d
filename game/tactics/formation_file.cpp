// Reads and writes formation files: ".tct" for those that humans save, ".pct" for the presets.
#include "game/tactics/formation.h"

#include "engine/files/file.h"
#include "engine/language/characters.h"
#include "engine/report.h"

namespace {

/// Each version is named after its change.
enum VERSION : uint32_t {
    EARLIEST_VERSION = 0x0098EC54,
    FIRST_READABLE = 0x0098EC59,
    WITH_SHAPE,
    WITHOUT_CHANGED_POSITIONS,
    WITH_DISPLAY_ORDER,
    WITH_MENTALITY,
    WITH_SECOND_INSTRUCTION_WORD,
    CURRENT_VERSION = WITH_SECOND_INSTRUCTION_WORD,
};
constexpr uint32_t PRESET_OFFSET = 123456789; ///< added to the version in the file of a preset
/// The last four bytes of a file. They tell whether its numbers have this program's byte order or the other one, and read the same
/// in both.
constexpr uint32_t OWN_BYTE_ORDER = 0xF2FFFFF2, OTHER_BYTE_ORDER = 0xF1FFFFF1;
constexpr size_t LONGEST_FILE = 4096, CHANGED_POSITIONS_SIZE = 264;

/// Hides a password, so that it cannot be read in the file. A second call restores it. A byte of 0xFF stays as it is, because its
/// complement would end the text.
void complement(char *password, size_t size)
{
    for (size_t i = 0; i < size && password[i]; i++)
        if (password[i] != char(0xFF)) password[i] = char(~password[i]);
}

/// Reads the fields of a file in order, and notes the first one that is missing.
class FORMATION_READER
{
public:
    explicit FORMATION_READER(const std::string &path)
    {
        if (auto content = read_file(path, LONGEST_FILE)) bytes = *content;
        else fault = "unable to open the file";
        swapped = bytes.ends_with(std::string_view(reinterpret_cast<const char *>(&OTHER_BYTE_ORDER), sizeof OTHER_BYTE_ORDER));
    }

    void read(void *field, size_t size, size_t word_size, const char *what)
    {
        if (fault.empty() && bytes.size() - at < size) fault = std::string("unable to read in the ") + what;
        if (!fault.empty()) return;
        char *place = static_cast<char *>(field);
        at += bytes.copy(place, size, at);
        for (size_t word = 0; swapped && word < size; word += word_size) std::reverse(place + word, place + word + word_size);
    }

    void read_head(FORMATION &formation, FORMATION_FILE kind)
    {
        read(&version, sizeof version, 4, "identifier");
        if (kind == PRESET_FORMATION) version -= PRESET_OFFSET;
        if (fault.empty() && (version < EARLIEST_VERSION || version > CURRENT_VERSION)) fault = "the file is not a formation";
        if (fault.empty() && version < FIRST_READABLE) fault = "the file is an early version formation";
        read(formation.password, sizeof formation.password, 1, "password");
        read(formation.creator, sizeof formation.creator, 1, "creator");
        formation.password[sizeof formation.password - 1] = formation.creator[sizeof formation.creator - 1] = 0;
        complement(formation.password, sizeof formation.password);
    }

    void read_body(FORMATION &formation)
    {
        char unused[CHANGED_POSITIONS_SIZE];
        if (version >= WITH_SHAPE) read(unused, 4, 4, "formation shape");
        read(formation.general_positions, sizeof formation.general_positions, 2, "general positions");
        std::memset(formation.display_order, 0, sizeof formation.display_order);
        if (version >= WITH_DISPLAY_ORDER) read(formation.display_order, sizeof formation.display_order, 1, "display order");
        read(formation.extra_positions, sizeof formation.extra_positions, 2, "extra general positions");
        read(formation.actual_positions, sizeof formation.actual_positions, 2, "actual positions");
        if (version < WITHOUT_CHANGED_POSITIONS) read(unused, CHANGED_POSITIONS_SIZE, 2, "positions changed");
        read(&formation.team_instructions, 4, 4, "team instructions");
        for (int slot = 0; slot < FORMATION::SLOTS; slot++) {
            // Older files have only the lower half of the instructions. These two are in the upper half, and are then set.
            uint64_t words = PLAYER_NO_THROUGH_BALLS | PLAYER_NO_CROSS_BALL;
            read(&words, version >= WITH_SECOND_INSTRUCTION_WORD ? 8 : 4, 4, "player instructions");
            formation.player_instructions[slot] = words;
        }
        read(formation.marking_types, sizeof formation.marking_types, 1, "marking types");
        if (version == CURRENT_VERSION) read(unused, sizeof OWN_BYTE_ORDER, 4, "byte order");

        // One option of each group must be set, but a file may have neither of these two.
        if (!(formation.team_instructions & TEAM_MEN_BEHIND_BALL)) formation.team_instructions |= TEAM_NO_MEN_BEHIND_BALL;
        if (version < WITH_MENTALITY) formation.set_team_instruction(TEAM_NORMAL_MENTALITY);
        if (fault.empty() && !formation.sound()) fault = "the file is not a formation";
    }

    std::string fault;

private:
    std::string bytes;
    size_t at = 0;
    bool swapped = false;
    uint32_t version = 0;
};

FORMATION_FILE_CLASS classify(const std::optional<FORMATION_LOCK> &lock, const std::string &password)
{
    if (!lock) return NOT_A_FORMATION;
    if (lock->password.empty()) return FORMATION_OPEN;
    return lock->password == password ? FORMATION_OWN_LOCK : FORMATION_LOCKED;
}

} // namespace

void FORMATION::take_file_name(const std::string &path)
{
    const std::string file = base_name(path);
    set_name(from_utf8(file.substr(0, file.rfind('.'))));
    saved = from_file = 1;
    locked = password[0] != 0;
}

bool FORMATION::load_from_disk(const std::string &path, FILE_FAULTS faults, FORMATION_FILE kind)
{
    FORMATION loaded;
    FORMATION_READER file(path);
    file.read_head(loaded, kind);
    file.read_body(loaded);
    if (!file.fault.empty()) {
        if (faults == REPORT_FAULTS) report_error("load_from_disk() : " + file.fault + " (" + path + ")");
        return false;
    }
    for (int slot = 0; slot < SLOTS; slot++) {
        loaded.recognise_positions(slot);
        loaded.marking_targets[slot] = marking_targets[slot]; // not stored in files: those that are set stay
    }
    loaded.find_shape();
    loaded.build_zone_grids();
    loaded.take_file_name(path);
    *this = loaded;
    return true;
}

bool FORMATION::save_to_disk(const std::string &path, FILE_FAULTS faults, FORMATION_FILE kind)
{
    std::string bytes;
    const auto put = [&bytes](const void *field, size_t size) { bytes.append(static_cast<const char *>(field), size); };
    const uint32_t identifier = CURRENT_VERSION + (kind == PRESET_FORMATION ? PRESET_OFFSET : 0);
    put(&identifier, sizeof identifier);
    put(password, sizeof password);
    complement(bytes.data() + sizeof identifier, sizeof password);
    put(creator, sizeof creator);
    put(&formation_shape, sizeof formation_shape);
    put(general_positions, sizeof general_positions);
    put(display_order, sizeof display_order);
    put(extra_positions, sizeof extra_positions);
    put(actual_positions, sizeof actual_positions);
    put(&team_instructions, sizeof team_instructions);
    put(player_instructions, sizeof player_instructions);
    put(marking_types, sizeof marking_types);
    put(&OWN_BYTE_ORDER, sizeof OWN_BYTE_ORDER);
    if (!write_file(path, bytes)) {
        if (faults == REPORT_FAULTS) report_error("save_to_disk() : " + last_file_error());
        return false;
    }
    take_file_name(path);
    return true;
}

std::optional<FORMATION_LOCK> read_formation_lock(const std::string &path, FORMATION_FILE kind)
{
    FORMATION formation;
    FORMATION_READER file(path);
    file.read_head(formation, kind);
    if (!file.fault.empty()) return std::nullopt;
    return FORMATION_LOCK{formation.password, formation.creator};
}

FORMATION_FILE_CLASS classify_formation_file(const std::string &path, const std::string &password)
{
    return classify(read_formation_lock(path), password);
}

FORMATION_FILE_CLASS classify_preset_file(const std::string &path, const std::string &password)
{
    return classify(read_formation_lock(path, PRESET_FORMATION), password);
}
