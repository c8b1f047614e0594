#pragma once

#include "board/entities/specials/check_booster_step.h"
#include "game/board/boosters/booster_index.h"

namespace game {

// A queue of boosters that come onto the board between two turns, as a rule before the first. Taps wait while
// they appear.
class BoosterQueueStep : public board::CheckBoosterStep {
public:
    // An index that stands for no piece is ignored.
    void AddBooster(board::PlayGameController& controller, BoosterIndex index);
    int GetCreateBoosterCount() const { return static_cast<int>(BoosterEntities().size()); }

    engine::Task<board::StepResult> Activate(board::PlayGameController& controller, bool timePaused) final;
    bool RunsInSimulation() const final { return false; }
    board::Entity* GetCreateEntity(board::PlayGameController& controller, board::Tile& tile) final;

private:
    virtual engine::Task<> Place(board::PlayGameController& controller) = 0;
};

// What the player armed before the level.
class CustomCheckBoosterStep final : public BoosterQueueStep {
    engine::Task<> Place(board::PlayGameController& controller) override;
};

// What the picnic basket brings.
class CustomCheckPicnicBasketStep final : public BoosterQueueStep {
    engine::Task<> Place(board::PlayGameController& controller) override;
};

}  // namespace game
