// The papers, radio stations, magazines and websites that print the stories. They are read from "pundit.cfg", which is built from
// world/pundit.cfg. The first lines of that file explain how to add one.
#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

class SAVED_GAME;

enum OUTLET_KIND : uint8_t {
    WEBSITE = 0,
    NATIONAL_DAILY = 1,
    LOCAL_DAILY = 2,
    RADIO_STATION = 3,
    LOCAL_RADIO = 4,
    FOOTBALL_MAGAZINE = 5,
    SPORTS_PAPER = 6, ///< no outlet of this kind is ever named
    NATIONAL_SUNDAY = 7,
    UNKNOWN_OUTLET = 255,
};

/// The outlets are not saved: a story knows its outlet by its place in the file.
class MEDIA_OUTLETS
{
public:
    explicit MEDIA_OUTLETS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &) {}

    /// Chooses an outlet of this kind that could print a story about the club. Returns -1 if there is none.
    int pick_outlet(const CLUB *club, int kind) const;
    /// The outlet's speaker, such as "Daily Turnstile reporter". For -1 (no outlet) a text like "local newspaper".
    std::string get_outlet_name(int kind, int outlet) const;

private:
    struct OUTLET {
        std::string name;
        OUTLET_KIND kind;
        ref<CITY> city;
        bool is_local() const { return kind == LOCAL_DAILY || kind == LOCAL_RADIO; }
    };
    void add(const std::vector<std::string> &fields);

    std::vector<OUTLET> outlets; ///< in the order of the file
};

inline MEDIA_OUTLETS *media_outlets = nullptr; ///< null until a game runs
