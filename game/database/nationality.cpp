#include "game/database/nationality.h"

#include "game/contract/contract_manager.h"
#include "game/database/names.h"

using namespace key;

static bool is_in_eu(const NATION *nation) { return nation && nation->eu_status == NATION::EU_MEMBER; }

static bool signed_before(const STAFF *person, int year)
{
    // A new game has no contracts yet while its people are prepared.
    const STAFF_CONTRACT *contract = contract_manager ? contract_manager->get_staff_contract(person) : nullptr;
    return contract && contract->start.year < year;
}

bool staff_counts_as_eu_national(const STAFF *person, const NATION *league_nation)
{
    if (is_in_eu(person->nation) || is_in_eu(person->second_nation)) return true;
    // The agreements of these leagues look only at the first nationality.
    if (league_nation == GERMANY) return person->nation && person->nation->continent == EUROPE;
    if (league_nation == ITALY)
        return is_one_of(person->nation, {ESTONIA, LITHUANIA, LATVIA, POLAND, CZECH_REPUBLIC, SLOVAKIA, HUNGARY, ROMANIA,
                                          BULGARIA, SLOVENIA, TURKEY, ALGERIA, MOROCCO, TUNISIA});
    return league_nation == DENMARK && is_one_of(person->nation, {ICELAND, NORWAY, LIECHTENSTEIN});
}

bool is_club_in_eu_nation(const CLUB *club) { return club && is_in_eu(club->nation); }

bool staff_is_foreign_in_nation(const STAFF *person, const NATION *nation)
{
    if (!nation) return true;
    if (person->nation == nation || person->second_nation == nation) return false;
    if (is_british_isles_nation(nation))
        return !is_british_isles_nation(person->nation) && !is_british_isles_nation(person->second_nation);
    // The game's rule: here only the first nationality counts.
    if (is_one_of(nation, {AUSTRALIA, NEW_ZEALAND})) return !is_one_of(person->nation, {AUSTRALIA, NEW_ZEALAND});
    const bool is_exempt = nation == PORTUGAL && !staff_counts_as_eu_national(person) && signed_before(person, 1995);
    return !is_exempt;
}

bool nation_in_european_rule_group(const NATION *nation)
{
    return nation == BRAZIL || (nation && nation->continent == EUROPE && !is_one_of(nation, {POLAND, TURKEY, CROATIA, RUSSIA}));
}

bool is_british_isles_nation(const NATION *nation)
{
    return is_one_of(nation, {ENGLAND, SCOTLAND, REPUBLIC_OF_IRELAND, WALES, NORTHERN_IRELAND});
}

bool is_melanesian_nation(const NATION *nation)
{
    return is_one_of(nation, {PAPUA_NEW_GUINEA, SOLOMON_ISLANDS, NEW_CALEDONIA, FIJI, VANUATU});
}

bool is_polynesian_nation(const NATION *nation)
{
    return is_one_of(nation, {TONGA, AMERICAN_SAMOA, TAHITI, COOK_ISLANDS, WESTERN_SAMOA});
}

bool is_basque_club(const CLUB *club)
{
    return club && club->nation == SPAIN &&
           is_one_of(club, {ATHLETIC_CLUB_DE_BILBAO,
                            ATHLETIC_CLUB_DE_BILBAO_B,
                            S_D__EIBAR,
                            AMURRIO_C_F_,
                            C_D__AURRERA_VITORIA,
                            BARAKALDO_C_F_,
                            S_D__BEASAIN,
                            BERMEO_CLUB,
                            GERNIKA_CLUB,
                            REAL_UNION_DE_IRUN,
                            S_D__LEMONA,
                            ELGOIBAR_C_D_,
                            HERNANI_C_D_,
                            ZALLA_U_C_,
                            CULTURAL_DURANGO,
                            S_D__AMOREBIETA,
                            ARENAS_GETXO_BILBAO,
                            AURRERA_ONDARROA_C_D_,
                            BASKONIA_C_D_,
                            S_D__EIBAR_B,
                            SAN_PEDRO_U_D_,
                            SANTURTZI_C_D_,
                            SESTAO_RIVER_CLUB,
                            TOLOSA_C_F_});
}
