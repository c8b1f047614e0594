#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class Animator;
}

// What lays or throws other things. Their flight is the play view's.
namespace game {

// The macaron dispenser.
class CustomMissionEntitySpreaderView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView&, board::Ignored ignored) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
};

// Shows its template's picture until it breaks.
class DestroyWithPieceView : public CustomEntityView {
public:
    bool FliesToGoal(const board::Tile&) const override { return false; }
    engine::Task<> OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) override;
};

// The gelato cup.
class CustomDestroyWithPassableBlockerLockPieceView final : public DestroyWithPieceView {
public:
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override {
        return ShowBreak(playView, ignored, "gelatocup", "CrashGelatoCup");
    }
};

// The kettle.
class CustomDestroyWithShadeBlockerPieceView final : public DestroyWithPieceView {
public:
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) override {
        return ShowBreak(playView, ignored, "kettle", "CrashKettle");
    }
};

}  // namespace game
