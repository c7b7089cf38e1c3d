#include "game/screens/nation_menu.h"

#include "game/database/key_nations.h"

void add_running_nations(int menu, const NATION *chosen, const std::function<HOT_SPOT(const NATION *)> &choose)
{
    std::vector<const NATION *> nations;
    for (const int index : sort_key_nations())
        if (const KEY_NATION &entry = key_nations[size_t(index)]; entry.nation && entry.in_use()) nations.push_back(entry.nation);
    const NATION_RANGE_MENU ranges(nations);
    int lists[] = {menu, menu};
    if (ranges.is_split())
        for (const bool second : {false, true}) lists[second] = add_drop_down(add_entry(menu, ranges.format_label(second)));
    for (const NATION *nation : nations)
        add_entry(lists[ranges.is_second_half(nation)], nation->name, choose(nation), nation == chosen);
}
