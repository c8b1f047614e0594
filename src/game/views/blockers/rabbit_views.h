/*
 * Declares the views of two chocolate rabbits: the small one keeps no state and has a single look,
 * while the large one covers a rectangle and swaps one sprite as its stage changes.
 */
#pragma once

#include "game/views/blockers/blocker_view.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

// The small chocolate rabbit.
class CustomMovableSpecialBlockerPieceView final : public BlockerView {
    bool FliesToGoal(const board::Tile&) const override { return false; }

private:
    void Break(board::PlayGameView& playView) override;
};

// The large one: each hit tears off more of its foil.
class FixedSpecialRectBlockerPieceView final : public BlockerView {
public:
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
    void Redraw(int stage);

    // Like the sprite and the animator below, this is used unchecked in Init and must be set
    // before it.
    engine::SceneObject* tsRoot = nullptr;
    engine::SpriteDrawer* sprite = nullptr;
    engine::Animator* animator = nullptr;
};

}  // namespace game
