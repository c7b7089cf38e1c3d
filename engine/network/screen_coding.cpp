#include "engine/network/screen_coding.h"

#include "engine/files/file.h"
#include "engine/language/text.h"

#include <tuple>
#include <utility>

namespace {

/// The values of an object, in the order in which they are sent.
enum class VALUE {
    FLAGS,
    BOX,
    EDIT,
    X1,
    Y1,
    X2,
    Y2,
    COLUMN,
    ROW,
    FILL,
    PRESSED,
    FORMAT,
    FONT,
    COLOUR,
    TEXT,
    MAX_LENGTH,
    COMMAND,
    DATA,
    AREA
};
constexpr size_t VALUES = size_t(VALUE::AREA) + 1;

/// One bit for each value that a record contains. The record begins with this mask.
using MASK = uint32_t;
template <class... NAMES> constexpr MASK mask_of(NAMES... values) { return ((MASK(1) << int(values)) | ...); }
constexpr bool holds(MASK mask, size_t value) { return mask >> value & 1; }

/// Two more bits say where the missing values come from. LOOKS_LIKE: the look is that of an earlier object, whose index follows.
/// AS_BEFORE: they are those of the same object on the last screen.
constexpr MASK LOOKS_LIKE = MASK(1) << VALUES, AS_BEFORE = LOOKS_LIKE << 1;
constexpr MASK LOOK_VALUES =
    mask_of(VALUE::FLAGS, VALUE::BOX, VALUE::FILL, VALUE::PRESSED, VALUE::FORMAT, VALUE::FONT, VALUE::COLOUR);
/// The look of an object is compared with those of this many objects before it.
constexpr size_t FARTHEST_LIKENESS = 9;
/// Used only in messages: the object has a pressed fill of its own.
constexpr int32_t HAS_PRESSED_FILL = 0x40000000;
constexpr int LONGEST_TEXT = 1024;
constexpr std::string_view SCREEN_BELOW_NAME = "below ";

/// All values of an object, in the order of VALUE. `object` may be const.
auto values(auto &object)
{
    return std::tie(object.flags, object.box, object.edit, object.x1, object.y1, object.x2, object.y2, object.column, object.row,
                    object.fill, object.pressed, object.format, object.font, object.colour, object.text, object.max_length,
                    object.command, object.data, object.area);
}

/// Calls `work` with the index of each value and the value.
void each_value(auto &object, auto work)
{
    auto all = values(object);
    [&]<size_t... I>(std::index_sequence<I...>) { (work(I, std::get<I>(all)), ...); }
    (std::make_index_sequence<VALUES>());
}

/// The mask of the values in which two objects differ.
MASK differing(const SENT_OBJECT &a, const SENT_OBJECT &b)
{
    const auto left = values(a), right = values(b);
    MASK mask = 0;
    [&]<size_t... I>(std::index_sequence<I...>) { ((mask |= MASK(std::get<I>(left) != std::get<I>(right)) << I), ...); }
    (std::make_index_sequence<VALUES>());
    return mask;
}

void put(MESSAGE_BUFFER &message, const std::string &text) { message.put_text(text); }
template <class NUMBER> void put(MESSAGE_BUFFER &message, NUMBER number) { message.number(number); }
void take(BYTE_READER &message, std::string &text) { text = take_text(message); }
template <class NUMBER> void take(BYTE_READER &message, NUMBER &number) { number = message.number<NUMBER>(); }

void put_values(MESSAGE_BUFFER &message, const SENT_OBJECT &object, MASK mask)
{
    each_value(object, [&](size_t index, const auto &value) {
        if (holds(mask, index)) put(message, value);
    });
}

void take_values(BYTE_READER &message, SENT_OBJECT &object, MASK mask)
{
    each_value(object, [&](size_t index, auto &value) {
        if (holds(mask, index)) take(message, value);
    });
}

/// Copies the LOOK_VALUES.
void copy_look(SENT_OBJECT &object, const SENT_OBJECT &model)
{
    object.flags = model.flags;
    object.box = model.box;
    object.fill = model.fill;
    object.pressed = model.pressed;
    object.format = model.format;
    object.font = model.font;
    object.colour = model.colour;
}

/// `like` is the index of the object whose look is the same.
std::string write_object(const SENT_OBJECT &object, MASK mask, int like = 0)
{
    MESSAGE_BUFFER record;
    record.u32(mask);
    put_values(record, object, mask);
    if (mask & LOOKS_LIKE) record.i16(like);
    return record.data;
}

void put_shares(MESSAGE_BUFFER &message, const AREA_SHARES &shares)
{
    message.i16(shares.count());
    const bool equal = std::ranges::all_of(shares.weights, [](int weight) { return weight == 1; });
    message.u8(!equal);
    for (const int weight : shares.weights)
        if (!equal) message.i16(weight);
}

/// False if the message is invalid, or if nothing can be divided by these weights.
bool take_shares(BYTE_READER &message, AREA_SHARES &shares)
{
    constexpr int MOST = 2000;
    const int count = message.i16();
    const bool equal = !message.u8();
    if (count < 0 || count > MOST) return false;
    shares = AREA_SHARES(count);
    int sum = 0;
    for (int &weight : shares.weights) {
        if (!equal) weight = message.i16();
        if (weight < 0) return false;
        sum += weight;
    }
    return message.sound() && (sum > 0 || count == 0);
}

void put_rect(MESSAGE_BUFFER &message, const RECT &rect)
{
    for (const int corner : {rect.x1, rect.y1, rect.x2, rect.y2}) message.i16(corner);
}

/// The second corner may be left of the first or above it: `clip_rect` orders the corners before a box is filled.
bool is_on_screen(const RECT &rect)
{
    return rect.x1 >= 0 && rect.y1 >= 0 && rect.x1 <= WHOLE_SCREEN.x2 && rect.y1 <= WHOLE_SCREEN.y2 && rect.x2 >= -SCREEN_WIDTH &&
           rect.y2 >= -SCREEN_HEIGHT && rect.x2 <= WHOLE_SCREEN.x2 && rect.y2 <= WHOLE_SCREEN.y2;
}

bool is_drawable(const SENT_OBJECT &object)
{
    return is_on_screen({object.x1, object.y1, object.x2, object.y2}) && object.font >= NO_FONT && object.font < FONT_COUNT &&
           object.text.size() <= LONGEST_TEXT;
}

bool is_sound(const SENT_OBJECT &object, size_t areas)
{
    return is_drawable(object) && object.area >= 0 && object.area <= int(areas) && object.column >= 0 && object.row >= 0 &&
           object.max_length >= 0;
}

/// The names by which other machines know the folders. A file of "data/" may be in either of the last two.
constexpr std::pair<const char *, FOLDER_KEY> MEDIA_FOLDERS[] = {
    {"pictures/", FBK_PICTURES}, {"history/", FBK_HISTORY}, {"sounds/", FBK_SOUNDS}, {"data/", FBK_DATA}, {"data/", KW_DATA}};

} // namespace

SENT_OBJECT::SENT_OBJECT(const GUIO &object)
    : flags(object.look.flags | (object.look.pressed_fill ? HAS_PRESSED_FILL : 0)), box(object.look.box),
      x1(int16_t(object.place.rect.x1)), y1(int16_t(object.place.rect.y1)), x2(int16_t(object.place.rect.x2)),
      y2(int16_t(object.place.rect.y2)), column(int8_t(object.place.column)), row(int16_t(object.place.row)),
      fill(int16_t(object.look.fill)), pressed(int16_t(object.look.pressed_fill.value_or(0))), format(object.look.format),
      font(int8_t(object.look.font)), colour(int16_t(object.look.colour)),
      text(object.has(GUIO::SHOWS_PICTURE) ? name_of_media(object.text) : object.text), max_length(int16_t(object.max_length)),
      command(object.hot_spot.command), area(int16_t(object.place.area + 1))
{
}

GUIO SENT_OBJECT::to_guio() const
{
    GUIO object;
    object.place = PLACEMENT(x1, y1, x2, y2);
    object.place.area = area - 1;
    object.place.column = column;
    object.place.row = row;
    object.rect = object.place.rect;
    object.look = {.box = box,
                   .fill = PIXEL(fill),
                   .format = format,
                   .font = font,
                   .colour = PIXEL(colour),
                   .flags = flags & ~HAS_PRESSED_FILL};
    if (flags & HAS_PRESSED_FILL) object.look.pressed_fill = PIXEL(pressed);
    object.text = object.has(GUIO::SHOWS_PICTURE) ? path_of_media(text) : text;
    object.max_length = max_length;
    object.hot_spot.command = command;
    return object;
}

MESSAGE_BUFFER make_greeting()
{
    MESSAGE_BUFFER message;
    message.u8(GREETING);
    message.i32(PROTOCOL_VERSION);
    return message;
}

bool is_greeting_of_same_version(const std::string &message) { return message == make_greeting().data; }

std::string explain_other_version()
{
    return format_message("The host has another version of this game. You can join him as soon as you both have the same one.");
}

void SENT_SCREEN::write_head(MESSAGE_BUFFER &message) const
{
    message.u8(SCREEN_HEAD);
    message.i32(number);
    message.i32(inputs_read);
    message.u8(truetype);
    message.u8(same_screen);
    message.u8(is_popup);
    message.put_text(background);
    message.i16(int(areas.size()));
    message.i16(int(objects.size()));
    message.put_text({hot_keys.data(), hot_keys.size()});
}

bool SENT_SCREEN::read_head(BYTE_READER &message)
{
    SENT_SCREEN head;
    head.number = message.i32();
    head.inputs_read = message.i32();
    head.truetype = message.u8();
    head.same_screen = message.u8();
    head.is_popup = message.u8();
    head.background = take_text(message);
    head.area_count = message.i16();
    head.object_count = message.i16();
    const std::string keys = take_text(message);
    head.hot_keys.assign(keys.begin(), keys.end());
    if (!message.sound() || head.area_count < 0 || head.area_count > DISPLAY::MAX_AREAS || head.object_count < 0 ||
        head.object_count > DISPLAY::MAX_OBJECTS)
        return false;
    *this = std::move(head);
    return true;
}

void SENT_SCREEN::write_areas(MESSAGE_BUFFER &message) const
{
    message.u8(SCREEN_AREAS);
    for (const AREA &area : areas) {
        put_rect(message, area.rect);
        put_shares(message, area.form.columns);
        put_shares(message, area.form.rows);
        message.i32(area.form.box);
        message.i16(area.form.colour);
        message.i16(area.owner);
    }
}

bool SENT_SCREEN::read_areas(BYTE_READER &message)
{
    std::vector<AREA> read(area_count);
    for (AREA &area : read) {
        for (int *corner : {&area.rect.x1, &area.rect.y1, &area.rect.x2, &area.rect.y2}) *corner = message.i16();
        if (!take_shares(message, area.form.columns) || !take_shares(message, area.form.rows)) return false;
        area.form.box = message.i32();
        area.form.colour = PIXEL(message.i16());
        area.owner = message.i16();
        area.shown = !area.is_drop_down();
        if (!is_on_screen(area.rect) || area.owner < NO_OBJECT || area.owner >= object_count) return false;
    }
    if (!message.sound()) return false;
    areas = std::move(read);
    objects.clear(); // they were checked against the old areas
    return true;
}

/// Writes an object as a change from the last screen.
static std::string write_as_before(const SENT_OBJECT &object, const SENT_OBJECT &before)
{
    // The player may have typed into an edit field, so its text is always sent.
    const MASK typed = object.flags & GUIO::EDIT_FIELD ? mask_of(VALUE::TEXT) : 0;
    return write_object(object, differing(object, before) | typed | AS_BEFORE);
}

/// Writes all values of an object that are not 0. The look is left out if one of the objects shortly before has the same.
std::string SENT_SCREEN::write_afresh(size_t index) const
{
    const SENT_OBJECT &object = objects[index];
    const MASK whole = differing(object, {});
    for (size_t distance = 1; distance <= std::min(index, FARTHEST_LIKENESS); distance++) {
        const size_t like = index - distance;
        if (differing(object, objects[like]) & LOOK_VALUES) continue;
        return write_object(object, (whole & ~LOOK_VALUES) | LOOKS_LIKE, int(like));
    }
    return write_object(object, whole);
}

void SENT_SCREEN::write_objects(MESSAGE_BUFFER &message, const std::vector<SENT_OBJECT> &last) const
{
    message.u8(SCREEN_OBJECTS);
    for (size_t index = 0; index < objects.size(); index++) {
        std::string shortest = write_afresh(index);
        if (index < last.size())
            if (std::string change = write_as_before(objects[index], last[index]); change.size() < shortest.size())
                shortest = std::move(change);
        message.bytes(shortest);
    }
}

bool SENT_SCREEN::read_objects(BYTE_READER &message, const std::vector<SENT_OBJECT> &last)
{
    if (int(areas.size()) != area_count) return false;
    std::vector<SENT_OBJECT> read(object_count);
    for (size_t index = 0; index < read.size(); index++) {
        SENT_OBJECT &object = read[index];
        const MASK mask = message.u32();
        if (mask >= AS_BEFORE * 2 || ((mask & AS_BEFORE) && index >= last.size())) return false;
        if (mask & AS_BEFORE) object = last[index];
        take_values(message, object, mask);
        if (mask & LOOKS_LIKE) {
            const size_t like = size_t(message.u16());
            if (like >= index) return false;
            copy_look(object, read[like]);
        }
        if (!message.sound() || !is_sound(object, areas.size())) return false;
    }
    // A list must open from an object that is in no list or in an earlier one. Otherwise a chain of lists could
    // lead back to its beginning. An object's `area` is the index plus 1.
    for (size_t index = 0; index < areas.size(); index++)
        if (areas[index].is_drop_down() && read[areas[index].owner].area > int(index)) return false;
    objects = std::move(read);
    return true;
}

/// The groups of values that an update can change. These numbers are sent.
enum UPDATE { FLAGS, CORNERS, BOX, FILL, PRESSED, FORMAT, FONT, COLOUR, TEXT, COMMAND, UPDATES };
static constexpr MASK VALUES_OF_UPDATE[UPDATES] = {mask_of(VALUE::FLAGS),   mask_of(VALUE::X1, VALUE::Y1, VALUE::X2, VALUE::Y2),
                                                   mask_of(VALUE::BOX),     mask_of(VALUE::FILL),
                                                   mask_of(VALUE::PRESSED), mask_of(VALUE::FORMAT),
                                                   mask_of(VALUE::FONT),    mask_of(VALUE::COLOUR),
                                                   mask_of(VALUE::TEXT),    mask_of(VALUE::COMMAND)};

bool write_updates(MESSAGE_BUFFER &message, int index, const SENT_OBJECT &before, const SENT_OBJECT &after)
{
    const MASK changed = differing(before, after);
    for (int update = 0; update < UPDATES; update++) {
        if (!(changed & VALUES_OF_UPDATE[update])) continue;
        message.i16(index);
        message.u8(update);
        put_values(message, after, VALUES_OF_UPDATE[update]);
    }
    return changed != 0;
}

bool read_update(BYTE_READER &message, SENT_OBJECT &object, GUIO *shown)
{
    const int update = message.u8();
    if (update >= UPDATES) return false;
    SENT_OBJECT changed = object;
    take_values(message, changed, VALUES_OF_UPDATE[update]);
    if (!message.sound() || !is_drawable(changed)) return false;
    object = std::move(changed);
    if (!shown) return true;
    const GUIO twin = object.to_guio();
    if (update == TEXT) shown->text = twin.text;
    else if (update == CORNERS) shown->place.rect = twin.place.rect;
    else if (update == COMMAND) shown->hot_spot = twin.hot_spot;
    else shown->look = twin.look;
    return true;
}

std::string name_of_media(const std::string &path)
{
    if (path == DEFAULT_BACKGROUND) return path;
    for (const auto &[name, key] : MEDIA_FOLDERS)
        if (const std::string folder = get_folder(key) + "/"; path.starts_with(folder)) return name + path.substr(folder.size());
    return {};
}

std::string path_of_media(const std::string &name)
{
    if (name == DEFAULT_BACKGROUND) return name;
    if (name.find("..") != name.npos || name.find('\\') != name.npos || name.find('\0') != name.npos) return {};
    for (const auto &[prefix, key] : MEDIA_FOLDERS) {
        if (!name.starts_with(prefix)) continue;
        const std::string path = join_path(get_folder(key), name.substr(std::string_view(prefix).size()));
        if (file_exists(path)) return path;
    }
    return {};
}

std::string name_of_screen_below(int number) { return std::string(SCREEN_BELOW_NAME) + std::to_string(number); }

std::optional<int> number_of_screen_below(const std::string &name)
{
    constexpr size_t LONGEST_NUMBER = 9;
    if (!name.starts_with(SCREEN_BELOW_NAME)) return {};
    const std::string digits = name.substr(SCREEN_BELOW_NAME.size());
    if (digits.empty() || digits.size() > LONGEST_NUMBER || digits.find_first_not_of("0123456789") != digits.npos) return {};
    return std::stoi(digits);
}
