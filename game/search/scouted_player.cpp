#include "game/search/scouted_player.h"

void SCOUTED_PLAYER::add_match(const SCOUTED_MATCH &match)
{
    matches_watched++;
    if (count == MATCHES_KEPT) first = int8_t((first + 1) % MATCHES_KEPT);
    else count++;
    matches[(first + count - 1) % MATCHES_KEPT] = match;
}

int SCOUTED_PLAYER::total(uint8_t SCOUTED_MATCH::*figure) const
{
    int sum = 0;
    for (int index = 0; index < count; index++) sum += get_match(index).*figure;
    return sum;
}

double SCOUTED_PLAYER::average_rating() const { return count ? double(total(&SCOUTED_MATCH::rating)) / count : 0; }

bool SCOUTED_PLAYER::sound() const
{
    if (!person.sound() || first < 0 || first >= MATCHES_KEPT || count < 0 || count > MATCHES_KEPT || matches_watched < count)
        return false;
    for (int index = 0; index < count; index++)
        if (!get_match(index).sound()) return false;
    return true;
}
