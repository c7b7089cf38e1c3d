// Which players there are, and where.
#include "tools/build_world/population.h"

#include <cmath>

namespace builder {

namespace {

constexpr int TEAM = 11;
constexpr int FIRST_TEAM_PLACES = 25;
constexpr int EU_MEMBER = 2;

/// A senior club and its reserve side share one squad of 48 at most.
constexpr int SENIOR_CLUB_SQUAD = 30;
constexpr int RESERVE_SIDE_SQUAD = 18;

/// Below the leagues only the clubs that knock on the door have players; stand-ins play for the others.
constexpr int POOL_REPUTATION = 2400;
constexpr int POOL_SQUAD = 16;
constexpr int FOREIGN_LEAGUE_SQUAD = 18;
constexpr int GREAT_FOREIGN_CLUB_SQUAD = 22;

constexpr int NATIONAL_SQUAD = 25;
constexpr int NATIONAL_KEEPERS = 3;

/// The share of foreigners who come from anywhere in the world instead of the league's usual sources.
constexpr double WANDERERS = 0.1;

/// A third of a large squad is under 21; a small one needs its grown players first.
int senior_count(int size)
{
    return std::max(size * 2 / 3, std::min(size - 3, 18));
}

int player_count(const CLUB &club)
{
    return int(std::ranges::count_if(club.squad, is_set<STAFF>));
}

/// The best eleven fill the roles of a team in any order, the next ones the bench.
std::vector<TALENT> draw_talents(const CLUB &club, int size, DICE &dice)
{
    const double level = level_of_reputation(club.reputation);
    const int seniors = is_set(club.senior) ? 0 : senior_count(size);
    std::vector<TALENT> talents;
    for (int i = 0; i < seniors; i++) talents.push_back(draw_senior(level, dice));
    // A reserve side's youngsters are as gifted as they must be to hold their own in its division.
    for (int i = seniors; i < size; i++) talents.push_back(draw_youngster(seniors ? level : level * 1.35, dice));
    std::ranges::stable_sort(talents, std::greater(), &TALENT::ability);
    dice.shuffle(std::span(talents).first(TEAM));
    dice.shuffle(std::span(talents).subspan(TEAM, std::min(size, 18) - TEAM));
    return talents;
}

/// The young have just come or have grown up here; of the others every fourth moves each summer.
int draw_years_at_club(int age, bool foreigner, DICE &dice)
{
    if (age < 21 && !foreigner && dice.chance(0.8)) return age - 16;
    int years = 0;
    while (years < age - 17 && dice.chance(foreigner ? 0.62 : 0.76)) years++;
    return years;
}

/// Great clubs bind their players for long, small ones for a season or two; nobody is bound far beyond 34.
int draw_years_left(const CLUB &club, int age, int years_at_club, DICE &dice)
{
    const int longest = club.reputation >= 6500 ? 5 : club.reputation >= 4000 ? 4 : 3;
    const int years = dice.between(years_at_club == 0 || (longest == 5 && dice.chance(0.5)) ? 2 : 1, longest);
    return std::clamp(35 - age, 1, years);
}

}

int POPULATION::squad_size(const CLUB &club) const
{
    const bool in_league = plays_in_a_league(club);
    if (is_set(club.senior)) return in_league ? RESERVE_SIDE_SQUAD : 0;
    if (!is_set(club.current_division)) return in_league ? FOREIGN_LEAGUE_SQUAD : 0;
    if (in_league) {
        const int size = int(1.35 * world.comps[club.current_division].comp_rank_value + 16);
        const bool shares = is_set(club.reserve_side) && plays_in_a_league(world.clubs[club.reserve_side]);
        return shares ? std::min(size, SENIOR_CLUB_SQUAD) : size;
    }
    const auto in_a_league = [&](ref<CLUB> other) { return plays_in_a_league(world.clubs[other]); };
    if (std::ranges::any_of(clubs_of_nation[club.nation.number()], in_a_league))
        return club.reputation >= POOL_REPUTATION ? POOL_SQUAD : 0;
    return club.reputation >= 6000 ? GREAT_FOREIGN_CLUB_SQUAD : FOREIGN_LEAGUE_SQUAD;
}

void POPULATION::add_squad(CLUB &club, int size, DICE &dice)
{
    const std::vector<TALENT> talents = draw_talents(club, size, dice);
    for (int place = 0; place < size; place++) {
        const TALENT &talent = talents[place];
        const double foreign_factor = talent.age < 21 ? 0.4 : place < TEAM ? 1.35 : 1.1;
        add_player(&club, draw_origin(club, foreign_factor, talent.potential, dice), role_of_place(place), talent, dice);
    }
}

/// The better the club, the more of its players come from abroad.
ORIGIN POPULATION::draw_origin(const CLUB &club, double foreign_factor, int potential, DICE &dice)
{
    if (homelands.contains(club.id)) return {club.nation, homelands.at(club.id), homelands.at(club.id)};

    const ref<NATION> league = league_nation(club);
    const RECRUITMENT &rules = recruitment[league.number()];
    const double standing = double(club.reputation) / rules.reputation;
    const double share = std::min(0.8, rules.foreign_share * foreign_factor * standing * standing);
    const ref<NATION> home = dice.chance(0.5) ? club.nation : league;
    if (!dice.chance(share)) return {home, {}, home};

    const ref<NATION> nation = draw_foreign_nation(league, potential, dice);
    const bool union_league = world.nations[league].eu_status == EU_MEMBER;
    if (world.nations[nation].eu_status == EU_MEMBER && union_league) return {nation, {}, nation};
    if (has_permit_left(club)) return {nation, {}, nation};
    // When the permits are used up, a foreigner gets in only with a second passport.
    return union_league && dice.chance(0.6) ? ORIGIN{nation, league, nation} : ORIGIN{home, {}, home};
}

/// A small nation has no player who is far better than its national side.
ref<NATION> POPULATION::draw_foreign_nation(ref<NATION> league, int potential, DICE &dice)
{
    const RECRUITMENT &rules = recruitment[league.number()];
    for (int attempt = 0; attempt < 40; attempt++) {
        const bool wanderer = rules.origins.empty() || dice.chance(WANDERERS);
        const NATION &nation =
            wanderer ? world.nations.at(dice.weighted(export_weights)) : world.nations[rules.origins[dice.weighted(rules.weights)]];
        if (rules.origins.empty() && nation.continent.number() != world.nations[league].continent.number()) continue;
        if (potential <= level_of_reputation(world.national_side(nation, 0).reputation) + 30 + dice.noise(8)) return link_to(nation);
    }
    return league;
}

bool POPULATION::has_permit_left(const CLUB &club) const
{
    const ref<NATION> league = league_nation(club);
    const bool union_league = world.nations[league].eu_status == EU_MEMBER;
    const auto needs_permit = [&](ref<STAFF> link) {
        if (!is_set(link)) return false;
        const STAFF &person = world.staff[link];
        if (person.nation == league || person.second_nation == league) return false;
        return !union_league || world.nations[person.nation].eu_status != EU_MEMBER;
    };
    return std::ranges::count_if(club.squad, needs_permit) < recruitment[league.number()].permits;
}

void POPULATION::add_player(CLUB *club, const ORIGIN &origin, ROLE role, const TALENT &talent, DICE &dice)
{
    STAFF &person = add_person(origin, JOB_PLAYER, talent.age, club, dice);
    shape_player(world.players[person.player], role, talent, dice);
    person.determination = on_scale(7 + talent.ability / 22.0 + dice.noise(2.5));
    players_of_nation[origin.nation.number()].push_back(link_to(person));
    if (!club) return set_contract(person, 0, 0, dice);

    const int place = player_count(*club);
    club->squad[place] = link_to(person);
    if (place >= FIRST_TEAM_PLACES) person.flags = STAFF::RESERVE_SQUAD;
    const int years_at_club = draw_years_at_club(talent.age, !(origin.nation == league_nation(*club)), dice);
    set_contract(person, years_at_club, draw_years_left(*club, talent.age, years_at_club, dice), dice);
}

/// Every nation can field a side. Those who are missing play for its clubs or, where the world has none, for no club.
void POPULATION::complete_nation(NATION &nation)
{
    DICE dice = dice_for(nation.name, " nationals");
    const std::vector<ref<CLUB>> &clubs = clubs_of_nation[nation.id];
    if (std::ranges::any_of(clubs, [&](ref<CLUB> club) { return plays_in_a_league(world.clubs[club]); })) return;

    const auto add_national = [&](ROLE role) {
        CLUB *club = clubs.empty() ? nullptr : &world.clubs[dice.one_of(clubs)];
        if (club && player_count(*club) >= FIRST_TEAM_PLACES) club = nullptr;
        const int reputation = club ? club->reputation : world.national_side(nation, 0).reputation * 2 / 3;
        const double level = level_of_reputation(reputation);
        const TALENT talent = dice.chance(0.2) ? draw_youngster(level, dice) : draw_senior(level - 5, dice);
        add_player(club, {link_to(nation), {}, link_to(nation)}, role, talent, dice);
    };
    const std::vector<ref<STAFF>> &players = players_of_nation[nation.id];
    for (int place = 0; int(players.size()) < std::max(NATIONAL_SQUAD, int(nation.player_count)); place++)
        add_national(role_of_place(place % NATIONAL_SQUAD));
    const auto keeps_goal = [&](ref<STAFF> person) { return world.players[world.staff[person].player].goalkeeper > 1; };
    while (std::ranges::count_if(players, keeps_goal) < NATIONAL_KEEPERS) add_national(ROLE::KEEPER);
}

/// Those whom their clubs let go this summer: one for every league club, and not as good as those who were kept.
void POPULATION::add_free_agents(const NATION &nation)
{
    DICE dice = dice_for(nation.name, " free agents");
    for (ref<CLUB> former : clubs_of_nation[nation.id]) {
        if (!plays_in_a_league(world.clubs[former])) continue;
        const double level = 0.85 * level_of_reputation(world.clubs[former].reputation);
        const TALENT talent = dice.chance(0.2) ? draw_youngster(level, dice) : draw_senior(level, dice);
        add_player(nullptr, {link_to(nation), {}, link_to(nation)}, role_of_place(dice.below(NATIONAL_SQUAD)), talent, dice);
    }
}

}
