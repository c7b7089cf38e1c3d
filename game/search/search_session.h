// A human's searches while his search screen is open. He works on copies, which replace his searches with `commit`.
#pragma once

#include "game/search/scout_manager.h"

class SEARCH_EDIT_SESSION
{
public:
    /// With -1, the session begins at the search that he looked at last.
    explicit SEARCH_EDIT_SESSION(const STAFF &human, int slot = -1);
    ~SEARCH_EDIT_SESSION();
    SEARCH_EDIT_SESSION(const SEARCH_EDIT_SESSION &) = delete;
    /// Writes all ten searches back. That overwrites nothing, because the game stands still while a session is open. A second
    /// call does nothing.
    void commit();
    void discard() { finished = true; }

    PLAYER_SEARCH &current() { return searches[size_t(current_slot)]; }
    const PLAYER_SEARCH &current() const { return searches[size_t(current_slot)]; }
    void select_slot(int slot);
    bool is_modified() const { return modified[size_t(current_slot)]; }
    bool any_modified() const;
    /// To be called when the search in `slot` has been changed.
    void note_change(int slot);

    /// Returns the results of the current search, sorted by `get_key`. They are kept until something changes. For another order,
    /// call `forget_results` first.
    const SEARCH_RESULTS &get_results(const GET_SORT_KEY &get_key);
    void forget_results() { results.reset(); }

    /// Undoes all changes to the current search since the session began.
    void reset_slot();
    void remove_person(const STAFF *person);
    void clear_list();
    void set_filters(const SEARCH_FILTERS &filters);
    void assign_scout(const SCOUT_TARGET &target);
    void recall_scout();
    /// Gives the search its owner's password, or removes it.
    void set_lock(bool locked);
    /// Returns false and changes nothing if the file can't be read.
    [[nodiscard]] bool load_slot(const std::string &path);
    /// With `reader`, another human, the file is locked with his password. Returns false if it can't be written.
    [[nodiscard]] bool save_slot(const std::string &path, const STAFF *reader = nullptr);

    SCOUT_MANAGER::SEARCHES searches;
    int current_slot;

private:
    const STAFF &human;
    std::array<bool, PLAYER_SEARCH::SLOTS> modified{};
    std::optional<SEARCH_RESULTS> results;
    bool finished = false;
};
