#include "game/comp/comp.h"

#include "engine/files/saved_game.h"
#include "engine/language/text.h"
#include "engine/report.h"
#include "game/comp/comp_util.h"
#include "game/comp/cups/cup.h"
#include "game/comp/leagues/league.h"
#include "game/comp/match_kind.h"
#include "game/comp/round_names.h"
#include "game/comp/stage_codes.h"
#include "game/comp/statistics/comp_stats.h"
#include "game/database/clubs.h"

#include <algorithm>

COMP::COMP() = default;
COMP::~COMP() = default;

void COMP::start_first_season(int) {}
bool COMP::process_fixture(FIXTURE &, const MATCH_STATS_RECORD *) { return true; }
void COMP::update(DATE, PHASE_OF_DAY) {}
void COMP::start_next_stage() {}
bool COMP::is_complete() const { return false; }
void COMP::complete_season() {}
bool COMP::spans_next_season() const { return false; }
void COMP::new_season() {}
void COMP::refresh_combined_table() {}
void COMP::pay_stage_prizes(int) {}
bool COMP::accept_fixture(const FIXTURE &) { return true; }
void COMP::rank_teams() {}
STANDING COMP::overall_standing(const CLUB *, int, STANDING standing) const { return standing; }
std::optional<STANDING> COMP::reset_team_standing(const CLUB *) const { return {}; }
int COMP::manager_score(const CLUB *) const { return NO_AIM; }
int COMP::manager_score_change(const CLUB *) const { return 0; }
COMP_RECORD *COMP::related_comp_record() const { return nullptr; }
bool COMP::has_host_nation() const { return false; }
int COMP::history_places() const { return 2; }
void COMP::team_progress(const CLUB *, int, int, const FIXTURE *, const MATCH_STATS_RECORD *) {}
int COMP::record_team_progress(const CLUB *, int, int, int &, const FIXTURE *, const MATCH_STATS_RECORD *) { return 0; }

bool COMP::is_season_complete() const
{
    if (link_above) return false;
    for (const COMP *comp = this; comp; comp = get_comp(comp->link_below))
        if (!comp->is_complete()) return false;
    return true;
}

// Saving

static std::string section_name(const COMP &comp) { return "comp_" + std::to_string(comp.comp_record.number()) + ".dat"; }

void COMP::save_to_disk(SAVED_GAME &save) { save.store(section_name(*this), *this); }
bool COMP::load_from_disk(SAVED_GAME &save) { return save.load(section_name(*this), *this); }

/// Record, links and ruling body are not saved. They come from the competition's rules, or from the owner.
void COMP::fields(SECTION &section)
{
    section.limited(season_year, 0, 9999);
    section.limited(team_count, 0, 9999);
    section(seed_list, average_points, venue_stadium, prize_fund, stage_code, team_label_kind);
    section.limited(subs_named, 0, 15);
    section.limited(subs_used, 0, 15);
    section(seeds_are_qualifiers, season_completed, importance_base, has_squad_numbers);
    if (owner) return;

    bool has_stats = stats != nullptr;
    section(has_stats);
    if (section.loading()) stats = has_stats ? std::make_unique<COMP_STATS>(*this) : nullptr;
    if (stats) section(*stats);

    int8_t places = int8_t(stages.size());
    section.limited(places, 0, INT8_MAX);
    stages.resize(size_t(places));
    for (int index = 0; index < places; index++) stage_fields(section, stages[size_t(index)], index);
}

void COMP::stage_fields(SECTION &section, std::unique_ptr<COMP> &stage, int index)
{
    enum : uint8_t { NOT_BEGUN, TREE, TABLE } kind = NOT_BEGUN;
    if (stage) kind = dynamic_cast<const CUP *>(stage.get()) ? TREE : TABLE;
    section.limited(kind, NOT_BEGUN, TABLE);
    if (section.loading()) {
        stage.reset();
        if (kind == TREE) stage = std::make_unique<CUP>();
        if (kind == TABLE) stage = std::make_unique<LEAGUE>();
        if (stage) stage->belong_to(*this, index);
    }
    if (stage) section(*stage);
}

// Stages

void COMP::belong_to(COMP &competition, int index)
{
    owner = &competition;
    stage_index = int8_t(index);
    comp_record = competition.comp_record;
    season_year = competition.season_year;
    ruling_body = competition.ruling_body;
    team_label_kind = competition.team_label_kind;
    subs_named = competition.subs_named;
    subs_used = competition.subs_used;
}

COMP *COMP::own_stage() const { return const_cast<COMP *>(this); }
int COMP::stage_count() const { return int(stages.size()); }

static COMP *find_stage(const COMP &comp, int index)
{
    if (index == -1) return comp.own_stage();
    return index >= 0 && size_t(index) < comp.stages.size() ? comp.stages[size_t(index)].get() : nullptr;
}

COMP *COMP::get_stage(int index) const
{
    if (index < -1 || index >= std::max(stage_count(), int(stages.size()))) report_error("no such stage");
    return find_stage(*this, index);
}

LEAGUE *COMP::get_table(int index) const { return dynamic_cast<LEAGUE *>(find_stage(*this, index)); }
CUP *COMP::get_tree(int index) const { return dynamic_cast<CUP *>(find_stage(*this, index)); }

std::vector<COMP *> COMP::all_stages() const
{
    std::vector<COMP *> found;
    for (int index = -1; index < int(stages.size()); index++)
        if (COMP *stage = find_stage(*this, index)) found.push_back(stage);
    return found;
}

int COMP::last_stage_index() const
{
    int index = int(stages.size()) - 1;
    while (index >= 0 && !stages[size_t(index)]) index--;
    return index;
}

int COMP::get_stage_code(int stage) const
{
    const COMP *found = find_stage(*this, stage);
    return found ? found->stage_code : 0;
}

int COMP::get_stage_group_start(int index) const
{
    const int group = map_stage_code(get_stage_code(index));
    while (group != -1 && index > -1 && find_stage(*this, index - 1) && map_stage_code(get_stage_code(index - 1)) == group)
        index--;
    return index;
}

COMP *COMP::get_current_stage()
{
    int latest = -1;
    for (int index = -1; index < int(stages.size()); index++) {
        COMP *stage = find_stage(*this, index);
        if (!stage || (index >= 0 && stage->team_count == 0)) continue;
        if (!stage->is_played_out()) {
            const CUP *cup = get_tree(index);
            if (index == -1 || !cup || cup->current_round > 0) return stage;
            break; // a knock-out without fixtures has nothing to show yet
        }
        latest = index;
    }
    COMP *stage = find_stage(*this, get_stage_group_start(latest));
    return stage ? stage : this;
}

bool COMP::is_valid_round(int stage, int round) const
{
    const CUP *cup = get_tree(stage);
    if (!cup) return get_table(stage) != nullptr;
    if (round < cup->current_round) return true;
    // `current_round` never goes beyond a third-place match, so that match counts as drawn once the final has its fixture.
    return round == cup->current_round && round == int(cup->rounds.size()) - 1 && cup->has_third_place_match();
}

// Dates

std::vector<LEAGUE_ROUND> COMP::create_match_days(int stage)
{
    const LEAGUE *table = get_table(stage);
    return table ? table->matchdays : std::vector<LEAGUE_ROUND>();
}

std::vector<CUP_ROUND> COMP::create_rounds(int stage)
{
    const CUP *cup = get_tree(stage);
    return cup ? cup->rounds : std::vector<CUP_ROUND>();
}

/// Adds the day of a match that is played apart from the others of its round.
static void add_moved_date(std::vector<MATCH_DATE> &dates, MATCH_DATE entry, int round_time, int weekday, int time)
{
    const DATE round_date = entry.date;
    entry.date.move_to_weekday(weekday);
    if (entry.date != round_date || time != round_time) dates.push_back(entry);
}

std::vector<MATCH_DATE> COMP::get_match_dates()
{
    std::vector<MATCH_DATE> dates;
    for (int stage = -1; stage < stage_count(); stage++) {
        int index = 0;
        for (const LEAGUE_ROUND &day : create_match_days(stage)) {
            const MATCH_DATE entry{stage, index++, comp_record, day.date(season_year), get_stage_code(stage), 0};
            dates.push_back(entry);
            for (const MATCHDAY_ENTRY &move : day.entries)
                if (move.kind == MATCHDAY_ENTRY::AT_ONCE)
                    add_moved_date(dates, entry, day.time_of_day, move.weekday, move.time_of_day);
        }
        for (const CUP_ROUND &round : create_rounds(stage)) {
            const MATCH_DATE entry{stage, index++, comp_record, round.match_date, get_stage_code(stage), round.round_code};
            dates.push_back(entry);
            if (round.legs > 1) {
                dates.back().round_code += FIRST_LEG;
                dates.push_back(entry);
                dates.back().round_code += SECOND_LEG;
                dates.back().date = entry.date.add_days(round.days_between_legs);
            }
            for (const TIE_SLOT &slot : round.tv_slots)
                if (slot.broadcast == TIE_SLOT::UNANNOUNCED)
                    add_moved_date(dates, entry, round.time_of_day, slot.weekday, slot.time_of_day);
        }
    }
    std::ranges::stable_sort(dates, compare_match_dates);
    return dates;
}

DATE COMP::get_first_match_date()
{
    if (const auto days = create_match_days(-1); !days.empty()) return days.front().date(season_year);
    if (const auto rounds = create_rounds(-1); !rounds.empty()) return rounds.front().match_date;
    return DATE();
}

bool COMP::can_move_fixture(const FIXTURE &fixture, const FIXTURE &) const
{
    return round_code_leg(fixture.round_code) == SINGLE_MATCH;
}

void COMP::set_fixture_substitutes(FIXTURE &fixture) const
{
    if (owner) owner->set_fixture_substitutes(fixture);
    else fixture.set_substitutes(subs_named, subs_used);
}

// Teams

/// Returns the clubs of one table or tree, in its order.
static CLUB_LIST get_stage_clubs(const COMP &stage)
{
    if (const auto *table = dynamic_cast<const LEAGUE *>(&stage)) return table->get_row_clubs();
    CLUB_LIST clubs;
    if (const auto *cup = dynamic_cast<const CUP *>(&stage))
        for (const CUP_TEAM &team : cup->teams)
            if (team.club) clubs.push_back(team.club);
    return clubs;
}

bool COMP::has_team(const CLUB *club) const
{
    if (!club) return false;
    if (!is_national_team(club) && club->nation == comp_record->nation && club->current_division == comp_record) return true;
    if (comp_record->continent && (!club->nation || club->nation->continent != comp_record->continent)) return false;
    return std::ranges::any_of(all_stages(), [club](const COMP *stage) { return stage->contains_team(club); });
}

CLUB_LIST COMP::collect_teams(REGISTRATION_PHASE) const
{
    CLUB_LIST clubs;
    for (const COMP *stage : all_stages())
        for (CLUB *club : get_stage_clubs(*stage))
            if (std::ranges::find(clubs, club) == clubs.end()) clubs.push_back(club);
    return clubs;
}

void COMP::set_team_standing(const CLUB *club, int stage, STANDING standing)
{
    if (owner) return owner->set_team_standing(club, stage, standing);
    if (stats) stats->add_team_row(club).standing = overall_standing(club, stage, standing);
}

FINISH finish_of(TEAM_STATUS status)
{
    if (status == PROMOTED || status == QUALIFIED || status == QUALIFIED_FOR_FINALS) return WENT_THROUGH;
    return status == PROMOTION_PLAYOFF ? GOT_SECOND_CHANCE : TOOK_PART;
}

COMP::EXIT COMP::get_team_exit(const CLUB *club) const
{
    for (int index = last_stage_index(); index >= -1; index--) {
        if (const LEAGUE *table = get_table(index))
            if (const TABLE_ROW *row = table->find_table_row(club)) return {table->stage_code, 0, finish_of(row->status)};
        const CUP *cup = get_tree(index);
        const int team = cup ? cup->find_team(club) : -1;
        if (team < 0) continue;
        int round = (cup->complete ? cup->round_count() : cup->current_round) - 1; // the last one that has fixtures
        while (round >= 0 && !cup->has_place(team, round)) round--;
        return {cup->stage_code, round >= 0 ? cup->rounds[size_t(round)].round_code : int16_t(0),
                finish_of(cup->teams[size_t(team)].status)};
    }
    return {};
}

bool COMP::has_stake_for_team(const CLUB *club) const
{
    if (kind_of(comp_record) != MATCH_KIND::COMPETITIVE) return false;
    if (owner) return true; // the stage alone can't tell
    const TEAM_STATS *record = stats ? stats->get_team_row(club) : nullptr;
    if (record && record->standing.settled()) return false;

    for (int index = last_stage_index(); index >= -1; index--) {
        if (const CUP *cup = get_tree(index); cup && cup->contains_team(club)) return true;
        const LEAGUE *table = get_table(index);
        const TABLE_ROW *row = table ? table->find_table_row(club) : nullptr;
        if (!row || table->matchdays.empty()) continue; // the table of a part of the season only repeats results of the main one
        // The game's rule: a relegated club still plays for its place in the table.
        const bool settled = row->status == CHAMPIONS || row->status == QUALIFIED || row->status == QUALIFIED_FOR_FINALS;
        return !settled && row->status != SAFE && row->best_position != row->worst_position;
    }
    return true;
}

int COMP::fixture_importance(const FIXTURE &, int, int *margin) const
{
    if (margin) *margin = NO_MARGIN;
    return 20;
}

int COMP::get_fixture_importance(const FIXTURE &fixture, int side, int *margin) const
{
    const COMP *stage = find_stage(*this, fixture.stage_index);
    return stage ? stage->fixture_importance(fixture, side, margin) : COMP::fixture_importance(fixture, side, margin);
}

// Texts

std::string COMP::get_stage_name(const EXIT &exit) const
{
    if (map_stage_code(exit.stage) != -1) {
        if (exit.finish != WENT_THROUGH) return format_message("Group Stage");
        // The empty word prints nothing. It only gives translations the gender and number of the competition's name.
        return format_message("Qualified {}<%s - Ignore>From Groups", WORD{"", comp_record->name_code});
    }
    if (exit.finish == FINISHED_FIRST) return format_message("Winners");
    if (exit.stage || exit.round) return format_stage_round(exit.stage, exit.round);
    if (exit.finish == FINISHED_SECOND) return format_message("Runners Up");
    return exit.finish == FINISHED_THIRD ? format_message("Third Placed") : "";
}

std::string COMP::team_position_text(const CLUB *club, int stage) const
{
    if (const LEAGUE *table = whole().get_table(stage)) {
        const TABLE_ROW *row = table->find_table_row(club);
        // In a match between two groups, one of the clubs is in another table.
        for (int index = -1; !row && index <= whole().last_stage_index(); index++)
            if (const LEAGUE *other = whole().get_table(index)) row = other->find_table_row(club);
        return format_ordinal(row ? row->position + 1 : table->team_count);
    }
    if (team_label_kind == BY_DIVISION && club->current_division) return club->current_division->abbreviation;
    if (team_label_kind == BY_NATION && club->nation) return club->nation->abbreviation;
    return {};
}
