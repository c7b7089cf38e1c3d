#pragma once

#include "game/database/records.h"

class SAVED_GAME;
struct FIXTURE;
struct MATCH_INCIDENT;

class MEDIA
{
public:
    explicit MEDIA(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);

    /// His manager has answered a story about him with criticism.
    bool has_active_person_item(const STAFF *person) const;

    /// A story of this news type and press code since that day. For a story about a club, person and day do not count.
    bool story_exists(const STAFF *person, const CLUB *club, int type, int press_code, DATE since) const;

    /// Stories about a player, by their press code.
    void process_player_event(STAFF *player, CLUB *club, int press_code, const FIXTURE *fixture);
    void process_player_reaction(STAFF *player, CLUB *club, int press_code, const FIXTURE *fixture);
    void process_player_statement(const MATCH_INCIDENT &incident, const FIXTURE *fixture);
    /// He is banned for what he did after a match.
    void add_incident_story(STAFF *player, CLUB *club, const FIXTURE &fixture);
    bool has_person_item(const STAFF *person) const;
    /// About a club in deep debt.
    void post_club_finance_story(const CLUB *club);
    /// The papers link him with the club, unless they do so already. `keenness` is his score of willingness.
    void find_or_add_speculation_link(const STAFF *player, const CLUB *club, int32_t amount, double keenness);
    /// The press links him with the club, at this price.
    void find_or_add_speculation_link(STAFF *player, CLUB *club, int32_t price);
    /// He has signed: the speculation about him ends.
    void remove_person_links(const STAFF *person);
    /// Every morning.
    void process_speculation_links();
    void expire_press_items();

    /// Who comments on a club, or on one of its players: a retired international, or the manager of a rival. May be none.
    STAFF *pick_pundit(const CLUB *club, const STAFF *player = nullptr);
    STAFF *pick_rival_manager(const CLUB *club);
    /// A story about a club, by its press code.
    void add_story(CLUB *club, int press_code, STAFF *person, const FIXTURE *fixture, int value = -1, int second_value = -1);
};

inline MEDIA *media = nullptr; ///< none until a game runs
