#pragma once

#include "board/view/entity_view.h"
#include "engine/motion/tween.h"

namespace engine {
class SortingGroup;
}

namespace game {

// The base of all views of this game's pieces, blockers and locks: how they answer a tap that finds nothing,
// appear, give way to an explosion and fly to the goals.
class CustomEntityView : public board::EntityView {
public:
    void OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                  board::Layer visibleMaxLayer,
                  std::unique_ptr<board::IEntityMoveStrategy> strategy) override;
    void OnCreateInMission() override;
    void ResetRenderers(const std::string& sortingLayer) override;
    void DestroySelf() override;

    void OnMatchFailed(board::PlayGameView& playView, board::Tile& tile) override;
    engine::Task<> OnMakeEntity(board::Tile& tile, board::Entity& entity,
                                board::MakeEntityReason reason) override;
    engine::Task<> OnAchieveMission(board::PlayGameView& playView, engine::Vec3 goalPosition,
                                    board::Tile& tile, board::Entity* removedEntity) override;
    engine::Task<> Move(board::PlayGameView& playView, board::Tile& start, board::Tile& end,
                        board::MovingReason reason) override;

    // Pops up in its place. Nothing waits for that.
    virtual void AnimateMakeEntity();
    virtual void OnChangeColor(board::Tile&, board::Entity& /*changedEntity*/) {}

    // Pushed away from a place in the world, and back.
    virtual engine::Task<> DoShockWaveMove(engine::Vec3 originPosition, float strengthMultiplier);
    void StopShockWave();
    bool CanShockWaveMove() const { return Entity().Answers(board::Rule::CanMove); }
    // Keeps the push from what lies above it on the tile.
    virtual bool BlockOtherShockWaveMove() const { return false; }

    void Describe(engine::Fields& fields) override;

protected:
    // What a wrong tap shakes: the whole view, unless a kind names a part of it.
    engine::SceneObject& Pivot() const { return *pivot; }
    void SetPivot(engine::SceneObject& object) { pivot = &object; }
    // Of the last hit, for the sound of the break that follows.
    board::HitType LastHitType() const { return hitType; }
    void SetLastHitType(board::HitType newHitType) { hitType = newHitType; }

private:
    engine::SortingGroup* sortingGroup = nullptr;
    engine::SceneObject* pivot = nullptr;
    board::HitType hitType = board::HitType::NONE;
    engine::Tween wobbleTween;
    engine::Tween shockWaveTween;
};

}  // namespace game
