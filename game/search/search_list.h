// An entry in the list of a search, and how the manager looks at the list.
#pragma once

#include "game/news/result_records.h"

/// A person on a list, with a scout's opinion of him. It is saved as raw bytes, so its layout must not change.
struct [[gnu::packed]] SEARCH_ENTRY {
    enum FLAG : uint8_t {
        HIDDEN = 1,      ///< the scout has him in mind, but hasn't reported him yet
        TEMPORARY = 2,   ///< is only there for one run of the search
        RECOMMENDED = 4, ///< the scout has sent RECOMMENDATION_NEWS about him
    };
    static constexpr int TOP_GRADE = 5;

    STAFF_REF person;
    DATE date; ///< when he was added, or last reported
    uint8_t flags = 0;
    // The scout's estimates and grades, see grading.h. In a search for staff `estimate` is the person's reputation instead.
    int32_t estimate = 0, future_estimate = 0;
    int8_t grade = 0, future_grade = 0;
    uint8_t reserved_43 = 0;

    SEARCH_ENTRY() = default;
    SEARCH_ENTRY(const STAFF &who, DATE day, uint8_t with_flags = 0) : person(make_staff_ref(&who)), date(day), flags(with_flags)
    {
    }
    bool is_hidden() const { return flags & HIDDEN; }
    bool sound() const
    {
        return person.sound() && date.sound() && flags <= (HIDDEN | TEMPORARY | RECOMMENDED) && grade >= 0 &&
               grade <= TOP_GRADE && future_grade >= 0 && future_grade <= TOP_GRADE;
    }
};
static_assert(sizeof(SEARCH_ENTRY) == 44);

/// The columns and the order of the list. It is saved as raw bytes, so its layout must not change.
struct [[gnu::packed]] SEARCH_LIST_VIEW {
    // clang-format off
    enum SHOWN : uint32_t {
        GENERAL = 0x1, STATS = 0x2, MORE_STATS = 0x4, ATTRIBUTES = 0x8, OTHER = 0x10, CONTRACT = 0x20, SCOUT_REPORT = 0x1000,
        ANY_PAGE = GENERAL | STATS | MORE_STATS | ATTRIBUTES | OTHER | CONTRACT | SCOUT_REPORT,
        /// The groups of attributes. A search for staff has all attributes in the first one.
        PHYSICAL = 0x40, MENTAL = 0x80, GOALKEEPING = 0x100, DEFENSIVE = 0x200, ATTACKING = 0x400, FILTERED = 0x800,
        ANY_GROUP = PHYSICAL | MENTAL | GOALKEEPING | DEFENSIVE | ATTACKING | FILTERED,
    };
    /// The column by which the list is sorted.
    enum ORDER : uint32_t {
        BY_GRADE = 0x1, BY_STATUS = 0x2, BY_NAME = 0x4, BY_CLUB = 0x8, BY_CLUB_OR_NATION = 0x10, BY_BASE = 0x20,
        BY_POSITION = 0x40, BY_JOB = 0x80, BY_VALUE = 0x100, BY_REPUTATION = 0x200, BY_STATISTIC = 0x400, BY_ATTRIBUTE = 0x800,
        BY_NATION = 0x1000, BY_AGE = 0x2000, BY_CAPS = 0x4000, BY_INTERNATIONAL_GOALS = 0x8000, BY_FORM = 0x10000,
        BY_MORALE = 0x20000, BY_CONDITION = 0x40000, BY_NATIONAL_SQUAD = 0x80000, BY_WAGE = 0x100000, BY_EXPIRY = 0x200000,
        BY_RELEASE_CLAUSE = 0x400000,
        BY_MATCHES_WATCHED = 0x800000, BY_GOALS_SEEN = 0x1000000, BY_ASSISTS_SEEN = 0x2000000, BY_CONCEDED_SEEN = 0x4000000,
        BY_RATING_SEEN = 0x8000000, BY_LAST_MATCH_SEEN = 0x10000000, ANY_ORDER = 0x1FFFFFFF,
    };
    // clang-format on
    static constexpr uint8_t NO_DETAIL = 255;

    uint32_t shown = GENERAL | PHYSICAL;
    uint32_t order = BY_NAME;
    uint8_t statistic = NO_DETAIL, attribute = NO_DETAIL; ///< with BY_STATISTIC and BY_ATTRIBUTE
    int32_t reversed = 0;
    int16_t page = 1;
    uint8_t filters_page = 1; ///< the page on which the filters screen opens: 1 general, 2 attributes

    bool shows(SHOWN page_or_group) const { return shown & page_or_group; }
    /// `detail` is the statistic of BY_STATISTIC or the attribute of BY_ATTRIBUTE. The other columns ignore it.
    bool sorts_by(ORDER column, int detail) const;
    /// Sorts by a column. If the list is sorted by it already, reverses the order.
    void sort_by(ORDER column, int detail);
    bool sound() const;
};
static_assert(sizeof(SEARCH_LIST_VIEW) == 17);
