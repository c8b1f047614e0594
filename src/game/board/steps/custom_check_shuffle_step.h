#pragma once

#include "board/entities/check_shuffle_step.h"

namespace game {

// Looks for a move only when all pieces have come to rest, for a moving one offers none.
class CustomCheckShuffleStep final : public board::CheckShuffleStep {
public:
    engine::Task<board::StepResult> Activate(board::PlayGameController& controller, bool timePaused) override;
};

}  // namespace game
