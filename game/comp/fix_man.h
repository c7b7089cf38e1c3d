// The calendar of all matches.
#pragma once

class SAVED_GAME;

#include "game/comp/fixture.h"

#include <list>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class ZIP_FILE;

/// What a search for fixtures asks for. A value left alone matches everything.
struct FIXTURE_FILTER {
    const CLUB *club = nullptr, *opponent = nullptr;
    const COMP_RECORD *comp = nullptr;
    int first_round = -1, last_round = -1;
    int stage_index = -2;
    int team = -1;                                  ///< 1 first team, 0 second team
    enum : uint8_t { UNPLAYED, PLAYED, BOTH } played = BOTH;
    bool postponed = false;                         ///< put-off and abandoned ones too
};

class FIX_MAN
{
public:
    explicit FIX_MAN(SAVED_GAME *save);

    bool add_fixture(FIXTURE fixture, int clash_level);
    void store_fixture(const FIXTURE &fixture);
    bool remove_fixture(const FIXTURE &fixture);
    bool reschedule_fixture(const FIXTURE &fixture);
    void clear_club_fixtures_near(const CLUB *club, DATE date);
    void update_day();

    std::list<FIXTURE> &get_day_list(DATE date, int time_of_day);
    FIXTURE *find_fixture(const FIXTURE &fixture);
    std::vector<FIXTURE> get_fixtures(DATE from, DATE to, const FIXTURE_FILTER &filter = {}) const;
    std::vector<FIXTURE> find_next_fixtures(DATE from, int time_of_day, bool forward, int wanted, const FIXTURE_FILTER &filter = {}) const;
    bool stadium_in_use(const STADIUM *stadium, DATE date, int time_of_day = -1) const;
    bool comp_plays_on_date(DATE date, const COMP_RECORD *comp) const;
    int get_first_fixture_year(const CLUB *club) const;
    int get_last_fixture_year(const CLUB *club) const;

    bool save_to_disk(ZIP_FILE &save);

private:
    struct DAY_KEY { int16_t year, day; int8_t time; auto operator<=>(const DAY_KEY &) const = default; };
    std::map<DAY_KEY, std::list<FIXTURE>> days;
    std::vector<uint16_t> club_dates;
    int32_t last_serial = 0;
};

inline FIX_MAN *fixture_manager = nullptr;     ///< none until a game runs

int round_code_leg(int code);
int round_code_round(int code);
int map_stage_code(int code);
enum FIXTURE_SIDE { AT_HOME_GROUND = 1, AWAY_GROUND, NEUTRAL_GROUND };
FIXTURE_SIDE get_fixture_side(const CLUB *club, const FIXTURE &fixture);
int get_fixture_category(const COMP_RECORD *comp, const FIXTURE *fixture = nullptr);
int get_club_nation_category(const CLUB *club);
int get_linked_nation_category(const CLUB *club);
int get_stadium_category(const STADIUM *stadium);
int get_key_nation_index_by_category(int category);
