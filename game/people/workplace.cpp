#include "game/people/workplace.h"

#include "game/contract/contract_manager.h"

bool is_employed_by(const STAFF &person, const CLUB *club)
{
    const STAFF_CONTRACT *contract = club ? contract_manager->get_staff_contract(&person) : nullptr;
    return contract && contract->club == club;
}

const CLUB *find_workplace(const STAFF &person)
{
    const bool works_for_side =
        person.national_side && person.national_job != JOB_PLAYER && person.national_job != JOB_UNEMPLOYED;
    return person.club || !works_for_side ? person.club : person.national_side;
}

const NATION *find_base(const STAFF &person)
{
    const CLUB *workplace = find_workplace(person);
    return workplace && workplace->nation ? workplace->nation : person.nation;
}
