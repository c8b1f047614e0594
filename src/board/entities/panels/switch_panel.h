#pragma once

#include "board/entities/after_match_step.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// After every move hands what stands on it to the panel of its group with the next order; the last one hands
// it to the first.
class SwitchPanel : public EntityKind<SwitchPanel, EntityWithParameter<GroupAndOrderParameter>> {
public:
    explicit SwitchPanel(int group);

    int Group() const { return parameter ? parameter->group : 0; }
    void SetGroup(int group) { Record().group = group; }
    // From 1.
    int Order() const { return parameter ? parameter->order : 0; }
    void SetOrder(int order) { Record().order = order; }

    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;
    std::string GetTooltipComment() const override { return "- S + Wheel : Edit Order"; }

private:
    GroupAndOrderParameter& Record() { return parameter ? *parameter : parameter.emplace(); }
};

// One tile that cannot move stops its group. Panels behind a gap in the orders take no part.
class CheckSwitchStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;

private:
    // In their order, from the start; empty for a group that does not move.
    static std::vector<Tile*> FindRing(Tile& start, std::span<Tile* const> switchTiles);
    static engine::Task<> SwitchTiles(PlayGameController& controller, std::span<Tile* const> ring);
};

}  // namespace board
