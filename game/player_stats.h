#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct KEY_NATION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

enum STATS_CLASS { NON_COMPETITIVE_STATS = 1, LEAGUE_STATS, CUP_STATS, CONTINENTAL_STATS, INTERNATIONAL_STATS, SENIOR_CLUB_STATS };
/// The steadied figures lean towards the given default until he has 20 appearances.
enum STAT_TYPE { STAT_APPEARANCES = 1, STAT_GOALS = 2, STAT_RED_CARDS = 11, STAT_AVERAGE_RATING = 17, STAT_STEADIED_RATING = 18,
                 STAT_STEADIED_POINTS = 20 };

class PLAYER_STATS
{
public:
    explicit PLAYER_STATS(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// After every match.
    void record_match(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// A figure of this season.
    double get_player_stat(const PLAYER *player, int stats_class, int type, float default_value = 6.5f) const;
    /// The sum of his last five ratings.
    int get_recent_form(const PLAYER *player) const;
    /// 0..10: how long he counts as having lived where this language is spoken.
    int get_nation_years(const STAFF *person, const CLUB *club, int language, bool by_contract) const;
    /// The mean of all match ratings, in played matches or in quick results.
    double get_mean_rating(bool quick_results = false) const;

    /// On an entry's roll-over day.
    void start_new_season(const KEY_NATION &entry);
    /// He has lived another year where this language is spoken.
    void increase_nation_years(const STAFF *person, int language);
    /// He leaves the club: this season's figures become a line of his career.
    void archive_player_stats(const STAFF *person, const CLUB *club);
};

inline PLAYER_STATS *player_stats = nullptr; ///< none until a game runs
