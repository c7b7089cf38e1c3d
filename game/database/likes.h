// Whom clubs and people like and dislike: three of each at most. Any argument may be none.
#pragma once

#include "game/database/records.h"

#include <vector>

bool club_favours_staff(const STAFF *person, const CLUB *club);
bool club_dislikes_staff(const STAFF *person, const CLUB *club);
bool staff_favours_club(const STAFF *person, const CLUB *club);
bool staff_dislikes_club(const STAFF *person, const CLUB *club);
// Read them backwards: the second person likes or dislikes the first, who stands on his list.
bool staff_favours_staff(const STAFF *other, const STAFF *person);
bool staff_dislikes_staff(const STAFF *other, const STAFF *person);

enum WHEN_FULL {
    KEEP_ALL,    ///< the new name is forgotten
    REPLACE_ONE, ///< it takes a random place
};
// A name that stands on the opposite list only leaves that.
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

/// Lets friendships and grudges fade by chance: the loyal keep the first, the calm drop the second.
void fade_staff_preferences(const STAFF *person);

// Nothing in the game asks for these yet.
void remove_staff_favoured_club(const STAFF *person, const CLUB *club);
int count_favoured_staff_at_club(const STAFF *person, const CLUB *club);
int count_disliked_staff_at_club(const STAFF *person, const CLUB *club);
