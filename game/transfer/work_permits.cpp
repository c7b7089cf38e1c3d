#include "game/transfer/work_permits.h"

#include "engine/files/section.h"
#include "engine/random.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/database/nationality.h"
#include "game/injury/injury.h"
#include "game/national/national_teams.h"
#include "game/people/player_stats.h"
#include "game/ruling_body/discipline.h"
#include "game/transfer/eligibility.h"
#include "game/transfer/person_questions.h"

#include <algorithm>
#include <bit>
#include <optional>

constexpr int YEARS_UNTIL_NATURALISED = 5;
constexpr int MATCHES_REMEMBERED = 16;

bool demands_permit_of(const STAFF *person, const NATION *nation)
{
    return nation && nation->character == NATION::BRITISH && person->nation != nation && person->second_nation != nation &&
           !staff_counts_as_eu_national(person, nation);
}

WORK_PERMITS::WORK_PERMITS() : staff_info(size_t(db_staff_count)) {}

void WORK_PERMITS::fields(SECTION &section)
{
    section(work_permits, staff_info);
    section.require(staff_info.size() == size_t(db_staff_count));
    for (const auto &[person, permit] : work_permits) section.require(permit.staff.number() == person && person < db_staff_count);
}

const WORK_PERMIT *WORK_PERMITS::find_work_permit(const STAFF *player) const
{
    const auto found = work_permits.find(player->id);
    return found == work_permits.end() ? nullptr : &found->second;
}

bool WORK_PERMITS::work_permit_required(const STAFF *player, const CLUB *club) const
{
    if (!club || !is_real_person(player) || !demands_permit_of(player, club->nation)) return false;
    // The permit that he has counts only together with a full contract.
    const STAFF_CONTRACT *contract = contract_of(player);
    return !find_work_permit(player) || !contract || contract->type != STAFF_CONTRACT::FULL;
}

/// Returns the player's appearances in his nation's last 16 matches, up to match number `match_count`. The lowest bit is the
/// latest.
static uint16_t get_appearances_as_of(const STAFF_TRANSFER_INFO &info, int match_count)
{
    return uint16_t(info.national_appearances << std::clamp(match_count - info.national_match_count, 0, MATCHES_REMEMBERED));
}

void WORK_PERMITS::record_national_appearance(const STAFF *player, int match_count)
{
    if (!is_real_person(player)) return;
    STAFF_TRANSFER_INFO &info = staff_info[size_t(player->id)];
    info.national_appearances = get_appearances_as_of(info, match_count) | 1;
    info.national_match_count = int16_t(match_count);
}

/// True if the player has played in about three quarters of his nation's recent matches. `by_chance` blurs the limits.
static bool is_regular_international(const STAFF *player, const STAFF_TRANSFER_INFO &info, bool by_chance)
{
    constexpr int MOST_OF_16 = 11, PERCENT = 70;
    const auto leeway = [&](int range) {
        if (!by_chance) return 0;
        const int up = random(range);
        return up - random(range);
    };
    // The matches are counted from the beginning of the game, so before 2002 there are too few of them.
    const bool has_full_count = game_date.year >= 2002;
    const int matches =
        has_full_count ? std::min(national_teams->count_recent_matches(player->nation), MATCHES_REMEMBERED) : MATCHES_REMEMBERED;
    const uint32_t recent = (1u << matches) - 1;
    const int played = std::popcount(get_appearances_as_of(info, national_teams->get_match_count(player->nation)) & recent);
    if (played > MOST_OF_16 + leeway(3)) return true;
    return matches > 0 && played * 100 / matches > PERCENT + leeway(10);
}

/// True if the player has played often enough to keep his permit. He may miss three matches in any case. If he has missed more,
/// he must have played more than three matches for each that he has missed.
static bool has_earned_permit(const WORK_PERMIT &permit)
{
    return permit.games_missed < 4 || permit.games_missed * 3 < permit.games_played;
}

/// Returns whether the holder of `permit` keeps it, or nothing if he is judged like a newcomer. `contract` is the one that he is
/// to sign, or null. The game's rule: if his present contract is not a FULL one, only his matches decide when he moves, and they
/// don't count when he stays.
static std::optional<bool> may_keep_permit(const STAFF *person, const WORK_PERMIT &permit, const STAFF_CONTRACT *contract)
{
    const bool earned = has_earned_permit(permit);
    if (!contract) return earned ? std::optional(true) : std::nullopt;
    const STAFF_CONTRACT *present = contract_of(person);
    if (!present) return {};
    const bool extends_his_stay = contract->expiry > present->expiry;
    if (present->type == STAFF_CONTRACT::FULL) return earned || !extends_his_stay;
    const bool changes_club = contract->club != present->club;
    return changes_club ? std::optional(earned) : std::nullopt;
}

static bool is_world_star(const PLAYER &player, bool by_chance)
{
    return player.world_reputation > (by_chance ? 8000 + random(1000) : 8500);
}
static bool is_very_well_paid(const STAFF_CONTRACT &contract) { return contract.wage >= 35'000; } // in pounds a week
static bool is_great_talent(const STAFF &person) { return person.age < 24 && person.player->potential_ability > 190; }
static bool is_established_international(const STAFF &person)
{
    return person.international_caps > 20 && person.nation->reputation > 3000 && person.age < 32;
}

bool WORK_PERMITS::work_permit_chance(const STAFF *person, const STAFF_CONTRACT *contract, bool by_chance) const
{
    if (const WORK_PERMIT *permit = find_work_permit(person))
        if (const std::optional<bool> keeps_it = may_keep_permit(person, *permit, contract)) return *keeps_it;

    if (!person->player) return person->non_player && person->non_player->current_ability > 160;
    if (is_world_star(*person->player, by_chance) || (contract && is_very_well_paid(*contract))) return true;
    if (is_great_talent(*person)) return true;
    if (person->international_caps < 5 || !person->nation) return false;
    return is_established_international(*person) || is_regular_international(person, staff_info[size_t(person->id)], by_chance);
}

void WORK_PERMITS::move_work_permit(const STAFF *player, const CLUB *club)
{
    if (!club || !demands_permit_of(player, club->nation)) {
        work_permits.erase(player->id);
        return;
    }
    // Years with a permit in another nation count as well.
    const WORK_PERMIT *held = find_work_permit(player);
    grant_work_permit(player, club->nation, held ? held->year_granted : game_date.year);
}

void WORK_PERMITS::grant_work_permit(const STAFF *player, const NATION *nation, int year)
{
    work_permits[player->id] = {ref<STAFF>(player), 0, 0, int16_t(year), ref<NATION>(nation)};
}

void WORK_PERMITS::forget_work_permit(const STAFF *person)
{
    work_permits.erase(person->id);
    staff_info[size_t(person->id)] = {};
}

void WORK_PERMITS::review_work_permits()
{
    for (auto next = work_permits.begin(); next != work_permits.end();) {
        const WORK_PERMIT &permit = next->second;
        const bool naturalised = game_date.year - permit.year_granted >= YEARS_UNTIL_NATURALISED;
        if (naturalised) permit.staff->second_nation = permit.nation;
        next = naturalised || !permit.staff->player ? work_permits.erase(next) : std::next(next);
    }
}

/// Returns the year since which the player has played in his club's nation without a break.
static int get_first_year_in_nation(const STAFF &player)
{
    int year = std::min(player.club_joined.year, game_date.year);
    for (const PLAYER_SPELL &spell : player_stats->get_player_history(&player)) {
        if (!spell.club || spell.club->nation != player.club->nation) break;
        year = std::min(year, spell.season_year);
    }
    return year;
}

void WORK_PERMITS::grant_initial_work_permits()
{
    constexpr uint16_t LAST_13 = 0x1fff, LAST_14 = 0x3fff; // bits for the last 13 and 14 matches of his nation
    for (STAFF &person : computer_staff()) {
        if (!person.player) continue;
        STAFF_TRANSFER_INFO &info = staff_info[size_t(person.id)];
        // It isn't known who played in the matches before the game began. A player with more than 5 of them counts as a regular.
        if (person.international_caps > 5) info.national_appearances = person.international_caps > 13 ? LAST_14 : LAST_13;
        if (!is_playing_job(person.club_job) || !person.club || !demands_permit_of(&person, person.club->nation)) continue;

        const int year = get_first_year_in_nation(person);
        if (game_date.year - year >= YEARS_UNTIL_NATURALISED) person.second_nation = person.club->nation;
        else grant_work_permit(&person, person.club->nation, year);
    }
}

// ---- Matches

static bool was_available(const STAFF *player, const CLUB *club, const FIXTURE &fixture)
{
    return player->club == club && injury->get_injury_status(player) == INJURY::FIT &&
           !national_teams->get_international_duty(player, game_date, club) &&
           !(fixture.comp && discipline->is_player_banned(player, fixture.comp)) &&
           SELECTION_RULES::check_match_eligibility(player, fixture) == ELIGIBLE;
}

void WORK_PERMITS::count_match_for_permits(const CLUB *club, const FIXTURE &fixture, const std::vector<STAFF *> &took_part)
{
    for (const STAFF *player : list_squad(club)) {
        const auto found = demands_permit_of(player, club->nation) ? work_permits.find(player->id) : work_permits.end();
        if (found == work_permits.end()) continue;
        if (std::ranges::count(took_part, player)) found->second.games_played++;
        else if (was_available(player, club, fixture)) found->second.games_missed++;
    }
}
