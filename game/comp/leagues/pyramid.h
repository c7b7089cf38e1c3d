// A nation's leagues as a whole: their making, and the way of clubs between them from season to season.
#pragma once

#include "game/comp/leagues/division_rules.h"

/// The rules of all nations; Brazil has a pyramid for each region besides.
std::span<const PYRAMID_RULES *const> all_pyramids();

/// The divisions that run in this game, from the top, then the minor leagues. They have no season yet.
std::vector<std::unique_ptr<COMP>> create_pyramid(const PYRAMID_RULES &pyramid);
/// Before the first season: clubs that come with a group or a minor league as their division get the two links that go with it.
void link_clubs_to_pyramid(const PYRAMID_RULES &pyramid);
/// Those that stand in `comp_table`, from the top.
std::vector<DIVISION *> get_divisions(const PYRAMID_RULES &pyramid);
/// When all its divisions are complete: moves the clubs and begins the next season.
void start_pyramid_season(const PYRAMID_RULES &pyramid);

/// The link by which a club belongs to it.
inline ref<COMP_RECORD> get_division_in(const PYRAMID_RULES &pyramid, const CLUB &club)
{
    return pyramid.regional ? club.regional_division : club.current_division;
}
/// The clubs below its running divisions, the likeliest to come up first.
CLUB_LIST draw_pool_clubs(const PYRAMID_RULES &pyramid);
void send_to_pool(const PYRAMID_RULES &pyramid, CLUB *club);
/// Gives every club its level of next season.
void exchange_clubs(const PYRAMID_RULES &pyramid);

std::unique_ptr<COMP> create_minor_league(const PYRAMID_RULES &pyramid, const MINOR_LEAGUE_RULES &rules);

// For a nation's own `regroup`

/// The clubs that have this division.
CLUB_LIST get_division_clubs(NAME division);
/// Where a club's ground stands, or none.
inline const CITY *get_home_city(const CLUB *club) { return club->stadium ? club->stadium->city : ref<CITY>(); }

/// Shares clubs out among regional groups of one size.
class REGROUPING
{
public:
    REGROUPING(NAME division, std::vector<NAME> groups, size_t group_size);
    /// Each club with a city that has no group yet takes the first one that suits it and has room.
    template <class SUITS> void place_where(SUITS suits)
    {
        for (CLUB *club : CLUB_LIST(waiting))
            for (const NAME group : groups)
                if (const CITY *city = get_home_city(club); city && suits(*city, group) && place(club, group)) break;
    }
    /// Places the others, in their old groups where there is room. Then clubs that would only change places with each other,
    /// up to so many in a ring, stay where they were; and the links are written.
    void finish(size_t longest_ring);

private:
    struct MOVE {
        CLUB *club;
        ref<COMP_RECORD> from, to;
    };
    bool place(CLUB *club, NAME group);
    bool undo_ring(std::vector<MOVE *> &ring, size_t length);

    std::vector<NAME> groups;
    size_t group_size;
    CLUB_LIST waiting;
    std::vector<MOVE> moves;
};
