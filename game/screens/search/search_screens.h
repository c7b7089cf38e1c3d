// The parts of the search screen: the list of the people whom a search has found, and the screen of its filters.
#pragma once

#include "game/screens/browsing.h"
#include "game/search/search_session.h"

/// A page of columns or a group of attributes, as the menus list it.
struct RESULT_VIEW {
    SEARCH_LIST_VIEW::SHOWN bit;
    std::string name;
};
std::vector<RESULT_VIEW> list_result_pages(const PLAYER_SEARCH &search);
std::vector<RESULT_VIEW> list_attribute_groups(const PLAYER_SEARCH &search);

/// Returns the results, sorted by the column that the manager has chosen.
const SEARCH_RESULTS &find_results(SEARCH_EDIT_SESSION &session);
/// Shows the current page of the results and returns the number of pages. If `pick` is set, it says what a click on a person
/// does.
int add_result_list(const RECT &rect, SEARCH_EDIT_SESSION &session, const std::function<HOT_SPOT(const STAFF &)> &pick);

/// Lists the nations whose leagues can be run, by name, without those whose football is weak. The nations in `own` are listed
/// however weak they are.
std::vector<const NATION *> list_major_nations(const std::vector<const NATION *> &own = {});
void open_filters_screen(const std::shared_ptr<SEARCH_EDIT_SESSION> &session);
