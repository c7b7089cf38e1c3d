// The draws that several plans share.
#include "game/comp/tournament/tournament_plans.h"

namespace plans {

static const CITY *city_of(const CUP_TEAM &team) { return team.club->stadium ? team.club->stadium->city : ref<CITY>(); }

bool is_in(const FIELD &field, const CLUB *club)
{
    return std::ranges::any_of(field, [&](const CUP_TEAM &team) { return team.club == club; });
}

void sort_south_to_north(std::span<CUP_TEAM> teams)
{
    std::ranges::stable_sort(teams, {}, [](const CUP_TEAM &team) { return city_of(team) ? city_of(team)->latitude : 0; });
}

void by_reputation(TOURNAMENT &, FIELD &field)
{
    draw_lots(field);
    std::ranges::stable_sort(field, std::greater(), [](const CUP_TEAM &team) { return int(team.club->reputation); });
}

void deal(FIELD &field, int groups)
{
    FIELD blocks;
    for (int group = 0; group < groups; group++)
        for (size_t index = group; index < field.size(); index += groups) blocks.push_back(field[index]);
    field = blocks;
}

/// Adds up the clashes of the clubs from `first` to before `end` with each other and with all clubs before them, if they are
/// dealt to the groups in this order.
static int count_clashes(const FIELD &field, int first, int end, int groups, const CLASH &clash)
{
    int sum = 0;
    for (int index = first; index < end; index++)
        for (int other = 0; other < index; other++)
            sum += clash(field[index].club, index % groups, field[other].club, other % groups);
    return sum;
}

void deal_drawn_pots(FIELD &field, int groups, const CLASH &clash)
{
    constexpr int MOST_TRIES = 400;
    FIELD best = field;
    for (int first = 0; first < int(field.size()); first += groups) {
        const int end = std::min<int>(first + groups, field.size());
        for (int tries = 0, fewest = INT32_MAX; tries < MOST_TRIES && fewest > 0; tries++) {
            draw_lots(std::span(field).subspan(first, end - first));
            const int clashes = clash ? count_clashes(field, first, end, groups, clash) : 0;
            if (clashes < fewest) best = field;
            fewest = std::min(fewest, clashes);
        }
        field = best;
    }
    deal(field, groups);
}

void deal_pots(TOURNAMENT &comp, FIELD &field)
{
    std::ranges::reverse(field);
    deal_drawn_pots(field, comp.groups_to_draw(field));
}

void pots_by_reputation(TOURNAMENT &comp, FIELD &field)
{
    by_reputation(comp, field);
    deal_drawn_pots(field, comp.groups_to_draw(field));
}

void deal_in_turn(TOURNAMENT &comp, FIELD &field)
{
    by_reputation(comp, field);
    deal(field, comp.groups_to_draw(field));
}

void deal_by_lot(TOURNAMENT &, FIELD &field) { draw_lots(field); }

void west_to_east(TOURNAMENT &comp, FIELD &field)
{
    const size_t groups = comp.groups_to_draw(field), band = 2 * ((field.size() + groups - 1) / groups);
    draw_lots(field);
    std::ranges::stable_sort(field, {}, [](const CUP_TEAM &team) { return city_of(team) ? city_of(team)->longitude : 0; });
    for (size_t first = 0; first < field.size(); first += band)
        draw_lots(std::span(field).subspan(first, std::min(band, field.size() - first)));
}

static auto find_head(const HEADS &heads, const CLUB *side) { return std::ranges::find(heads, side, &HEADS::value_type::first); }

void list_seeds(TOURNAMENT &finals, const HEADS &heads, int (*pot_of)(const CLUB *))
{
    FIELD field;
    for (const CLUB *side : finals.collect_teams()) field.push_back({ref(side)});
    const size_t groups = finals.groups_to_draw(field);
    if (field.size() < groups) return;
    by_reputation(finals, field);
    // The heads come first, in their own order.
    std::ranges::stable_sort(field, {}, [&](const CUP_TEAM &team) { return find_head(heads, team.club); });
    if (pot_of)
        std::ranges::stable_sort(std::span(field).subspan(groups), {}, [&](const CUP_TEAM &team) { return pot_of(team.club); });

    finals.seeds_are_qualifiers = false;
    finals.seed_list.clear();
    for (size_t index = 0; index < field.size(); index++) {
        // The first row of clubs heads the groups, and the second one is pot 1. `pot` counts from 0.
        const int pot = pot_of ? pot_of(field[index].club) : int(index / groups) - 1;
        finals.seed_list.push_back({field[index].club, uint8_t(index < groups ? AS_SEED : IN_POT_1 + pot)});
    }
}

void deal_around_seeds(TOURNAMENT &finals, FIELD &field, const HEADS &heads)
{
    std::ranges::stable_sort(field, {}, [&](const CUP_TEAM &team) {
        return std::ranges::find(finals.seed_list, team.club, &SEED::club) - finals.seed_list.begin();
    });
    deal_drawn_pots(field, finals.groups_to_draw(field), [&](const CLUB *club, int group, const CLUB *other, int other_group) {
        const auto misplaced = [&](const CLUB *side, int drawn) {
            const auto head = find_head(heads, side);
            return head != heads.end() && head->second != ANY_GROUP && head->second != drawn;
        };
        return misplaced(club, group) || misplaced(other, other_group);
    });
}

} // namespace plans
