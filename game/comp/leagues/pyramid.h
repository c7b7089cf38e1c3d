// A nation's leagues as a whole: how they are created, and how clubs move between them from season to season.
#pragma once

#include "game/comp/leagues/division_rules.h"

/// Returns the rules of all nations. Brazil also has a pyramid for each region.
std::span<const PYRAMID_RULES *const> all_pyramids();

/// Creates the divisions that run in this game, from the top, then the minor leagues. They have no season yet.
std::vector<std::unique_ptr<COMP>> create_pyramid(const PYRAMID_RULES &pyramid);
/// To be called before the first season. In the database, the division of some clubs is a regional group or a minor league.
/// This function gives them their real division, and makes the group their regional division.
void link_clubs_to_pyramid(const PYRAMID_RULES &pyramid);
/// Returns the divisions that run in this game, from the top.
std::vector<DIVISION *> get_divisions(const PYRAMID_RULES &pyramid);
/// To be called when all its divisions are complete. Moves the clubs and begins the next season.
void start_pyramid_season(const PYRAMID_RULES &pyramid);

/// Returns the division to which the club belongs in this pyramid.
inline ref<COMP_RECORD> get_division_in(const PYRAMID_RULES &pyramid, const CLUB &club)
{
    return pyramid.regional ? club.regional_division : club.current_division;
}
/// Returns the clubs below the running divisions, those most likely to be promoted first.
CLUB_LIST draw_pool_clubs(const PYRAMID_RULES &pyramid);
void send_to_pool(const PYRAMID_RULES &pyramid, CLUB *club);
/// Moves every club to its division of next season.
void exchange_clubs(const PYRAMID_RULES &pyramid);

std::unique_ptr<COMP> create_minor_league(const PYRAMID_RULES &pyramid, const MINOR_LEAGUE_RULES &rules);

// For a nation's own `PYRAMID_RULES::regroup`

/// Returns the clubs whose `current_division` this is.
CLUB_LIST get_division_clubs(NAME division);
inline const CITY *get_home_city(const CLUB *club) { return club->stadium ? club->stadium->city : ref<CITY>(); }

/// Distributes clubs among regional groups of equal size.
class REGROUPING
{
public:
    REGROUPING(NAME division, std::vector<NAME> groups, size_t group_size);
    /// Each club that has a city and no group yet takes the first group that suits it and has room.
    template <class SUITS> void place_where(SUITS suits)
    {
        for (CLUB *club : CLUB_LIST(waiting))
            for (const NAME group : groups)
                if (const CITY *city = get_home_city(club); city && suits(*city, group) && place(club, group)) break;
    }
    /// Places the remaining clubs, in their old groups if there is room. Clubs that would only exchange places with each other,
    /// in a ring of up to `longest_ring` clubs, stay where they were. Then writes the new groups into the clubs' records.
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
