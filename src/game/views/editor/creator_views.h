#pragma once

#include "game/views/custom_entity_view.h"

#include <span>
#include <vector>

namespace board {
struct CreatorDetail;
struct CreatorSelectionParameter;
}  // namespace board

namespace engine {
class SpriteDrawer;
}

namespace game {

// Shows a level's designer what a creator may make besides cubes.
class CreatorView : public CustomEntityView {
public:
    void Describe(engine::Fields& fields) override;

protected:
    void HideAllSelections();
    // In their order, as far as there are slots.
    void DrawSelections(std::span<const board::CreatorDetail> creatorDetails,
                        std::span<const board::CreatorSelectionParameter> creatorSelections);

private:
    static void SetSprite(engine::SpriteDrawer* slot, const board::CreatorDetail& detail);

    std::vector<engine::SpriteDrawer*> selectionSprites;
};

// The player never sees it.
class CustomDefaultCreatorView final : public CreatorView {
public:
    void OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                  board::Layer visibleMaxLayer,
                  std::unique_ptr<board::IEntityMoveStrategy> strategy) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void OnMatchFailed(board::PlayGameView&, board::Tile&) override {}
    void Describe(engine::Fields& fields) override;

private:
    void Redraw();

    engine::SceneObject* background = nullptr;
};

}  // namespace game
