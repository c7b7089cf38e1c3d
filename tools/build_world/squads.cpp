// Decides how many players each club has, where they come from and how good they are.
#include "engine/steps.h"
#include "tools/build_world/population.h"

#include <algorithm>

namespace builder {

namespace {

constexpr int TEAM = 11;
constexpr int FIRST_TEAM_PLACES = 25;
constexpr int EU_MEMBER = 2;
constexpr int STAR_CLUB_REPUTATION = 8100;

/// A senior club and its reserve side together may have at most 50 players. They start with fewer, or the clubs couldn't buy
/// anybody.
constexpr int SENIOR_CLUB_SQUAD = 27;
constexpr int RESERVE_SIDE_SQUAD = 17;

/// Below the leagues only the clubs that may soon be promoted have players. The others play with stand-ins.
constexpr int POOL_REPUTATION = 2400;
constexpr int POOL_SQUAD = 16;
constexpr int FOREIGN_LEAGUE_SQUAD = 18;
constexpr int GREAT_FOREIGN_CLUB_SQUAD = 22;

constexpr int NATIONAL_SQUAD = 25;
constexpr int NATIONAL_KEEPERS = 3;
constexpr int YOUTH_SQUAD = 16;
constexpr int YOUTH_KEEPERS = 2;

/// The share of foreigners who can come from anywhere, not only from the nations that usually supply the league.
constexpr double WANDERERS = 0.1;

/// A third of a large squad is under 23. A small squad needs its adult players first.
int senior_count(int size) { return std::max(size * 2 / 3, std::min(size - 3, 18)); }

int player_count(const CLUB &club) { return int(std::ranges::count_if(club.squad, is_set<STAFF>)); }

/// Gives the best eleven, sorted by ability, their places in the team. Stars are seldom full-backs.
void line_up(std::span<TALENT> team, DICE &dice)
{
    std::vector<std::pair<double, int>> claims;
    for (int place = 0; place < TEAM; place++) claims.emplace_back(prominence(role_of_place(place)) + dice.noise(1.5), place);
    std::ranges::sort(claims, std::greater());
    const std::vector<TALENT> by_ability(team.begin(), team.end());
    for (int rank = 0; rank < TEAM; rank++) team[claims[rank].second] = by_ability[rank];
}

/// The greatest clubs have up to three players who are outstanding even there.
double star_bonus(int reputation, int place)
{
    return place < 3 ? std::max(0, reputation - STAR_CLUB_REPUTATION) / (40.0 + 15 * place) : 0;
}

/// In squad order: the team, the bench, then the others, the best first.
std::vector<TALENT> draw_talents(int reputation, bool reserve_side, int size, DICE &dice)
{
    const double level = level_of_reputation(reputation);
    const int seniors = reserve_side ? 0 : senior_count(size);
    std::vector<TALENT> talents;
    for (int i = 0; i < seniors; i++) talents.push_back(draw_senior(level + star_bonus(reputation, i), dice));
    // The young players of a reserve side must be good enough for its division.
    for (int i = seniors; i < size; i++) talents.push_back(draw_youngster(reserve_side ? level * 1.3 : level, dice));
    std::ranges::stable_sort(talents, std::greater(), &TALENT::ability);
    line_up(std::span(talents).first(TEAM), dice);
    dice.shuffle(std::span(talents).subspan(TEAM, std::min(size, 18) - TEAM));
    return talents;
}

/// Draws a player whom no club wants in May, as in later years of a game: an old one whose legs have gone, a young one who has not
/// found his first club, or one who is no better than the weakest leagues. If they were better, a small club could sign a dozen of
/// them for nothing and live on their sale for a year.
TALENT draw_free_agent(int reputation_of_former_club, DICE &dice)
{
    constexpr double VETERANS = 0.2, YOUNGSTERS_AMONG_OTHERS = 0.6;
    constexpr int VETERAN_AGE = 33, LEVEL = 70, BEST = 84;
    const bool veteran = dice.chance(VETERANS), young = dice.chance(YOUNGSTERS_AMONG_OTHERS);
    TALENT talent;
    do {
        if (veteran) talent = draw_senior(level_of_reputation(reputation_of_former_club), dice);
        else talent = young ? draw_youngster(LEVEL, dice) : draw_senior(LEVEL, dice);
    } while (talent.ability > BEST || (veteran && talent.age < VETERAN_AGE));
    return talent;
}

/// Most players under 21 from the league's own nation have grown up at the club. A quarter of the others change clubs each
/// summer, and more than a third of the foreigners.
int draw_years_at_club(int age, bool foreigner, DICE &dice)
{
    if (age < 21 && !foreigner && dice.chance(0.8)) return age - 16;
    int years = 0;
    while (years < age - 17 && dice.chance(foreigner ? 0.62 : 0.76)) years++;
    return years;
}

/// Great clubs sign players for up to five years, small ones for up to three. Few contracts last beyond the age of 35.
int draw_years_left(const CLUB &club, int age, int years_at_club, DICE &dice)
{
    const int longest = by_steps(club.reputation, {{6499, 5}, {3999, 4}}, 3);
    const int years = dice.between(years_at_club == 0 || (longest == 5 && dice.chance(0.5)) ? 2 : 1, longest);
    return std::clamp(35 - age, 1, years);
}

} // namespace

int POPULATION::squad_size(const CLUB &club) const
{
    const bool in_league = plays_in_a_league(club);
    if (is_set(club.senior)) return in_league ? RESERVE_SIDE_SQUAD : 0;
    // Some clubs in Brazil have no division. Only those whose regional league can be played have a squad.
    if (!is_set(club.current_division)) return in_league ? FOREIGN_LEAGUE_SQUAD : 0;
    if (in_league) {
        // From 18 players in the lowest divisions, of rank 2, to 38 in the highest, of rank 17. With fewer the game would count a club
        // as short of players (game/people/club_rating.cpp).
        const int size = int(1.35 * world.comps[club.current_division].comp_rank_value + 16);
        const bool shares = is_set(club.reserve_side) && plays_in_a_league(world.clubs[club.reserve_side]);
        return shares ? std::min(size, SENIOR_CLUB_SQUAD) : size;
    }
    if (has_leagues(club.nation)) return club.reputation >= POOL_REPUTATION ? POOL_SQUAD : 0;
    return club.reputation >= 6000 ? GREAT_FOREIGN_CLUB_SQUAD : FOREIGN_LEAGUE_SQUAD;
}

/// The reputation that decides how good the players are. Where no league is played, a club's own reputation is too high for them.
/// It then counts for one third, and three quarters of the national side's for two thirds. The result never exceeds the club's.
int POPULATION::playing_reputation(const CLUB &club) const
{
    if (has_leagues(club.nation)) return int(club.reputation * recruitment[league_nation(club).number()].standard);
    const int side = world.national_side(world.nations[club.nation], 0).reputation;
    return std::min(int(club.reputation), (club.reputation + 2 * (side * 3 / 4)) / 3);
}

void POPULATION::add_squad(CLUB &club, int size, DICE &dice)
{
    const std::vector<TALENT> talents = draw_talents(playing_reputation(club), is_set(club.senior), size, dice);
    const ref<COMP_RECORD> only_division = recruitment[league_nation(club).number()].foreigners_only_in;
    const bool may_have_foreigners = !is_set(only_division) || club.current_division == only_division;
    for (int place = 0; place < size; place++) {
        const TALENT &talent = talents[place];
        double foreign_factor = talent.age < 21 ? 0.4 : 1.3;
        if (!may_have_foreigners) foreign_factor = 0;
        add_player(&club, draw_origin(club, foreign_factor, talent.potential, dice), role_of_place(place), talent, dice);
    }
}

/// The better the club, the more of its players come from abroad.
ORIGIN POPULATION::draw_origin(const CLUB &club, double foreign_factor, int potential, DICE &dice)
{
    if (homelands.contains(club.id)) return {club.nation, homelands.at(club.id), homelands.at(club.id)};

    const ref<NATION> league = league_nation(club);
    const RECRUITMENT &rules = recruitment[league.number()];
    const double standing = std::min(1.08, double(club.reputation) / rules.reputation);
    const double share = std::min(0.62, rules.foreign_share * foreign_factor * standing * standing * standing);
    const ref<NATION> home = dice.chance(0.5) ? club.nation : league;
    if (!dice.chance(share)) return {home, {}, home};

    const ref<NATION> nation = draw_foreign_nation(league, potential, dice);
    const bool union_league = world.nations[league].eu_status == EU_MEMBER;
    if (world.nations[nation].eu_status == EU_MEMBER && union_league) return {nation, {}, nation};
    if (has_permit_left(club)) return {nation, {}, nation};
    // When the permits are used up, a foreigner can join only with a second passport.
    return union_league && dice.chance(0.6) ? ORIGIN{nation, league, nation} : ORIGIN{home, {}, home};
}

/// Draws a nation. A small one has no player who is far better than its national side.
ref<NATION> POPULATION::draw_foreign_nation(ref<NATION> league, int potential, DICE &dice)
{
    const RECRUITMENT &rules = recruitment[league.number()];
    for (int attempt = 0; attempt < 40; attempt++) {
        const bool wanderer = rules.origins.empty() || dice.chance(WANDERERS);
        const NATION &nation = wanderer ? world.nations.at(dice.weighted(export_weights))
                                        : world.nations[rules.origins[dice.weighted(rules.weights)]];
        if (rules.origins.empty() && nation.continent.number() != world.nations[league].continent.number()) continue;
        if (potential <= level_of_reputation(world.national_side(nation, 0).reputation) + 20 + dice.noise(8))
            return link_to(nation);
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
    players_of_nation[origin.nation.number()].push_back(link_to(person));
    if (!club) return set_contract(person, 0, 0, dice);

    const int place = player_count(*club);
    club->squad[place] = link_to(person);
    if (place >= FIRST_TEAM_PLACES) person.flags = STAFF::RESERVE_SQUAD;
    const int years_at_club = draw_years_at_club(talent.age, !(origin.nation == league_nation(*club)), dice);
    set_contract(person, years_at_club, draw_years_left(*club, talent.age, years_at_club, dice), dice);
}

/// Adds a player to one of the nation's clubs. If that club is full, he has no club.
void POPULATION::add_national(const NATION &nation, ROLE role, bool young, DICE &dice)
{
    const std::vector<ref<CLUB>> &clubs = clubs_of_nation[nation.id];
    CLUB *club = clubs.empty() ? nullptr : &world.clubs[dice.one_of(clubs)];
    if (club && player_count(*club) >= FIRST_TEAM_PLACES + (young ? YOUTH_SQUAD / 2 : 0)) club = nullptr;
    const int reputation = club ? playing_reputation(*club) : world.national_side(nation, 0).reputation * 2 / 3;
    const double level = level_of_reputation(reputation);
    const TALENT talent = young || dice.chance(0.2) ? draw_youngster(level, dice) : draw_senior(level - 5, dice);
    add_player(club, {link_to(nation), {}, link_to(nation)}, role, talent, dice);
}

/// Makes sure that every nation has enough players for a side. In Europe, which has an under-21 championship, also for a second
/// one.
void POPULATION::complete_nation(NATION &nation)
{
    if (has_leagues(link_to(nation))) return;
    DICE dice = dice_for(nation.name, " nationals");
    const auto fill = [&](bool young, int size, int keepers) {
        const auto count = [&](bool only_keepers) {
            return std::ranges::count_if(players_of_nation[nation.id], [&](ref<STAFF> link) {
                const STAFF &person = world.staff[link];
                const int age = age_of(person);
                return (!young || (age >= 18 && age <= 20)) && (!only_keepers || world.players[person.player].goalkeeper > 1);
            });
        };
        for (int place = 0; count(false) < size; place++)
            add_national(nation, role_of_place(place % NATIONAL_SQUAD), young, dice);
        while (count(true) < keepers) add_national(nation, ROLE::KEEPER, young, dice);
    };
    // The count is still the planned one from world/nations.tsv.
    fill(false, std::max(NATIONAL_SQUAD, int(nation.player_count)), NATIONAL_KEEPERS);
    if (std::string_view(world.continents[nation.continent].name) == "Europe") fill(true, YOUTH_SQUAD, YOUTH_KEEPERS);
}

/// Adds the players without a club. There are one or two for each club.
void POPULATION::add_free_agents(const NATION &nation)
{
    DICE dice = dice_for(nation.name, " free agents");
    for (ref<CLUB> former : clubs_of_nation[nation.id]) {
        if (!plays_in_a_league(world.clubs[former])) continue;
        for (int count = dice.between(1, 2); count > 0; count--) {
            const TALENT talent = draw_free_agent(world.clubs[former].reputation, dice);
            add_player(nullptr, {link_to(nation), {}, link_to(nation)}, role_of_place(dice.below(NATIONAL_SQUAD)), talent, dice);
            released.emplace_back(players_of_nation[nation.id].back(), former);
        }
    }
}

} // namespace builder
