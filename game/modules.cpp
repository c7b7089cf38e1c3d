#include "game/modules.h"

#include "game/award_manager.h"
#include "game/awol_manager.h"
#include "game/club_history.h"
#include "game/club_records.h"
#include "game/comp/conmebol_seeding.h"
#include "game/comp/fix_man.h"
#include "game/comp/friendly.h"
#include "game/comp/host_country.h"
#include "game/comp/reserve_comp.h"
#include "game/comp/squad_manager.h"
#include "game/comp/stadium_manager.h"
#include "game/comp/uefa_seeding.h"
#include "game/contract_manager.h"
#include "game/discipline.h"
#include "game/finance.h"
#include "game/fine.h"
#include "game/human_manager.h"
#include "game/injury.h"
#include "game/manager_manager.h"
#include "game/match_stats.h"
#include "game/media.h"
#include "game/media_outlets.h"
#include "game/national_teams.h"
#include "game/news.h"
#include "game/officials_manager.h"
#include "game/player_regen.h"
#include "game/player_stats.h"
#include "game/scout_manager.h"
#include "game/simulated_stats.h"
#include "game/staff_records.h"
#include "game/tactics.h"
#include "game/training_manager.h"
#include "game/transfer_manager.h"
#include "game/virtual_staff.h"
#include "game/weather.h"

/// A module's pointer is set when its constructor is through, and none before its destructor runs.
template <class MODULE> static void create(MODULE *&module, SAVED_GAME *save) { module = new MODULE(save); }
template <class MODULE> static void destroy(MODULE *&module)
{
    MODULE *old = module;
    module = nullptr;
    delete old;
}

void create_modules(SAVED_GAME *save)
{
    destroy_modules();
    create(weather, save);
    create(news, save);
    create(media, save);
    create(media_outlets, save);
    create(tactics, save);
    create(human_manager, save);
    create(match_stats, save);
    create(stadium_manager, save);
    create(host_country, save);
    create(uefa_seeding, save);
    create(conmebol_seeding, save);
    create(contract_manager, save);
    create(injury, save);
    create(discipline, save);
    create(training_manager, save);
    create(awol_manager, save);
    create(club_records, save);
    create(club_history, save);
    create(player_stats, save);
    create(staff_records, save);
    create(player_regen, save);
    create(officials_manager, save);
    create(virtual_staff, save);
    create(fixture_manager, save);
    create(friendly, save);
    create(reserve_comp, save);
    create(national_teams, save);
    create(squad_manager, save);
    create(finance, save);
    create(fine, save);
    create(transfer_manager, save);
    create(simulated_stats, save);
    create(award_manager, save);
    create(scout_manager, save);
    create(manager_manager, save);
}

void destroy_modules()
{
    destroy(manager_manager);
    destroy(scout_manager);
    destroy(award_manager);
    destroy(simulated_stats);
    destroy(transfer_manager);
    destroy(fine);
    destroy(finance);
    destroy(squad_manager);
    destroy(national_teams);
    destroy(reserve_comp);
    destroy(friendly);
    destroy(fixture_manager);
    destroy(virtual_staff);
    destroy(officials_manager);
    destroy(player_regen);
    destroy(staff_records);
    destroy(player_stats);
    destroy(club_history);
    destroy(club_records);
    destroy(awol_manager);
    destroy(training_manager);
    destroy(discipline);
    destroy(injury);
    destroy(contract_manager);
    destroy(conmebol_seeding);
    destroy(uefa_seeding);
    destroy(host_country);
    destroy(stadium_manager);
    destroy(match_stats);
    destroy(human_manager);
    destroy(tactics);
    destroy(media_outlets);
    destroy(media);
    destroy(news);
    destroy(weather);
}
