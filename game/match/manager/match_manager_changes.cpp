// Substitutions, and changes of position during the match.
#include "game/match/manager/match_manager.h"

#include "engine/random.h"
#include "engine/steps.h"
#include "game/database/position.h"
#include "game/match/match_engine.h"

namespace {

int slot_of(const MATCH_PLAYER &player) { return player.on_pitch() ? player.position : player.slot_before_leaving; }

bool awaits_replacement(const MATCH_PLAYER &player)
{
    return player.position == MATCH_PLAYER::UNFIT && player.slot_before_leaving >= 0 && !player.substituted;
}

/// The slot of an injured player may have been filled by a team-mate. The injured player then gets the slot that this team-mate
/// left open, so that a substitute fills it.
void point_injured_to_open_slots(std::span<MATCH_PLAYER> players)
{
    std::bitset<PLAYERS_PER_TEAM> taken;
    for (const MATCH_PLAYER &player : players)
        if (player.on_pitch()) taken.set(player.position);
    for (MATCH_PLAYER &player : players) {
        if (!awaits_replacement(player)) continue;
        for (int slot = PLAYERS_PER_TEAM - 1; slot >= 0 && taken[player.slot_before_leaving]; slot--)
            player.slot_before_leaving = slot;
        taken.set(player.slot_before_leaving);
    }
}

/// The player with the lowest value is replaced first: the injured, then an outfield player in goal, then by rating and
/// condition. A side with missing players keeps its defenders longer.
int worth_keeping(const MATCH_PLAYER &player, bool short_handed)
{
    if (!player.on_pitch()) return INT32_MIN;
    const int role = player.get_role_flags();
    if (role == ROLE_GOALKEEPER && player.player->goalkeeper < NATURAL) return INT32_MIN + 1;
    const int worth = player.match_rating + player.condition;
    if (!short_handed) return worth;
    if (role & (ROLE_DEFENDER | ROLE_SWEEPER)) return worth * 1.35;
    if (role & ROLE_DEFENSIVE_MIDFIELDER) return worth * 1.2;
    return role & ROLE_MIDFIELDER ? worth * 1.1 : worth;
}

std::vector<STAFF *> persons_of(std::span<MATCH_PLAYER *const> players)
{
    std::vector<STAFF *> persons;
    for (const MATCH_PLAYER *player : players) persons.push_back(player->person);
    return persons;
}

} // namespace

/// The players who may be replaced, the weakest first.
std::vector<MATCH_PLAYER *> MATCH_MANAGER::list_leaving_candidates(bool for_goalkeeper) const
{
    std::vector<MATCH_PLAYER *> weakest;
    for (MATCH_PLAYER &player : engine->side_players(side))
        if (player.on_pitch() || awaits_replacement(player)) weakest.push_back(&player);
    const bool short_handed = weakest.size() < PLAYERS_PER_TEAM;
    const auto order = [&](const MATCH_PLAYER *player) {
        return std::tuple(!(for_goalkeeper && slot_of(*player) == 0), worth_keeping(*player, short_handed), player->squad_no);
    };
    std::ranges::sort(weakest, [&](const MATCH_PLAYER *a, const MATCH_PLAYER *b) { return order(a) < order(b); });
    weakest.resize(std::min<size_t>(weakest.size(), subs_left));
    return weakest;
}

int MATCH_MANAGER::make_substitutions(bool for_goalkeeper)
{
    if (subs_left <= 0) return 0;
    point_injured_to_open_slots(engine->side_players(side));
    std::vector<MATCH_PLAYER *> pool = list_leaving_candidates(for_goalkeeper);
    std::vector<int> slots;
    std::vector<TEAM_PLACE> places;
    for (const MATCH_PLAYER *player : pool) {
        // A new goalkeeper replaces the player who has gone in goal for now, or else the weakest one.
        slots.push_back(for_goalkeeper && slots.empty() ? 0 : slot_of(*player));
        places.push_back(place_of_slot(slots.back()));
    }
    for (int index = PLAYERS_PER_TEAM; index < named_count(); index++)
        if (players[index].person && players[index].position == MATCH_PLAYER::ON_BENCH) pool.push_back(&players[index]);
    // Those who may leave and the whole bench now compete for the slots of the former.
    const std::vector<STAFF *> winners =
        select_players_for_positions(persons_of(pool), places, 0, rating_view(selection_flags(true)));

    std::vector<MATCH_PLAYER *> coming, going;
    for (MATCH_PLAYER *player : pool) {
        const size_t place = std::ranges::find(winners, player->person) - winners.begin();
        const bool on_bench = player->position == MATCH_PLAYER::ON_BENCH;
        if (place == winners.size()) {
            if (on_bench) continue;
            if (player->on_pitch()) engine->remove_from_grid(*player);
            player->position = MATCH_PLAYER::SUBSTITUTED;
            player->substituted = true;
            player->minute_subbed_off = engine->capped_minute();
            going.push_back(player);
        } else if (player->position == MATCH_PLAYER::UNFIT)
            player->slot_before_leaving = slots[place]; // the slot stays empty, as there is no player for it
        else {
            player->position = slots[place];
            if (!on_bench) continue;
            engine->place_on_touchline(*player);
            player->entry_minute = engine->capped_minute();
            subs_left--;
            coming.push_back(player);
        }
    }
    engine->clear_goalkeeper(side);
    engine->find_goalkeepers(side);
    if (coming.empty()) {
        engine->set_up_side(side);
        return 0;
    }
    announce_substitutions(coming, going);
    tactics->set_captain_from_slot(club, get_best_player_index(), reserves);
    reshuffle();
    return coming.size();
}

void MATCH_MANAGER::announce_substitutions(std::span<MATCH_PLAYER *const> coming, std::span<MATCH_PLAYER *const> going)
{
    // The random number lies between 0 and the feeling. So only a player with a feeling below -11 can be booed.
    const auto is_booed = [](const MATCH_PLAYER &player) { return random(player.opposition_feeling) < -10; };
    const auto is_cheered = [](int affection) {
        const int needed = random(30);
        return needed < random(affection);
    };
    engine->add_side_event(by_steps<int>(int(coming.size()), {{2, ev::SEVERAL_CHANGES}, {1, ev::TWO_CHANGES}}, ev::ONE_CHANGE),
                           side);
    for (size_t i = 0; i < coming.size() && i < going.size(); i++) {
        const MATCH_PLAYER &on = *coming[i], &off = *going[i];
        if (engine->shown && (is_booed(off) || is_booed(on))) engine->add_side_event(ev::BOOS, other_side(side));
        // The supporters also cheer for a rating above 7, which is 233 here.
        if (engine->shown && (is_cheered(off.club_feeling + off.match_rating / 30 - 233) || is_cheered(on.club_feeling)))
            engine->add_side_event(ev::APPLAUSE, side);
        engine->add_event(off.minute_injured_off < 0 ? ev::SUBSTITUTION : ev::REPLACES_INJURED, on, off);
    }
}

int MATCH_MANAGER::reshuffle()
{
    std::vector<MATCH_PLAYER *> men;
    for (MATCH_PLAYER &player : engine->side_players(side))
        if (player.on_pitch()) men.push_back(&player);
    const bool new_plan = men.size() == PLAYERS_PER_TEAM && !keeps_holiday_tactics();
    if (new_plan) {
        const uint32_t shape = tactics->get_club_formation(club, reserves)->formation_shape;
        choose_formation(persons_of(men), RATE_MATCH_RATING | RATE_CURRENT_REPUTATION | RATE_JUDGED_ABILITY | RATE_IGNORE_FITNESS,
                         true);
        if (formation->formation_shape != shape) engine->add_side_event(ev::NEW_FORMATION, side);
    }

    std::erase_if(men, [](const MATCH_PLAYER *player) { return player->get_role_flags() == ROLE_GOALKEEPER; });
    std::vector<int> slots;
    std::vector<TEAM_PLACE> places;
    for (const MATCH_PLAYER *player : men) {
        slots.push_back(player->position);
        places.push_back(place_of_slot(player->position));
    }
    const std::vector<STAFF *> holders =
        select_players_for_positions(persons_of(men), places, 0, rating_view(RATE_INSTRUCTIONS | RATE_IGNORE_FITNESS));
    for (size_t place = 0; place < holders.size(); place++)
        if (MATCH_PLAYER *player = find_match_player(holders[place])) player->position = slots[place];

    // A new formation has no instructions yet, and they depend on the player in each slot.
    if (new_plan) {
        set_instructions();
        set_approach_instructions(engine->approach[side]);
    }
    engine->set_up_side(side);
    engine->set_marking_targets();
    return men.size();
}
