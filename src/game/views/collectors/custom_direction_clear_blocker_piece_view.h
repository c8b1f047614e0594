#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

class CustomDirectionClearBlockerPiece;

// The direction block: a tray that is loaded with cubes of one colour, and points where it will clear.
class CustomDirectionClearBlockerPieceView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}
    void Describe(engine::Fields& fields) override;

private:
    const CustomDirectionClearBlockerPiece& Piece() const;
    void SetColor();
    void SetDirection();
    void Redraw();

    engine::SceneObject* tsRoot = nullptr;
    engine::SpriteDrawer* spriteColor = nullptr;
    engine::TextLabel* textDurability = nullptr;
    engine::TextLabel* textOrder = nullptr;
};

}  // namespace game
