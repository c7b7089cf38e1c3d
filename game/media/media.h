// The press: its stories, its transfer speculation, and the effects of a manager's answers.
//
// The rules of this folder look for something to write about (judgement.cpp): after matches, once a week at each club, and on
// random evenings at each player. A story is sent as news and remembered as a PRESS_ITEM, so that it isn't told twice. The
// manager may answer it; a computer manager answers at once. The answer changes the confidence of the supporters and the board,
// and the mood of the squad and the player.
//
// press_codes.h lists what stories are about, press_news.h has them as news, and the *_texts.cpp files have their texts.
#pragma once

#include "game/database/records.h"
#include "game/media/press_codes.h"

#include <optional>
#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;
struct MATCH_INCIDENT;
struct STAFF_CONTRACT;

/// A story that was printed.
struct [[gnu::packed]] PRESS_ITEM {
    DATE date;
    ref<STAFF> person; ///< the person the story was about; may be null
    ref<CLUB> club;
    uint8_t answer = NO_ANSWER_YET; ///< a PRESS_ANSWER
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t type = 0; ///< a PRESS_TYPE
    bool sound() const { return date.sound() && person.sound() && club.sound(); }
};
static_assert(sizeof(PRESS_ITEM) == 22);

/// A club that is said to want a player.
struct [[gnu::packed]] SPECULATION_LINK {
    enum STATE : uint8_t { NOT_REPORTED, REPORTED, DENIED };
    ref<STAFF> person;
    ref<CLUB> club;
    DATE date;
    uint8_t state = NOT_REPORTED;
    int32_t amount = 0;   ///< the papers' guess of the fee, in pounds
    int32_t interest = 0; ///< how willing the player is to join, in hundredths
    bool sound() const { return person.sound() && person && club.sound() && club && date.sound() && state <= DENIED; }
};
static_assert(sizeof(SPECULATION_LINK) == 25);

class MEDIA
{
public:
    explicit MEDIA(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    // ---- What was written

    /// True if there has been a story of this type and code since `since`. For stories about clubs `person` and `since` are
    /// ignored.
    bool story_exists(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, DATE since = DATE()) const;
    /// True if a story with this code has named the person since `since`, whatever its type.
    bool was_written_about(const STAFF *person, const CLUB *club, PRESS_CODE press_code, DATE since) const;
    bool has_person_item(const STAFF *person) const;
    /// True if a manager has answered a story that names this person with CRITICISES_HIM, whatever that means in the story.
    bool has_active_person_item(const STAFF *person) const;
    /// The subject of a quarrel that the press still remembers, if the person has one. A striker without chances counts as having
    /// one, even if only the press complains.
    std::optional<PRESS_CODE> get_person_item_code(const STAFF *person) const;

    // ---- Stories. Each is sent to the managers whom it concerns.

    /// Lets the press look at a player. It may praise or criticise him.
    void judge_player(STAFF *player);

    /// Writes a story about a club. It quotes `person` or is about him; he may be null. `run`: the number of matches in a row.
    void add_story(CLUB *club, PRESS_CODE press_code, STAFF *person, const FIXTURE *fixture, int run = -1, int money_spent = -1);
    /// Despite the name: writes a story that criticises a player.
    void process_player_event(STAFF *player, CLUB *club, PRESS_CODE press_code, const FIXTURE *fixture);
    /// Despite the name: writes a story that praises a player. Without a press code it chooses one that suits him.
    void process_player_reaction(STAFF *player, CLUB *club, std::optional<PRESS_CODE> press_code, const FIXTURE *fixture);
    /// Lets a player speak out in public. If the incident names an assistant, he reports it to the club's manager alone.
    void process_player_statement(const MATCH_INCIDENT &incident, const FIXTURE *fixture);
    /// Reports that a player is banned because he provoked the opponents' supporters during a match.
    void add_incident_story(STAFF *player, CLUB *club, const FIXTURE &fixture);
    /// Writes about a club that is deep in debt.
    void post_club_finance_story(const CLUB *club);

    /// These two choose the person who comments on a club or on one of its players: a retired international, or the manager of a
    /// rival. May be null.
    STAFF *pick_pundit(const CLUB *club, const STAFF *player = nullptr);
    STAFF *pick_rival_manager(const CLUB *club);

    // ---- Speculation

    /// Links the player with the club, unless the press does so already. `amount` is the fee that the papers guess. `keenness` is
    /// what `SHORTLIST_MANAGER::rate_player_for_club` returns.
    void find_or_add_speculation_link(const STAFF *player, const CLUB *club, int32_t amount, double keenness = 0);
    /// Ends the speculation about a player who has signed.
    void remove_person_links(const STAFF *person);
    /// Must be called before the person's record is used for somebody else.
    void forget_person(const STAFF *person);
    /// Called every morning.
    void process_speculation_links();
    void expire_press_items();

    // ---- Answers

    /// Chooses a computer manager's answer. He may also come to dislike the player. `player` may be null.
    PRESS_ANSWER choose_computer_response(const STAFF *manager, const STAFF *player, PRESS_CODE press_code);
    /// These two apply the effects of an answer on the supporters, the board, the squad and the player.
    void respond_to_player_story(STAFF *player, CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer);
    void respond_to_club_story(CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer, STAFF *person);
    /// Notes the answer to a story about a person.
    void note_answer(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, PRESS_ANSWER answer);

private:
    friend class SQUAD_REACTION;
    void add_press_item(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, PRESS_ANSWER answer);
    void change_supporters_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer);
    /// `praised`: the answer has set the club a new aim, which the board approves.
    void change_board_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer,
                                 bool praised = false);
    /// The last effect of most answers; those to a rumour that a player may leave have rules of their own.
    /// `heard`: HEARD bits of answer_effects.h. `player` may be null.
    /// `players_change` is added to the players' confidence in the manager.
    void apply_squad_reaction(CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer, uint32_t heard, STAFF *player,
                              double players_change = 0);
    /// Makes team-mates resent a player who has spoken out in public.
    void spread_dressing_room_resentment(PRESS_CODE press_code, STAFF *player, CLUB *club,
                                         const std::vector<CLUB *> &suitors = {});
    bool tell_of_speculation(SPECULATION_LINK &link, CLUB *club);

    std::vector<PRESS_ITEM> items;
    std::vector<SPECULATION_LINK> links;
};

inline MEDIA *media = nullptr; ///< null until a game runs
