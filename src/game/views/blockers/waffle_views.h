#pragma once

#include "game/views/blockers/blocker_colors.h"
#include "game/views/blockers/blocker_view.h"

#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace game {

// The waffle: each hit takes its top layer.
class FixedBlockerPieceView : public BlockerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

protected:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
    void Redraw() { ShowFirst(sprites, Stage(Layers())); }
    int Layers() const { return static_cast<int>(sprites.size()); }
    // What follows the number of the layer in the names of its effects.
    virtual std::string EffectSuffix() const { return {}; }

    std::vector<engine::SceneObject*> sprites;  // from the bottom up

private:
    std::vector<engine::SceneObject*> goalSprites;  // the same for its picture as a goal, if that shows them
    engine::Animator* animator = nullptr;
};

// The waffle with jam of a colour.
class CustomFixedColorBlockerPieceView final : public FixedBlockerPieceView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;

private:
    void Init() override;
    void InitColor();
    std::string EffectSuffix() const override;

    const BlockerColorNames* names = nullptr;
};

// The waffle in a pot: it has a colour until only its last layer is left.
class CustomMixedColorBlockerPieceView final : public BlockerView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    void Describe(engine::Fields& fields) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
    void Redraw();

    engine::SpriteDrawer* sprite = nullptr;
};

}  // namespace game
