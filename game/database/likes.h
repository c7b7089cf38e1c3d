// The people and clubs that somebody likes or dislikes, at most three of each. All arguments may be null.
#pragma once

#include "game/database/records.h"

#include <vector>

bool club_favours_staff(const STAFF *person, const CLUB *club);
bool club_dislikes_staff(const STAFF *person, const CLUB *club);
bool staff_favours_club(const STAFF *person, const CLUB *club);
bool staff_dislikes_club(const STAFF *person, const CLUB *club);
// Despite the order of the arguments: true if `person` likes or dislikes `other`.
bool staff_favours_staff(const STAFF *other, const STAFF *person);
bool staff_dislikes_staff(const STAFF *other, const STAFF *person);

enum WHEN_FULL {
    KEEP_ALL,    ///< the new name is not added
    REPLACE_ONE, ///< the new name replaces a random one
};
// If a name is on the opposite list, it is only removed from there, and not added.
void set_club_favoured_staff(CLUB *club, const STAFF *person, WHEN_FULL when_full);
void set_club_disliked_staff(CLUB *club, const STAFF *person, WHEN_FULL when_full);
void set_staff_favoured_staff(const STAFF *person, const STAFF *other, WHEN_FULL when_full);
void set_staff_disliked_staff(const STAFF *person, const STAFF *other, WHEN_FULL when_full);
void set_staff_favoured_club(const STAFF *person, const CLUB *club, WHEN_FULL when_full);
void set_staff_disliked_club(const STAFF *person, const CLUB *club, WHEN_FULL when_full);

void remove_staff_favoured_staff(const STAFF *person, const STAFF *other);
void remove_staff_disliked_staff(const STAFF *person, const STAFF *other);

std::vector<STAFF *> list_favoured_staff(const STAFF *person);
std::vector<STAFF *> list_disliked_staff(const STAFF *person);

/// Called once a year. Lets the person forget some friends and enemies by chance. Loyal people keep their friends longer, and
/// people with a calm temperament forget their enemies sooner.
void fade_staff_preferences(const STAFF *person);

// Part of the interface; unused.
void remove_staff_favoured_club(const STAFF *person, const CLUB *club);
int count_favoured_staff_at_club(const STAFF *person, const CLUB *club);
int count_disliked_staff_at_club(const STAFF *person, const CLUB *club);
