// How the squad, and the player whom it is about, take what their manager tells the press.
#pragma once

#include "game/media/media.h"

/// What the squad hears in an answer. Only the first six moods exclude each other.
enum HEARD : uint32_t {
    PLEASES_SQUAD = 0x1,
    LETS_SQUAD_DOWN = 0x2,
    LEAVES_SQUAD_DIVIDED = 0x4,
    OWNS_UP_TO_FAILURE = 0x8,
    SPEAKS_UP_FOR_SQUAD = 0x10,
    PROMISES_RESULTS = 0x20, ///< no answer says that yet
    UNSETTLES_SQUAD = 0x40,
    CRITICISM_OF_PLAYER = 0x80,
    DEFENCE_OF_PLAYER = 0x100,
    BLAMES_HIS_TEAM_MATES = 0x200,
    JUDGED_BY_HIS_FOOTBALL = 0x400, ///< the supporters and the board look at how he plays
};

/// The squad's reaction to an answer, which is always its last effect.
class SQUAD_REACTION
{
public:
    SQUAD_REACTION(MEDIA &press, CLUB *its_club, PRESS_CODE press_code, PRESS_ANSWER managers_answer);
    /// `heard`: HEARD bits. The player may be none.
    void apply(uint32_t heard, double press_change = 0, STAFF *player = nullptr);

private:
    /// How his football stands against what he can bear to hear.
    enum class BAND { BELOW, LEVEL, ABOVE };
    BAND band(double tolerance) const;
    bool was_praised() const { return is_praise(code); }

    void let_others_judge(uint32_t heard);
    void change_mood(STAFF *member, STAFF_CONTRACT &contract, uint32_t heard);
    void player_hears_criticism();
    void answer_criticism(BAND band);
    void player_hears_defence();
    void team_mate_hears_criticism(STAFF *member, STAFF_CONTRACT &contract);
    void team_mate_hears_defence(STAFF *member);
    void lose_faith_in_manager(uint32_t reason, bool replace = false);
    bool speaks_out() const;
    void consider_leaving();

    void send_apology();
    void send_gratitude();
    void send_grievance(int about);
    void send_answer();

    MEDIA &media;
    CLUB *club;
    STAFF *manager;
    PRESS_CODE code;
    PRESS_ANSWER answer;
    double form;

    STAFF *player = nullptr;
    STAFF_CONTRACT *contract = nullptr; ///< the player's
    double standing = 0, threshold = 0;
    bool may_apologise = true, is_silence = false;
};
