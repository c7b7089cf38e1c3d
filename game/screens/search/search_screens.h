// The search screen in its parts: the list of those whom a search has found, and its filters.
#pragma once

#include "game/screens/browsing.h"
#include "game/search/search_session.h"

/// A page of columns, or a group of attributes, for the menus. Some searches don't have it.
struct RESULT_VIEW {
    SEARCH_LIST_VIEW::SHOWN bit;
    std::string name;
};
std::vector<RESULT_VIEW> list_result_pages(const PLAYER_SEARCH &search);
std::vector<RESULT_VIEW> list_attribute_groups(const PLAYER_SEARCH &search);

/// By the column that the manager has chosen.
const SEARCH_RESULTS &find_results(SEARCH_EDIT_SESSION &session);
/// The page of the list at which the search stands. Clicks on people go to `pick`, if there is one. Answers the number of pages.
int add_result_list(const RECT &rect, SEARCH_EDIT_SESSION &session, const std::function<HOT_SPOT(const STAFF &)> &pick);

/// Those whose leagues can be run and whose clubs count for something, by name. His own are there however small they are.
std::vector<const NATION *> list_major_nations(const std::vector<const NATION *> &own = {});
void open_filters_screen(const std::shared_ptr<SEARCH_EDIT_SESSION> &session);
