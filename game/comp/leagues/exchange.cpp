// Decides in which division each club plays next season. The sizes of the divisions come first: a club goes down only if
// another one comes up in its place.
#include "game/comp/leagues/division.h"
#include "game/comp/leagues/pyramid.h"
#include "game/contract/contract_manager.h"
#include "game/finance/finance.h"
#include "game/manager/manager_manager.h"
#include "game/people/staff_records.h"

#include <algorithm>

static bool holds(const CLUB_LIST &clubs, const CLUB *club) { return std::ranges::find(clubs, club) != clubs.end(); }
static bool is_promoted(const TABLE_ROW &row) { return row.status == PROMOTED || row.status == CHAMPIONS; }

namespace {
/// One division, or several side by side.
struct LEVEL {
    std::vector<DIVISION *> divisions;

    DIVISION &first() const { return *divisions.front(); }

    std::vector<LEAGUE *> tables() const
    {
        std::vector<LEAGUE *> all;
        for (const DIVISION *division : divisions)
            for (LEAGUE *group : division->groups()) all.push_back(group);
        return all;
    }

    /// Returns the rows of all its tables: the winners first, then the runners-up, and so on.
    std::vector<const TABLE_ROW *> rows() const
    {
        std::vector<const TABLE_ROW *> all;
        for (const LEAGUE *table : tables())
            for (const TABLE_ROW &row : table->rows) all.push_back(&row);
        std::ranges::stable_sort(all, {}, &TABLE_ROW::position);
        return all;
    }

    bool contains(const CLUB *club) const
    {
        return std::ranges::any_of(divisions, [club](const DIVISION *division) { return division->contains_team(club); });
    }
};

/// A part of a level with a size of its own. Usually it is the whole level. Only groups that are not redrawn each
/// year are zones by themselves.
struct ZONE {
    NAME group;
    int size;
};

class EXCHANGE
{
public:
    explicit EXCHANGE(const PYRAMID_RULES &rules) : pyramid(rules)
    {
        for (DIVISION *division : get_divisions(pyramid)) {
            if (levels.empty() || !division->rules().beside) levels.emplace_back();
            levels.back().divisions.push_back(division);
        }
    }

    /// Works from the top down: a reserve side may only play below its senior side, whose place must be known first.
    void run()
    {
        for (size_t level = 0; level < levels.size(); level++) fill_level(level);
        for (CLUB *club : down) send_to_pool(pyramid, club);
    }

private:
    bool may_play(const CLUB *club, size_t level) const
    {
        return !club->senior || (holds(settled, club->senior) && !levels[level].first().rules().refuses_reserve_sides);
    }

    std::vector<ZONE> get_zones(const LEVEL &level) const
    {
        std::vector<ZONE> zones;
        for (const DIVISION *division : level.divisions) {
            const DIVISION_RULES &rules = division->rules_for(division->season_year + 1);
            zones.push_back({rules.group, rules.team_count});
            for (const STAGE_RULES &stage : rules.stages)
                if (stage.kind == STAGE_RULES::GROUP && (stage.group != NONE || rules.group_of))
                    zones.push_back({stage.group, stage.team_count});
        }
        if (zones[0].group != NONE && level.first().rules().regions.empty() && !pyramid.regroup) return zones;
        int size = 0;
        for (const ZONE &zone : zones) size += zone.size;
        return {{NONE, size}};
    }

    /// Returns the promoted clubs of each table below. In place of a club that may not play here, the next one that
    /// is not relegated comes up.
    CLUB_LIST choose_promoted(size_t level) const
    {
        if (level + 1 == levels.size()) return levels[level].first().get_or_draw_pool();
        CLUB_LIST clubs;
        for (const LEAGUE *table : levels[level + 1].tables()) {
            CLUB_LIST candidates;
            for (const bool promoted : {true, false})
                for (const TABLE_ROW &row : table->rows)
                    if (is_promoted(row) == promoted && row.status != RELEGATED && may_play(row.club, level))
                        candidates.push_back(row.club);
            const size_t places = size_t(std::ranges::count_if(table->rows, is_promoted));
            candidates.resize(std::min(candidates.size(), places));
            clubs.insert(clubs.end(), candidates.begin(), candidates.end());
        }
        return clubs;
    }

    CLUB_LIST get_others_below(size_t level) const
    {
        CLUB_LIST clubs;
        if (level + 1 < levels.size())
            for (const TABLE_ROW *row : levels[level + 1].rows())
                if (row->status != RELEGATED) clubs.push_back(row->club);
        return clubs;
    }

    /// If the ground of the club that would come up is too small, no club comes up.
    static void check_ground(const DIVISION &division, CLUB_LIST &promoted)
    {
        if (!division.rules().refuses_small_grounds || promoted.empty()) return;
        const CLUB *club = promoted[0];
        if (club->stadium && finance->check_stadium_expansion(club, division.required_seating, division.required_capacity,
                                                              division.comp_record, FINANCE::IF_BOARD_AGREES))
            return;
        division.post_team_news(club->current_division, club, nullptr, COMP::GROUND_TOO_SMALL);
        staff_records->take_back_promotion(club);
        promoted.clear();
    }

    /// Returns the worst of those clubs that played here already, by average where that counts, otherwise by place. If they come
    /// from several tables, only the table of the first one counts. If no club played here, returns the last one.
    static CLUB *find_worst(const CLUB_LIST &clubs, const LEVEL &level)
    {
        const LEAGUE *table = nullptr;
        for (const CLUB *club : clubs)
            if (!table) table = level.first().table_of(club);
        if (!table) return clubs.back();
        CLUB_LIST order = table->average_points.empty() ? table->get_row_clubs() : DIVISION::by_average(*table);
        std::erase_if(order, [&](const CLUB *club) { return !holds(clubs, club); });
        return order.empty() ? clubs.back() : order.back();
    }

    /// The clubs that were on a level or were sent down to it, sorted by what happens to them.
    struct FATES {
        CLUB_LIST staying, relegated, going_down;
    };

    /// Also triggers the clauses of contracts for a missed promotion, and sends the news of reserve sides that must make way for
    /// their senior side.
    FATES judge_clubs(size_t index) const
    {
        const LEVEL &level = levels[index];
        FATES clubs;
        for (CLUB *club : down)
            if (may_play(club, index)) clubs.staying.push_back(club);
            else clubs.going_down.push_back(club);
        for (const TABLE_ROW *row : level.rows()) {
            if (holds(settled, row->club)) continue; // it has been promoted
            if (index > 0) contract_manager->trigger_non_promotion_clauses(row->club, get_division_in(pyramid, *row->club));
            if (row->status == RELEGATED) clubs.relegated.push_back(row->club);
            else if (may_play(row->club, index)) clubs.staying.push_back(row->club);
            else {
                clubs.going_down.push_back(row->club);
                level.first().post_team_news(row->club->senior->previous_division, row->club, row->club->senior,
                                             COMP::DOWN_WITH_SENIOR);
            }
        }
        return clubs;
    }

    /// Fills a zone with the clubs that stay, then with promoted clubs, with relegated ones that are spared, and with the next
    /// best clubs from below. If there are too many, the worst go down.
    CLUB_LIST fill_zone(size_t index, const ZONE &zone, const std::vector<ZONE> &zones, FATES &fates,
                        const CLUB_LIST &promoted) const
    {
        const auto in_zone = [&](const CLUB *club) {
            const auto own = std::ranges::find(zones, club->regional_division, &ZONE::group);
            if (own == zones.end()) return &zone == &zones[0]; // a club without a group belongs to the first zone
            return &zone == &*own;
        };
        CLUB_LIST clubs;
        std::ranges::copy_if(fates.staying, std::back_inserter(clubs), in_zone);
        for (const CLUB_LIST &candidates : {promoted, fates.relegated, get_others_below(index)})
            for (CLUB *club : candidates)
                if (int(clubs.size()) < zone.size && in_zone(club) && may_play(club, index) && !holds(clubs, club))
                    clubs.push_back(club);
        while (int(clubs.size()) > zone.size) {
            CLUB *worst = find_worst(clubs, levels[index]);
            fates.going_down.push_back(worst);
            std::erase(clubs, worst);
        }
        return clubs;
    }

    void fill_level(size_t index)
    {
        const LEVEL &level = levels[index];
        FATES fates = judge_clubs(index);
        CLUB_LIST promoted = choose_promoted(index);
        check_ground(level.first(), promoted);

        CLUB_LIST members;
        size_t places = 0;
        const std::vector<ZONE> zones = get_zones(level);
        for (const ZONE &zone : zones) {
            const CLUB_LIST clubs = fill_zone(index, zone, zones, fates, promoted);
            members.insert(members.end(), clubs.begin(), clubs.end());
            places += size_t(zone.size);
        }
        for (CLUB *club : fates.relegated)
            if (!holds(members, club)) fates.going_down.push_back(club);
        // If a zone finds too few clubs below, those of another zone fill it.
        for (const CLUB_LIST &candidates : {promoted, CLUB_LIST(fates.going_down)})
            for (CLUB *club : candidates)
                if (members.size() < places && may_play(club, index) && !holds(members, club)) {
                    members.push_back(club);
                    std::erase(fates.going_down, club);
                }

        for (CLUB *club : members)
            if (!level.contains(club)) move(club, index);
        settled.insert(settled.end(), members.begin(), members.end());
        down = std::move(fates.going_down);
    }

    void move(CLUB *club, size_t level) const
    {
        const COMP_RECORD *division = levels[level].first().comp_record;
        const bool from_pool = std::ranges::none_of(levels, [club](const LEVEL &other) { return other.contains(club); });
        if (from_pool) staff_records->raise_after_promotion(club);
        if (pyramid.regional) {
            club->regional_division = division;
            if (!club->manager) manager_manager->add_job_vacancy(club);
        } else if (holds(down, club)) set_team_division(club, division);
        else {
            // The club leaves its minor league, which is the only kind of league without statistics.
            if (get_comp(club->regional_division) && !get_comp(club->regional_division)->stats) club->regional_division = nullptr;
            change_team_division(club, division, from_pool);
        }
    }

    const PYRAMID_RULES &pyramid;
    std::vector<LEVEL> levels;
    CLUB_LIST settled; ///< clubs that have a place on the levels above
    CLUB_LIST down;    ///< clubs sent down from the level above
};
} // namespace

void exchange_clubs(const PYRAMID_RULES &pyramid) { EXCHANGE(pyramid).run(); }
