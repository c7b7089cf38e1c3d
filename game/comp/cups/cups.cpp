#include "game/comp/cups/cups.h"

#include "game/comp/tournament/tournament_plans.h"
#include "game/database/database.h"
#include "game/database/key_nations.h"

namespace plans {
namespace {

// clang-format off
using LIST = std::vector<const PLAN *>;

/// Indexed by KEY_NATION_INDEX.
const LIST INTERNATIONAL_CUPS[FIRST_KEY_NATION] = {
    {&WORLD_CUP, &WC_AFRICAN_CUP, &WC_ASIA_LEAGUE, &WC_CONCACAF_CUP, &WC_EUROPE_LEAGUE, &WC_OCEANIA_LEAGUE,
     &WC_SOUTH_AMERICAN_LEAGUE},
    {&AFRICAN_NATIONS, &ASIA_NATIONS, &EURO_CHAMP, &EURO_CHAMP_QUAL, &FIFA_CONFED, &GOLDCUP, &OCEANIA_NATIONS, &OLYMPICS},
    {&WORLD_CLUB_CHAMP, &WORLD_CLUB_CUP, &INTER_AMER_CUP},
    {&EUROPEAN_CUP, &UEFA_CUP, &INTERTOTO_CUP, &EUR_SUPER_CUP},
    {&CON_CHAMP, &CON_MERC_CUP},
    {&CONMEBOL_LIBER, &CONMEBOL_MERC},
    {},
    {&OCEANIA_CLUB_CHAMP}, // Oceania has no entry: Asia's renews this cup, but `comp_is_in_key_nation` returns Europe's
};

const struct {
    NAME nation;
    /// `with_lower_leagues` are cups that are played only if the nation's lower divisions run.
    LIST cups, with_lower_leagues = {};
} NATIONAL_CUPS[] = {
    {BELGIUM, {&BEL_FA_CUP, &BEL_SUPER}},
    {BRAZIL, {&BRA_CUP}},
    {CROATIA, {&CRO_CUP, &CRO_SUPER}},
    {DENMARK, {&DEN_CUP}},
    {ENGLAND, {&ENG_FA_CUP, &ENG_CC_CUP, &ENG_AUTO_CUP, &ENG_CHARITY}, {&ENG_FA_TROPHY, &ENG_CONF_CUP}},
    {FINLAND, {&FIN_CUP}},
    {FRANCE, {&FRA_CUP, &FRA_LGE_CUP, &FRA_SUPER}},
    {GERMANY, {&GER_CUP, &GER_LGE_CUP}},
    {GREECE, {&GRE_CUP, &GRE_SUPER}},
    {HOLLAND, {&HOL_CUP, &HOL_SUPER}},
    {REPUBLIC_OF_IRELAND, {&IRE_CHAL_CUP, &IRE_LGE_CUP, &IRE_PRES_CUP, &IRE_SUPER_CUP}},
    {ITALY, {&ITA_CUP, &ITA_C_CUP, &ITA_SUPER, &ITA_C1_SUPER}},
    {JAPAN, {&JAP_EMP_CUP, &JAP_J_CUP, &JAP_SUPER}},
    {NORTHERN_IRELAND, {&NIR_CUP, &NIR_GOLD_CUP, &NIR_LGE_CUP, &NIR_CHARITY}},
    {NORWAY, {&NOR_CUP}},
    {POLAND, {&POL_CUP, &POL_LGE_CUP, &POL_SUPER}},
    {PORTUGAL, {&POR_CUP, &POR_SUPER}},
    {RUSSIA, {&RUS_CUP}},
    {SCOTLAND, {&SCO_FA_CUP, &SCO_LGE_CUP, &SCO_CHAL_CUP}},
    {SPAIN, {&SPA_CUP, &SPA_SUPER}},
    {SWEDEN, {&SWE_CUP}},
    {TURKEY, {&TUR_CUP, &TUR_SUPER_CUP}},
    {UNITED_STATES, {&USA_OPEN_CUP, &USA_MLS_ALL_STARS}},
    {WALES, {&WEL_CUP, &WEL_PRM_CUP, &WEL_LGE_CUP}},
};

} // namespace
// clang-format on

} // namespace plans

std::vector<const PLAN *> get_cup_plans(const KEY_NATION &entry)
{
    // The European club cups are played only if the leagues of a European nation run.
    if (entry.index() == KEY_EUROPE && !continent_has_key_nation(entry.continent)) return {};
    if (entry.index() < FIRST_KEY_NATION) return plans::INTERNATIONAL_CUPS[entry.index()];
    std::vector<const PLAN *> found;
    for (const auto &[nation, cups, with_lower_leagues] : plans::NATIONAL_CUPS) {
        if (!entry.nation || entry.nation != nation) continue;
        found = cups;
        if (entry.nation->league_status & NATION::LOWER_DIVISIONS)
            found.insert(found.end(), with_lower_leagues.begin(), with_lower_leagues.end());
    }
    return found;
}

std::vector<std::unique_ptr<COMP>> create_cups(const KEY_NATION &entry)
{
    std::vector<std::unique_ptr<COMP>> cups;
    for (const PLAN *plan : get_cup_plans(entry))
        if (ref<COMP_RECORD>(plan->comp)) cups.push_back(std::make_unique<TOURNAMENT>(*plan));
    return cups;
}
