// News about players who stay away, miss training or let themselves go.
#pragma once

#include "game/news/news.h"

struct ABSENCE_NEWS : NEWS_OF<3013> {
    enum REASON { RETURNS, STAYS_AWAY, DENIED_MOVE };

    PERSON player;
    ref<CLUB> other_club, club; ///< `other_club` is the club that he may not join, or else his own
    REASON reason = STAYS_AWAY;

    void slots(SLOTS &slot) override;
    HUMANS readers() const override;
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct MISSED_TRAINING_NEWS : NEWS_OF<3017> {
    PERSON player;
    ref<CLUB> club;
    int32_t wording = 0;        ///< 0 to 2
    bool human_present = false; ///< the club is run by a human who is not on holiday
    PERSON reporter;            ///< a coach or the assistant of a human manager, otherwise the manager himself; may be empty

    void slots(SLOTS &slot) override;
    HUMANS readers() const override;
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct FITNESS_WORRY_NEWS : NEWS_OF<5007> {
    PERSON player;
    ref<CLUB> club;
    bool looked_poor = false; ///< if false, he came late
    PERSON coach;             ///< may be empty

    void slots(SLOTS &slot) override;
    HUMANS readers() const override { return manager_of(club); }
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};
