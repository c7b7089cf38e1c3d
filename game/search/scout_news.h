// What scouts and coaches write to the manager.
#pragma once

#include "game/news/news.h"
#include "game/people/player_qualities.h"
#include "game/search/player_search.h"

/// A scout sets out.
struct SCOUT_STARTS_NEWS : NEWS_OF<5001> {
    int32_t assignment = 0; ///< the slot of his search
    STAFF_REF scout;
    SCOUT_TARGET target;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// He is half-way, or done.
struct SCOUT_PROGRESS_NEWS : NEWS_OF<5002> {
    int32_t assignment = 0;
    STAFF_REF scout;
    int32_t found = 0;
    bool completed = false;
    SCOUT_TARGET target;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// What a scout makes of a player.
struct SCOUT_REPORT {
    enum PERMIT { NO_MATTER, NEEDED, SPARED_BY_SECOND_NATIONALITY };
    static constexpr int32_t STYLE_FOLLOWS = 270569;

    int32_t assignment = 0;
    STAFF_REF scout;
    int32_t age = 0, positions = 0; ///< POSITION_BIT bits
    STAFF_REF player;
    ref<CLUB> club;
    int32_t grade = 0, future_grade = 0;
    SCOUT_TARGET target;
    bool watched = false, reserves = false; ///< in a match, and of which team
    bool noticed = false;                   ///< he is not what the scout had been sent for
    int32_t permit = NO_MATTER;
    bool granted = false; ///< the scout thinks that a permit would be
    NOTICED_QUALITIES qualities;
    RESULT_RECORD match;
    int32_t marker = STYLE_FOLLOWS, style = 0; ///< PLAYER_QUALITY bits

    void slots(SLOTS &slot);
    void tell_headline(NEWS_TEXT &text) const;
    void tell(NEWS_TEXT &text) const;

private:
    void tell_after_match(NEWS_TEXT &text, const WORD &type_of_player) const;
    void tell_from_search(NEWS_TEXT &text, const WORD &type_of_player) const;
    void tell_about_permit(NEWS_TEXT &text) const;
};

template <int TYPE> struct SCOUT_REPORT_OF : NEWS_OF<TYPE> {
    SCOUT_REPORT report;

    void slots(SLOTS &slot) override { slot(report); }
    void headline(NEWS_TEXT &text) const override { report.tell_headline(text); }
    void body(NEWS_TEXT &text) const override { report.tell(text); }
};
using RECOMMENDATION_NEWS = SCOUT_REPORT_OF<5003>;
/// On somebody whom he had been asked to look at, or who caught his eye.
using SCOUTED_MATCH_NEWS = SCOUT_REPORT_OF<5006>;

/// What the best judge on a club's staff thinks of a player.
struct COACH_REPORT {
    PERSON coach, player;
    int32_t grade = 0, future_grade = 0;
    NOTICED_QUALITIES qualities;

    /// Which of ten verdicts the two grades come to: 0 an excellent player .. 9 not good enough.
    int verdict() const;
    void tell(COMP_TEXT &text) const;
};
struct COACH_OPINION_NEWS : NEWS_OF<5009> {
    COACH_REPORT report;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};
