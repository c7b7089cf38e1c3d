#pragma once

#include "game/database/records.h"

class SAVED_GAME;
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
};

inline FINANCE *finance = nullptr; ///< none until a game runs
