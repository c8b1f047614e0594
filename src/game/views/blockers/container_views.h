#pragma once

#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/views/blockers/blocker_view.h"

#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace game {

// The base of the blockers that give what they hold, one thing a hit.
class ContainerView : public BlockerView {
protected:
    // For a hit: the thing that it cost goes up in a puff.
    void TakeOut(board::PlayGameView& playView, std::span<engine::SceneObject* const> things) const;
    void Break(board::PlayGameView& playView) override;
};

// The box of muffins.
class CustomSpinHitPieceView final : public ContainerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    void Init() override;

    std::vector<engine::SceneObject*> goMuffins;  // the last one goes first
    engine::Animator* animator = nullptr;
};

// The toaster with its toast, and the fridge with its puddings.
class CustomMixedBlockerPieceView final : public ContainerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    void Describe(engine::Fields& fields) override;

private:
    using Type = CustomMixedBlockerPiece::Type;

    void Init() override;
    void Break(board::PlayGameView& playView) override;

    std::vector<engine::SceneObject*> goDisplays;         // by type
    std::vector<engine::SceneObject*> goMissionDisplays;  // likewise
    std::vector<engine::SceneObject*> goFridges;          // the last one, its door, goes first
    Type displayType = Type::TOAST;
    engine::Animator* animator = nullptr;  // of the display; a fridge has none
};

// The cookie jar, which never runs empty.
class CustomHitMissionBlockerPieceView final : public BlockerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity* removedEntity) override;
    void Describe(engine::Fields& fields) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;

    std::vector<engine::SceneObject*> goDisplays;         // by type
    std::vector<engine::SceneObject*> goMissionDisplays;  // likewise
    engine::Animator* animator = nullptr;                 // of the display
};

// On an effect whose animation moves its sprites to another sorting layer.
class CustomMixedBlockerEffectHandler final : public engine::Component {
public:
    void SetLayer(const std::string& sortingLayer);
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SpriteDrawer*> sprites;
};

}  // namespace game
