// What the training screen opens. Each works on a copy and hands it to the session with "Ok".
#pragma once

#include "game/screens/training/training_session.h"

#include <memory>

void open_schedule_editor(const std::shared_ptr<TRAINING_EDIT_SESSION> &session);
void open_coach_assignment(const std::shared_ptr<TRAINING_EDIT_SESSION> &session);
