#pragma once

#include "game/views/custom_entity_view.h"

#include <vector>

namespace engine {
class Animator;
class SpriteDrawer;
}  // namespace engine

namespace game {

class CustomCollectColorPiece;

// The jelly beans: a machine with a jar for each colour that it still wants. The jars close up when one goes.
class CustomCollectColorPieceView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    // As the jar that the last hit took.
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity*) override;
    void Describe(engine::Fields& fields) override;

private:
    const CustomCollectColorPiece& Piece() const;
    int SlotCount() const { return static_cast<int>(sprites.size()); }
    std::string JarName(int color) const;
    void SetColors();
    engine::Task<> SortColorAsync();
    engine::Vec3 GetMissionStartPosition(board::PlayGameView& playView, const board::Tile& hitTile);

    std::vector<engine::SpriteDrawer*> sprites;
    engine::SceneObject* tsBottom = nullptr;
    engine::SpriteDrawer* spriteMission = nullptr;
    engine::Animator* animator = nullptr;
};

}  // namespace game
