#pragma once

#include "board/entities/blockers/changing_blockers.h"

// Each changes its blockers once the move has settled.
namespace game {

// Heals the gingerbread men that the move left alone, even while time stands still.
class CustomCheckRegenerateStep final : public board::CheckRegenerateStep {
public:
    engine::Task<board::StepResult> Activate(board::PlayGameController& controller, bool timePaused) override;
};

// Opens the closed tarts and closes the open ones.
class CustomCheckInvincibleChangeStep final : public board::CheckInvincibleChangeStep {
public:
    engine::Task<board::StepResult> Activate(board::PlayGameController& controller, bool timePaused) override;
};

}  // namespace game
