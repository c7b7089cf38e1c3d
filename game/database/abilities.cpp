// Keeps a person's relative attributes in balance with his ability.
//
// Most of a person's relative attributes are near zero, that is, as good as his ability suggests. They are moved together, so
// that their average is right. The few that are far from zero are his special strengths and weaknesses, the outliers. They
// stay, but if he has too many strengths, these are lowered.
#include "game/database/attribute_list.h"
#include "game/database/attributes.h"
#include "game/database/position.h"
#include "game/training/training_manager.h"

#include <algorithm>
#include <array>

namespace {

int8_t on_relative_scale(int value) { return int8_t(std::clamp(value, -125, 125)); }

/// Divides some attributes into normal ones, which are near zero, and outliers.
template <size_t COUNT> struct SPLIT {
    std::array<bool, COUNT> outlier{};
    int mean = 0; ///< average of the normal ones

    /// Raises the threshold until at least `least_normal` attributes are normal.
    SPLIT(const std::array<int8_t *, COUNT> &values, int threshold, int step, int least_normal)
    {
        for (;; threshold += step) {
            int sum = 0, normal = 0;
            for (size_t i = 0; i < COUNT; i++) {
                outlier[i] = std::abs(*values[i]) > threshold;
                sum += outlier[i] ? 0 : *values[i];
                normal += !outlier[i];
            }
            if (normal < least_normal) continue;
            mean = sum / normal;
            return;
        }
    }

    /// Lowers the outliers, each by its share of the excess.
    void cut_outliers(const std::array<int8_t *, COUNT> &values, int excess, int sharing) const
    {
        for (size_t i = 0; i < COUNT; i++)
            if (outlier[i]) *values[i] = int8_t(std::max(*values[i] - excess / sharing, 0));
    }
};

/// Returns 0 to 200. "Physique" means attributes that are not relative, and technique and teamwork are among them.
int physique_score(const PLAYER &p)
{
    const int sum = p.pace * 3 / 2 + p.influence * 4 / 5 + p.jumping / 2 + p.acceleration * 6 / 5 + p.teamwork * 4 / 5 +
                    p.technique * 4 / 5 + std::min(p.left_foot, p.right_foot) * 3 / 4 + p.work_rate;
    constexpr int HIGHEST_SUM = 147; // that of a player with 20 everywhere
    return sum * 200 / HIGHEST_SUM;
}

/// Returns how much of a player's ability is left for skill, on the scale of relative attributes. It is negative if his physique is
/// too good for his ability.
int get_rest_for_skill(const PLAYER &player)
{
    constexpr int FREE_PHYSIQUE = 55; // a physique with this score costs a player no skill
    return (player.current_ability / 2 - physique_score(player) + FREE_PHYSIQUE) / 2;
}

/// Lowers the physique a little if it is far too good for the player's ability.
void limit_physique(PLAYER &player, int rest_for_skill)
{
    constexpr int FAR_TOO_GOOD = -14, MOST_TAKEN_AWAY = 2;
    if (rest_for_skill >= FAR_TOO_GOOD) return;
    for (int8_t *gift : {&player.acceleration, &player.pace, &player.technique, &player.work_rate})
        *gift = int8_t(std::max(*gift + std::max(rest_for_skill / 15, -MOST_TAKEN_AWAY), 1));
}

/// Returns the average that the relative attributes should have. It is lower for a player who is faster than his ability suggests.
int get_skill_target(const PLAYER &player, int rest_for_skill)
{
    constexpr int MOST_EXCESS_SPEED = 25, BELOW_REST = 20, LOWEST_TARGET = -40;
    // Half the product of two attributes is 200 at most, as ability is.
    const int excess_speed = std::clamp(player.pace * player.acceleration / 2 - player.current_ability, 0, MOST_EXCESS_SPEED);
    return std::clamp(rest_for_skill - BELOW_REST - excess_speed, LOWEST_TARGET, 0);
}

/// The skills that are balanced. Calmness near goal and throw-ins are left out.
std::array<int8_t *, 16> skills_of(PLAYER &p)
{
    return {&p.anticipation, &p.crossing,   &p.decisions, &p.dribbling,    &p.finishing, &p.handling,
            &p.heading,      &p.long_shots, &p.marking,   &p.off_the_ball, &p.passing,   &p.penalties,
            &p.positioning,  &p.reflexes,   &p.tackling,  &p.creativity};
}

/// Gives the normal skills the average `target`. The first pass also lowers the strengths of an outfield player if he has too
/// many, but never his greatest one. The game's rule: dribbling and finishing count twice.
void balance_skills(PLAYER &p, int target, bool first_pass)
{
    constexpr int ALLOWED_EXCESS = 85, NO_HANDS = -120;
    constexpr int OUTLIER_ABOVE = 30, THRESHOLD_STEP = 5, LEAST_NORMAL = 12;
    const std::array skills = skills_of(p);
    SPLIT split(skills, OUTLIER_ABOVE, THRESHOLD_STEP, LEAST_NORMAL);
    const int8_t *speciality = nullptr;
    for (size_t i = 0; i < skills.size(); i++)
        if (split.outlier[i] && (!speciality || *skills[i] > *speciality)) speciality = skills[i];

    const bool outfield = p.goalkeeper < PLAYABLE;
    int excess = 0, counted = 0;
    for (size_t i = 0; i < skills.size(); i++) {
        int8_t *skill = skills[i];
        if (!split.outlier[i]) *skill = on_relative_scale(*skill + target - split.mean);
        else if (skill != speciality && first_pass && outfield && *skill >= 1) {
            excess += *skill * (skill == &p.dribbling || skill == &p.finishing ? 2 : 1);
            counted++;
        } else split.outlier[i] = false; // it is not lowered
        if (skill == &p.handling && skill != speciality && outfield) *skill = NO_HANDS;
    }
    if (counted > 1 && excess > ALLOWED_EXCESS) split.cut_outliers(skills, excess - ALLOWED_EXCESS, counted);
}

/// For skills that a goalkeeper's ability describes already. Only the differences between them remain.
void centre_on_zero(std::initializer_list<int8_t *> skills)
{
    int sum = 0;
    for (const int8_t *skill : skills) sum += *skill;
    for (int8_t *skill : skills) *skill = on_relative_scale(*skill - sum / int(skills.size()));
}

/// Gives the normal skills an average of -5. The first pass also lowers the strengths if there are too many. Physiotherapy that is far
/// from zero keeps its value. So does that of a physio: he is poor at everything else, and next to that average he would always be
/// perfect.
void balance_staff_skills(NON_PLAYER &data, bool physio, bool first_pass)
{
    constexpr int ALLOWED_EXCESS = 28, PHYSIO_AT_OTHER_WORK = -80;
    constexpr int OUTLIER_ABOVE = 40, THRESHOLD_STEP = 10, LEAST_NORMAL = 6;
    std::array<int8_t *, NON_PLAYER_ENTRIES - FIRST_RELATIVE_NON_PLAYER_ENTRY> skills;
    for (size_t i = 0; i < skills.size(); i++) skills[i] = &non_player_entry(data, FIRST_RELATIVE_NON_PLAYER_ENTRY + int(i));
    SPLIT split(skills, OUTLIER_ABOVE, THRESHOLD_STEP, LEAST_NORMAL);

    int excess = 0, counted = 0;
    for (size_t i = 0; i < skills.size(); i++) {
        int8_t &skill = *skills[i];
        const bool is_physiotherapy = &skill == &data.physiotherapy;
        if (is_physiotherapy && (physio || split.outlier[i])) {
            split.outlier[i] = false;
            if (physio) skill = std::max<int8_t>(skill, 0);
            continue;
        }
        if (!split.outlier[i]) skill = on_relative_scale(skill - split.mean - 5);
        else if (first_pass && skill > 0) {
            excess += skill;
            counted++;
        } else split.outlier[i] = false;
        if (physio) skill = std::min<int8_t>(skill, PHYSIO_AT_OTHER_WORK);
    }
    if (excess > ALLOWED_EXCESS) split.cut_outliers(skills, excess - ALLOWED_EXCESS, counted);
}

} // namespace

void refresh_player_abilities(STAFF *person)
{
    if (!person || !person->player) return;
    PLAYER &player = *person->player;
    // The balance would take away what he has gained by training, so this is put aside meanwhile.
    if (training_manager) training_manager->remove_training_progress(person);
    const int rest_for_skill = get_rest_for_skill(player);
    limit_physique(player, rest_for_skill);
    const int target = get_skill_target(player, rest_for_skill);
    // The second pass is needed because the first may have turned strengths into normal skills.
    balance_skills(player, target, true);
    balance_skills(player, target, false);
    if (player.goalkeeper == NATURAL) {
        centre_on_zero({&player.handling, &player.reflexes});
        centre_on_zero({&player.anticipation, &player.decisions, &player.positioning});
    }
    if (training_manager) training_manager->put_training_progress_back(person);
}

void change_player_ability(STAFF &person, int ability)
{
    PLAYER &player = *person.player;
    // A goalkeeper's ability describes his own skills already. An outfield player's handling is as low as it can be.
    const bool keeper = player.goalkeeper == NATURAL;
    const auto is_fixed = [&](const int8_t *skill) {
        if (skill == &player.handling) return true;
        return keeper && (skill == &player.reflexes || skill == &player.anticipation || skill == &player.decisions ||
                          skill == &player.positioning);
    };
    if (training_manager) training_manager->remove_training_progress(&person);
    const int before = get_skill_target(player, get_rest_for_skill(player));
    // A boy's body may be too good for his ability, but not for his potential.
    player.current_ability = player.potential_ability;
    limit_physique(player, get_rest_for_skill(player));
    player.current_ability = int16_t(ability);
    const int step = get_skill_target(player, get_rest_for_skill(player)) - before;
    for (int8_t *skill : skills_of(player))
        if (!is_fixed(skill)) *skill = on_relative_scale(*skill + step);
    if (training_manager) training_manager->put_training_progress_back(&person);
}

void refresh_growing_player(STAFF &person)
{
    PLAYER &player = *person.player;
    const int ability = player.current_ability;
    player.current_ability = player.potential_ability;
    refresh_player_abilities(&person);
    if (ability < player.potential_ability) change_player_ability(person, ability);
}

void refresh_non_player_abilities(STAFF *person)
{
    if (!person || !person->non_player) return;
    const bool physio = person->club_job == JOB_PHYSIO || person->national_job == JOB_PHYSIO;
    balance_staff_skills(*person->non_player, physio, true);
    balance_staff_skills(*person->non_player, physio, false);
}
