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

    /// Stories about a player, by their press code.
    void process_player_event(STAFF *player, CLUB *club, int press_code, const FIXTURE *fixture);
    void process_player_reaction(STAFF *player, CLUB *club, int press_code, const FIXTURE *fixture);
    void process_player_statement(const MATCH_INCIDENT &incident, const FIXTURE *fixture);
    /// He is banned for what he did after a match.
    void add_incident_story(STAFF *player, CLUB *club, const FIXTURE &fixture);
    bool has_person_item(const STAFF *person) const;
    /// Every morning.
    void process_speculation_links();
    void expire_press_items();
};

inline MEDIA *media = nullptr; ///< none until a game runs
