#pragma once

#include "board/view/entity_view.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

#include <span>
#include <string_view>

namespace board {
class Mission;
}

namespace engine {
class SortingGroup;
class TextLabel;
}  // namespace engine

namespace game {

// The base of all views of this game's pieces, blockers and locks: how they answer a tap that finds nothing,
// appear, give way to an explosion and fly to the goals.
//
// A template may name two objects, `goGame` and `goMission`: the second is shown in place of the first where
// the view stands for a goal.
class CustomEntityView : public board::EntityView {
public:
    void OnCreate(board::Tile* tile, board::Entity& newEntity, board::DrawMode mode,
                  board::Layer visibleMaxLayer,
                  std::unique_ptr<board::IEntityMoveStrategy> strategy) override;
    // Sets all that this use of the view shows. An icon has no tile.
    virtual void Prepare(board::Tile*, board::DrawMode) {}
    void OnCreateInMission() override;
    void ResetRenderers(const std::string& sortingLayer) override;
    // Its sprites keep what their template says.
    void SetMaterial(std::string_view) override {}
    // A failure is reported, and does not keep the other views of a tile from going.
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
    // As the picture of a goal: whether what was collected on that tile flies to it. Else it counts on the
    // spot.
    virtual bool FliesToGoal(const board::Tile&) const { return true; }
    // For kinds that care; so far none does.
    virtual void SetSpriteForSpecialPieceMergeMission(const engine::SpriteRef&) {}
    virtual void OnChangeColor(board::Tile&, board::Entity& /*changedEntity*/) {}
    virtual void OnCompleteMission(board::Mission&) {}

    // Pushed away from a place in the world, and back.
    virtual engine::Task<> DoShockWaveMove(engine::Vec3 originPos, float strengthMultiplier);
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

    // It is the picture of a goal, or flies to one.
    bool IsInMission() const;
    engine::SceneObject& GoGame() const { return *goGame; }
    // Over the middle of the entity's rectangle of tiles; at half size for a single icon.
    void PlaceOverRect(engine::SceneObject& picture) const;
    // For what makes no sense on a tile by itself: the editor's palette shows its goal's picture.
    void ShowIconInPalette();
    // A group or an order, which only a level's designer sees.
    void ShowEditorNumber(engine::TextLabel& label, int number) const;

    // 0 for an entity that has none.
    int Durability() const;
    // A level may ask for a stage or a look that nobody has drawn. That is logged; the nearest one stands in.
    int NearestDrawn(std::string_view what, int wanted, int first, int last) const;
    static void ShowFirst(std::span<engine::SceneObject* const> objects, int count);
    static void ShowOnly(std::span<engine::SceneObject* const> objects, int index);

    // As loud as the last hit asks for, or a part of that.
    void PlayHitSound(std::string_view clipName, float volume = 1) const;
    // Where the object is now. The effect stays there, and outlives the view.
    static void CreateEffectAt(board::PlayGameView& playView, const std::string& effectName,
                               const engine::SceneObject& place);
    // The usual end: a sound and an effect in its place, for which nobody waits.
    engine::Task<> ShowBreak(board::PlayGameView& playView, board::Ignored ignored, std::string_view clipName,
                             const std::string& effectName) const;

private:
    engine::SortingGroup* sortingGroup = nullptr;
    engine::SceneObject* goGame = nullptr;
    engine::SceneObject* goMission = nullptr;
    engine::SceneObject* pivot = nullptr;
    board::HitType hitType = board::HitType::NONE;
    engine::Tween wobbleTween;
    engine::Tween shockWaveTween;
};

}  // namespace game
