#include "game/screens/nation_menu.h"

#include "game/database/database.h"
#include "game/database/key_nations.h"

template <class RECORD>
static void list_by_name(int menu, const RECORD *chosen, const std::function<void(const RECORD *)> &choose)
{
    std::vector<const RECORD *> records;
    for (const RECORD &record : all<RECORD>()) records.push_back(&record);
    std::ranges::stable_sort(records,
                             [](const RECORD *a, const RECORD *b) { return compare_text_language(a->name, b->name) < 0; });
    for (const RECORD *record : records)
        add_entry(menu, record->name, on_click([choose, record] { choose(record); }), record == chosen);
}

void list_continents_menu(int menu, const CONTINENT *chosen, const std::function<void(const CONTINENT *)> &choose)
{
    list_by_name(menu, chosen, choose);
}

void list_nations_menu(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose)
{
    list_by_name(menu, chosen, choose);
}

void add_running_nations(int menu, const NATION *chosen, const std::function<void(const NATION *)> &choose)
{
    std::vector<const NATION *> nations;
    for (const int index : sort_key_nations())
        if (const KEY_NATION &entry = key_nations[size_t(index)]; entry.nation && entry.in_use()) nations.push_back(entry.nation);
    const NATION_RANGE_MENU ranges(nations);
    int lists[] = {menu, menu};
    if (ranges.is_split())
        for (const bool second : {false, true}) lists[second] = add_drop_down(add_entry(menu, ranges.format_label(second)));
    for (const NATION *nation : nations)
        add_entry(lists[ranges.is_second_half(nation)], nation->name, on_click([choose, nation] { choose(nation); }),
                  nation == chosen);
}
