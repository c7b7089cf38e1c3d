// Whom clubs and people like and dislike: three of each at most. Any argument may be none.
#pragma once

#include "game/database/records.h"

#include <vector>

bool club_favours_staff(const STAFF *person, const CLUB *club);
bool club_dislikes_staff(const STAFF *person, const CLUB *club);
/// Whether `other` is on the list of `person`: mind the order.
bool staff_favours_staff(const STAFF *other, const STAFF *person);
bool staff_dislikes_staff(const STAFF *other, const STAFF *person);
bool staff_favours_club(const STAFF *person, const CLUB *club);
bool staff_dislikes_club(const STAFF *person, const CLUB *club);

// A name that stands on the opposite list only leaves that. A full list takes a new name, in a random place, if `replace`.
void set_club_favoured_staff(CLUB *club, const STAFF *person, bool replace);
void set_club_disliked_staff(CLUB *club, const STAFF *person, bool replace);
void set_staff_favoured_staff(const STAFF *person, const STAFF *other, bool replace);
void set_staff_disliked_staff(const STAFF *person, const STAFF *other, bool replace);
void set_staff_favoured_club(const STAFF *person, const CLUB *club, bool replace);
void set_staff_disliked_club(const STAFF *person, const CLUB *club, bool replace);

void remove_staff_favoured_staff(const STAFF *person, const STAFF *other);
void remove_staff_disliked_staff(const STAFF *person, const STAFF *other);
void remove_staff_favoured_club(const STAFF *person, const CLUB *club);

std::vector<STAFF *> list_favoured_staff(const STAFF *person);
std::vector<STAFF *> list_disliked_staff(const STAFF *person);
int count_favoured_staff_at_club(const STAFF *person, const CLUB *club);
int count_disliked_staff_at_club(const STAFF *person, const CLUB *club);

/// Lets friendships and grudges fade by chance: the loyal keep the first, the calm drop the second.
void fade_staff_preferences(const STAFF *person);
