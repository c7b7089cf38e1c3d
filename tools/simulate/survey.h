// The measurements and checks of a simulation.
#pragma once

#include "game/database/records.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

/// A season of a nation that is played.
struct SEASON {
    const NATION *nation;
    int year;

    /// The current season of the nation.
    static SEASON of(const NATION *nation);
    bool is_over() const { return year < of(nation).year; }
    /// "England.2000"
    std::string name() const;
    friend bool operator<(const SEASON &a, const SEASON &b)
    {
        return a.year != b.year ? a.year < b.year : a.nation->id < b.nation->id;
    }
};
std::vector<const NATION *> running_nations();

/// The results, one line with a name and a value for each.
class REPORT
{
public:
    void add(const std::string &name, const std::string &value) { text += name + " " + value + "\n"; }
    void add(const std::string &name, double value);
    void add(const SEASON &season, const std::string &name, double value) { add(season.name() + "." + name, value); }

    std::string text;
};

/// Watches one aspect of the game. It changes nothing and uses no random numbers.
class SURVEY
{
public:
    virtual ~SURVEY() = default;
    /// Called after the work of each time of day, before the clock moves on.
    virtual void observe() {}
    /// Called every evening, at the same time as the checks of the other surveys, so it must not even fill a cache that they use.
    /// Returns each fault in words.
    virtual std::vector<std::string> check() const { return {}; }
    /// Adds the figures so far. Those of a nation's season are added only when it is over, those of a calendar year at any time.
    virtual void report(REPORT &) const {}
};

std::unique_ptr<SURVEY> make_football_survey();
std::unique_ptr<SURVEY> make_international_survey();
std::unique_ptr<SURVEY> make_people_survey();
std::unique_ptr<SURVEY> make_money_survey();
std::unique_ptr<SURVEY> make_market_survey();
std::unique_ptr<SURVEY> make_jobs_survey();
std::unique_ptr<SURVEY> make_dismissals_survey();
std::unique_ptr<SURVEY> make_awards_survey();
std::unique_ptr<SURVEY> make_records_survey();

inline double share(double part, double whole) { return whole != 0 ? part / whole : 0; }
