#include "game/shell/check_world.h"

#include "game/comp/comp_util.h"
#include "game/contract/contract_manager.h"
#include "game/database/attribute_list.h"
#include "game/database/clubs.h"
#include "game/database/jobs.h"
#include "game/database/key_nations.h"
#include "game/database/names.h"
#include "game/database/person_names.h"
#include "game/database/position.h"
#include "game/database/tables.h"

#include <algorithm>

namespace {

class WORLD_CHECK
{
public:
    explicit WORLD_CHECK(bool fresh) : just_set_up(fresh)
    {
        for_each_table([this](auto &records) { check_numbers(records); });
        if (!faults.empty()) return; // the other checks follow links, which may be broken
        for (const NATION &nation : all_nations())
            for (const CLUB *side : {get_nation_main_team(&nation), get_nation_second_team(&nation)})
                expect(side->nation == &nation, *side, "stands in the place of another nation's side");
        for (CLUB &club : all_clubs()) check_club(club);
        for (STAFF &person : all_staff()) check_person(person);
    }

    std::vector<std::string> faults;

private:
    static std::string describe(const CLUB &club) { return "club " + std::to_string(club.id) + " " + club.name; }
    static std::string describe(const STAFF &person)
    {
        return "person " + std::to_string(person.id) + " " + format_staff_name(&person);
    }

    void expect(bool holds, const auto &subject, const char *fault)
    {
        if (!holds) faults.push_back(describe(subject) + ": " + fault);
    }

    template <class T> void check_numbers(std::vector<T> &records)
    {
        for (size_t i = 0; i < records.size(); i++) {
            bool sound = records[i].id == int32_t(i);
            for_each_link(records[i], [&](auto link) { sound &= link.sound(); });
            if (!sound) // the size in the message tells the kind of record
                faults.push_back("record " + std::to_string(i) + " of " + std::to_string(sizeof(T)) +
                                 " bytes has a wrong number or link");
        }
    }

    static JOB job_at(const STAFF &person, const CLUB &club)
    {
        if (!is_national_team(&club)) return person.club == &club ? person.club_job : JOB_UNEMPLOYED;
        // The same person may manage both sides of a nation.
        return person.national_side && person.national_side->nation == club.nation ? person.national_job : JOB_UNEMPLOYED;
    }

    static bool is_under_contract(const STAFF &person, const CLUB &club)
    {
        return contract_manager && contract_manager->get_staff_contract_for_club(&person, &club);
    }

    void check_club(CLUB &club)
    {
        if (is_one_of(&club, {key::MLS_ALL_STARS_EAST, key::MLS_ALL_STARS_WEST})) return; // they only borrow players
        const auto misplaced = [&](const STAFF &person) {
            faults.push_back(describe(person) + ": has a place at " + describe(club) + " without that job");
        };
        for (JOB job : JOBS_WITH_OWN_PLACES) {
            const std::span<ref<STAFF>> places = get_non_playing_places(club, job);
            // Some jobs share their places. So this compares places, not jobs.
            for (const STAFF *person : places)
                if (person && get_non_playing_places(club, job_at(*person, club)).data() != places.data()) misplaced(*person);
        }
        for (const STAFF *person : club.squad) {
            if (!is_real_person(person)) continue;
            const bool on_loan_elsewhere = person->club != &club && is_under_contract(*person, club);
            if (!person->player || !(is_playing_job(job_at(*person, club)) || on_loan_elsewhere)) misplaced(*person);
        }
        const bool has_human_manager = club.manager && is_human_staff(club.manager); // who may leave it without a team
        if (!is_national_team(&club) && club_is_in_active_competition(&club) && !has_human_manager) check_team(club);
    }

    static bool keeps_goal(const STAFF *person) { return person->player && person->player->goalkeeper >= PLAYABLE; }

    void check_team(const CLUB &club)
    {
        expect(count_club_squad_players(&club) >= 11, club, "has fewer than eleven players");
        expect(std::ranges::any_of(copy_club_squad(&club), keeps_goal), club, "has no goalkeeper");
    }

    void check_places(const STAFF &person, CLUB *employer, JOB job)
    {
        if (!employer) return;
        const auto held = [&](std::span<const ref<STAFF>> places) {
            int count = 0;
            for (const ref<STAFF> place : places) count += place.number() == person.id;
            return count;
        };
        const std::span<ref<STAFF>> places = get_non_playing_places(*employer, job);
        expect(!places.empty() || is_playing_job(job), person, "has an employer but no job");
        expect(places.empty() || held(places) == 1, person, "does not stand once in the places of his job");
        expect(!is_playing_job(job) || held(employer->squad) == 1, person, "does not stand once in his squad");
    }

    void check_person(STAFF &person)
    {
        check_places(person, person.club, person.club_job);
        check_places(person, person.national_side, person.national_job);
        if (is_human_staff(&person)) expect(!person.player && person.non_player, person, "is no human manager");
        if (person.player) check_player(person, *person.player);
    }

    void check_player(STAFF &person, const PLAYER &player)
    {
        const auto within = [](int low, int high, std::initializer_list<int> values) {
            return std::min(values) >= low && std::max(values) <= high;
        };
        expect(within(14, 50, {person.age}) || !is_playing_job(person.club_job), person, "is too young or too old to play");
        expect(within(1, 200, {player.current_ability, player.potential_ability}), person, "has an ability off the scale");
        expect(within(0, 10000, {player.home_reputation, player.current_reputation, player.world_reputation}), person,
               "has a reputation off the scale");
        bool on_the_scale = true;
        // Unrolling lets the compiler resolve the entries. That matters because there are thousands of players.
#pragma GCC unroll 64
        for (int entry = 0; entry < PLAYER_ENTRIES; entry++) {
            const int value = player_entry(person, entry);
            const bool relative = entry >= FIRST_RELATIVE_ENTRY && entry < END_OF_RELATIVE_ENTRIES;
            on_the_scale &= relative ? std::abs(value) <= 125 : is_valid_attribute(value);
        }
        expect(on_the_scale, person, "has an attribute off the scale");
        if (!just_set_up) return;

        const auto one_is_natural = [&](int first, int end) {
            while (first < end && player_entry(person, first) != NATURAL) first++;
            return first < end;
        };
        expect(player.potential_ability >= player.current_ability, person, "is better than he can be");
        // The last entry before the sides is the free role, which is no position of its own.
        expect(one_is_natural(0, FIRST_SIDE_ENTRY - 1), person, "has no position");
        expect(one_is_natural(FIRST_SIDE_ENTRY, FIRST_FOOT_ENTRY) || player.goalkeeper == NATURAL, person, "has no side");
        expect(one_is_natural(FIRST_FOOT_ENTRY, FIRST_RELATIVE_ENTRY), person, "has no foot");
    }

    const bool just_set_up;
};

} // namespace

std::vector<std::string> check_world(bool just_set_up) { return WORLD_CHECK(just_set_up).faults; }
