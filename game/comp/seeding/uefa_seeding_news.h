// The news about places in the European cups.
#pragma once

#include "game/database/records.h"

/// Tells the human managers of each nation whose leagues run which clubs play where next season.
void send_european_qualifiers_news();
void send_intertoto_invitation(const CLUB *club);
void send_intertoto_choice_news(const CLUB *club);
/// Stores a human's answer to the invitation with this news id.
void answer_intertoto_invitation(STAFF &human, int32_t item, bool apply);
