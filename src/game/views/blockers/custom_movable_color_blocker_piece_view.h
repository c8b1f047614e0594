/*
 * Declares the view of a macaron that has no stages: Init and OnUpdate both choose its sprite
 * afresh, and Break ends it.
 */
#pragma once

#include "game/views/blockers/blocker_view.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

// The macaron of a colour.
class CustomMovableColorBlockerPieceView final : public BlockerView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    void Init() override { Redraw(); }
    void Break(board::PlayGameView& playView) override;
    void Redraw();

    // Used without a null check, so it must be set before Init.
    engine::SpriteDrawer* sprite = nullptr;
};

}  // namespace game
