// What happens in a match, kept as events and told as commentary.
#pragma once

#include "game/match/commentary/match_event_ids.h"
#include "game/match/match_types.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

class SECTION;
struct MATCH_STATS_RECORD;

struct [[gnu::packed]] EVENT_RECORD {
    uint16_t id = 0; ///< 0: an empty place
    int16_t variant = 0;
    uint8_t minute = 0; ///< counted from 0; stoppage time is the period's last minute
    int8_t player = -1; ///< his number in his side
    int8_t side = 0;
    int8_t player2 = -1;
    int8_t side2 = 0;
    int32_t value = 0;
    int8_t segment = -1; ///< which part of a text split by "|" is shown; -1 for all that there is

    bool sound() const;
};
static_assert(sizeof(EVENT_RECORD) == 14);

/// Where the log of a finished match is kept.
struct [[gnu::packed]] EVENT_REFERENCE {
    int32_t offset = 0;
    int32_t count = 0;
    int32_t generation = 0;
    uint8_t human = 0;
};
static_assert(sizeof(EVENT_REFERENCE) == 13);

/// The logs of past matches, saved with the match statistics. The humans' matches and the others each fill two
/// volumes in turn; when both are full the older one is begun anew, and its matches lose their commentary.
class MATCH_EVENT_STORE
{
public:
    static constexpr int MATCHES_PER_VOLUME = 2500;

    EVENT_REFERENCE write_events(std::span<const EVENT_RECORD> log, bool human);
    /// Empty when the match is no longer kept.
    std::vector<EVENT_RECORD> read_events(const EVENT_REFERENCE &reference) const;
    void fields(SECTION &section);

private:
    struct VOLUME {
        int32_t generation = 0;
        int32_t matches = 0;
        std::vector<EVENT_RECORD> events;
    };
    VOLUME volumes[2][2];
    int32_t generations = 0;
};

/// A line of commentary, ready for a screen.
struct COMMENTARY_LINE {
    enum COLOURS : uint8_t { KIT, YELLOW_CARD, RED_CARD };
    enum SOUND_POSITION : uint8_t { LEFT, RIGHT, CENTRE };

    bool hidden = false; ///< only the sound is played; the line before stays
    std::string text;
    COLOURS colours = KIT;
    int kit_side = HOME_SIDE;
    bool highlight = false;
    std::string sound; ///< a file of the sounds folder, or empty
    SOUND_POSITION sound_position = CENTRE;
    bool wait_for_sound = false;
    int show_time = 0; ///< milliseconds
};

class MATCH_EVENT_HANDLER
{
public:
    enum DISPLAY_MODE : uint8_t { EVERY_EVENT = 0, KEY_EVENTS = 1, HIGHLIGHTS = 3 };
    enum PRIORITY { ORDINARY = 0, HIGHLIGHT = 1, KEY_EVENT = 2 };

    MATCH_EVENT_HANDLER();

    /// Records an event. Players are numbers within their side, -1 for none.
    void add_event(int id, FBK_MATCH_ENGINE &engine, int player, int side, int player2, int side2, int value);
    /// The next event, or part of one, to be shown; none unless `pending`. Valid until the next call.
    const EVENT_RECORD *next_event();
    /// How a live match shows that event. `comp` is the number of the fixture's competition.
    COMMENTARY_LINE display_event(const EVENT_RECORD &event, const MATCH_STATS_RECORD &match, int comp) const;
    /// One part of the event's text in the match report; empty when there is no such part.
    static std::string format_event_text(const EVENT_RECORD &event, const MATCH_STATS_RECORD &match, int comp, int part);
    static int get_event_priority(int id);

    DISPLAY_MODE display_mode = KEY_EVENTS;
    int speed = 125;                                   ///< percent of the texts' show times
    bool pending = false;                              ///< events wait to be shown
    std::vector<EVENT_RECORD> log;                     ///< goals, cards, chances and what led to them, in order
    std::function<void(const EVENT_RECORD &)> watcher; ///< if set, sees every event as it is recorded

private:
    static constexpr int RING = 64;
    static constexpr int LONGEST_BUILD_UP = 11;

    EVENT_RECORD &at(int number) { return ring[number % RING]; }
    void record(EVENT_RECORD event, FBK_MATCH_ENGINE &engine);
    void take_back_last();
    void copy_to_log(int span);
    void cancel_waiting_events();

    // Events are numbered as they come; the last of them lie in the ring.
    EVENT_RECORD ring[RING];
    int write_pos = 0;
    int read_pos = 0;
    int show_until = 0;
    int log_pos = 0;      ///< the events before it have had their chance to be logged
    int period_start = 0; ///< the first event of this period
    int period_mark = -1;
    int follow_side = NO_SIDE; ///< whose move is shown until the other side has the ball
    EVENT_RECORD shown_event;
    int next_segment = 0;
    uint32_t wording; ///< a series of chance of its own, so that the language of the commentary changes no match
};
