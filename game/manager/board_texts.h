// What a board says of its manager, of his players and of the season before him.
#pragma once

#include "game/manager/manager_manager.h"
#include "game/news/news.h"

/// "English", as in "the English Football Association"; leads to the side.
WORD association_of(const CLUB *side);

/// What a board's words about its manager hang on. A memo keeps it: the board may think otherwise the next day.
struct BOARD_MOOD {
    int32_t days = 0; ///< that he has been in the job
    int32_t confidence = 0, pressure = 0;
    int32_t security = 0, trend = 0; ///< bands of MANAGER_MANAGER
    int32_t finances = 0;            ///< a FINANCIAL_STATE
    LEAGUE_RUN run;
    bool considers_position = false; ///< it has warned him
    int32_t expectation = 0;         ///< EXPECTATION bits

    void slots(SLOTS &slot);
};
BOARD_MOOD mood_of_board(const CLUB *club, int days);
WORD describe_confidence(const CLUB *club, const BOARD_MOOD &mood);
/// As it thinks today. `days`: how long he has been in the job.
WORD board_confidence_text(const CLUB *club, int days);

/// Its remarks on the squad; may be empty.
WORD board_staff_text(const CLUB *club);
/// `expectation`: EXPECTATION bits.
WORD board_expectation_text(const CLUB *club, int expectation);
