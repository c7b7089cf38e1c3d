#include "game/transfer/clubs/candidate_lists.h"

#include "engine/files/section.h"
#include "game/manager/candidates.h"
#include "game/people/player_stats.h"
#include "game/transfer/market.h"
#include "game/transfer/player_worth.h"

#include <bit>

namespace {

/// Those of one role stand together.
enum CATEGORY {
    GOALKEEPERS,
    SWEEPERS,
    LEFT_BACKS,
    CENTRE_BACKS,
    RIGHT_BACKS,
    LEFT_WING_BACKS,
    HOLDING_MIDFIELDERS,
    RIGHT_WING_BACKS,
    LEFT_MIDFIELDERS,
    CENTRAL_MIDFIELDERS,
    RIGHT_MIDFIELDERS,
    LEFT_WINGERS,
    PLAYMAKERS,
    RIGHT_WINGERS,
    FORWARDS,
    COACHES_AND_SCOUTS,
    PHYSIOS,
    CATEGORY_COUNT,
};

uint32_t get_categories(const PLAYER &player)
{
    constexpr int GOOD = 15;
    const uint32_t left = player.left_side >= GOOD, centre = (player.centre >= GOOD) << 1,
                   right = (player.right_side >= GOOD) << 2;
    const auto as = [](int rating, uint32_t lanes, CATEGORY first) { return rating >= GOOD ? lanes << first : 0; };
    return as(player.goalkeeper, 1, GOALKEEPERS) | as(player.sweeper, centre >> 1, SWEEPERS) |
           as(player.defender, left | centre | right, LEFT_BACKS) | as(player.wing_back, left | right, LEFT_WING_BACKS) |
           as(player.defensive_midfielder, centre, LEFT_WING_BACKS) |
           as(player.midfielder, left | centre | right, LEFT_MIDFIELDERS) |
           as(player.attacking_midfielder, left | centre | right, LEFT_WINGERS) | as(player.forward, 1, FORWARDS);
}

/// A human who lists a player is expected to let him go cheaply.
int32_t get_expected_price(const STAFF &player, const STAFF_CONTRACT &contract)
{
    if (contract.get_time_left_band() != 0) return 0;
    return contract.is_listed() && is_human_run(contract.club) ? std::max(player.value - 1'500'000, player.value / 3)
                                                               : player.value;
}

bool is_spare_for_loan(const STAFF_CONTRACT &contract)
{
    const bool wanted =
        contract.status_flags & STAFF_CONTRACT::LOAN_LISTED || (!contract.is_listed() && contract.playing_time_mood <= 0);
    return wanted && (contract.club->reputation >= 6000 || plays_in_running_division(contract.club));
}

/// What good matches and a winning team add to his rating; abroad the team counts for nothing.
int8_t get_form(const PLAYER &player)
{
    constexpr float USUAL_RATING = 6.8f, USUAL_POINTS = 1.5f;
    const double rating = player_stats->get_player_stat(&player, SENIOR_CLUB_STATS, STAT_STEADIED_RATING, USUAL_RATING);
    const double points = player_stats->get_player_stat(&player, SENIOR_CLUB_STATS, STAT_STEADIED_POINTS, USUAL_POINTS);
    return int8_t(std::clamp(12.5 * rating - 85 + std::max(40 * points - 60, 0.0), -50.0, 50.0));
}

void describe_player(CANDIDATE &candidate, const STAFF &person, int form)
{
    const PLAYER &player = *person.player;
    candidate.categories = get_categories(player);
    candidate.fame = player.world_reputation;
    const auto in_form = [form](double most) { return uint8_t(std::clamp(most + form, 1.0, 255.0)); };
    const int name = std::max({player.home_reputation, player.current_reputation, player.world_reputation}) / 50;
    const int ability = (name + player.current_ability) / 2, promise = std::max<int>(ability, player.potential_ability);
    constexpr double WEIGHT_OF_PROMISE = 1.1; // as his worth is estimated
    candidate.best_case[FOR_FIRST_TEAM] = in_form(person.age < 27 && ability > 100 ? WEIGHT_OF_PROMISE * promise : ability);
    candidate.best_case[FOR_COVER] = in_form((2 * ability + promise) / 3);
    if (person.age <= 23) candidate.best_case[FOR_THE_FUTURE] = in_form((3 * promise + name) / 4);
    const auto language_of = [](const NATION *nation) { return uint8_t(nation ? nation->language : 0); };
    candidate.languages = {language_of(person.nation), language_of(person.second_nation),
                           language_of(person.club ? person.club->nation : person.nation)};
    if (person.age < 20 && player.home_reputation < 3250 && (!person.club || person.club->reputation < 3250))
        candidate.flags |= CANDIDATE::UNKNOWN_YOUNGSTER;
    if (const STAFF_CONTRACT *contract = contract_of(&person)) {
        candidate.price = get_expected_price(person, *contract);
        if (is_spare_for_loan(*contract)) candidate.best_case[FOR_A_LOAN] = in_form(ability);
    }
}

} // namespace

int outlook_of(const SHORTLIST_ENTRY &entry)
{
    if (entry.kind == JOB_COACH) return AS_COACH;
    if (entry.kind == JOB_SCOUT) return AS_SCOUT;
    if (entry.kind == JOB_PHYSIO) return AS_PHYSIO;
    if (!entry.is_for_player()) return AS_ASSISTANT;
    if (entry.by_loan) return FOR_A_LOAN;
    if (is_first_team_place(entry.importance)) return FOR_FIRST_TEAM;
    return entry.importance == STATUS_PROSPECT ? FOR_THE_FUTURE : FOR_COVER;
}

bool CANDIDATE::sound() const { return person.sound() && is_real_person(person) && categories < 1 << CATEGORY_COUNT; }

void CANDIDATE_LISTS::refresh()
{
    everybody.clear();
    const bool is_new = forms.empty();
    forms.resize(size_t(db_staff_count));
    for (STAFF &person : computer_staff()) {
        if (!person.nation) continue;
        int8_t &form = forms[size_t(person.id)];
        if (person.player && (is_new || (person.id + game_date.day) % 7 == 0)) form = get_form(*person.player);
        CANDIDATE candidate = {.person = ref(&person),
                               .nation = int16_t(person.nation.number()),
                               .club_nation = int16_t(person.club ? person.club->nation.number() : -1),
                               .flags = uint8_t(person.international_caps ? CANDIDATE::INTERNATIONAL : 0)};
        if (is_on_the_market(&person)) describe_player(candidate, person, form);
        else if (is_free_for_backroom(&person)) {
            candidate.categories = 1 << (person.club_job == JOB_PHYSIO ? PHYSIOS : COACHES_AND_SCOUTS);
            candidate.price = person.value;
            candidate.fame = person.non_player->world_reputation;
            constexpr JOB JOBS[] = {JOB_ASSISTANT_MANAGER, JOB_COACH, JOB_SCOUT, JOB_PHYSIO}; // as in BACKROOM_OUTLOOK
            for (size_t outlook = 0; outlook < std::size(JOBS); outlook++)
                candidate.best_case[outlook] =
                    uint8_t(std::min(get_highest_rating(&person, JOBS[outlook]) / CANDIDATE::RATING_STEP + 1, 255));
        }
        if (candidate.categories) everybody.push_back(candidate);
    }
    sort_into_lists();
}

void CANDIDATE_LISTS::sort_into_lists()
{
    for (size_t outlook = 0; outlook < lists.size(); outlook++) {
        std::array<std::vector<const CANDIDATE *>, UINT8_MAX + 1> best_first;
        for (const CANDIDATE &candidate : everybody)
            if (const int ability = candidate.best_case[outlook]) best_first[size_t(UINT8_MAX - ability)].push_back(&candidate);

        lists[outlook].resize(CATEGORY_COUNT);
        for (std::vector<CANDIDATE> &list : lists[outlook]) list.clear();
        for (const auto &equals : best_first)
            for (const CANDIDATE *candidate : equals)
                for (uint32_t bits = candidate->categories; bits; bits &= bits - 1)
                    lists[outlook][size_t(std::countr_zero(bits))].push_back(*candidate);
    }
}

void CANDIDATE_LISTS::fields(SECTION &section)
{
    section(everybody, forms);
    if (!section.loading()) return;
    section.require(forms.empty() || forms.size() == size_t(db_staff_count));
    sort_into_lists();
}

std::span<const std::vector<CANDIDATE>> CANDIDATE_LISTS::for_place(const SHORTLIST_ENTRY &entry) const
{
    const std::span by_category = lists[outlook_of(entry)];
    if (by_category.empty()) return {};
    const auto range = [&](int first, int last) { return by_category.subspan(size_t(first), size_t(last - first + 1)); };
    const auto only = [&](int category) { return range(category, category); };
    if (!entry.is_for_player()) return only(entry.kind == JOB_PHYSIO ? PHYSIOS : COACHES_AND_SCOUTS);

    const bool any_lane = !(entry.positions & ANY_LANE);
    const int lane = entry.positions & LANE_LEFT ? 0 : entry.positions & LANE_RIGHT ? 2 : 1;
    switch (entry.positions & ANY_ROLE) {
    case ROLE_GOALKEEPER: return only(GOALKEEPERS);
    case ROLE_SWEEPER: return only(SWEEPERS);
    case ROLE_DEFENDER: return any_lane ? range(SWEEPERS, RIGHT_BACKS) : only(LEFT_BACKS + lane);
    case ROLE_DEFENSIVE_MIDFIELDER: return any_lane ? range(LEFT_WING_BACKS, RIGHT_WING_BACKS) : only(LEFT_WING_BACKS + lane);
    case ROLE_MIDFIELDER: return any_lane ? range(LEFT_MIDFIELDERS, RIGHT_WINGERS) : only(LEFT_MIDFIELDERS + lane);
    case ROLE_ATTACKING_MIDFIELDER: return any_lane ? range(LEFT_WINGERS, RIGHT_WINGERS) : only(LEFT_WINGERS + lane);
    default: return only(FORWARDS);
    }
}
