// News about the reactions to a warning or a fine.
#pragma once

#include "game/news/news.h"
#include "game/people/fine.h"

/// The effect of a fine on the player's unrest, which is `unsettled` in STAFF_RUNTIME_DATA.
enum PRESSURE_CHANGE : uint8_t { PRESSURE_UNCHANGED, PRESSURE_HALVED, PRESSURE_RAISED };

struct FINE_REACTION_NEWS : NEWS_OF<3014> {
    enum REACTION { FEELS_TREATED_UNFAIRLY, TEAM_MATES_PROTEST, ACCEPTS };

    PERSON player;
    int32_t reason = 0;
    REACTION reaction = ACCEPTS;
    bool second_wording = false;
    bool star = false; ///< true if he is a star and difficult
    bool warning = false, not_needed = false, leaving = false;
    int32_t improvements = 0; ///< bits that say what he has improved; 0 if nothing
    bool senior = false;      ///< true if he is an established player, who expects special treatment

    void slots(SLOTS &slot) override;
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct BOARD_ON_FINES_NEWS : NEWS_OF<6020> {
    bool first_concern = false;

    void slots(SLOTS &slot) override { slot(first_concern); }
    void headline(NEWS_TEXT &text) const override { text.say("The board make concerns known"); }
    void body(NEWS_TEXT &text) const override;
};

struct ASSISTANT_ON_FINE_NEWS : NEWS_OF<5011> {
    PERSON assistant, player;
    PRESSURE_CHANGE change = PRESSURE_HALVED;
    int32_t wording = 0; ///< 0 to 4; 2, 3 and 4 have the same text

    void slots(SLOTS &slot) override;
    HUMANS readers() const override { return assistant.find() ? manager_of(assistant.find()->club) : HUMANS(); }
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};
