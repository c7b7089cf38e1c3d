#include "game/match/commentary/match_event_texts.h"

#include "engine/files/file.h"
#include "engine/language/language.h"
#include "engine/program.h"
#include "engine/report.h"

#include <algorithm>
#include <charconv>

static std::string_view without_blanks(std::string_view text)
{
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

static std::string_view take_until(std::string_view &text, char end)
{
    const std::string_view taken = text.substr(0, text.find(end));
    text.remove_prefix(std::min(taken.size() + 1, text.size()));
    return taken;
}

static int take_number(std::string_view &line)
{
    std::string_view field = without_blanks(take_until(line, ','));
    if (field.starts_with('+')) field.remove_prefix(1);
    int number = 0;
    std::from_chars(field.data(), field.data() + field.size(), number);
    return number;
}

static void read_header(EVENT_TYPE &type, std::string_view line)
{
    type.priority = take_number(line);
    type.hidden = take_number(line);
    type.follow_on = take_number(line);
    type.highlight = take_number(line);
    type.log_span = std::clamp(take_number(line), 0, 11);
    type.sound_position = take_number(line);
    type.sound_tracked = take_number(line);
    type.clears_previous = take_number(line);
}

static EVENT_VARIANT read_variant(std::string_view line)
{
    EVENT_VARIANT variant;
    variant.draw_weight = std::clamp(take_number(line), 1, 100);
    variant.show_time = std::clamp(take_number(line), 0, 60'000);
    if (is_plain_file_name(without_blanks(line))) variant.sound = without_blanks(line);
    return variant;
}

/// A token like "<P1>" is known by its first letter. `word_for` (commentary.cpp) explains the letters.
static bool has_only_known_tokens(std::string_view text)
{
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1))
        if (at + 1 == text.size() || std::string_view("CDFNOPRTYcdfnoprty").find(text[at + 1]) == text.npos) return false;
    return true;
}

/// Turns the rarity of each variant, as the file has it, into the weight for a draw.
static void weigh_variants(EVENT_TYPE &type)
{
    int rarest = 1;
    for (const EVENT_VARIANT &variant : type.variants) rarest = std::max(rarest, variant.draw_weight);
    for (EVENT_VARIANT &variant : type.variants) {
        variant.draw_weight = rarest * 10 / variant.draw_weight;
        type.total_weight += variant.draw_weight;
    }
}

std::vector<EVENT_TYPE> parse_event_texts(std::string_view text, std::vector<std::string> &faults)
{
    std::vector<EVENT_TYPE> types(ev::COUNT);
    EVENT_TYPE *type = nullptr;
    int number = -1;
    const auto fault = [&](const char *what) { faults.push_back("Event " + std::to_string(number) + " " + what); };

    // The first character of a line tells what follows: = a new event, > a new variant, G its text in the match, R its text in the
    // report. All other lines are comments.
    while (!text.empty()) {
        std::string_view line = take_until(text, '\n');
        const char kind = line.empty() ? ' ' : char(std::toupper(static_cast<unsigned char>(line.front())));
        if (kind != '=' && kind != '>' && kind != 'G' && kind != 'R') continue;
        line.remove_prefix(1);
        if (kind == '=') {
            number = take_number(line);
            type = ev::exists(ev::FIRST + std::min(number, ev::COUNT)) ? &types[size_t(number)] : nullptr;
            if (!type) fault("is an invalid event id");
            else read_header(*type, line);
            if (type && type->follow_on && type->priority == 0)
                fault("has the follow on flag set and it is not a priority event");
        } else if (!type || (kind != '>' && type->variants.empty())) fault("has a line that belongs to no variant");
        else if (kind == '>') type->variants.push_back(read_variant(line));
        else {
            std::string &place = kind == 'G' ? type->variants.back().game_text : type->variants.back().report_text;
            if (!place.empty()) fault("has two texts for one variant");
            if (!has_only_known_tokens(line)) fault("has an unknown token");
            place = without_blanks(line);
        }
    }

    for (number = 0; number < ev::COUNT; number++) {
        type = &types[size_t(number)];
        for (const EVENT_VARIANT &variant : type->variants)
            if (variant.game_text.empty()) fault("does not have game text");
        if (type->variants.empty()) {
            fault("has no text");
            type->variants.emplace_back();
            type->log_span = 1; // so that a goal is logged even if its text is missing
        }
        weigh_variants(*type);
    }
    return types;
}

static std::vector<EVENT_TYPE> event_types;
static int loaded_language = -1;
static bool texts_are_english = true;

static void verify_sounds(std::vector<std::string> &faults)
{
    for (const EVENT_TYPE &type : event_types)
        for (const EVENT_VARIANT &variant : type.variants)
            if (!variant.sound.empty() && !file_exists(make_path(FBK_SOUNDS, variant.sound)))
                faults.push_back(make_path(FBK_SOUNDS, variant.sound) + " not found");
}

void read_event_config()
{
    // Danish has the English commentary.
    static constexpr const char *FILES[language::COUNT] = {"eng", "eng", "fra", "ger", "ita", "spa",
                                                           "eng", "hol", "nor", "por", "swe"};
    const int wanted = std::clamp(get_language(), 0, language::COUNT - 1);
    if (wanted == loaded_language) return;
    loaded_language = wanted;

    std::string path = make_path(FBK_DATA, std::string("events_") + FILES[wanted] + ".cfg");
    texts_are_english = std::string_view(FILES[wanted]) == "eng" || !file_exists(path);
    if (texts_are_english) path = make_path(FBK_DATA, "events_eng.cfg");
    const std::optional<std::string> text = read_file(path);
    std::vector<std::string> faults;
    event_types = parse_event_texts(text.value_or(""), faults);
    if (has_switch("-verifysounds")) verify_sounds(faults);
    if (!text) report_error(path + " can't be read: matches have no commentary.");
    else if (!faults.empty())
        report_error(path + ": " + faults.front() + " (" + std::to_string(faults.size()) + " faults in all)");
}

bool are_event_texts_english() { return texts_are_english; }
const EVENT_TYPE &get_event_type(int id) { return event_types[size_t(id - ev::FIRST)]; }
