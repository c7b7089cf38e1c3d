// Fills in the reputations, age, potential and ability that the data files leave open. `complete_player_standing` at the end has the
// steps. `random(n)` draws 0 to n - 1, so that `random(n) + 1` is at most n.
#include "engine/random.h"
#include "game/database/person_names.h"
#include "game/database/person_setup.h"

#include <algorithm>

namespace {

int on_scale(int value) { return std::clamp(value, 1, 200); }

/// Changes the value by up to 9 in either direction.
int blur(int value)
{
    value -= random(10);
    return value + random(10);
}

/// The numbers here are on the scale of the data files, 1 to 200. Each step uses the results of those before it.
struct PLAYER_STANDING {
    STAFF &person;
    int ability, potential, home, current, world;
    int club_factor = 0; ///< the reputation of his club, up to 10,000; 1 or 2 without a club
    /// The limit of the draw for a player about whom nothing is given: 80 at a club, and 10 to 60 without one, the more the
    /// stronger his nation is. Draws above 25 count as 25, so a limit beyond that only makes 25 likelier.
    int unknown_limit = 0;
    int age = 0;

    bool plays_at_home() const { return person.club && person.club->nation == person.nation; }

    /// A player without a club is less well known.
    int limit_reputation(int reputation) const { return on_scale(person.club ? reputation : int(reputation * 0.4)); }

    /// Only players with an ability above `known_from` are known for it.
    int draw_from_ability(int known_from) const
    {
        if (!is_valid_ability(ability)) return std::min(random(unknown_limit) + 1, 25);
        return ability > known_from ? ability - random(50) : random(25) + 1;
    }

    int draw_current_reputation() const
    {
        if (is_valid_ability(home) && plays_at_home()) return on_scale(blur(home));
        // Where a player plays, he is better known than in the world. The game's rule: a world star is not.
        if (is_valid_ability(world)) return world >= 180 ? random(10) + 170 : world - random(10) + 20;
        if (potential == HIGH_POTENTIAL && ability > 100) return random(40) + 60;
        return draw_from_ability(75);
    }

    int draw_home_reputation() const
    {
        if (current < 10) return random(5) + 1;
        return current > 190 ? random(10) + 185 : blur(current);
    }

    int draw_world_reputation() const { return home > 100 ? home / 4 : random(3) + 1; }

    void complete_reputations()
    {
        const int strength = uint8_t(person.nation->strength);
        const int nation_factor = strength ? strength : random(10) + 1;
        if (!person.club) club_factor = random(2) + 1;
        else club_factor = person.club->reputation > 0 ? std::min<int>(person.club->reputation, 10000) : random(4) + 1;
        unknown_limit = std::min((3 * club_factor + nation_factor) / 4 * 10, 80);

        if (!is_valid_ability(current)) current = limit_reputation(draw_current_reputation());
        if (!is_valid_ability(home)) home = limit_reputation(draw_home_reputation());
        if (!is_valid_ability(world)) world = limit_reputation(draw_world_reputation());
        if (!person.club || plays_at_home()) home = current;
    }

    void complete_age(DATE start)
    {
        constexpr int YOUNGEST = 14, OLDEST = 50;
        age = get_staff_age(&person, start);
        if (age >= YOUNGEST && age <= OLDEST) return;
        const int given_year = person.birth_year;
        const bool usable = start.year - given_year > YOUNGEST && start.year - given_year <= OLDEST;
        const int likely_year = person.non_player ? 1967 : 1980;
        person.birth_date = draw_birth_date(usable ? given_year : likely_year);
        age = get_staff_age(&person, start);
    }

    /// Lowers most draws above `rare_from` (170 to 179), because few gifted players become really great. The game's rule: they
    /// may fall to 171, even if `rare_from` is higher. One draw in twenty is lowered by up to 49 wherever it is.
    static int temper(int drawn, int rare_from)
    {
        if (random(20) == 0) return drawn - random(50);
        return drawn > rare_from ? drawn - random(drawn - 170) : drawn;
    }

    static int draw_ordinary_potential()
    {
        static constexpr int BY_TALENT[20] = {5,   8,   10,  15,  20,  25,  33,  45,  65,  90,
                                              110, 127, 135, 142, 149, 155, 161, 166, 171, 175};
        int talent = draw_talent();
        if (talent == 0) talent = random(10) + 3;
        return random(60) + BY_TALENT[talent - 1] - 30;
    }

    /// Returns 1 (no talent) to 20, or 0 to draw again. Half of all players are average. One in a hundred can be anything.
    static int draw_talent()
    {
        if (random(100) == 0) return random(21);
        if (random(2) == 0) return random(6) + 6;
        return random(2000) == 0 ? random(20) + 1 : random(7) + 4;
    }

    /// Draws the potential if no number is given. A few young players get a new one in any case.
    void complete_potential()
    {
        int drawn = 0;
        if (potential == VERY_HIGH_POTENTIAL) {
            drawn = random(41) + 160;
            drawn = temper(drawn, random(10) + 170);
        } else if (potential == HIGH_POTENTIAL ||
                   (potential > 140 && age < random(30) && ability < 170 && random(10010 - club_factor) == 0))
            drawn = temper(random(81) + 120, 170);
        else if (!is_valid_ability(potential) || (age < 25 && random(25) == 0)) drawn = draw_ordinary_potential();
        else return;
        potential = std::clamp(std::max(drawn, ability), 10, 200);
    }

    /// The further he is from his best years, and the smaller his club, the more his ability falls short of his potential: by at
    /// least 7 points at a club with a reputation of 9,500, and by at least 60 at one with 5,000.
    int draw_ability() const
    {
        const int best_age = random(10) + 20;
        const int share = std::max(random(potential), 5);
        const int shortfall = random(potential / 4 * share / 100) + 2 * ((10000 - club_factor) / 100) + 3;
        const int drawn = on_scale(potential - shortfall * std::max(std::abs(best_age - age), 3) / 5);
        return drawn == 1 && random(10) != 0 ? random(potential / 5) + 1 : drawn;
    }

    void complete_ability()
    {
        if (!is_valid_ability(ability)) ability = draw_ability();
        if (!person.club) ability = on_scale(ability - random(10) * ability / 10);
        if (ability <= potential) return;
        ability = potential - random(40);
        if (ability < 1) ability = std::min(random(5) + 1, potential);
    }
};

/// Sometimes changes a player's given potential, so that no two games have the same stars.
int doubt_potential(int given)
{
    if (random(2000) == 0) return VERY_HIGH_POTENTIAL;
    if (random(750) == 0) return HIGH_POTENTIAL;
    return random(100) == 0 ? 0 : given;
}

} // namespace

void complete_player_standing(STAFF &person, DATE start_date)
{
    PLAYER &player = *person.player;
    PLAYER_STANDING standing{person,
                             is_valid_ability(player.current_ability) ? player.current_ability : 0,
                             doubt_potential(player.potential_ability),
                             player.home_reputation,
                             player.current_reputation,
                             player.world_reputation};
    standing.complete_reputations();
    standing.complete_age(start_date);
    standing.complete_potential();
    standing.complete_ability();

    player.current_ability = int16_t(standing.ability);
    player.potential_ability = int16_t(standing.potential);
    player.home_reputation = int16_t(REPUTATION_SCALE * standing.home);
    player.current_reputation = int16_t(REPUTATION_SCALE * standing.current);
    player.world_reputation = int16_t(REPUTATION_SCALE * standing.world);
    player.morale = 10;
    person.age = int16_t(standing.age);
}
