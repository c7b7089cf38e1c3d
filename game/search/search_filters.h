// Whom a search lets through. The record is stored as it stands, in saved games and in search files.
#pragma once

#include "engine/language/text.h"
#include "game/database/attributes.h"

#include <span>

struct SEARCH_ENTRY;

/// The manager who searches, and where he is at home.
struct SEARCH_VIEWER {
    const STAFF &manager;
    const CLUB *club;    ///< none without one
    const NATION *home;  ///< of his club, else of his national side, else his own
    const NATION *usual; ///< what a choice of a nation begins with

    explicit SEARCH_VIEWER(const STAFF &human);
};

/// Somebody whom a search has found, and who is looking.
struct SEARCH_CANDIDATE {
    const STAFF &person;
    const SEARCH_ENTRY &entry;
    const SEARCH_VIEWER &viewer;
};

/// The lowest and the highest value that each attribute may have. Whoever has the required number of them in range passes.
template <int COUNT> struct [[gnu::packed]] ATTRIBUTE_LIMITS {
    uint8_t minimum[COUNT], maximum[COUNT];
    uint8_t constrained = 0, required = 0;

    constexpr ATTRIBUTE_LIMITS()
    {
        for (int index = 0; index < COUNT; index++) minimum[index] = 1, maximum[index] = 20;
    }
};

constexpr uint64_t choice_bit(int choice) { return uint64_t(1) << choice; }

struct [[gnu::packed]] SEARCH_FILTERS {
    /// One of each line is chosen. The values are the bits of the stored mask.
    // clang-format off
    enum CHOICE : uint8_t {
        ANY_NATIONALITY = 0, HOME_NATIONALITY, EU_NATIONALITY, BASQUE_NATIONALITY, NATIONALITY_OF_NATION, NATIONALITY_OF_REGION,
        OTHER_NATIONALITY, ///< never stored: the last of the four before it
        ANY_AGE = 7, AGE_TO_21, AGE_19_TO_25, AGE_20_TO_30, AGE_25_TO_32, AGE_FROM_30, AGE_TO_30, AGE_30_TO_40, AGE_40_TO_50,
        AGE_50_TO_60, AGE_FROM_60,
        ANY_LANGUAGE = 18, SPEAKS_LANGUAGE,
        BASED_ANYWHERE = 20, BASED_AT_HOME, BASED_ABROAD, BASED_IN_NATION, BASED_IN_REGION,
        BASED_ELSEWHERE, ///< never stored: the last of the two before it
        ANY_VALUE = 26, VALUE_IN_BAND,
        ANY_TRANSFER_STATUS = 28, IS_LISTED, IS_LISTED_FOR_LOAN,
        ANY_CONTRACT_STATE = 31, CONTRACT_EXPIRED, CONTRACT_EXPIRING,
        ANY_POSITION = 34, IS_GOALKEEPER, IS_DEFENDER, IS_MIDFIELDER, IS_ATTACKER,
        ANY_SIDE = 39, ON_LEFT, IN_CENTRE, ON_RIGHT,
        ANY_JOB = 43, JOB_IN_GROUP,
        ANY_HEALTH = 45, NOT_INJURED,
        ANY_INTEREST = 47, IS_INTERESTED,
        ANY_PLAYER_ATTRIBUTES = 49, PLAYER_ATTRIBUTES,
        ANY_STAFF_ATTRIBUTES = 51, STAFF_ATTRIBUTES,
        ANY_TEXT = 53, WITH_TEXT,
        ANY_GRADE = 55, HAS_GRADE, HAS_FUTURE_GRADE,
        WITHOUT_OWN_SQUAD = 58, WITH_OWN_SQUAD, WITH_FIRST_SQUAD, WITH_SECOND_SQUAD,
        SCOUTED_OR_NOT = 62, ONLY_SCOUTED,
    };
    // clang-format on
    static constexpr uint8_t NO_REGION = 255;
    static constexpr int FREE_BAND = -1, TOP_BAND = 7; ///< between them: up to that preset amount

    /// The first of every line: nobody is left out.
    static constexpr uint64_t ALL_DEFAULTS =
        choice_bit(ANY_NATIONALITY) | choice_bit(ANY_AGE) | choice_bit(ANY_LANGUAGE) | choice_bit(BASED_ANYWHERE) |
        choice_bit(ANY_VALUE) | choice_bit(ANY_TRANSFER_STATUS) | choice_bit(ANY_CONTRACT_STATE) | choice_bit(ANY_POSITION) |
        choice_bit(ANY_SIDE) | choice_bit(ANY_JOB) | choice_bit(ANY_HEALTH) | choice_bit(ANY_INTEREST) |
        choice_bit(ANY_PLAYER_ATTRIBUTES) | choice_bit(ANY_STAFF_ATTRIBUTES) | choice_bit(ANY_TEXT) | choice_bit(ANY_GRADE) |
        choice_bit(WITHOUT_OWN_SQUAD) | choice_bit(SCOUTED_OR_NOT);

    uint64_t choices = ALL_DEFAULTS;
    uint64_t last_nationality = choice_bit(NATIONALITY_OF_NATION),
             last_base = choice_bit(BASED_IN_NATION); ///< what "Other" brings back
    ref<NATION> nation;
    uint8_t region = NO_REGION; ///< a REGION
    uint8_t language = 1;       ///< 1..3: of the home nation's languages
    ref<NATION> based_nation;
    uint8_t based_region = NO_REGION;
    int8_t value_band = 0;
    uint8_t job_group = 5; ///< 1..9
    ATTRIBUTE_LIMITS<PLAYER_ATTRIBUTE_COUNT> player_limits;
    ATTRIBUTE_LIMITS<NON_PLAYER_ATTRIBUTE_COUNT> staff_limits;
    char text[26] = ""; ///< in his name, or in that of a place where he belongs

    bool chosen(CHOICE choice) const { return choices & choice_bit(choice); }
    bool all_default() const { return choices == ALL_DEFAULTS; }
    /// Chooses one of its line, which may first need the viewer's nation. False when that was chosen already.
    bool set_option(CHOICE choice, const SEARCH_VIEWER &viewer);
    void clear_general();
    void clear_attributes();

    // Attributes are a PLAYER_ATTRIBUTE, or of staff a NON_PLAYER_ATTRIBUTE.

    int get_attribute_minimum(int attribute, bool staff) const;
    /// False, and nothing changes, outside 1 .. 20.
    bool set_attribute_minimum(int attribute, int value, bool staff);
    int constrained_count(bool staff) const { return staff ? staff_limits.constrained : player_limits.constrained; }
    int required_matches(bool staff) const { return staff ? staff_limits.required : player_limits.required; }
    /// By one; it stays within 1 and the constrained count.
    void change_required_matches(int step, bool staff);

    bool matches(const SEARCH_CANDIDATE &candidate) const;
    /// Every value is in its range, and one of each line is chosen.
    bool sound() const;

private:
    void choose(CHOICE choice);
};
static_assert(sizeof(SEARCH_FILTERS) == 153);

/// A row of the filters screen, and who passes it. Its first choice lets everybody through.
struct SEARCH_CRITERION {
    /// The searches that have it, as a set.
    enum FOR : uint8_t {
        SHORT_LISTS = 1,
        PLAYERS = 2,
        STAFF_ONLY = 4,
        SCOUTS = 8,
        NOT_STAFF = 11,
        EVERY_SEARCH = 15,
        NO_ROW = 0
    };
    static constexpr int MOST_CHOICES = 11;
    struct CHOICE {
        SEARCH_FILTERS::CHOICE choice = SEARCH_FILTERS::ANY_NATIONALITY;
        ROW_TEXT<> text = {}; ///< empty: it has no button of its own
        uint8_t searches = EVERY_SEARCH;
    };

    ROW_TEXT<> label;
    uint8_t searches;
    CHOICE choices[MOST_CHOICES]; ///< unused ones are zero
    /// None: it steers the search itself.
    bool (*fits)(const SEARCH_CANDIDATE &candidate, const SEARCH_FILTERS &filters, SEARCH_FILTERS::CHOICE chosen);

    std::span<const CHOICE> options() const;
    SEARCH_FILTERS::CHOICE chosen_in(const SEARCH_FILTERS &filters) const;
};
std::span<const SEARCH_CRITERION> search_criteria();
