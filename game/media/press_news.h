// The stories of the press as news. Their texts are in *_texts.cpp.
#pragma once

#include "game/media/press_codes.h"
#include "game/news/news.h"

#include <optional>

enum class TEXT_ARGUMENT : uint8_t;

/// The match that a story mentions. `given` is false if there is none.
struct STORY_MATCH {
    enum SHOOT_OUT : int32_t { NO_SHOOT_OUT, SHOOT_OUT_WON, SHOOT_OUT_LOST };

    bool given = false;
    RESULT_RECORD result;
    int32_t shoot_out = NO_SHOOT_OUT;

    STORY_MATCH() = default;
    STORY_MATCH(const FIXTURE *fixture, const CLUB *club);
    void slots(SLOTS &slot);
    bool won() const { return result.goals_for > result.goals_against; }
    bool drawn() const { return result.goals_for == result.goals_against; }
    /// Chooses in "[win over|draw with|defeat by]".
    int outcome() const
    {
        if (drawn()) return 1;
        return won() ? 0 : 2;
    }
    /// Adds who won the penalty shoot-out, if the match had one.
    void tell_shoot_out(NEWS_TEXT &text, const CLUB *club) const;
};

/// The newspaper, radio station, magazine or website that prints a story.
struct OUTLET {
    int32_t kind = 0, number = -1;

    OUTLET() = default;
    OUTLET(int outlet_kind, const CLUB *club);
    void slots(SLOTS &slot) { slot(kind, number); }
    /// "Daily Inkpot columnist" to readers in England about an English paper, "local newspaper" to other readers at home, and
    /// "Italian magazine" to those abroad.
    WORD name(const STAFF &reader, const NATION *nation) const;
};

/// True if the player is famous enough for a story.
bool is_worth_a_story(const STAFF *player, const CLUB *club);
/// Chooses who prints a story about the player. The more famous he is, the wider the outlet's audience.
OUTLET choose_outlet(const STAFF *player, const CLUB *club);

/// The nation's adjective ("Italian"), with a link to its national side.
WORD adjective_of(const NATION *nation, int form);
/// The same for the NATIONALITY_OF_... of a text. Empty for another argument.
WORD press_nationality(const NATION *nation, TEXT_ARGUMENT name);
/// A description like "pacey hitman". If no quality stands out, the player's position.
WORD describe_player_type(const PERSON &player, int positions, uint32_t qualities);
/// True if the reader works in the nation, or has no club and comes from it. Such readers see the home wording.
bool is_home_reader(const STAFF &reader, const NATION *nation);
/// The human managers whose clubs take an interest in the player. `flags`: INTEREST_FLAG bits.
HUMANS humans_interested_in(const STAFF *player, int flags);

/// The subject of a story, as the manager's answer needs it.
struct PRESS_SUBJECT {
    ref<CLUB> club;
    PRESS_CODE code = PLAYER_CRITICISED;
    PERSON person;
};

struct ANSWERABLE_NEWS {
    int32_t answer = NO_ANSWER_YET;
    virtual ~ANSWERABLE_NEWS() = default;
    virtual PRESS_SUBJECT subject() const = 0;
    /// The button "Respond", until the manager has answered. He must manage the club, and the player must still be there.
    ACTION find_action(const STAFF &human) const;
};
template <int TYPE> struct STORY_OF : NEWS_OF<TYPE>, ANSWERABLE_NEWS {
    ACTION action(const STAFF &human) const override { return find_action(human); }
};

/// The facts of a story that praises or criticises a player.
struct PLAYER_STORY {
    PERSON player;
    ref<CLUB> club;
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t variant = 0; ///< which wording
    ref<NATION> nation;  ///< the player's nation
    PERSON manager;
    uint32_t qualities = 0; ///< PLAYER_QUALITY bits
    int32_t positions = 0;  ///< POSITION_BIT bits
    OUTLET outlet;
    STORY_MATCH match;
};

struct CRITICISM_NEWS : STORY_OF<CRITICISM_TYPE>, PLAYER_STORY {
    ref<CITY> city; ///< of the club's ground
    PERSON rival;   ///< the manager of another club; may be null
    ref<CLUB> rivals_club;
    bool short_contract = false;
    int32_t status = 0, age = 0; ///< status: the player's SQUAD_STATUS
    uint32_t weaknesses = 0;     ///< PLAYER_WEAKNESS bits

    PRESS_SUBJECT subject() const override { return {club, code, player}; }
    void slots(SLOTS &slot) override
    {
        slot(player, club, variant, nation, city, code, answer, rival, short_contract, status, age, weaknesses, manager,
             rivals_club);
        slot(qualities, positions, outlet, match);
        slot.require(club != nullptr);
    }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player speaks out in public, or the assistant manager reports what he says in the dressing room.
struct STATEMENT_NEWS : STORY_OF<STATEMENT_TYPE> {
    PERSON player;
    ref<CLUB> club;
    bool is_captain = false;
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t variant = 0;
    bool is_report = false;
    PERSON assistant;
    STORY_MATCH match;
    OUTLET outlet;

    /// The game's rule: whatever he has said, the press asks about the team mates whom he blames.
    PRESS_SUBJECT subject() const override { return {club, BLAMES_TEAM_MATES, player}; }
    void slots(SLOTS &slot) override
    {
        slot(player, club, is_captain, code, variant, is_report, answer, assistant, match, outlet);
        slot.require(club != nullptr);
    }
    ACTION action(const STAFF &human) const override { return is_report ? ACTION() : find_action(human); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct PRAISE_NEWS : STORY_OF<PRAISE_TYPE>, PLAYER_STORY {
    bool manager_in_trouble = false; ///< saved but unused: no praise mentions the board's confidence in the manager
    ref<COMP_RECORD> comp;
    ref<CLUB> next_club; ///< the club that he has agreed to join, or his own
    bool has_agreed_move = false;
    DATE move_date;
    bool is_wanted = false; ///< by other clubs
    PERSON pundit;          ///< a former player; may be null
    JOB pundits_job = JOB_UNEMPLOYED;
    ref<CLUB> pundits_team;
    std::array<ref<NATION>, 2> hosts; ///< of the competition

    PRESS_SUBJECT subject() const override { return {club, code, player}; }
    void slots(SLOTS &slot) override
    {
        slot(player, club, code, variant, manager_in_trouble, nation, manager, answer, qualities, positions, comp, next_club);
        slot(has_agreed_move, move_date, is_wanted, pundit);
        slot.limited(pundits_job, JOB_UNEMPLOYED, JOB_PLAYER_COACH);
        slot(pundits_team, hosts, match, outlet);
        slot.require(club != nullptr);
    }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// False for stories that only tell how a club has done: there is nothing to answer.
constexpr bool asks_manager(PRESS_CODE club_story)
{
    return club_story != SLIDING_DOWN && club_story != SURPRISE_OF_THE_SEASON && club_story != UNBEATEN_RUN_ENDED &&
           club_story != WINLESS_RUN_ENDED;
}

struct CLUB_STORY_NEWS : STORY_OF<CLUB_STORY_TYPE> {
    int32_t variant = 0;
    ref<NATION> nation;
    ref<CLUB> club;
    bool boastful = false, modest = false; ///< the character of the club's manager
    ref<COMP_RECORD> comp;
    PRESS_CODE code = SUPPORTERS_COMPLAIN;
    PERSON manager, person; ///< person: is quoted or is the story's subject; may be null
    STORY_MATCH match;
    int32_t run = 0; ///< number of matches in a row
    bool is_holder = false;
    std::array<ref<NATION>, 2> hosts;
    CASH spent = -1;
    ref<CLUB> persons_club;
    JOB persons_job = JOB_UNEMPLOYED; ///< JOB_UNEMPLOYED if the job is not worth a mention
    bool is_former_international = false;
    OUTLET outlet;

    enum SPEAKER { PERSON_AT_ANOTHER_CLUB, FORMER_INTERNATIONAL, THE_PRESS };
    SPEAKER speaker() const
    {
        if (person.staff && persons_club && persons_job != JOB_UNEMPLOYED) return PERSON_AT_ANOTHER_CLUB;
        return person.staff && is_former_international ? FORMER_INTERNATIONAL : THE_PRESS;
    }
    PRESS_SUBJECT subject() const override { return {club, code, person}; }
    void slots(SLOTS &slot) override
    {
        slot(variant, nation, club, boastful, modest, comp, code, answer, manager, person, match, run, is_holder, hosts, spent);
        slot(persons_club);
        slot.limited(persons_job, JOB_UNEMPLOYED, JOB_PLAYER_COACH);
        slot(is_former_international, outlet);
        slot.require(club != nullptr);
    }
    HUMANS readers() const override;
    ACTION action(const STAFF &human) const override { return asks_manager(code) ? find_action(human) : ACTION(); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// One or more clubs are said to want a player.
struct SPECULATION_NEWS : STORY_OF<SPECULATION_TYPE> {
    enum KIND : int32_t { LINKED, NEWSPAPER_REPORTS, HIS_AGENT_SPEAKS, HE_SPEAKS = WANTS_TO_MOVE };
    PERSON player;
    ref<CLUB> club; ///< null if he has no contract; no such story is sent yet
    int32_t kind = LINKED;
    CASH amount;
    uint32_t qualities = 0; ///< PLAYER_QUALITY bits
    int32_t positions = 0;  ///< POSITION_BIT bits
    PERSON manager;
    bool is_listed = false;
    std::vector<ref<CLUB>> suitors; ///< 1 to 5 clubs, the greatest first

    PRESS_SUBJECT subject() const override { return {club, MAY_BE_LEAVING, player}; }
    void slots(SLOTS &slot) override
    {
        slot(player, club, kind, amount, answer, qualities, positions, manager, is_listed, suitors);
        slot.require(!suitors.empty() && ((kind >= LINKED && kind <= HIS_AGENT_SPEAKS) || kind == HE_SPEAKS));
    }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// The supporters or the board react to the manager's answer.
struct ANSWER_REACTION_NEWS : NEWS_OF<3040> {
    enum WHO : int32_t { SUPPORTERS, BOARD };
    /// From delighted to furious. RELUCTANT: the board disagrees but still trusts the manager.
    enum LEVEL : int32_t { DELIGHTED = 2, PLEASED = 3, UNHAPPY = 4, ANGRY = 5, RELUCTANT = 9 };
    enum LIKING : int32_t { FAVOURS_HIM = 6, DISLIKES_HIM = 7, NEITHER = 8 };
    /// Reasons that speak for the person in the story.
    enum MERIT : uint32_t { REGULAR = 1, IN_FORM = 2, LOYAL = 4, PROFESSIONAL = 8, LONG_SERVING = 16, VALUABLE = 32, ABLE = 64 };

    int32_t who = SUPPORTERS;
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t answer = NO_ANSWER_YET, variant = 0;
    ref<CLUB> club;
    int32_t level = PLEASED;
    PERSON manager, person, chairman; ///< person: the one the story was about; may be null
    int32_t liking = NEITHER;
    int32_t confidence = 0;
    bool praised = false; ///< the board approves of the aim that the manager has set himself
    int32_t expectation = 0;
    uint32_t merits = 0;

    void slots(SLOTS &slot) override
    {
        slot(who, code, answer, variant, club, level, manager, person, chairman, liking, confidence, praised, expectation,
             merits);
        slot.require(club != nullptr && confidence >= 0);
    }
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player complains about the manager's answer.
struct GRIEVANCE_NEWS : NEWS_OF<3023> {
    enum SPEAKER : int32_t { HIS_AGENT = 1, HE_HIMSELF = 2 };
    enum ABOUT : int32_t { CRITICISM = 0, SILENCE = 1, CRITICISM_OF_HIS_WORDS = 2, SILENCE_ON_HIS_WORDS = 3 };
    enum LEVEL : int32_t { FURIOUS = 1, WANTS_BACKING = 2, HURT = 3 };
    PERSON player;
    ref<CLUB> club;
    int32_t speaker = HE_HIMSELF, level = FURIOUS, about = CRITICISM;
    PRESS_CODE code = PLAYER_CRITICISED;
    bool is_listed = false;

    void slots(SLOTS &slot) override { slot(player, club, speaker, level, about, code, is_listed); }
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player thanks the manager for his support.
struct GRATITUDE_NEWS : NEWS_OF<3034> {
    PERSON player;
    ref<CLUB> club;
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t context = 0; ///< 1: he admits that the press was right. Nothing sends 1 yet.
    int32_t variant = 0;
    PERSON manager, assistant;

    void slots(SLOTS &slot) override { slot(player, club, code, context, variant, manager, assistant); }
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player apologises or admits that he was wrong.
struct APOLOGY_NEWS : NEWS_OF<3035> {
    PERSON player;
    ref<CLUB> club;
    PRESS_CODE code = PLAYER_CRITICISED;
    int32_t variant = 0;

    void slots(SLOTS &slot) override { slot(player, club, code, variant); }
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player responds in the papers to the manager's criticism.
struct PLAYER_ANSWER_NEWS : NEWS_OF<3036> {
    enum KIND : int32_t { PLAIN, ARROGANT, WOUNDED, ARROGANT_AND_UNSETTLED, WOUNDED_AND_UNSETTLED };
    PERSON player;
    ref<CLUB> club;
    int32_t kind = PLAIN, context = 0; ///< context: the manager's PRESS_ANSWER
    bool manager_in_trouble = false;
    PRESS_CODE code = PLAYER_CRITICISED;
    PERSON manager;

    void slots(SLOTS &slot) override { slot(player, club, kind, context, manager_in_trouble, code, manager); }
    HUMANS readers() const override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

/// A player's conduct has incited the opposition's supporters.
struct GESTURE_NEWS : NEWS_OF<3019> {
    PERSON player;
    ref<CLUB> club;
    int32_t variant = 0;
    STORY_MATCH match;

    void slots(SLOTS &slot) override { slot(player, club, variant, match); }
    HUMANS readers() const override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};

struct MONEY_TROUBLES_NEWS : NEWS_OF<6026> {
    ref<CLUB> club;
    int32_t reputation = 0;
    int32_t variant = 0; ///< saved but unused: the texts depend only on the club's reputation

    void slots(SLOTS &slot) override
    {
        slot(club, reputation, variant);
        slot.require(club != nullptr);
    }
    HUMANS readers() const override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
};
