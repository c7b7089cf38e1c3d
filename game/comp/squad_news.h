// Requests from the associations to a human's club, before a season and before each phase of a European cup.
#pragma once

#include "game/comp/comp.h"
#include "game/news/news.h"

struct SQUAD_NUMBERS_NEWS : NEWS_OF<24> {
    ref<CLUB> club;
    bool done = false;

    void slots(SLOTS &slot) override;
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override;
};

struct EUROPEAN_SQUAD_NEWS : NEWS_OF<25> {
    static constexpr int NOT_TOLD = -1;

    ref<CLUB> club;
    ref<COMP_RECORD> comp;
    REGISTRATION_PHASE phase = FOR_QUALIFYING;
    bool done = false;
    int limit = 0, registered = 0; ///< when the request was sent
    int added = 0;                 ///< number of players; NOT_TOLD if the computer registered them for him

    void slots(SLOTS &slot) override;
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override;
};
