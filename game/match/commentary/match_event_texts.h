// Reads the events file, which has the texts of each event and how it is shown. Its first lines explain the format. The eight
// settings of an event are the first eight members of EVENT_TYPE, in the same order.
#pragma once

#include "game/match/commentary/match_event_ids.h"

#include <string>
#include <string_view>
#include <vector>

struct EVENT_VARIANT {
    int draw_weight = 1; ///< how often it is drawn; the file has the opposite: a higher number there makes it rarer
    int show_time = 700; ///< in milliseconds at speed 100
    std::string sound;
    std::string game_text;
    std::string report_text;
};

struct EVENT_TYPE {
    enum SOUND_PLACE { AT_OWN_END = 0, AT_OTHER_END = 2 };

    int priority = 0; ///< a MATCH_EVENT_HANDLER::PRIORITY
    bool hidden = false;
    bool follow_on = false;              ///< everything after it is shown until the other side has had an event
    bool highlight = false;              ///< the line blinks; independent of the priority HIGHLIGHT
    int log_span = 0;                    ///< how many lines go into the log at most: this event and those before it
    int sound_position = 0;              ///< a SOUND_PLACE; with any other number the sound comes from the centre
    bool sound_tracked = false;          ///< the next line waits until the sound has ended
    bool clears_previous = false;        ///< it begins a move: ordinary lines before it are no longer shown
    std::vector<EVENT_VARIANT> variants; ///< never empty
    int total_weight = 0;

    /// Returns the first variant if there is no such `number`, because the file may have changed since an event was stored.
    const EVENT_VARIANT &variant(int number) const { return variants[size_t(number) < variants.size() ? size_t(number) : 0]; }
};

/// Returns the types of all events, indexed by id minus `ev::FIRST`. Faults in the text are added to `faults`; reading goes on.
std::vector<EVENT_TYPE> parse_event_texts(std::string_view text, std::vector<std::string> &faults);

/// Loads the file of the current language if it is not loaded yet, and reports its faults.
void read_event_config();
/// True if the loaded texts are English. They are for every language without a file of its own.
bool are_event_texts_english();
/// The `id` must exist, and `read_event_config` must have been called.
const EVENT_TYPE &get_event_type(int id);
