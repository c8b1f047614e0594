#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

// A tool of the editor's palette: shows the kind of tile that it makes, or the way that it lets pieces fall.
class ModifierView final : public CustomEntityView {
public:
    void OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                  board::Layer visibleMaxLayer,
                  std::unique_ptr<board::IEntityMoveStrategy> strategy) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SpriteDrawer* sprite = nullptr;
};

}  // namespace game
