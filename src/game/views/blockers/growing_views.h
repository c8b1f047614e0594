#pragma once

#include "game/views/blockers/blocker_view.h"

namespace game {

// The chocolate that spreads.
class CustomGrowPieceView final : public BlockerView {
public:
    // Flows over its tile from the side of a neighbour.
    engine::Task<> OnMakeEntity(board::Tile& tile, board::Entity& entity,
                                board::MakeEntityReason reason) override;
    bool IsRequireAdjacentUpdateOnCreate() const override { return true; }
    bool IsRequireAdjacentUpdateOnDestroy() const override { return true; }
    bool IsRequireAdjacentUpdateOnHit() const override { return true; }
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
    static bool CanCreateGrowPiece(const board::Tile* tile);
    board::ViewHolder ShowOvergrown() const;

    engine::Animator* animator = nullptr;
};

// A spreading piece of two stages, which are its children "1" and "2". It melts away at its last hit.
class CustomPropagatePieceView final : public BlockerView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;

private:
    void Init() override { Redraw(FirstStage(stages)); }
    void Redraw(int stage);
    void HideAllChildren();

    static constexpr int stages = 2;
};

}  // namespace game
