#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct KEY_NATION;
struct FIXTURE;
struct MATCH_STATS_RECORD;

class FINANCE
{
public:
    explicit FINANCE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// After every match.
    void process_match_money(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    int32_t compute_gate_receipts(const FIXTURE &fixture, int attendance);
    /// -2 broke .. 2 rich.
    int get_club_financial_state(const CLUB *club) const;
    /// How run-down its ground is.
    int get_stadium_neglect(const CLUB *club) const;

    int64_t get_balance(const CLUB *club) const;
    /// Prize money.
    void add_receipts(const CLUB *club, int32_t amount);
    void add_tv_revenue(const CLUB *club, int32_t amount);
    /// Brings the ground up to a division's demands. False when the board decides and declines.
    bool check_stadium_expansion(const CLUB *club, int seats, int places, const COMP_RECORD *comp, bool board_decides);
    /// On an entry's roll-over day, before its competitions are renewed.
    void start_nation_season(const KEY_NATION &entry);
    void process_day(DATE today);
};

inline FINANCE *finance = nullptr; ///< none until a game runs
