// The events of a match, and the commentary that is made of them.
//
// The engine calls `add_event` for everything that happens. A match on the screen then shows the events one by one with
// `next_event` and `display_event`. Goals, cards and chances also go into `log`. After the match MATCH_EVENT_STORE keeps the log
// for the match report.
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
    uint16_t id = 0;     ///< 0 for an empty entry
    int16_t variant = 0; ///< which of the event's texts in the events file is shown
    uint8_t minute = 0;  ///< counted from 0; stoppage time is the period's last minute
    int8_t player = -1;  ///< his `squad_no`, or -1
    int8_t side = 0;
    int8_t player2 = -1;
    int8_t side2 = 0;
    int32_t value = 0;   ///< a number that the text can mention
    int8_t segment = -1; ///< the part of a text split by "|" that is shown; -1 for the whole text

    /// False for a damaged record: its event or its players do not exist. SECTION asks for it after reading.
    bool sound() const;
};
static_assert(sizeof(EVENT_RECORD) == 14);

/// Where the log of a finished match is kept: `count` events from `offset` on, in the volume with this `generation`.
struct [[gnu::packed]] EVENT_REFERENCE {
    int32_t offset = 0;
    int32_t count = 0;
    int32_t generation = 0;
    uint8_t human = 0; ///< 1 if the volume is one for matches of humans
};
static_assert(sizeof(EVENT_REFERENCE) == 13);

/// The logs of past matches, saved with the match statistics. Matches of humans have two volumes, and all others have two. When
/// both volumes are full, the older one is emptied, and its matches lose their commentary.
class MATCH_EVENT_STORE
{
public:
    static constexpr int MATCHES_PER_VOLUME = 2500;

    EVENT_REFERENCE write_events(std::span<const EVENT_RECORD> log, bool human);
    /// Empty if the match is no longer kept.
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

    bool hidden = false; ///< only the sound is played, and the line before remains
    std::string text;
    COLOURS colours = KIT;
    int kit_side = HOME_SIDE;
    bool highlight = false; ///< the line blinks
    std::string sound;      ///< a file of the sounds folder, or empty
    SOUND_POSITION sound_position = CENTRE;
    bool wait_for_sound = false;
    int show_time = 0; ///< in milliseconds
};

/// True if somebody else at the two clubs has the same surname as the player.
bool shares_surname(const MATCH_STATS_RECORD &match, int side, int number);

class MATCH_EVENT_HANDLER
{
public:
    enum DISPLAY_MODE : uint8_t { EVERY_EVENT = 0, KEY_EVENTS = 1, HIGHLIGHTS = 3 }; ///< 2 is not used
    enum PRIORITY { ORDINARY = 0, HIGHLIGHT = 1, KEY_EVENT = 2 };

    MATCH_EVENT_HANDLER();

    /// Records an event. `player` and `player2` are numbers within their side, or -1.
    void add_event(int id, FBK_MATCH_ENGINE &engine, int player, int side, int player2, int side2, int value);
    /// Returns the next event, or part of one, that has to be shown; null if nothing is `pending`. Valid until the next call.
    const EVENT_RECORD *next_event();
    /// Returns how a live match shows `event` in this font. `comp` is the number of the fixture's competition.
    COMMENTARY_LINE display_event(const EVENT_RECORD &event, const MATCH_STATS_RECORD &match, int comp, int font) const;
    /// Returns one part of the event's text in the match report; empty if there is no such part.
    static std::string format_event_text(const EVENT_RECORD &event, const MATCH_STATS_RECORD &match, int comp, int part);
    static int get_event_priority(int id);

    DISPLAY_MODE display_mode = KEY_EVENTS;
    int speed = 125;                                   ///< in percent of the show times in the events file
    bool pending = false;                              ///< there are events to be shown
    std::vector<EVENT_RECORD> log;                     ///< goals, cards and chances with the events that led to them, in order
    std::function<void(const EVENT_RECORD &)> watcher; ///< if set, called for every event

private:
    static constexpr int RING = 64;
    static constexpr int LONGEST_BUILD_UP = 11;

    EVENT_RECORD &at(int number) { return ring[number % RING]; }
    void record(EVENT_RECORD event, FBK_MATCH_ENGINE &engine);
    void take_back_last();
    void copy_to_log(int span);
    void cancel_waiting_events();

    // Events are numbered in the order in which they come. The ring has the last 64 of them: number n is in place n % 64.
    //
    // `record` writes an event at `write_pos`. If the display mode shows it, `show_until` moves behind it, and `next_event` shows
    // everything from `read_pos` to there: first the build-up, then the event itself. If it isn't shown, `read_pos` only follows
    // at a distance, so that the next build-up stays short. An event for the log also takes some events before it along, from
    // `log_pos` on.
    EVENT_RECORD ring[RING];
    int write_pos = 0;         ///< the next event
    int read_pos = 0;          ///< the next event to be shown
    int show_until = 0;        ///< events with a lower number are to be shown
    int log_pos = 0;           ///< events with a lower number have been logged or left out
    int period_start = 0;      ///< the first event of this period
    int period_mark = -1;      ///< the engine's `period_end` in this period; when it changes, a new period has begun
    int follow_side = NO_SIDE; ///< the side whose move is shown until the other side has the ball
    bool run_ends = false;     ///< the other side has had its event, so the next one ends the move
    EVENT_RECORD shown_event;
    int next_segment = 0;
    uint32_t wording; ///< a random generator of its own, so that the language of the commentary does not change the match
};
