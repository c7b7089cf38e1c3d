// The pages of a person's profile, and what a manager can do about him.
#pragma once

#include "game/screens/browsing.h"

/// Attributes, and for a player this season's figures.
void add_player_page(const STAFF *person, const RECT &rect);
void add_non_player_page(const STAFF *person, const RECT &rect);
/// What he can do beside the pitch, as pairs of name and value.
std::vector<std::pair<std::string, int>> list_non_playing_skills(const STAFF *person);
CELL skill_cell(int value);

void add_injuries_and_bans(LISTING &list, const STAFF *person);
void add_contract_terms(LISTING &list, const STAFF *person);
/// `team`: as whose member he is looked at; may be none.
void add_person_information(LISTING &list, const STAFF *person, const CLUB *team);
/// His seasons as a player in one STATS_CLASS.
void add_playing_career(const STAFF *person, const RECT &rect, int stats_class, int &top_row);
/// The matches in which a scout has watched him, for a club that the manager has watched.
void add_scout_report(const STAFF *person, const RECT &rect, int &top_row);
/// The best judge on the manager's staff knows his own players, and those whom scouts have seen.
bool has_coach_report(const STAFF *person);
void add_coach_report(const STAFF *person, const RECT &rect);
void add_achievements(const STAFF *person, const RECT &rect, int &top_row);

/// The current human's club employs him, for good or for a while.
bool works_for_current_human(const STAFF *person);
/// The menu in the title's corner, if there is anything to do.
void add_person_actions(STAFF *person, TITLE_COLOURS colours);
void open_nickname_dialog(const STAFF *person);
