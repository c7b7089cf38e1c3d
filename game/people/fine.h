// Warnings and fines.
//
// A manager warns or fines a player with `apply_fine`. If the player deserved it, he may improve. If he did not, he and his
// team-mates may turn against the manager, and the board may lose patience. No money changes hands.
#pragma once

#include "game/database/records.h"

#include <string>
#include <vector>

class SAVED_GAME;
class SECTION;
struct STAFF_CONTRACT;

class FINE
{
public:
    /// The number is also how many weeks the action is remembered.
    enum LEVEL { OFFICIAL_WARNING = 1, ONE_WEEK, TWO_WEEKS };
    /// A human can't choose ABSENCE. It replaces the first two reasons while the player is absent without leave.
    enum REASON : uint8_t { NO_REASON, UNPROFESSIONAL, DISMISSAL, VIOLENCE, POOR_PERFORMANCE, ABSENCE };
    static constexpr int REASONS_OFFERED = ABSENCE;

    explicit FINE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// To be called every evening.
    void process_day();
    void apply_fine(STAFF *player, int level, REASON reason);
    /// Partly decided by chance, so do not ask twice.
    bool is_action_justified(const STAFF *player, int level, REASON reason) const;

    /// Halves the number of unjust actions that the board holds against the club's manager. To be called when it reviews him.
    void halve_club_count(const CLUB *club);
    /// Forgets the unjust actions of the last manager. To be called when a new one begins.
    void reset_club_count(const CLUB *club);

    /// Forgets everything about the person, because his record will belong to somebody else.
    void forget_person(const STAFF *person);

    static std::string get_level_text(int level);
    static constexpr bool IN_SENTENCE = true;
    static std::string get_reason_text(int reason, bool in_sentence = false);

private:
    struct [[gnu::packed]] DISCIPLINARY_RECORD {
        ref<STAFF> player;
        REASON reason = NO_REASON;
        uint8_t justified = 0;
        DATE until;

        bool sound() const { return player.sound() && player && reason <= ABSENCE && until.sound(); }
    };
    struct [[gnu::packed]] COACH_COMMENT {
        ref<STAFF> assistant, player;
        uint8_t pressure = 0; ///< a PRESSURE_CHANGE
        DATE due;

        bool sound() const { return assistant.sound() && assistant && player.sound() && player && due.sound(); }
    };

    void act_justly(STAFF &player, int level, REASON reason, STAFF_CONTRACT &contract);
    /// Returns false if the action shall not be remembered.
    bool act_unjustly(STAFF &player, int level, REASON reason, STAFF_CONTRACT &contract);
    /// Returns false if the board stops the action.
    bool ask_board(const CLUB &club, REASON reason);

    std::vector<DISCIPLINARY_RECORD> actions;
    std::vector<COACH_COMMENT> comments;
    std::vector<uint8_t> unjust_actions; ///< number of unjust actions by the present manager, up to 100; by number of the club
};

inline FINE *fine = nullptr; ///< null until a game runs
