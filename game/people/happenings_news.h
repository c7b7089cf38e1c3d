// News about events in the dressing room and at the club.
#pragma once

#include "game/news/news.h"

/// News about a player. A click on his name opens his contract page.
template <int TYPE> struct PLAYER_NEWS : NEWS_OF<TYPE> {
    PERSON player;
    ref<CLUB> club;

    HUMANS readers() const override { return manager_of(club); }
    int person_link() const override { return LINK_PERSON_CONTRACT; }
    void about(const STAFF *person)
    {
        player = person;
        club = person->club;
    }
};

struct SCOUT_WATCHING_NEWS : PLAYER_NEWS<4029> {
    ref<CLUB> watching_club;
    int32_t wording = 0;

    void slots(SLOTS &slot) override;
    int person_link() const override { return LINK_PERSON; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct CLUB_STATEMENT_NEWS : PLAYER_NEWS<4030> {
    int32_t wording = 0;
    PERSON chairman; ///< the person who speaks; empty if it is the club

    void slots(SLOTS &slot) override;
    HUMANS readers() const override;
    int person_link() const override { return LINK_PERSON; }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct FEUD_NEWS : PLAYER_NEWS<3015> {
    enum RIVAL { MANAGER, ASSISTANT, TEAM_MATE };
    PERSON rival;
    RIVAL kind = TEAM_MATE;
    int32_t severity = 0; ///< chooses the text, 0 to 5; against a manager, 0 is the harshest

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct FEUD_SETTLED_NEWS : PLAYER_NEWS<3018> {
    PERSON team_mate;

    void slots(SLOTS &slot) override { slot(player, team_mate); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct UNHAPPY_WITH_ROLE_NEWS : PLAYER_NEWS<3016> {
    bool transfer_listed = false;

    void slots(SLOTS &slot) override { slot(player, club, transfer_listed); }
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Staff Name> unhappy with role", player); }
    void body(NEWS_TEXT &text) const override;
};

struct UNHAPPY_WITH_TRAINING_NEWS : PLAYER_NEWS<3021> {
    int32_t wording = 0;

    void slots(SLOTS &slot) override { slot(player, club, wording); }
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Staff Name> unhappy with training", player); }
    void body(NEWS_TEXT &text) const override;
};

struct TRAINING_REPORT_NEWS : PLAYER_NEWS<5005> {
    static constexpr int32_t PRAISE = 999, CONCERN = 0; ///< values of `tone`; saved with the news
    /// The numbers from FORM to MOST_CONCERNS have the same text. They only vary the headline.
    enum CONCERN_ABOUT { ATTITUDE, COMPLACENCY, PRESSURE, UNHAPPINESS, LACK_OF_MATCHES, FORM, MOST_CONCERNS = 8 };
    PERSON assistant;
    int32_t report = FORM; ///< a CONCERN_ABOUT; if `tone` is PRAISE, a wording from 0 to 2
    int32_t tone = CONCERN;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct THANKS_MANAGER_NEWS : PLAYER_NEWS<3038> {
    enum PAPER { LOCAL_PAPER = 1, NATIONAL_PAPER };
    PAPER paper = LOCAL_PAPER;
    PERSON manager;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override { text.say("<%s - Player Name> thanks boss", player); }
    void body(NEWS_TEXT &text) const override;
};

struct PHYSIO_NEWS : PLAYER_NEWS<5010> {
    PERSON physio;
    int32_t days_out = 1;
    bool came_back = false; ///< true if it is an old injury that has come back

    void slots(SLOTS &slot) override { slot(physio, player, days_out, came_back); }
    void headline(NEWS_TEXT &text) const override { text.say("Physio report on <%s - Player Name>", player); }
    void body(NEWS_TEXT &text) const override;
};
