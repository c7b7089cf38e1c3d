// The news that scouts and coaches send to their manager.
#pragma once

#include "game/news/news.h"
#include "game/people/player_qualities.h"
#include "game/search/player_search.h"

struct SCOUT_STARTS_NEWS : NEWS_OF<5001> {
    int32_t assignment = 0; ///< the slot of his search
    STAFF_REF scout;
    SCOUT_TARGET target;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A scout is half-way through his search, or has finished it.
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

/// A scout's opinion of a player.
struct SCOUT_REPORT {
    enum PERMIT { NO_MATTER, NEEDED, SPARED_BY_SECOND_NATIONALITY };
    static constexpr int32_t STYLE_FOLLOWS = 270569; ///< `style` counts only if `marker` has this value, as in every new report

    int32_t assignment = 0;
    STAFF_REF scout;
    int32_t age = 0, positions = 0; ///< `positions` holds POSITION_BIT bits
    STAFF_REF player;
    ref<CLUB> club;
    int32_t grade = 0, future_grade = 0; ///< 0 to SEARCH_ENTRY::TOP_GRADE
    SCOUT_TARGET target;
    bool watched = false, reserves = false; ///< whether the scout saw him in a match, and in which team
    bool noticed = false;                   ///< true if the scout wasn't searching for him
    int32_t permit = NO_MATTER;
    bool granted = false; ///< true if the scout expects that he would get the permit
    NOTICED_QUALITIES qualities;
    RESULT_RECORD match;
    int32_t marker = STYLE_FOLLOWS, style = 0; ///< `style` holds PLAYER_QUALITY bits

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
/// About a player whom the scout was asked to watch, or who caught his eye in a match.
using SCOUTED_MATCH_NEWS = SCOUT_REPORT_OF<5006>;

/// The opinion that the best judge on a club's staff has of a player.
struct COACH_REPORT {
    PERSON coach, player;
    int32_t grade = 0, future_grade = 0; ///< 0 to SEARCH_ENTRY::TOP_GRADE
    NOTICED_QUALITIES qualities;

    /// Combines the two grades into one of ten verdicts, from 0 (an excellent player) to 9 (not good enough).
    int verdict() const;
    void tell(COMP_TEXT &text) const;
};
struct COACH_OPINION_NEWS : NEWS_OF<5009> {
    COACH_REPORT report;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};
