// The news that clubs exchange when they arrange friendlies.
#pragma once

#include "game/comp/friendly/friendly.h"
#include "game/news/words.h"

void send_friendly_proposal(const FRIENDLY_REQUEST &request);
/// The answer is `request.state`.
void send_friendly_answer(const FRIENDLY_REQUEST &request);
/// `spared` is the club that has called the match off and gets no news, or null.
void send_friendly_cancelled_news(const FIXTURE &fixture, const CLUB *spared);
/// Tells the club that asked for the match that it won't be played.
void send_friendly_lapsed_news(const FRIENDLY_REQUEST &request);
void send_tournament_invitation(const FRIENDLY_TOURNAMENT &tournament, const CLUB *club);
void send_tournament_answer(const FRIENDLY_TOURNAMENT &tournament, const CLUB *club, INVITATION_STATE answer);
void send_tournament_cancelled_news(const FRIENDLY_TOURNAMENT &tournament, const CLUB *club);

/// Returns its name, with a link to the list of its invitations.
WORD full(const FRIENDLY_TOURNAMENT &tournament);

// A human's answer to the news item with this id. If it is no longer open, nothing happens, and the search functions return null.

const FRIENDLY_REQUEST *find_proposed_friendly(STAFF &human, int32_t item);
void answer_friendly_proposal(STAFF &human, int32_t item, bool accept);
const FRIENDLY_TOURNAMENT *find_inviting_tournament(STAFF &human, int32_t item);
void answer_tournament_invitation(STAFF &human, int32_t item, bool accept);
