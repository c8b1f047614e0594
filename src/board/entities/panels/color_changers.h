#pragma once

#include "board/entities/after_match_step.h"
#include "board/entities/matchable_piece.h"

namespace board {

// Paints the piece on it after every move: in its own colour, or in any when that is ALL.
class ChangeColorPanel : public EntityKind<ChangeColorPanel, Colored<EntityWithParameter<ColorParameter>>> {
public:
    explicit ChangeColorPanel(ColorIndex color)
        : EntityKind(EntityIndex::CHANGE_COLOR_PANEL, Layer::PANEL, ColorParameter(color)) {
        Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit}, false);
        Answer(Rule::PreventSpread, true);
    }
};

// Takes a new colour after every move.
class PlumethPiece : public EntityKind<PlumethPiece, MatchablePiece<>> {
public:
    explicit PlumethPiece(ColorIndex color) : EntityKind(EntityIndex::PLUMETH_PIECE, color) {}

    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return IsWantedAs(EntityIndex::NORMAL_PIECE, missionEntity) || IsWantedAs(Index(), missionEntity);
    }
};

// Also outside the camera.
class CheckChangeColorStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;
};

class CheckPlumethStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;
};

}  // namespace board
