#pragma once

#include "game/ui/widgets/effect_handler.h"
#include "game/views/cubes/matchable_view.h"
#include "game/views/custom_entity_view.h"

#include <optional>

namespace engine {
class SpriteDrawer;
}

namespace game {

// The letter by which sprites and effects of a colour are named; none for what is no colour of a cube.
std::optional<char> ColorLetter(board::ColorIndex color);

// The coloured cube. In a group of five or more it shows the special piece that a tap would leave.
class CustomNormalPieceView final : public CustomEntityView {
public:
    // How a cube looks in a group of that size, without the letter of its colour.
    static const char* GetBlockSpriteName(int connectedCount);

    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void AfterGameUpdate(board::PlayGameView& playView, board::TileView& tileView) override;
    void DestroySelf() override;

    // Slides into the tapped tile, where the group becomes one piece.
    void OnMatch(board::PlayGameView& playView, board::Tile& start, board::Tile& end) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    // Breaks, unless it has slid into a group.
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override;
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity* removedEntity) override;

    // A larger group comes together on the board instead.
    bool FliesToGoal(const board::Tile& tile) const override;
    void Describe(engine::Fields& fields) override;

private:
    void Redraw(const board::Tile* tile);
    void CreateDestroyEffect(board::PlayGameView& playView, board::Ignored ignored);
    bool CanShowDestroyEffect() const;
    void ClearMatchEffect();

    engine::SpriteDrawer* pieceSprite = nullptr;
    engine::SceneObject* goVuzezAriro = nullptr;  // the treat that it carries
    MatchableView matchableView;
    engine::Handle<EffectHandler> matchEffect;
};

// On the burst of a cube.
class NormalPieceEffectHandler final : public engine::Component {
public:
    // The part that shows the cube itself. It is left out when the cube flies to the goals.
    void SetActivePiece(bool active) { pieceObject->SetActive(active); }
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* pieceObject = nullptr;
};

}  // namespace game
