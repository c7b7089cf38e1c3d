#include "game/search/search_filters.h"

#include "game/contract/contract_manager.h"
#include "game/contract/shown_value.h"
#include "game/database/cash.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/database/name_matching.h"
#include "game/database/names.h"
#include "game/database/nationality.h"
#include "game/database/place_names.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/national/national_teams.h"
#include "game/people/player_stats.h"
#include "game/people/workplace.h"
#include "game/search/player_search.h"
#include "game/search/scout_manager.h"
#include "game/transfer/clubs/shortlist_manager.h"

#include <algorithm>

using CHOICE = SEARCH_FILTERS::CHOICE;
using ROW = SEARCH_CRITERION;

SEARCH_VIEWER::SEARCH_VIEWER(const STAFF &human) : manager(human), club(human.club)
{
    const NATION *clubs_nation = club ? club->nation : ref<NATION>();
    const NATION *sides_nation = human.national_side ? human.national_side->nation : ref<NATION>();
    usual = clubs_nation ? clubs_nation : human.nation;
    home = clubs_nation || !sides_nation ? usual : sides_nation;
}

int SEARCH_VIEWER::get_language(int number) const
{
    constexpr int MOST_LANGUAGES = 60; // languages are numbered from 1
    const int languages[] = {home->language, home->second_language, home->third_language};
    const int language = languages[number - 1];
    return language > MOST_LANGUAGES ? 0 : std::max(language, 0);
}

// ---- The tests

namespace {

bool has_nationality(const STAFF &person, const std::function<bool(const NATION &)> &wanted)
{
    return (person.nation && wanted(*person.nation)) || (person.second_nation && wanted(*person.second_nation));
}

bool fits_nationality(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE chosen)
{
    const SEARCH_VIEWER &viewer = who.viewer;
    if (chosen == SEARCH_FILTERS::EU_NATIONALITY)
        return has_nationality(who.person, [](const NATION &nation) { return nation.eu_status == NATION::EU_MEMBER; });
    // For a Basque player the Basque Country is the second nation. Only managers of Basque clubs have this choice.
    if (chosen == SEARCH_FILTERS::BASQUE_NATIONALITY) return who.person.second_nation == key::PAYS_BASQUE;
    if (chosen == SEARCH_FILTERS::NATIONALITY_OF_REGION)
        return has_nationality(who.person, [&](const NATION &nation) { return nation.region == filters.region; });

    const NATION *wanted = chosen == SEARCH_FILTERS::HOME_NATIONALITY ? viewer.home : filters.nation;
    if (!has_nationality(who.person, [&](const NATION &nation) { return &nation == wanted; })) return false;
    // The manager of a national side sees only those of his nation's players whom he may pick.
    const CLUB *own_side = viewer.manager.national_side;
    return !own_side || own_side->nation != wanted || !who.person.player || national_teams->is_eligible(&who.person, own_side);
}

bool fits_age(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    constexpr int ANY_AGE_ABOVE = 999;
    constexpr struct {
        int youngest, oldest;
    } RANGES[] = {{0, 21}, {19, 25}, {20, 30}, {25, 32}, {30, ANY_AGE_ABOVE},
                  {0, 30}, {30, 40}, {40, 50}, {50, 60}, {60, ANY_AGE_ABOVE}};
    const auto &range = RANGES[chosen - SEARCH_FILTERS::AGE_TO_21];
    return who.person.age >= range.youngest && who.person.age <= range.oldest;
}

/// If the nation has no second or third language, everybody passes.
bool fits_language(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    constexpr int YEARS_TO_SPEAK = 4;
    const int language = who.viewer.get_language(filters.language);
    if (filters.language > 1 && !language) return true;
    return player_stats->get_nation_years(&who.person, nullptr, language) >= YEARS_TO_SPEAK;
}

bool fits_base(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE chosen)
{
    const NATION *base = find_base(who.person);
    switch (chosen) {
    case SEARCH_FILTERS::BASED_AT_HOME: return base == who.viewer.home;
    case SEARCH_FILTERS::BASED_ABROAD: return base != who.viewer.home;
    case SEARCH_FILTERS::BASED_IN_NATION: return base && base == filters.based_nation;
    default: return base && base->region == filters.based_region;
    }
}

constexpr int UNEMPLOYED_GROUP = 9; ///< the last group

bool fits_job(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    static const std::initializer_list<int> GROUPS[] = {
        {JOB_CHAIRMAN},
        {JOB_MANAGING_DIRECTOR, JOB_GENERAL_MANAGER, JOB_DIRECTOR_OF_FOOTBALL},
        {JOB_MANAGER, JOB_PLAYER_MANAGER},
        {JOB_ASSISTANT_MANAGER, JOB_RESERVE_TEAM_MANAGER, JOB_PLAYER_ASSISTANT_MANAGER},
        {JOB_COACH, JOB_PLAYER_COACH},
        {JOB_SCOUT},
        {JOB_PHYSIO},
        {JOB_PLAYER, JOB_PLAYER_MANAGER, JOB_PLAYER_ASSISTANT_MANAGER, JOB_PLAYER_COACH},
        {JOB_UNEMPLOYED}};
    const STAFF &person = who.person;
    JOB job = person.club_job; // an unemployed person keeps the job that he could do
    if (!person.club && find_workplace(person)) job = person.national_job;
    else if (!person.club && filters.job_group == UNEMPLOYED_GROUP) job = JOB_UNEMPLOYED;
    return std::ranges::count(GROUPS[filters.job_group - 1], int(job)) > 0;
}

bool fits_value(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    if (filters.value_band == SEARCH_FILTERS::FREE_BAND) {
        const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(&who.person);
        return !contract || (contract->is_rolling() && nation_in_european_rule_group(contract->club->nation));
    }
    const bool at_least = filters.value_band == SEARCH_FILTERS::TOP_BAND;
    CASH amount;
    amount.set_preset(at_least ? SEARCH_FILTERS::TOP_BAND - 1 : filters.value_band);
    const CASH value = get_shown_value(&who.person);
    return at_least ? value >= amount : value <= amount;
}

bool fits_transfer_status(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    return chosen == SEARCH_FILTERS::IS_LISTED ? is_staff_listed(&who.person) : is_staff_listed_for_loan(&who.person);
}

bool fits_contract(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(&who.person);
    // A player who has stayed although his contract has run out is found by "Expiring".
    if (chosen == SEARCH_FILTERS::CONTRACT_EXPIRED) return !contract || contract->is_rolling();
    return who.person.club && contract && !contract->is_rolling() && contract->get_days_to_expiry() < 365;
}

bool has_position(const SEARCH_CANDIDATE &who, int wanted)
{
    return who.person.player && get_player_position_flags(who.person.player) & wanted;
}

bool fits_position(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    constexpr int ROLES[] = {ROLE_GOALKEEPER, ROLE_SWEEPER | ROLE_DEFENDER, MIDFIELD_ROLES, ROLE_FORWARD};
    return has_position(who, ROLES[chosen - SEARCH_FILTERS::IS_GOALKEEPER]);
}

bool fits_side(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    constexpr int LANES[] = {LANE_LEFT, CENTRAL_LANES, LANE_RIGHT};
    return has_position(who, LANES[chosen - SEARCH_FILTERS::ON_LEFT]);
}

bool fits_grade(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE chosen)
{
    return chosen == SEARCH_FILTERS::HAS_GRADE ? who.entry.grade > 0 : who.entry.future_grade > 0;
}

bool is_not_injured(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE)
{
    const INJURY::STATUS status = injury->get_injury_status(&who.person);
    return status != INJURY::LIGHT_TRAINING && status != INJURY::INJURED;
}

bool is_interested(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE)
{
    constexpr int TOO_FAMOUS_BY = 5000;
    const STAFF &person = who.person;
    const CLUB *club = who.viewer.club;
    if (!club) return false;
    if (person.player)
        return person.player->world_reputation <= club->reputation + TOO_FAMOUS_BY &&
               shortlist_manager->rate_player_for_club(&person, club, AT_THE_CLUBS_WAGE, STATUS_KEY) >= WORTH_TARGETING;
    if (!person.non_player) return true;
    return person.non_player->world_reputation <= club->reputation + TOO_FAMOUS_BY &&
           shortlist_manager->evaluate_staff_for_club(&person, club, AT_THE_CLUBS_WAGE, JOB_COACH) >= WORTH_TARGETING;
}

bool has_scouting_request(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &, CHOICE)
{
    return scout_manager->has_scouting_request(&who.person, who.viewer.club);
}

bool fits_text(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    return !filters.text[0] || person_or_places_match(who.person, filters.text);
}

template <int COUNT>
bool has_attributes(const ATTRIBUTE_LIMITS<COUNT> &limits, const STAFF *person, int (*get_value)(const STAFF *, int))
{
    int matched = 0;
    for (int index = 0; index < COUNT && matched < limits.required; index++) {
        if (limits.minimum[index] <= 1 && limits.maximum[index] >= 20) continue;
        const int value = get_value(person, index + 1);
        matched += value >= limits.minimum[index] && value <= limits.maximum[index];
    }
    return matched >= limits.required;
}

bool has_player_attributes(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    return who.person.player && has_attributes(filters.player_limits, &who.person, get_player_attribute);
}

bool has_staff_attributes(const SEARCH_CANDIDATE &who, const SEARCH_FILTERS &filters, CHOICE)
{
    return who.person.non_player && has_attributes(filters.staff_limits, &who.person, get_non_player_attribute);
}

// ---- The rows of the filters screen

// clang-format off
using F = SEARCH_FILTERS;
// Translations are found by the English text, so the blank before a label must stay.
const ROW CRITERIA[] = {
    {" Text", ROW::SHORT_LISTS | ROW::PLAYERS | ROW::STAFF_ONLY,
     {{F::ANY_TEXT, "Any<%s - COMMENT - search filters text>"}, {F::WITH_TEXT, "Specified"}}, fits_text},
    {" Nationality", ROW::EVERY_SEARCH,
     {{F::ANY_NATIONALITY, "Any<%s - COMMENT - nationality>"}, {F::HOME_NATIONALITY}, {F::OTHER_NATIONALITY, "Other"},
      {F::EU_NATIONALITY}, {F::BASQUE_NATIONALITY}, {F::NATIONALITY_OF_NATION}, {F::NATIONALITY_OF_REGION}}, fits_nationality},
    {" Age", ROW::EVERY_SEARCH,
     {{F::ANY_AGE, "Any<%s - COMMENT - age>"},
      {F::AGE_TO_21, "0-21", ROW::NOT_STAFF}, {F::AGE_19_TO_25, "19-25", ROW::NOT_STAFF}, {F::AGE_20_TO_30, "20-30", ROW::NOT_STAFF},
      {F::AGE_25_TO_32, "25-32", ROW::NOT_STAFF}, {F::AGE_FROM_30, "30+", ROW::NOT_STAFF},
      {F::AGE_TO_30, "0-30", ROW::STAFF_ONLY}, {F::AGE_30_TO_40, "30-40", ROW::STAFF_ONLY},
      {F::AGE_40_TO_50, "40-50", ROW::STAFF_ONLY}, {F::AGE_50_TO_60, "50-60", ROW::STAFF_ONLY},
      {F::AGE_FROM_60, "60+", ROW::STAFF_ONLY}}, fits_age},
    {" Language", ROW::EVERY_SEARCH,
     {{F::ANY_LANGUAGE, "Any<%s - COMMENT - language>"}, {F::SPEAKS_LANGUAGE}}, fits_language},
    {" Based", ROW::EVERY_SEARCH,
     {{F::BASED_ANYWHERE, "Any<%s - COMMENT - based>"}, {F::BASED_AT_HOME}, {F::BASED_ABROAD, "Abroad"},
      {F::BASED_ELSEWHERE, "Other"}, {F::BASED_IN_NATION}, {F::BASED_IN_REGION}}, fits_base},
    {" Job", ROW::STAFF_ONLY, {{F::ANY_JOB, "Any<%s - COMMENT - job>"}, {F::JOB_IN_GROUP, "Specified"}}, fits_job},
    {" Value", ROW::NOT_STAFF, {{F::ANY_VALUE, "Any<%s - COMMENT - value>"}, {F::VALUE_IN_BAND, "Range"}}, fits_value},
    {" Status", ROW::NOT_STAFF,
     {{F::ANY_TRANSFER_STATUS, "Any<%s - COMMENT - status>"}, {F::IS_LISTED, "Listed"}, {F::IS_LISTED_FOR_LOAN, "For Loan"}},
     fits_transfer_status},
    {" Contract", ROW::NOT_STAFF,
     {{F::ANY_CONTRACT_STATE, "Any<%s - COMMENT - contract>"}, {F::CONTRACT_EXPIRED, "Expired"},
      {F::CONTRACT_EXPIRING, "Expiring"}},
     fits_contract},
    {" Position", ROW::NOT_STAFF,
     {{F::ANY_POSITION, "Any<%s - COMMENT - position>"}, {F::IS_GOALKEEPER, "GK"}, {F::IS_DEFENDER, "Def"},
      {F::IS_MIDFIELDER, "Mid"}, {F::IS_ATTACKER, "Att"}}, fits_position},
    {" Side", ROW::NOT_STAFF,
     {{F::ANY_SIDE, "Any<%s - COMMENT - side>"}, {F::ON_LEFT, "Left"}, {F::IN_CENTRE, "Centre"}, {F::ON_RIGHT, "Right"}},
     fits_side},
    {" Ability", ROW::SCOUTS,
     {{F::ANY_GRADE, "Any<%s - COMMENT - ability>"}, {F::HAS_GRADE, "Current"}, {F::HAS_FUTURE_GRADE, "Future"}}, fits_grade},
    {" Injuries", ROW::NOT_STAFF,
     {{F::ANY_HEALTH, "Any<%s - COMMENT - injuries>"}, {F::NOT_INJURED, "None<%s - COMMENT - injuries>"}}, is_not_injured},
    {" Interested<%s - COMMENT - interested in joining>", ROW::EVERY_SEARCH,
     {{F::ANY_INTEREST, "Any<%s - COMMENT - interested>"}, {F::IS_INTERESTED, "Yes"}}, is_interested},
    {" Scouted Only", ROW::NOT_STAFF,
     {{F::SCOUTED_OR_NOT, "No<%s - COMMENT - scouted players>"}, {F::ONLY_SCOUTED, "Yes<%s - COMMENT - scouted players>"}},
     has_scouting_request},
    {" Include Squad", ROW::NOT_STAFF,
     {{F::WITHOUT_OWN_SQUAD, "No"}, {F::WITH_OWN_SQUAD, "Yes"}, {F::WITH_FIRST_SQUAD}, {F::WITH_SECOND_SQUAD}}, nullptr},
    {"", ROW::NO_ROW, {{F::ANY_PLAYER_ATTRIBUTES}, {F::PLAYER_ATTRIBUTES}}, has_player_attributes},
    {"", ROW::NO_ROW, {{F::ANY_STAFF_ATTRIBUTES}, {F::STAFF_ATTRIBUTES}}, has_staff_attributes},
};
// clang-format on

const ROW &row_of(CHOICE choice)
{
    return *std::ranges::find_if(CRITERIA, [choice](const ROW &row) {
        return std::ranges::any_of(row.options(), [choice](const ROW::CHOICE &option) { return option.choice == choice; });
    });
}

} // namespace

std::span<const SEARCH_CRITERION> search_criteria() { return CRITERIA; }

std::span<const ROW::CHOICE> SEARCH_CRITERION::options() const
{
    const auto end =
        std::find_if(std::begin(choices) + 1, std::end(choices), [](const CHOICE &option) { return option.choice == 0; });
    return {std::begin(choices), end};
}

CHOICE SEARCH_CRITERION::chosen_in(const SEARCH_FILTERS &filters) const
{
    const auto found = std::ranges::find_if(options(), [&](const CHOICE &option) { return filters.chosen(option.choice); });
    return found == options().end() ? choices[0].choice : found->choice;
}

bool SEARCH_FILTERS::matches(const SEARCH_CANDIDATE &candidate) const
{
    return all_default() || std::ranges::all_of(CRITERIA, [&](const ROW &row) {
               const CHOICE choice = row.chosen_in(*this);
               return choice == row.choices[0].choice || !row.fits || row.fits(candidate, *this, choice);
           });
}

// ---- Changing the filters

void SEARCH_FILTERS::choose(CHOICE choice)
{
    for (const ROW::CHOICE &option : row_of(choice).options()) choices &= ~choice_bit(option.choice);
    choices |= choice_bit(choice);
}

bool SEARCH_FILTERS::set_option(CHOICE choice, const SEARCH_VIEWER &viewer)
{
    const uint64_t before = choices;
    const auto choice_of = [](uint64_t kept) { return CHOICE(__builtin_ctzll(kept)); };
    if (choice == OTHER_NATIONALITY) choice = choice_of(last_nationality);
    if (choice == BASED_ELSEWHERE) choice = choice_of(last_base);
    if (choice >= EU_NATIONALITY && choice <= NATIONALITY_OF_REGION) last_nationality = choice_bit(choice);
    if (choice == BASED_IN_NATION || choice == BASED_IN_REGION) last_base = choice_bit(choice);
    choose(choice);

    if (const NATION *usual = viewer.usual) {
        if (choice == NATIONALITY_OF_NATION && !nation) nation = usual;
        if (choice == NATIONALITY_OF_REGION && region == NO_REGION) region = usual->region;
        if (choice == BASED_IN_NATION && !based_nation) based_nation = usual;
        if (choice == BASED_IN_REGION && based_region == NO_REGION) based_region = usual->region;
    }
    return choices != before;
}

/// Keeps the attributes, and the choice whether only scouted players are listed.
void SEARCH_FILTERS::clear_general()
{
    const SEARCH_FILTERS fresh;
    for (const ROW &row : CRITERIA)
        if (row.searches != ROW::NO_ROW && row.choices[0].choice != SCOUTED_OR_NOT) choose(row.choices[0].choice);
    last_nationality = fresh.last_nationality;
    last_base = fresh.last_base;
    nation = based_nation = nullptr;
    region = based_region = NO_REGION;
    language = fresh.language;
    value_band = fresh.value_band;
    job_group = fresh.job_group;
    std::fill(std::begin(text), std::end(text), '\0');
}

void SEARCH_FILTERS::clear_attributes()
{
    choose(ANY_PLAYER_ATTRIBUTES);
    choose(ANY_STAFF_ATTRIBUTES);
    player_limits = {};
    staff_limits = {};
}

// ---- Attributes

namespace {

/// Refers to the limits for players or for staff, which differ in length.
struct LIMITS {
    std::span<uint8_t> minimum, maximum;
    uint8_t &constrained, &required;
};
template <int COUNT> LIMITS table_of(ATTRIBUTE_LIMITS<COUNT> &limits)
{
    return {limits.minimum, limits.maximum, limits.constrained, limits.required};
}
LIMITS table_of(SEARCH_FILTERS &filters, bool staff)
{
    return staff ? table_of(filters.staff_limits) : table_of(filters.player_limits);
}

} // namespace

int SEARCH_FILTERS::get_attribute_minimum(int attribute, bool staff) const
{
    return staff ? staff_limits.minimum[attribute - 1] : player_limits.minimum[attribute - 1];
}

bool SEARCH_FILTERS::set_attribute_minimum(int attribute, int value, bool staff)
{
    const LIMITS limits = table_of(*this, staff);
    const size_t index = size_t(attribute - 1);
    if (index >= limits.minimum.size() || value < 1 || value > limits.maximum[index] || value == limits.minimum[index])
        return false;
    const bool was_free = limits.minimum[index] == 1 && limits.maximum[index] == 20;
    const bool becomes_free = value == 1 && limits.maximum[index] == 20;
    limits.minimum[index] = uint8_t(value);
    if (was_free) {
        limits.constrained++;
        limits.required++;
        choose(staff ? STAFF_ATTRIBUTES : PLAYER_ATTRIBUTES);
    } else if (becomes_free) {
        limits.constrained--;
        if (limits.required > 1) limits.required--;
        if (limits.constrained == 0) {
            limits.required = 0;
            choose(staff ? ANY_STAFF_ATTRIBUTES : ANY_PLAYER_ATTRIBUTES);
        }
    }
    return true;
}

void SEARCH_FILTERS::change_required_matches(int step, bool staff)
{
    const LIMITS limits = table_of(*this, staff);
    const int wanted = limits.required + step;
    if (wanted >= 1 && wanted <= limits.constrained) limits.required = uint8_t(wanted);
}

// ---- Checking a loaded record

template <int COUNT> static bool is_sound(const ATTRIBUTE_LIMITS<COUNT> &limits, bool switched_on)
{
    int constrained = 0;
    for (int index = 0; index < COUNT; index++) {
        const int low = limits.minimum[index], high = limits.maximum[index];
        if (low < 1 || low > high || high > 20) return false;
        constrained += low > 1 || high < 20;
    }
    return limits.constrained == constrained && limits.required <= constrained && (limits.required > 0) == (constrained > 0) &&
           switched_on == (constrained > 0);
}

bool SEARCH_FILTERS::sound() const
{
    const auto is_region = [](int code) { return code == NO_REGION || (code >= 1 && code <= REGION_COUNT); };
    const auto has_one_choice = [this](const ROW &row) {
        return std::ranges::count_if(row.options(), [this](const ROW::CHOICE &option) { return chosen(option.choice); }) == 1;
    };
    const auto is_between = [](uint64_t kept, int first, int last) {
        return __builtin_popcountll(kept) == 1 && kept >= choice_bit(first) && kept <= choice_bit(last);
    };
    return !chosen(OTHER_NATIONALITY) && !chosen(BASED_ELSEWHERE) && std::ranges::all_of(CRITERIA, has_one_choice) &&
           is_between(last_nationality, EU_NATIONALITY, NATIONALITY_OF_REGION) &&
           is_between(last_base, BASED_IN_NATION, BASED_IN_REGION) && nation.sound() && based_nation.sound() &&
           is_region(region) && is_region(based_region) && language >= 1 && language <= 3 && value_band >= FREE_BAND &&
           value_band <= TOP_BAND && job_group >= 1 && job_group <= UNEMPLOYED_GROUP && std::ranges::count(text, '\0') > 0 &&
           is_sound(player_limits, chosen(PLAYER_ATTRIBUTES)) && is_sound(staff_limits, chosen(STAFF_ATTRIBUTES));
}
