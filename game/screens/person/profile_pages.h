// The pages of a person's profile, and the menu of what a manager can do about him.
#pragma once

#include "game/screens/browsing.h"

/// The person's attributes, and this season's figures of a player.
void add_player_page(const STAFF *person, const RECT &rect);
void add_non_player_page(const STAFF *person, const RECT &rect);
/// The person's skills as a coach, scout or physio, or his qualities as a chairman or managing director, as pairs of name and
/// value. Empty for a human manager, and for a person without a `non_player` record.
std::vector<std::pair<std::string, int>> list_non_playing_skills(const STAFF *person);
CELL skill_cell(int value);

void add_injuries_and_bans(LISTING &list, const STAFF *person);
void add_contract_terms(LISTING &list, const STAFF *person);
/// Shows the person as a member of `team`, which may be null.
void add_person_information(LISTING &list, const STAFF *person, const CLUB *team);
/// Lists his seasons as a player. `stats_class` is a STATS_CLASS.
void add_playing_career(const STAFF *person, const RECT &rect, int stats_class, int &top_row);
/// Lists the matches in which the manager's scout has seen the person. There is a report only while that scout watches the
/// person's club.
void add_scout_report(const STAFF *person, const RECT &rect, int &top_row);
/// True if a coach can report on the person: he must be the manager's own player, or one whom scouts have seen.
bool has_coach_report(const STAFF *person);
void add_coach_report(const STAFF *person, const RECT &rect);
void add_achievements(const STAFF *person, const RECT &rect, int &top_row);

/// True if the current human's club employs the person, also on loan or on trial.
bool works_for_current_human(const STAFF *person);
/// Adds the menu in the corner of the title, if there is anything to do.
void add_person_actions(STAFF *person, TITLE_COLOURS colours);
void open_nickname_dialog(const STAFF *person);
