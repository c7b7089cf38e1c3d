// The press: what it has written, whom it links with whom, and what comes of a manager's answers.
//
// press_codes.h says what a story is about; press_news.h holds the stories as news. The rules stand in this folder, a file a
// subject (judgement.cpp says when the press finds something to write about), and the texts in its *_texts.cpp.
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
    ref<STAFF> person; ///< whom it was about; may be none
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
    int32_t amount = 0;
    int32_t interest = 0; ///< hundredths of his willingness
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

    /// A story of this news type and press code since that day. For a story about a club, person and day do not count.
    bool story_exists(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, DATE since = DATE()) const;
    bool has_person_item(const STAFF *person) const;
    /// His manager has answered a story about him with criticism.
    bool has_active_person_item(const STAFF *person) const;
    /// Of a quarrel that is still fresh.
    std::optional<PRESS_CODE> get_person_item_code(const STAFF *person) const;

    // ---- Stories. Each finds its own readers.

    /// The press looks at a player, and may find him worth praise or criticism.
    void judge_player(STAFF *player);

    /// About a club. The person is quoted or meant; `run` is a number of matches.
    void add_story(CLUB *club, PRESS_CODE press_code, STAFF *person, const FIXTURE *fixture, int run = -1, int money_spent = -1);
    /// The press criticises a player, ...
    void process_player_event(STAFF *player, CLUB *club, PRESS_CODE press_code, const FIXTURE *fixture);
    /// ... praises him, without a press code for whatever suits him, ...
    void process_player_reaction(STAFF *player, CLUB *club, std::optional<PRESS_CODE> press_code, const FIXTURE *fixture);
    /// ... or he speaks out himself.
    void process_player_statement(const MATCH_INCIDENT &incident, const FIXTURE *fixture);
    /// He is banned for what he did after a match.
    void add_incident_story(STAFF *player, CLUB *club, const FIXTURE &fixture);
    /// About a club in deep debt.
    void post_club_finance_story(const CLUB *club);

    /// Who comments on a club, or on one of its players: a retired international, or the manager of a rival. May be none.
    STAFF *pick_pundit(const CLUB *club, const STAFF *player = nullptr);
    STAFF *pick_rival_manager(const CLUB *club);

    // ---- Speculation

    /// The papers link him with the club, unless they do so already. `keenness` is his score of willingness.
    void find_or_add_speculation_link(const STAFF *player, const CLUB *club, int32_t amount, double keenness = 0);
    /// He has signed: the speculation about him ends.
    void remove_person_links(const STAFF *person);
    /// His record is about to be somebody else's.
    void forget_person(const STAFF *person);
    /// Every morning.
    void process_speculation_links();
    void expire_press_items();

    // ---- Answers

    /// What a computer manager says. The player may be none.
    PRESS_ANSWER choose_computer_response(const STAFF *manager, const STAFF *player, PRESS_CODE press_code);
    /// What an answer does to the supporters, the board, the squad and the player.
    void respond_to_player_story(STAFF *player, CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer);
    void respond_to_club_story(CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer, STAFF *person);
    /// Notes the answer to a story about a person.
    void note_answer(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, PRESS_ANSWER answer);

private:
    friend class SQUAD_REACTION;
    void add_press_item(const STAFF *person, const CLUB *club, PRESS_TYPE type, PRESS_CODE press_code, PRESS_ANSWER answer);
    void change_supporters_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer);
    void change_board_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer,
                                 bool praised = false);
    /// The last effect of any answer. `heard`: HEARD bits of answer_effects.h. The player may be none.
    void apply_squad_reaction(CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer, uint32_t heard, STAFF *player,
                              double press_change = 0);
    /// A player has gone public, and others hold it against him.
    void spread_dressing_room_resentment(PRESS_CODE press_code, STAFF *player, CLUB *club,
                                         const std::vector<CLUB *> &suitors = {});
    bool tell_of_speculation(SPECULATION_LINK &link, CLUB *club);

    std::vector<PRESS_ITEM> items;
    std::vector<SPECULATION_LINK> links;
};

inline MEDIA *media = nullptr; ///< none until a game runs
