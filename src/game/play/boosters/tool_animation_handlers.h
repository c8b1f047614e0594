#pragma once

#include "game/play/boosters/booster_animation_handler.h"

namespace game {

// The scoop, which strikes one tile.
class HammerAnimationHandler final : public BoosterAnimationHandler {
public:
    engine::Task<> HandleBoosterAnimation(CustomPlayGameView& view, std::vector<board::Tile*> tiles) override;
    void OnUseHammer();
    void OnUseAbility();
    void OnFinishAnimation() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Handle<CustomPlayGameView> gameView;
};

// The rolling pin along a row, and the pastry bag down a column.
class HoneyBrushAnimationHandler final : public BoosterAnimationHandler {
public:
    enum class Line { HORIZONTAL, VERTICAL };

    engine::Task<> HandleBoosterAnimation(CustomPlayGameView& view, std::vector<board::Tile*> tiles) override;
    void OnHitTile();
    void CanUseAbility() { SignalHit(); }
    void OnFinishAnimation() override;
    void Describe(engine::Fields& fields) override;

private:
    Line line = Line::HORIZONTAL;
    engine::Handle<CustomPlayGameView> gameView;
};

// The mixing bowl, which stirs the whole board.
class MagicWandAnimationHandler final : public BoosterAnimationHandler {
public:
    engine::Task<> HandleBoosterAnimation(CustomPlayGameView& view, std::vector<board::Tile*> tiles) override;
    void OnHitTile();
    void OnFinishAnimation() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Handle<CustomPlayGameView> customPlayGameView;
};

// A hand that goes from one tile to another. No booster of this game uses it.
class SwitchAnimationHandler final : public BoosterAnimationHandler {
public:
    static constexpr const char* Disappear = "disappear";

    engine::Task<> HandleBoosterAnimation(CustomPlayGameView& view, std::vector<board::Tile*> tiles) override;
    void DidAppear() { SignalHit(); }
    engine::Task<> DoHandMove(engine::Vec3 end);
    void Describe(engine::Fields& fields) override;
};

}  // namespace game
