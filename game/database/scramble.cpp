// Shuffles names and talents for a game without real players. `scramble_players` at the end has the steps: players change places
// within their league (foreigners also with others), everybody gets a new name, team-mates exchange some attributes, and careers
// become vague. Clubs and leagues stay as strong as they were.
#include "engine/random.h"
#include "game/database/attributes.h"
#include "game/database/database.h"
#include "game/database/nationality.h"
#include "game/database/new_game.h"
#include "game/database/person_names.h"
#include "game/database/position.h"

#include <algorithm>

namespace {

void swap_abilities(PLAYER &a, PLAYER &b)
{
    const PLAYER old_a = a;
    a.current_ability = b.current_ability;
    a.potential_ability = b.potential_ability;
    b.current_ability = old_a.current_ability;
    b.potential_ability = old_a.potential_ability;
}

/// Two players may be exchanged within a division, or if both are foreigners where they play. Every league then keeps its mix of
/// nationalities. Goalkeepers are only exchanged with each other.
bool may_change_places(const STAFF &a, const STAFF &b)
{
    if (&a == &b || !a.player || !b.player || !a.club || !b.club) return false;
    if (bool(a.non_player) != bool(b.non_player)) return false;
    if ((a.player->goalkeeper == NATURAL) != (b.player->goalkeeper == NATURAL)) return false;
    if (a.club->nation == b.club->nation && a.club->current_division == b.club->current_division) return true;
    return staff_is_foreign_in_nation(&a, a.club->nation) && staff_is_foreign_in_nation(&b, b.club->nation);
}

/// Returns the identity of `other` for the record of `own`, which keeps its number and its places at club and national side.
STAFF with_identity_of(STAFF other, const STAFF &own, bool keep_birth_date)
{
    other.id = own.id;
    other.club = own.club;
    other.club_job = own.club_job;
    other.club_joined = own.club_joined;
    other.contract_expiry = own.contract_expiry;
    other.national_side = own.national_side;
    other.national_job = own.national_job;
    other.national_job_start = own.national_job_start;
    other.national_job_end = own.national_job_end;
    other.flags = own.flags;
    if (keep_birth_date) {
        other.birth_date = own.birth_date;
        other.age = own.age;
    }
    return other;
}

void swap_staff_identities()
{
    for (int attempt = 0; attempt < 16 * db_staff_count; attempt++) {
        STAFF &a = db_staff[random(db_staff_count)];
        STAFF &b = db_staff[random(db_staff_count)];
        if (!may_change_places(a, b)) continue;
        const bool keep_birth_dates = random(2) != 0;
        const STAFF old_a = a;
        a = with_identity_of(b, a, keep_birth_dates);
        b = with_identity_of(old_a, b, keep_birth_dates);
        // The abilities stay where they were, so that every club keeps its strength.
        swap_abilities(*a.player, *b.player);
    }
}

void draw_new_names(STAFF &person)
{
    if (const FIRST_NAME *name = pick_random_first_name(person.nation); name && name->text[0]) person.first_name = name;
    if (const SECOND_NAME *name = pick_random_second_name(person.nation); name && name->text[0]) person.second_name = name;
    person.common_name = find_blank_common_name();
}

bool are_peers(const STAFF *a, const STAFF *b)
{
    if (!a || !b || !a->player || !b->player || std::abs(a->age - b->age) > 4) return false;
    return (!a->international_caps && !b->international_caps) ||
           std::abs(a->player->current_ability - b->player->current_ability) <= 10;
}

void swap_squad_attributes(const CLUB &club)
{
    for (int attempt = 0; attempt < 100; attempt++) {
        const STAFF *first = club.squad[random(CLUB::SQUAD_PLACES)];
        const STAFF *second = club.squad[random(CLUB::SQUAD_PLACES)];
        if (!are_peers(first, second)) continue;
        PLAYER &a = *first->player, &b = *second->player;
        if (random(2)) {
            std::swap(a.pace, b.pace);
            std::swap(a.acceleration, b.acceleration);
        }
        if (random(2)) std::swap(a.stamina, b.stamina);
        if (a.defender != NATURAL && random(2)) { // the game's rule: `b` may be a defender
            std::swap(a.jumping, b.jumping);
            std::swap(a.heading, b.heading);
        }
        swap_abilities(a, b);
    }
}

/// Returns caps that suit the player's new age and ability. Some good players get their first ones; players who are too young or
/// too weak lose theirs.
int draw_caps(const STAFF &person)
{
    const int caps = person.international_caps, age = person.age, ability = person.player->current_ability;
    if (caps == 0) return ability > 140 && age > 20 && random(4) == 0 ? random(3) : 0;
    if (age < 20 || (age < 30 && ability < 80) || (age < 26 && person.player->home_reputation < 4750)) return 0;
    return age > 24 || caps <= 10 ? caps - random(caps) : random(5);
}

void blur_career(STAFF &person)
{
    person.international_caps = uint8_t(draw_caps(person));
    int goals = person.international_goals;
    if (goals != 0) {
        if (random(3) != 0) goals -= random(goals) + 1;
        else goals += random(3) + 1;
    }
    person.international_goals = person.international_caps ? uint8_t(std::min(goals, UINT8_MAX)) : 0;
    person.wage = 0;
    person.value = 0;
}

} // namespace

void scramble_players()
{
    swap_staff_identities();
    // The name records of the humans stay as they are, because the humans will type into them.
    for (STAFF &person : computer_staff())
        if (person.nation) draw_new_names(person);
    for (const CLUB &club : all_clubs()) swap_squad_attributes(club);
    for (STAFF &person : all_staff()) refresh_player_abilities(&person);
    for (STAFF &person : all_staff())
        if (person.nation && person.player) blur_career(person);
}
