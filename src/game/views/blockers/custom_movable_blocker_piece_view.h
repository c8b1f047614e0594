#pragma once

#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/views/blockers/blocker_view.h"

#include <vector>

namespace game {

// The macaron, the lemonade, the biscuit and the coffee.
class CustomMovableBlockerPieceView final : public BlockerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity* removedEntity) override;
    bool FliesToGoal(const board::Tile& tile) const override;
    void Describe(engine::Fields& fields) override;

private:
    using Type = CustomMovableBlockerPiece::Type;

    void Init() override;
    void Break(board::PlayGameView& playView) override;
    int Stages() const;
    void Redraw(int stage);

    std::vector<engine::SceneObject*> goDisplays;      // by type
    std::vector<engine::SceneObject*> bisquitSprites;  // from the bottom up
    Type displayType = Type::MACARON;
    engine::Animator* animator = nullptr;  // of the display; a macaron has none
};

}  // namespace game
