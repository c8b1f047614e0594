#pragma once

#include "board/entities/blockers/group_blockers.h"

#include <string>

namespace game {

// The madeleine: its group goes when every one of it has been hit.
class CustomTurnOnPiece final : public board::EntityKind<CustomTurnOnPiece, board::TurnOnPiece> {
public:
    CustomTurnOnPiece() : EntityKind(1) {}

    std::string GetTooltipComment() const override { return "- T + Wheel : Edit Group"; }
    void Apply(board::GameController& controller, board::Tile* tile) override {
        ApplyKeepingGroup(controller, tile);
    }
};

// The bubble gum: the first of a group that breaks strikes all the others, however strong they are.
class CustomGroupBlockerPiece final
    : public board::EntityKind<CustomGroupBlockerPiece, board::GroupBlockerPiece> {
public:
    explicit CustomGroupBlockerPiece(int durability);

    // None of its group stood above it when the level was loaded.
    bool IsTop() const { return isTop; }

    void OnCreateAfterLoad(board::GameController&, board::Tile& tile) override { CheckTop(tile); }
    board::HitResult Hit(board::PlayGameController& controller, board::Tile& parentTile,
                         board::HitType hitType, board::Ability* hitAbility) override;
    void OnBeforeDestroy(board::PlayGameController& controller) override;

    std::string GetTooltipComment() const override {
        return "- T + Wheel : Edit Group\n- D + Wheel : Edit Durability";
    }
    void Apply(board::GameController& controller, board::Tile* tile) override;
    void UndoApply(board::GameController& controller, board::Tile* tile) override;
    bool OnWheelScrollCombination(board::GameController& controller, board::Tile& tile, int scrollAmount,
                                  int keyCode) override;

private:
    void CheckTop(const board::Tile& tile);
    void SetTargetDurability(board::GameController& controller, board::Tile& tile, int scrollAmount);

    bool isDestroyed = false;  // by its group's strike, which it does not repeat
    bool isTop = false;
};

}  // namespace game
