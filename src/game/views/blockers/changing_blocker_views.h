#pragma once

#include "game/views/blockers/blocker_view.h"

namespace game {

// The base of the blockers whose looks are the states of one animation.
class AnimatedBlockerView : public BlockerView {
public:
    void Describe(engine::Fields& fields) override;

protected:
    engine::Animator* animator = nullptr;
};

// The mousse cup. When the glass is gone, the mousse sticks to its tile.
class CustomHitReactionMobilityChangeableBlockerPieceView final : public AnimatedBlockerView {
public:
    bool FliesToGoal(const board::Tile&) const override { return false; }
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
};

// The tart, under its cover in every second move.
class CustomMovableTurnInvincibleBlockerPieceView final : public AnimatedBlockerView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;

private:
    void Init() override;
    void Break(board::PlayGameView& playView) override;
    bool IsInvincible() const;

    bool currIsInvincible = false;  // as it is drawn
};

// The oven: a hit lights it, the next one frees the gingerbread man. Left alone, it goes out again.
class CustomRegenerateBlockerPieceView final : public AnimatedBlockerView {
public:
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity* removedEntity) override;

private:
    void Init() override;

    int currentDurability = 0;  // as it is drawn
};

}  // namespace game
