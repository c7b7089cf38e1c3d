// The popups of the training screen. Each edits a copy, and "Ok" hands it to the session.
#pragma once

#include "game/screens/training/training_session.h"

#include <memory>

void open_schedule_editor(const std::shared_ptr<TRAINING_EDIT_SESSION> &session);
void open_coach_assignment(const std::shared_ptr<TRAINING_EDIT_SESSION> &session);
