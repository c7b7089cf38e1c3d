// The events file: how each event of a match is shown, and its texts.
#pragma once

#include "game/match/commentary/match_event_ids.h"

#include <string>
#include <string_view>
#include <vector>

struct EVENT_VARIANT {
    int draw_weight = 1;
    int show_time = 700; ///< milliseconds at speed 100
    std::string sound;
    std::string game_text;
    std::string report_text;
};

struct EVENT_TYPE {
    enum SOUND_PLACE { AT_OWN_END = 0, AT_OTHER_END = 2 };

    int priority = 0;
    bool hidden = false;
    bool follow_on = false; ///< all that follows is shown until the other side has had an event
    bool highlight = false;
    int log_span = 0; ///< it is logged with up to so many lines, itself included
    int sound_position = 0;
    bool sound_tracked = false;
    bool clears_previous = false;        ///< it opens a move: ordinary lines before it are not shown any more
    std::vector<EVENT_VARIANT> variants; ///< never empty
    int total_weight = 0;

    /// Any number will do: the file may have changed since an event was stored.
    const EVENT_VARIANT &variant(int number) const { return variants[size_t(number) < variants.size() ? size_t(number) : 0]; }
};

/// The types of all events, by id minus `ev::FIRST`. What is wrong with the text goes to `faults`, and is passed over.
std::vector<EVENT_TYPE> parse_event_texts(std::string_view text, std::vector<std::string> &faults);

/// Loads the file of the current language unless that has been done, and reports its faults.
void read_event_config();
/// Whether those texts are English, as they are in languages without a file of their own.
bool are_event_texts_english();
/// For an id that exists, after `read_event_config`.
const EVENT_TYPE &get_event_type(int id);
