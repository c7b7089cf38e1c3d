// What the managers hear of the places in Europe.
#pragma once

#include "game/database/records.h"

/// To the human managers of each nation that is run: who plays where next season.
void send_european_qualifiers_news();
void send_intertoto_invitation(const CLUB *club);
void send_intertoto_choice_news(const CLUB *club);
/// A human's answer to the invitation with this item id.
void answer_intertoto_invitation(STAFF &human, int32_t item, bool apply);
