#pragma once

#include "game/views/custom_entity_view.h"

#include <string>
#include <string_view>

namespace engine {
class Animator;
}

namespace game {

// The base of the blockers that take hits until they break. Their stages are counted as their durability is:
// the last one is 1.
class BlockerView : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) final;
    // For those that only break: the last hit tells how loud.
    engine::Task<> OnHit(board::PlayGameView& playView, board::Tile& tile, board::Entity& entity,
                         board::HitType hitType) override;
    engine::Task<> OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) final;

protected:
    // Sets all that a use of the view shows.
    virtual void Init() {}
    // With sound and effect. Not called for one that goes unseen.
    virtual void Break(board::PlayGameView&) {}

    // The stage to begin with, of so many that are drawn. A level that asks for another is logged.
    int FirstStage(int stages) const;
    // The stage now. One that is stronger than its pictures keeps the first until it has worn down to it.
    int Stage(int stages) const;
    // The look that the entity's display type asks for, of so many.
    int Look(size_t looks) const;
    // False for the hit that breaks it, which shows nothing by itself. Any other is remembered.
    bool Survives(board::HitType hitType);

    // In the middle of its picture, also where that covers several tiles.
    void CreateEffect(board::PlayGameView& playView, const std::string& effectName) const {
        CreateEffectAt(playView, effectName, Pivot());
    }
    // The states "00" to "10".
    static void PlayNumbered(engine::Animator& animator, int number);

    static constexpr int numberedStages = 10;
};

}  // namespace game
