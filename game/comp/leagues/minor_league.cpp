// Leagues without a table: their matches keep reserves and the best small clubs playing.
#include "game/comp/comp_util.h"
#include "game/comp/leagues/calendar.h"
#include "game/comp/leagues/pyramid.h"
#include "game/database/database.h"

#include <algorithm>

namespace {
class MINOR_LEAGUE : public COMP
{
public:
    MINOR_LEAGUE(const PYRAMID_RULES &its_pyramid, const MINOR_LEAGUE_RULES &its_rules) : pyramid(its_pyramid), rules(its_rules)
    {
        comp_record = ref<COMP_RECORD>(rules.comp);
        subs_named = rules.subs_named;
    }

    bool contains_team(const CLUB *) const override { return false; } // its clubs are members of other leagues
    void new_season() override { start_first_season(season_year + 1); }

    void start_first_season(int year) override
    {
        season_year = int16_t(year);
        const auto lender = std::ranges::find(pyramid.divisions, rules.calendar_of, &DIVISION_RULES::comp);
        const auto days = LEAGUE_CALENDAR(comp_record->nation, year, lender->calendar).read();
        CLUB_LIST clubs = has_reserve_clubs() ? choose_reserve_clubs() : choose_second_teams();
        shuffle_array(clubs);
        for (size_t first = 0; first < clubs.size(); first += rules.team_count) {
            const size_t end = std::min(clubs.size(), first + rules.team_count);
            create_group_fixtures({clubs.begin() + first, clubs.begin() + end}, days);
        }
    }

private:
    bool has_reserve_clubs() const { return rules.reserves == MINOR_LEAGUE_RULES::RESERVE_CLUBS; }

    bool is_in_league_above(const CLUB *club) const
    {
        return club &&
               std::ranges::any_of(rules.reserves_of, [club](NAME division) { return club->current_division == division; });
    }

    /// Returns the second teams of the league clubs above, and the clubs whose regional division this is.
    CLUB_LIST choose_second_teams() const
    {
        CLUB_LIST clubs, others;
        for (CLUB &club : ordinary_clubs())
            if (is_in_league_above(&club)) clubs.push_back(&club);
            else if (club.regional_division == comp_record) others.push_back(&club);
        return fill_places(std::move(clubs), std::move(others));
    }

    /// Returns the reserve sides of the league clubs above, those of the highest division first, and the best clubs of the
    /// pool. For a season, their regional division says that they play here.
    CLUB_LIST choose_reserve_clubs() const
    {
        CLUB_LIST clubs;
        for (CLUB &club : ordinary_clubs()) {
            if (club.regional_division == comp_record) club.regional_division = nullptr;
            if (is_in_league_above(club.senior) && !is_in_league_above(&club)) clubs.push_back(&club);
        }
        CLUB_LIST others = draw_pool_clubs(pyramid);
        // The other places are for clubs that neither are reserve sides nor have one in the leagues.
        std::erase_if(others, [](const CLUB *club) { return club->has_partner_club; });
        std::ranges::stable_partition(
            clubs, [this](const CLUB *club) { return club->senior->current_division == rules.reserves_of.front(); });
        clubs = fill_places(std::move(clubs), std::move(others));
        for (CLUB *club : clubs) club->regional_division = comp_record;
        return clubs;
    }

    CLUB_LIST fill_places(CLUB_LIST clubs, CLUB_LIST others) const
    {
        others.resize(std::min<size_t>(others.size(), rules.most_others));
        clubs.insert(clubs.end(), others.begin(), others.end());
        clubs.resize(std::min(clubs.size(), size_t(rules.groups * rules.team_count)));
        return clubs;
    }

    /// The table is needed only to make the fixtures. Television shows none of these matches, so the match days are copied
    /// without their moves.
    void create_group_fixtures(const CLUB_LIST &clubs, const std::vector<LEAGUE_ROUND> &days)
    {
        LEAGUE group(*this, -1);
        group.league_flags = LEAGUE::DAYS_IN_ORDER;
        for (const LEAGUE_ROUND &day : days) group.matchdays.emplace_back(day.date(season_year), day.time_of_day, season_year);
        group.set_teams(clubs);
        for (TABLE_ROW &row : group.rows) row.reserve_side = !has_reserve_clubs() && is_in_league_above(row.club);
        group.create_fixtures();
    }

    const PYRAMID_RULES &pyramid;
    const MINOR_LEAGUE_RULES &rules;
};
} // namespace

std::unique_ptr<COMP> create_minor_league(const PYRAMID_RULES &pyramid, const MINOR_LEAGUE_RULES &rules)
{
    return std::make_unique<MINOR_LEAGUE>(pyramid, rules);
}
