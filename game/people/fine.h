// Warnings and fines: whether they were deserved, and what the player, his team-mates and the board make of them.
// No money moves.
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
    /// Also the weeks for which it is remembered.
    enum LEVEL { OFFICIAL_WARNING = 1, ONE_WEEK, TWO_WEEKS };
    /// Nobody is offered ABSENCE: it is what the first two become while the player stays away.
    enum REASON : uint8_t { NO_REASON, UNPROFESSIONAL, DISMISSAL, VIOLENCE, POOR_PERFORMANCE, ABSENCE };
    static constexpr int REASONS_OFFERED = ABSENCE;

    explicit FINE(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Every evening.
    void process_day();
    void apply_fine(STAFF *player, int level, REASON reason);
    bool is_action_justified(const STAFF *player, int level, REASON reason) const;

    /// At a review of its manager the board forgives half of what he has done without cause.
    void halve_club_count(const CLUB *club);
    /// A new manager does not answer for the fines of the old one.
    void reset_club_count(const CLUB *club);

    /// His record goes to somebody else.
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
    /// False when the matter ends there, without an entry in the player's record.
    bool act_unjustly(STAFF &player, int level, REASON reason, STAFF_CONTRACT &contract);
    /// False when it takes the matter into its own hands.
    bool ask_board(const CLUB &club, REASON reason);

    std::vector<DISCIPLINARY_RECORD> actions;
    std::vector<COACH_COMMENT> comments;
    std::vector<uint8_t> unjust_actions; ///< of its manager, by club number, up to 100
};

inline FINE *fine = nullptr; ///< none until a game runs
