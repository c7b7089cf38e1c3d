// News of the national squads for human managers, and the requests to pick a squad or a replacement.
#pragma once

#include "game/database/clubs.h"
#include "game/national/national_teams.h"
#include "game/news/news.h"

#include <optional>

constexpr bool FIRST_SQUAD = false; ///< for `b_squad`
/// "Scotland Under 21", with a link to that side. The age limit is the one of the competition, or today's if `comp` is null.
WORD squad_word(const CLUB *side, bool b_squad, const COMP_RECORD *comp = nullptr, CLUB_NAME_STYLE style = ATTRIBUTIVE_CLUB_NAME);

/// The opponents of the next two weeks. They are named if there are at most three.
struct COMING_OPPONENTS {
    int32_t count = 0;
    std::array<ref<CLUB>, 3> sides;

    COMING_OPPONENTS() = default;
    COMING_OPPONENTS(const NATION *nation, SQUAD_INDEX squad, const FIXTURE &fixture);
    /// Names each opponent once.
    WORD names(const COMP_RECORD *comp) const;
};

struct SQUAD_REQUEST_NEWS : NEWS_OF<30> {
    ref<CLUB> national_side;
    bool b_squad = false, answered = false, tournament = false;
    ref<COMP_RECORD> comp;
    DATE day; ///< date of the fixture
    COMING_OPPONENTS opponents;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override;
    SIDE side() const override { return NATIONAL_SIDE; }
    /// The match for which the squad is needed, even if it was moved by up to two weeks. Once it has been played, the nation's
    /// next match in the competition within that time, or nothing.
    std::optional<FIXTURE> find_match() const;
};

/// A player who joins or leaves a squad.
struct SQUAD_CHANGE {
    PERSON player;
    ref<CLUB> side;
    bool b_squad = false;
    int32_t body_part = 0; ///< the injured part; 0: an illness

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
/// Has the computer answer the manager's open requests for squads that he doesn't pick himself any more.
void answer_requests_for_other_squads(STAFF &human);
void send_withdrawal_news(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
void send_call_up_news(const STAFF *player, const NATION *nation, SQUAD_INDEX squad);
