#include "game/database/repairs.h"

#include "game/database/clubs.h"
#include "game/database/jobs.h"
#include "game/database/person_names.h"
#include "game/database/tables.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

template <size_t... SIZES> void end_texts(char (&...texts)[SIZES]) { ((texts[SIZES - 1] = 0), ...); }

template <class... DATES> void mend_dates(DATES &...dates) { ((dates = dates.sound() ? dates : DATE()), ...); }

/// All real numbers in the tables are far below this limit, and sums of such numbers can't overflow.
double sane(double figure) { return std::abs(figure) < 1e6 ? figure : 0; }

void mend_fields(CLUB &club)
{
    end_texts(club.name, club.short_name);
    if (club.continental_comp < -1 || club.continental_comp >= db_comp_count) club.continental_comp = -1;
}

void mend_fields(NATION &nation)
{
    end_texts(nation.name, nation.short_name, nation.abbreviation, nation.nationality);
    if (nation.region > REGION_WESTERN_EUROPE) nation.region = 0;
    nation.ranking_value = sane(nation.ranking_value);
    for (int i = 0; i < 6; i++) nation.season_coefficients[i] = sane(nation.season_coefficients[i]);
}

void mend_fields(CONTINENT &continent)
{
    end_texts(continent.name, continent.abbreviation, continent.adjective, continent.long_text, continent.federation_name);
    continent.weight = sane(continent.weight);
}

void mend_fields(CITY &city)
{
    end_texts(city.name);
    city.latitude = sane(city.latitude);
    city.longitude = sane(city.longitude);
}

void mend_fields(STAFF &person)
{
    mend_dates(person.birth_date, person.national_job_start, person.national_job_end, person.club_joined, person.contract_expiry);
    if (person.club_job < 0 || person.club_job > JOB_MEDIA_PUNDIT) person.club_job = JOB_UNEMPLOYED;
    if (person.national_job < 0 || person.national_job > JOB_MEDIA_PUNDIT) person.national_job = JOB_UNEMPLOYED;
}

void mend_fields(OFFICIAL &official) { mend_dates(official.birth_date); }
void mend_fields(STADIUM &stadium) { end_texts(stadium.name); }
void mend_fields(COLOUR &colour) { end_texts(colour.name); }
void mend_fields(PERSON_NAME &name) { end_texts(name.text); }
void mend_fields(COMP_RECORD &comp) { end_texts(comp.name, comp.short_name, comp.abbreviation); }
void mend_fields(STAFF_COMP &award) { end_texts(award.name, award.short_name); }

/// Repairs the records, and returns how many links pointed beyond their table.
template <class T> int mend(std::span<T> records)
{
    int broken = 0;
    for (T &record : records) {
        if constexpr (requires { mend_fields(record); }) mend_fields(record);
        for_each_link(record, [&]<class TARGET>(ref<TARGET> &link) {
            if (link.sound() || (std::is_base_of_v<PERSON_NAME, TARGET> && link.number() == STAFF::DRAWN_NAME)) return;
            broken += link.number() >= 0;
            link = nullptr;
        });
    }
    return broken;
}

/// Removes the person from all places of the club, whatever his record says.
void strike_from_club(CLUB &club, const STAFF &person)
{
    const auto strike = [&](std::span<ref<STAFF>> places) {
        std::replace(places.begin(), places.end(), ref(&person), ref<STAFF>());
    };
    strike(club.squad);
    for (JOB job : JOBS_WITH_OWN_PLACES) strike(get_non_playing_places(club, job));
}

/// Returns the job that the person can really do with the data that he has.
JOB possible_job(const STAFF &person, JOB job)
{
    if (job == JOB_RESERVE_TEAM_MANAGER) job = JOB_ASSISTANT_MANAGER; // both have the same place in a club
    if (is_playing_job(job) && !person.player) return JOB_UNEMPLOYED;
    if (is_playing_job(job)) return person.non_player ? job : JOB_PLAYER;
    return job <= JOB_PHYSIO && !person.non_player ? JOB_UNEMPLOYED : job;
}

/// Changes an impossible job. The person then also leaves the club's places that belonged to it.
void repair_job(STAFF &person, ref<CLUB> &employer, JOB &job)
{
    const JOB possible = possible_job(person, job);
    if (possible == job) return;
    job = possible;
    if (!employer) return;
    strike_from_club(*employer, person);
    if (job == JOB_UNEMPLOYED || !add_staff_to_club_job(employer, &person, job)) employer = nullptr;
}

void repair_club_job(STAFF &person)
{
    if (person.club && !person.club->nation) {
        strike_from_club(*person.club, person);
        person.club = nullptr;
    }
    if ((person.flags & STAFF::RESERVE_SQUAD) && person.club && !club_special_status_check(person.club))
        set_staff_flags(&person, STAFF::FIRST_TEAM);
    // For free members of staff, `club_joined` is the day on which they became free. The data files often lack it. Such people
    // count as free since September 1999. Otherwise they would seem to have been out of work for many years.
    const bool free_non_player = !person.club && !person.national_side && person.non_player;
    if (free_non_player && person.club_joined.year < 1996) person.club_joined = DATE::from_day_month_year(1, SEPTEMBER, 1999);
    repair_job(person, person.club, person.club_job);
}

void repair_national_job(STAFF &person)
{
    repair_job(person, person.national_side, person.national_job);
    // For a national side, the data files can name a manager but no other staff.
    const bool other_staff = person.non_player && person.national_job != JOB_MANAGER;
    if (person.national_side && (other_staff || person.national_job == JOB_UNEMPLOYED)) {
        strike_from_club(*person.national_side, person);
        person.national_side = nullptr;
        person.national_job = JOB_UNEMPLOYED;
    }
    if (!person.national_side && person.national_job != JOB_UNEMPLOYED && person.national_job <= JOB_PLAYER_COACH) {
        std::fprintf(stderr, "(NEW) No staff nation contracted set (despite national job) for %s\n",
                     format_staff_name(&person).c_str());
        person.national_job = JOB_UNEMPLOYED;
    }
}

} // namespace

void mend_records()
{
    int broken = 0;
    for_each_table([&]<class T>(std::vector<T> &records) { broken += mend<T>(records); });
    if (broken) std::fprintf(stderr, "database: %d links pointed beyond their tables and were emptied\n", broken);
}

void mend_virtual_players() { mend(virtual_staff_records()); }

void link_reserve_pairs()
{
    for (CLUB &club : all_clubs()) club.reserve_side = nullptr;
    for (CLUB &club : all_clubs()) {
        CLUB *senior = club.senior;
        if (!senior) continue;
        const bool ordinary_pair = club.nation && senior->nation && !is_national_team(&club) && !is_national_team(senior);
        if (ordinary_pair && !senior->senior && !senior->reserve_side) senior->reserve_side = &club;
        else club.senior = nullptr;
    }
    for (CLUB &club : all_clubs()) note_partner_club(club);
}

void repair_people()
{
    for (STAFF &person : computer_staff()) {
        if (person.kind == STAFF::BLANK_KIND) continue;
        repair_club_job(person);
        // People who still have no nation get one in `initialise_players`, after their names were drawn.
        if (!person.nation && person.club) person.nation = person.club->nation;
        if (!person.nation && person.national_side) person.nation = person.national_side->nation;
        repair_national_job(person);
        if (person.international_caps == 0) person.international_goals = 0;
        if (person.common_name.number() == -1) person.common_name = find_blank_common_name();
    }
}
