/*
 * Declares the views of the cake, its exit and the showcase. All three get their first picture in
 * Prepare and play their states through an animator. The cake and the showcase also answer hits,
 * and only the cake has a flight of its own to the goal.
 */
#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class Animator;
}

namespace game {

// The cake.
class CustomTreasurePieceView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
    // Finishes when the flight does, so a caller that awaits it can count the cake as arrived.
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity*) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
};

// The cakes' exit. It hangs outside its tile, on the side that they leave by.
class CustomTreasureGoalView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void Describe(engine::Fields& fields) override;

private:
    // Moved and turned in place of the view's own object, which keeps its position.
    engine::SceneObject* center = nullptr;
    engine::Animator* animator = nullptr;
};

// The showcase.
class CustomDestroyWithSpreadTreasurePieceView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                         board::HitType hitType) override;
    bool FliesToGoal(const board::Tile&) const override { return false; }
    void Describe(engine::Fields& fields) override;

private:
    // Called from Prepare only; later changes come from the hit animations.
    void Redraw(int durability);
    // Runs apart from the hit that starts it, and outlasts it.
    engine::Task<> ShowEffectAsync(board::PlayGameView& playView);

    engine::Animator* animator = nullptr;
};

}  // namespace game
