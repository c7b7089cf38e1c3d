#include "game/database/likes.h"

#include "engine/random.h"

#include <algorithm>
#include <span>

namespace {

/// Three places, or none if the person has no list.
template <class T> using LIST = std::span<ref<T>>;

template <class T> LIST<T> list_of(const STAFF *person, ref<T> (STAFF_PREFERENCES::*list)[3])
{
    STAFF_PREFERENCES *preferences = person ? person->preferences.get() : nullptr;
    return preferences ? LIST<T>(preferences->*list) : LIST<T>();
}

LIST<STAFF> friends(const STAFF *person) { return list_of(person, &STAFF_PREFERENCES::favoured_staff); }
LIST<STAFF> enemies(const STAFF *person) { return list_of(person, &STAFF_PREFERENCES::disliked_staff); }
LIST<CLUB> loved_clubs(const STAFF *person) { return list_of(person, &STAFF_PREFERENCES::favoured_clubs); }
LIST<CLUB> hated_clubs(const STAFF *person) { return list_of(person, &STAFF_PREFERENCES::disliked_clubs); }

template <class T> bool holds(std::span<const ref<std::type_identity_t<T>>> list, const T *name)
{
    return name && std::find(list.begin(), list.end(), name) != list.end();
}

template <class T> void strike(LIST<T> list, const T *name) { std::replace(list.begin(), list.end(), ref(name), ref<T>()); }

/// Adds a name to a list. If it is on the opposite list, it is only removed from there.
template <class T> void add(LIST<T> list, LIST<T> opposite, const T *name, WHEN_FULL when_full)
{
    if (list.empty() || !name || holds(list, name)) return;
    if (holds(opposite, name)) return strike(opposite, name);
    const auto free = std::find(list.begin(), list.end(), nullptr);
    if (free != list.end()) *free = name;
    else if (when_full == REPLACE_ONE) list[random(int(list.size()))] = name;
}

std::vector<STAFF *> people_on(LIST<STAFF> list)
{
    std::vector<STAFF *> people(list.begin(), list.end());
    std::erase(people, nullptr);
    return people;
}

int count_at_club(LIST<STAFF> list, const CLUB *club)
{
    return int(std::count_if(list.begin(), list.end(), [&](const STAFF *other) { return club && other && other->club == club; }));
}

void fade(LIST<STAFF> list, int one_in)
{
    for (ref<STAFF> &other : list)
        if (other && random(one_in) == 0) other = nullptr;
}

} // namespace

bool club_favours_staff(const STAFF *person, const CLUB *club) { return club && holds(club->favoured_staff, person); }
bool club_dislikes_staff(const STAFF *person, const CLUB *club) { return club && holds(club->disliked_staff, person); }
bool staff_favours_club(const STAFF *person, const CLUB *club) { return holds(loved_clubs(person), club); }
bool staff_dislikes_club(const STAFF *person, const CLUB *club) { return holds(hated_clubs(person), club); }
bool staff_favours_staff(const STAFF *other, const STAFF *person) { return holds(friends(person), other); }
bool staff_dislikes_staff(const STAFF *other, const STAFF *person) { return holds(enemies(person), other); }

void set_club_favoured_staff(CLUB *club, const STAFF *person, WHEN_FULL when_full)
{
    if (club) add<STAFF>(club->favoured_staff, club->disliked_staff, person, when_full);
}

void set_club_disliked_staff(CLUB *club, const STAFF *person, WHEN_FULL when_full)
{
    if (club) add<STAFF>(club->disliked_staff, club->favoured_staff, person, when_full);
}

void set_staff_favoured_staff(const STAFF *person, const STAFF *other, WHEN_FULL when_full)
{
    add(friends(person), enemies(person), other, when_full);
}

void set_staff_disliked_staff(const STAFF *person, const STAFF *other, WHEN_FULL when_full)
{
    // The game's rule: nobody dislikes himself, but a player-manager may be his own favourite.
    if (person != other) add(enemies(person), friends(person), other, when_full);
}

void set_staff_favoured_club(const STAFF *person, const CLUB *club, WHEN_FULL when_full)
{
    add(loved_clubs(person), hated_clubs(person), club, when_full);
}

void set_staff_disliked_club(const STAFF *person, const CLUB *club, WHEN_FULL when_full)
{
    add(hated_clubs(person), loved_clubs(person), club, when_full);
}

void remove_staff_favoured_staff(const STAFF *person, const STAFF *other) { strike(friends(person), other); }
void remove_staff_disliked_staff(const STAFF *person, const STAFF *other) { strike(enemies(person), other); }
void remove_staff_favoured_club(const STAFF *person, const CLUB *club) { strike(loved_clubs(person), club); }

std::vector<STAFF *> list_favoured_staff(const STAFF *person) { return people_on(friends(person)); }
std::vector<STAFF *> list_disliked_staff(const STAFF *person) { return people_on(enemies(person)); }
int count_favoured_staff_at_club(const STAFF *person, const CLUB *club) { return count_at_club(friends(person), club); }
int count_disliked_staff_at_club(const STAFF *person, const CLUB *club) { return count_at_club(enemies(person), club); }

void fade_staff_preferences(const STAFF *person)
{
    if (!person) return;
    fade(friends(person), person->loyalty + 15);
    fade(enemies(person), 35 - person->temperament);
}
