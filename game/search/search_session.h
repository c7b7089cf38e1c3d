// A human's searches while his search screen is open. They are copies: only `commit` makes them his.
#pragma once

#include "game/search/scout_manager.h"

class SEARCH_EDIT_SESSION
{
public:
    /// No slot: the one that he looked at last.
    explicit SEARCH_EDIT_SESSION(const STAFF &human, int slot = -1);
    ~SEARCH_EDIT_SESSION();
    SEARCH_EDIT_SESSION(const SEARCH_EDIT_SESSION &) = delete;
    /// All ten are written back: nothing happens in the game while a session is open, for its screen closes before the next
    /// day or match. A second call does nothing.
    void commit();
    void discard() { finished = true; }

    PLAYER_SEARCH &current() { return searches[size_t(current_slot)]; }
    const PLAYER_SEARCH &current() const { return searches[size_t(current_slot)]; }
    void select_slot(int slot);
    bool is_modified() const { return modified[size_t(current_slot)]; }
    bool any_modified() const;
    /// The search of this slot is no longer as it was when the session began.
    void note_change(int slot);

    /// The people whom the current search finds, in this order; found anew only when something has changed.
    const SEARCH_RESULTS &get_results(const GET_SORT_KEY &get_key);
    void forget_results() { results.reset(); }

    /// As it was when the session began.
    void reset_slot();
    void remove_person(const STAFF *person);
    void clear_list();
    void set_filters(const SEARCH_FILTERS &filters);
    void assign_scout(const SCOUT_TARGET &target);
    void recall_scout();
    /// Locked, it bears the password of its owner.
    void set_lock(bool locked);
    /// False when that failed, and the search is as before.
    [[nodiscard]] bool load_slot(const std::string &path);
    /// `reader`: another human, for whom the file is locked.
    [[nodiscard]] bool save_slot(const std::string &path, const STAFF *reader = nullptr);

    SCOUT_MANAGER::SEARCHES searches;
    int current_slot;

private:
    const STAFF &human;
    std::array<bool, PLAYER_SEARCH::SLOTS> modified{};
    std::optional<SEARCH_RESULTS> results;
    bool finished = false;
};
