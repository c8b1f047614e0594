#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class Animator;
class SpriteDrawer;
}  // namespace engine

namespace game {

// The bubbles, which lie under the pieces.
class CustomNormalShadeView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;

    // It has landed on its tile.
    void ShowShakeAnimation();

    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    void Redraw();

    engine::SpriteDrawer* sprite = nullptr;
    engine::SpriteDrawer* foam = nullptr;  // over the piece, which hides nearly all of the rest
    engine::Animator* animator = nullptr;
};

}  // namespace game
