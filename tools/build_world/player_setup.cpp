// Writes "player_setup.cfg": the few players who begin the game injured, on loan or retired from their national side.
#include "tools/build_world/dice.h"
#include "tools/build_world/steps.h"
#include "tools/build_world/world.h"

#include <functional>

namespace builder {

namespace {

constexpr const char *INJURIES[] = {"BROKEN_FOOT",   "TORN_HAMSTRING",     "DAMAGED_KNEE_CART", "CALF_STRAIN",
                                    "TORN_KNEE_LIG", "GROIN_STRAIN",       "BROKEN_LEG_1",      "DAMAGED_CRUCIATE_LIG",
                                    "BACK_STRAIN",   "FRACTURED_CHEEKBONE"};
/// From a day before any manager begins to the end of Europe's first season. Each date is a day, a month and a year.
constexpr const char *LOAN_PERIOD = " 1 5 2000 31 5 2001";
constexpr int LOANS = 8, INTERNATIONAL_RETIREMENTS = 8, MOST_DRAWS = 100'000;

class PLAYER_SETUP
{
public:
    explicit PLAYER_SETUP(const WORLD &the_world) : world(the_world), dice(the_world.seed, "player setup")
    {
        // Only the clubs of the divisions that are played, without national sides and reserve sides.
        for (const CLUB &club : world.clubs)
            if (club.id < world.club_count && !is_set(club.senior) &&
                world.played_divisions.contains(club.current_division.number()))
                clubs.push_back(link_to(club));
    }

    std::string write()
    {
        std::string text =
            "# How some players begin the game: keyword, first, common and second name, club, and what else it takes.\n";
        const auto anybody = [](const STAFF &) { return true; };
        for (const char *injury : INJURIES)
            if (const STAFF *player = draw_player(anybody)) text += line("INJURY", *player) + " \"" + injury + "\"\n";
        for (int loan = 0; loan < LOANS; loan++) {
            const STAFF *player = draw_player([this](const STAFF &person) { return is_promising(person); });
            if (const CLUB *borrower = player ? draw_borrower(*player) : nullptr)
                text += line("LOAN", *player) + " \"" + borrower->name + "\"" + LOAN_PERIOD + "\n";
        }
        for (int veteran = 0; veteran < INTERNATIONAL_RETIREMENTS; veteran++)
            if (const STAFF *player = draw_player(has_served_his_country)) text += line("INT_RETIREMENT", *player) + "\n";
        return text;
    }

private:
    static bool has_served_his_country(const STAFF &person) { return age_of(person) >= 31 && person.international_caps >= 20; }

    /// True for a young player who would not play yet at his large club.
    bool is_promising(const STAFF &person) const
    {
        constexpr int LARGE_CLUB = 6000;
        return age_of(person) >= 18 && age_of(person) <= 21 && world.clubs[person.club].reputation >= LARGE_CLUB;
    }

    /// Null if hardly any player suits.
    const STAFF *draw_player(const std::function<bool(const STAFF &)> &suits)
    {
        for (int attempt = 0; attempt < MOST_DRAWS; attempt++) {
            const ref<STAFF> person = world.clubs[dice.one_of(clubs)].squad[dice.below(CLUB::SQUAD_PLACES)];
            if (is_set(person) && suits(world.staff[person]) && chosen.insert(person.number()).second)
                return &world.staff[person];
        }
        return nullptr;
    }

    const CLUB *draw_borrower(const STAFF &player)
    {
        const CLUB &lender = world.clubs[player.club];
        for (int attempt = 0; attempt < MOST_DRAWS; attempt++) {
            const CLUB &club = world.clubs[dice.one_of(clubs)];
            const int step_down = lender.reputation - club.reputation;
            if (club.nation.number() == lender.nation.number() && step_down > 500 && step_down < 3500) return &club;
        }
        return nullptr;
    }

    std::string line(const char *keyword, const STAFF &person) const
    {
        std::string text = std::string("\"") + keyword + "\"";
        const auto add = [&](const char *word) { text += std::string(" \"") + word + "\""; };
        add(is_set(person.first_name) ? world.first_names[person.first_name].text : "");
        add(is_set(person.common_name) ? world.common_names[person.common_name].text : "");
        add(is_set(person.second_name) ? world.second_names[person.second_name].text : "");
        add(world.clubs[person.club].name);
        return text;
    }

    const WORLD &world;
    DICE dice;
    std::vector<ref<CLUB>> clubs;
    std::set<int> chosen;
};

} // namespace

void write_player_setup(const WORLD &world, const std::string &folder)
{
    write_whole_file(folder + "/player_setup.cfg", PLAYER_SETUP(world).write());
}

} // namespace builder
