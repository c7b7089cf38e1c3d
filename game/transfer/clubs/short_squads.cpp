// A computer club that can hardly name a team, one fresh from below the leagues above all, takes on players whom nobody wants.
#include "game/database/position.h"
#include "game/transfer/market.h"

namespace {

/// What a team with a short bench takes, line by line.
constexpr struct {
    uint16_t roles;
    int players;
} LINES[] = {{ROLE_GOALKEEPER, 1}, {ROLE_SWEEPER | ROLE_DEFENDER, 5}, {MIDFIELD_ROLES, 5}, {ROLE_FORWARD, 3}};
constexpr int ELEVEN = 11, ENOUGH_PLAYERS = 14;

bool plays_in(const STAFF *person, uint16_t roles) { return get_player_position_flags(person->player) & roles; }

/// The line that is furthest from its number; an empty goal comes first.
uint16_t find_thinnest_line(const std::vector<STAFF *> &squad)
{
    return std::ranges::min(
               LINES, {},
               [&](const auto &line) {
                   return double(std::ranges::count_if(squad, [&](const STAFF *p) { return plays_in(p, line.roles); })) /
                          line.players;
               })
        .roles;
}

/// He has no club, or a large squad of the computer's has no use for him.
bool can_be_had_for_nothing(const STAFF &person)
{
    constexpr int LARGE_SQUAD = 20;
    if (!person.club) return person.club_job == JOB_PLAYER || person.club_job == JOB_UNEMPLOYED;
    const STAFF_CONTRACT *contract = contract_of(&person);
    return person.club_job == JOB_PLAYER && contract && !is_on_loan(&person) && !is_human_managed(contract->club) &&
           (contract->squad_status == STATUS_NOT_NEEDED || contract->squad_status == STATUS_YOUNGSTER) &&
           count_club_squad_players(contract->club) > LARGE_SQUAD;
}

/// The one whose name is nearest to what the club can attract; one without a club, and a countryman, if there is one.
STAFF *find_spare_player(const CLUB *club, uint16_t roles, bool heeds_its_policy = true)
{
    STAFF *best = nullptr;
    std::tuple least_misfit = {true, true, INT32_MAX};
    for (STAFF &person : computer_staff()) {
        if (!person.player || senior_club_of(person.club) == club) continue;
        const std::tuple misfit = {bool(person.club), person.nation != club->nation,
                                   std::abs(person.player->current_reputation - club->reputation)};
        if (misfit >= least_misfit || !can_be_had_for_nothing(person) || !plays_in(&person, roles)) continue;
        if (is_retiring(&person) || transfer_manager->is_player_in_transfer_activity(&person) ||
            transfer_manager->work_permit_required(&person, club) ||
            transfer_manager->check_can_sign_player(&person, heeds_its_policy ? club : nullptr) != NO_OBJECTION)
            continue;
        best = &person;
        least_misfit = misfit;
    }
    return best;
}

} // namespace

/// Without eleven players or a goalkeeper a club is allowed to sign even while the window is shut.
bool TRANSFER_MANAGER::sign_player_for_short_squad(CLUB *club)
{
    const std::vector<STAFF *> squad = copy_club_squad(club);
    std::vector<STAFF *> present;
    std::ranges::copy_if(squad, std::back_inserter(present), [&](const STAFF *player) {
        return is_real_person(player) && player->player && senior_club_of(player->club) == senior_club_of(club);
    });
    const uint16_t roles = find_thinnest_line(present);
    const bool has_keeper = std::ranges::any_of(present, [](const STAFF *player) { return plays_in(player, ROLE_GOALKEEPER); });
    const bool emergency = !has_keeper || present.size() < ELEVEN;
    if (!emergency && (present.size() >= ENOUGH_PLAYERS || !rules_of(club).is_open(game_date))) return false;

    if (count_club_squad_players(club) >= CLUB::SQUAD_PLACES) return false;
    STAFF *player = find_spare_player(club, roles);
    if (!player && present.size() < ELEVEN) player = find_spare_player(club, ANY_ROLE & ~ROLE_GOALKEEPER);
    if (!player && emergency) player = find_spare_player(club, roles, false); // a Basque club, when no Basque is left
    if (!player) return false;
    TRANSFER_OFFER terms;
    terms.init_bid(player, club, 0);
    terms.contract_only = true;
    complete_transfer(store_offer(terms));
    return player->club == club;
}

void TRANSFER_MANAGER::make_up_short_squads()
{
    for (CLUB &club : ordinary_clubs())
        if (plays_in_running_division(&club) && !is_reserve_side(&club) && computer_may_buy(&club))
            while (sign_player_for_short_squad(&club)) {
            }
}
