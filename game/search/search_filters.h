// The filters of a search. The record is saved as raw bytes, in saved games and in search files, so its layout must not change.
#pragma once

#include "engine/language/text.h"
#include "game/database/attributes.h"

#include <span>

struct SEARCH_ENTRY;

/// The manager who searches, and the nation that counts as his home.
struct SEARCH_VIEWER {
    const STAFF &manager;
    const CLUB *club;    ///< his club, or null
    const NATION *home;  ///< the nation of his club, or of his national side, or his own
    const NATION *usual; ///< the first proposal when he chooses a nation

    explicit SEARCH_VIEWER(const STAFF &human);
    /// Returns one of the up to three languages of his home, or 0 if it has fewer. `number` is 1 to 3.
    int get_language(int number) const;
};

/// A person whom a search may find, and the manager who searches.
struct SEARCH_CANDIDATE {
    const STAFF &person;
    const SEARCH_ENTRY &entry;
    const SEARCH_VIEWER &viewer;
};

/// The lowest and the highest value that is wanted for each attribute. A person passes if at least `required` of the
/// `constrained` attributes are within their limits.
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
    /// Each group (ANY_..., and what follows it) has one chosen value. The values are bit numbers in `choices`. All 64 bits
    /// are in use. A new choice needs a value in PLAYER_SEARCH, beside this record, and a new FORMAT of the search files.
    // clang-format off
    enum CHOICE : uint8_t {
        ANY_NATIONALITY = 0, HOME_NATIONALITY, EU_NATIONALITY, BASQUE_NATIONALITY, NATIONALITY_OF_NATION, NATIONALITY_OF_REGION,
        OTHER_NATIONALITY, ///< never stored: chooses the last one that was used of the four before it
        ANY_AGE = 7, AGE_TO_21, AGE_19_TO_25, AGE_20_TO_30, AGE_25_TO_32, AGE_FROM_30, AGE_TO_30, AGE_30_TO_40, AGE_40_TO_50,
        AGE_50_TO_60, AGE_FROM_60,
        ANY_LANGUAGE = 18, SPEAKS_LANGUAGE,
        BASED_ANYWHERE = 20, BASED_AT_HOME, BASED_ABROAD, BASED_IN_NATION, BASED_IN_REGION,
        BASED_ELSEWHERE, ///< never stored: chooses the last one that was used of the two before it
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
    /// The ends of `value_band`. FREE_BAND: players who cost no fee. 0 to 6: a value up to that preset amount, see
    /// `CASH::set_preset`. TOP_BAND: the highest preset amount or more.
    static constexpr int FREE_BAND = -1, TOP_BAND = 7;

    /// The first choice of every group. Nobody is left out.
    static constexpr uint64_t ALL_DEFAULTS =
        choice_bit(ANY_NATIONALITY) | choice_bit(ANY_AGE) | choice_bit(ANY_LANGUAGE) | choice_bit(BASED_ANYWHERE) |
        choice_bit(ANY_VALUE) | choice_bit(ANY_TRANSFER_STATUS) | choice_bit(ANY_CONTRACT_STATE) | choice_bit(ANY_POSITION) |
        choice_bit(ANY_SIDE) | choice_bit(ANY_JOB) | choice_bit(ANY_HEALTH) | choice_bit(ANY_INTEREST) |
        choice_bit(ANY_PLAYER_ATTRIBUTES) | choice_bit(ANY_STAFF_ATTRIBUTES) | choice_bit(ANY_TEXT) | choice_bit(ANY_GRADE) |
        choice_bit(WITHOUT_OWN_SQUAD) | choice_bit(SCOUTED_OR_NOT);

    uint64_t choices = ALL_DEFAULTS;
    uint64_t last_nationality = choice_bit(NATIONALITY_OF_NATION),
             last_base = choice_bit(BASED_IN_NATION); ///< the choices that "Other" brings back
    ref<NATION> nation;
    uint8_t region = NO_REGION; ///< a REGION
    uint8_t language = 1;       ///< 1 to 3: one of the home nation's languages
    ref<NATION> based_nation;
    uint8_t based_region = NO_REGION;
    int8_t value_band = 0;
    uint8_t job_group = 5; ///< 1 to 9, see `fits_job`; 5 is the coaches
    ATTRIBUTE_LIMITS<PLAYER_ATTRIBUTE_COUNT> player_limits;
    ATTRIBUTE_LIMITS<NON_PLAYER_ATTRIBUTE_COUNT> staff_limits;
    char text[26] = ""; ///< wanted in his name, or in the name of a place where he belongs

    bool chosen(CHOICE choice) const { return choices & choice_bit(choice); }
    bool all_default() const { return choices == ALL_DEFAULTS; }
    /// Chooses a value of its group. If it needs a nation and none was set, takes the viewer's. Returns false if nothing has
    /// changed.
    bool set_option(CHOICE choice, const SEARCH_VIEWER &viewer);
    void clear_general();
    void clear_attributes();

    // An attribute is a PLAYER_ATTRIBUTE, or a NON_PLAYER_ATTRIBUTE if `staff` is true.

    int get_attribute_minimum(int attribute, bool staff) const;
    /// `value` is between 1 and the attribute's maximum. Returns false if it is not, or if nothing has changed.
    bool set_attribute_minimum(int attribute, int value, bool staff);
    int constrained_count(bool staff) const { return staff ? staff_limits.constrained : player_limits.constrained; }
    int required_matches(bool staff) const { return staff ? staff_limits.required : player_limits.required; }
    /// Changes the number of required attributes by `step`. It stays between 1 and the number of constrained ones.
    void change_required_matches(int step, bool staff);

    bool matches(const SEARCH_CANDIDATE &candidate) const;
    /// True if every value is in its range, and each group has exactly one choice.
    bool sound() const;

private:
    void choose(CHOICE choice);
};
static_assert(sizeof(SEARCH_FILTERS) == 153);

/// A row of the filters screen, and the test that belongs to it. The first choice leaves nobody out.
struct SEARCH_CRITERION {
    /// The kinds of search that have the row, as bits in the order of PLAYER_SEARCH::KIND.
    enum FOR : uint8_t {
        NO_ROW = 0,
        SHORT_LISTS = 1,
        PLAYERS = 2,
        STAFF_ONLY = 4,
        SCOUTS = 8,
        NOT_STAFF = SHORT_LISTS | PLAYERS | SCOUTS,
        EVERY_SEARCH = NOT_STAFF | STAFF_ONLY,
    };
    static constexpr int MOST_CHOICES = 11;
    struct CHOICE {
        SEARCH_FILTERS::CHOICE choice = SEARCH_FILTERS::ANY_NATIONALITY;
        ROW_TEXT<> text = {}; ///< empty: no button, unless `text_of` in filters_screen.cpp has a text for the choice
        uint8_t searches = EVERY_SEARCH;
    };

    ROW_TEXT<> label;
    uint8_t searches;
    CHOICE choices[MOST_CHOICES]; ///< unused ones are zero
    /// Null for the row that adds the manager's own squad: it is no test, but changes the candidates.
    bool (*fits)(const SEARCH_CANDIDATE &candidate, const SEARCH_FILTERS &filters, SEARCH_FILTERS::CHOICE chosen);

    std::span<const CHOICE> options() const;
    SEARCH_FILTERS::CHOICE chosen_in(const SEARCH_FILTERS &filters) const;
};
std::span<const SEARCH_CRITERION> search_criteria();
