#pragma once

#include "game/views/custom_entity_view.h"

#include <string>
#include <vector>

namespace board {
class Ability;
}

namespace engine {
class Animator;
class ParticleEffect;
class SpriteDrawer;
}  // namespace engine

namespace game {

// A view that can take part in the whirl of two merging pieces.
class ICombineAnimatable {
public:
    virtual ~ICombineAnimatable() = default;
    // The picture alone, in its middle.
    virtual void InitCombine() = 0;
};

// The base of the pieces that large groups leave. A sticker marks one that lies beside another: the two can
// merge.
class SpecialPieceView : public CustomEntityView, public ICombineAnimatable {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void AfterGameUpdate(board::PlayGameView& playView, board::TileView& tileView) override;

    void InitCombine() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* specialBlockSticker = nullptr;
};

class CustomLinePieceView final : public SpecialPieceView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;
    void Describe(engine::Fields& fields) override;

private:
    void Redraw();

    engine::SpriteDrawer* spriteLine = nullptr;
};

class CustomBombPieceView final : public SpecialPieceView {
public:
    // Burns for a moment before it goes off.
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
};

class CustomRainbowPieceView final : public SpecialPieceView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) override;

    // For one that only shows up to send out its beams.
    void AnimateAppear();
    void AnimateDisappear();

    void Describe(engine::Fields& fields) override;

private:
    void Redraw();

    std::vector<engine::SpriteDrawer*> spriteMains;  // its body, from back to front
    std::vector<engine::SpriteDrawer*> spriteLines;  // its stripes
    engine::Animator* animator = nullptr;
};

class CustomFlyAwayPieceView final : public SpecialPieceView {
public:
    // By what it fires where it lands.
    static const char* GetSpriteName(const board::Ability* ability);

    void Prepare(board::Tile* tile, board::DrawMode mode) override;

    // Lifts off, from now on with a trail.
    void SetDepartureAnimation();
    // It has landed; the trail still fades.
    void HideSprite();

    void Describe(engine::Fields& fields) override;

private:
    engine::SpriteDrawer* spriteFlyAway = nullptr;
    engine::ParticleEffect* trail = nullptr;
    engine::Animator* animator = nullptr;
};

}  // namespace game
