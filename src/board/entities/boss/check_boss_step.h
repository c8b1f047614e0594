#pragma once

#include "board/entities/after_match_step.h"
#include "board/entities/boss/boss_attack_strategy.h"
#include "board/entities/boss/boss_move_strategy.h"

#include <memory>
#include <vector>

namespace board {

class IAbilityView;

// The bosses' turn: those that are due throw, a new one may come in, and those that are due jump.
//
// It finds the bosses on the board each time, in the order in which it first met them, and so holds nothing
// that a copy of the board or a destruction could leave behind.
class CheckBossStep : public AfterMatchStep {
public:
    explicit CheckBossStep(
        std::unique_ptr<BossMoveStrategy> moveStrategy = std::make_unique<BossMoveStrategy>(),
        std::unique_ptr<BossAttackStrategy> attackStrategy = std::make_unique<BossAttackStrategy>())
        : moveStrategy(std::move(moveStrategy)), attackStrategy(std::move(attackStrategy)) {}

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;
    void TakeOver(const AfterMatchStep& other) override;
    // Who shows the jumps on a screen. It outlives the step.
    void SetJumpView(IAbilityView* view) { jumpView = view; }

protected:
    using Bosses = std::vector<BossPiece*>;

    virtual engine::Task<> Attack(PlayGameController& controller);
    // The jump that brings a new boss in, when one comes. It joins the others.
    virtual std::optional<JumpMoveData> Spawn(PlayGameController& controller, Bosses& bosses);
    // Its jump, when it is due and finds room. It is off its tiles then.
    virtual std::optional<JumpMoveData> CheckMove(PlayGameController& controller, BossPiece& boss,
                                                  const Bosses& bosses);
    virtual engine::Task<> Move(PlayGameController& controller, const std::vector<JumpMoveData>& moveDatas);

private:
    Bosses FindBosses(const PlayGameController& controller);
    std::vector<JumpMoveData> PlanJumps(PlayGameController& controller);

    std::unique_ptr<BossMoveStrategy> moveStrategy;
    std::unique_ptr<BossAttackStrategy> attackStrategy;
    IAbilityView* jumpView = nullptr;
    int currentTurn = 1;
    int bossesMet = 0;
};

}  // namespace board
