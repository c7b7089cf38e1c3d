// Ranks the European nations by their coefficients, and decides which of their clubs play in the three European cups.
#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

class SAVED_GAME;
class SECTION;

struct EUROPEAN_PLACES {
    int champions_cup = 0, uefa_cup = 0;
};

/// A season adds the points of the nation's clubs, divided by their number, to its coefficient.
struct [[gnu::packed]] UEFA_NATION_ENTRY {
    ref<NATION> nation;
    float coefficient = 0; ///< sum of five seasons, the latest not included
    uint8_t champions_cup_places = 0, uefa_cup_places = 0, intertoto_places = 0;
    int16_t points = 0; ///< won since the places were last given out
    uint8_t clubs = 0;  ///< number of clubs that were given a place then

    bool sound() const { return nation.sound() && nation; }
};

class UEFA_SEEDING
{
public:
    explicit UEFA_SEEDING(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// To be called every evening. Gives out the year's places, sends the invitations to the Intertoto cup, and has squads
    /// registered on the days for it.
    void update();
    /// Ranks the nations and writes the places of the coming season into the clubs' records, unless that has been done this year.
    void give_out_places();

    /// Adds points for the nation that the club represents.
    void add_nation_points(const CLUB *club, int points);
    /// Returns the nation's places in the Champions Cup and the UEFA Cup, one of each for a nation outside Europe.
    EUROPEAN_PLACES get_nation_places(const NATION *nation) const;
    /// Returns the nations in order of rank.
    const std::vector<UEFA_NATION_ENTRY> &get_entries() const { return entries; }
    /// Returns the year in which the places were last given out, 0 if they never were.
    int get_last_year() const { return last_year; }
    void add_intertoto_applicant(const CLUB *club);
    /// Remembers the beaten semi-finalists of a national cup, who may later play each other for a place in the UEFA Cup.
    void record_cup_pair(const COMP_RECORD *cup, const CLUB *first, const CLUB *second);

private:
    class ALLOCATION;
    struct [[gnu::packed]] CUP_PAIR {
        ref<COMP_RECORD> cup;
        ref<CLUB> first, second;
        bool sound() const { return cup.sound() && first.sound() && second.sound(); }
    };

    void update_coefficients();
    /// Returns the ranks of the nations with a place for fair play.
    std::vector<int> assign_nation_places();

    std::vector<UEFA_NATION_ENTRY> entries;
    uint16_t last_year = 0;
    std::vector<ref<CLUB>> applicants; ///< clubs that apply for England's place in the Intertoto cup
    std::vector<CUP_PAIR> cup_pairs;
};

inline UEFA_SEEDING *uefa_seeding = nullptr; ///< null until a game runs

/// Describes the lines of "euro.cfg" that name no nation or club of the database.
std::vector<std::string> verify_euro_config();
