// What the national squads tell the human managers, and what they ask of them.
#pragma once

#include "game/national/national_teams.h"
#include "game/news/news.h"

#include <optional>

constexpr bool FIRST_SQUAD = false;
/// "Scotland Under 21", leading to that side; as it is called in a competition, or else today.
WORD squad_word(const CLUB *side, bool b_squad, const COMP_RECORD *comp = nullptr);

/// The opponents of the next two weeks: named when there are up to three.
struct COMING_OPPONENTS {
    int32_t count = 0;
    std::array<ref<CLUB>, 3> sides;

    COMING_OPPONENTS() = default;
    COMING_OPPONENTS(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &fixture);
    /// Each once.
    WORD names(const COMP_RECORD *comp) const;
};

struct SQUAD_REQUEST_NEWS : NEWS_OF<30> {
    ref<CLUB> national_side;
    bool b_squad = false, answered = false, tournament = false;
    ref<COMP_RECORD> comp;
    DATE day; ///< of the fixture
    COMING_OPPONENTS opponents;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override;
    SIDE side() const override { return NATIONAL_SIDE; }
    /// The match for which the squad is wanted, while it is still to come.
    std::optional<FIXTURE> find_match() const;
};

/// A player who comes or goes.
struct SQUAD_CHANGE {
    PERSON player;
    ref<CLUB> side;
    bool b_squad = false;
    int32_t body_part = 0; ///< 0: an illness

    void slots(SLOTS &slot);
};

struct REPLACEMENT_REQUEST_NEWS : NEWS_OF<34> {
    SQUAD_CHANGE change;
    bool answered = false;

    void slots(SLOTS &slot) override { slot(change, answered); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override;
    SIDE side() const override { return NATIONAL_SIDE; }
};

void request_squad_selection(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &fixture);
void request_replacement(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
void send_withdrawal_news(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
void send_call_up_news(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
