#include "game/search/search_list.h"

#include "game/database/attributes.h"
#include "game/people/player_stats.h"

bool SEARCH_LIST_VIEW::sorts_by(ORDER column, int detail) const
{
    return order & column && (column != BY_STATISTIC || statistic == detail) && (column != BY_ATTRIBUTE || attribute == detail);
}

void SEARCH_LIST_VIEW::sort_by(ORDER column, int detail)
{
    reversed = sorts_by(column, detail) && !reversed;
    order = (order & ~uint32_t(ANY_ORDER)) | column;
    if (column == BY_STATISTIC) statistic = uint8_t(detail);
    if (column == BY_ATTRIBUTE) attribute = uint8_t(detail);
}

bool SEARCH_LIST_VIEW::sound() const
{
    const auto one_of = [](uint32_t bits) { return __builtin_popcount(bits) == 1; };
    const bool has_statistic = statistic >= STAT_APPEARANCES && statistic <= STAT_AVERAGE_RATING;
    const bool has_attribute = attribute >= 1 && attribute <= PLAYER_ATTRIBUTE_COUNT;
    return one_of(shown & ANY_PAGE) && one_of(shown & ANY_GROUP) && one_of(order & ANY_ORDER) &&
           (has_statistic || (statistic == NO_DETAIL && !(order & BY_STATISTIC))) &&
           (has_attribute || (attribute == NO_DETAIL && !(order & BY_ATTRIBUTE))) && (reversed == 0 || reversed == 1) &&
           page >= 1 && (filters_page == 1 || filters_page == 2);
}
