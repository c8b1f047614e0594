#pragma once

#include "board/model/grid/color_index.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/views/effects/ability_handler.h"

#include <deque>

namespace game {

// A rainbow shows up where it fires and sends a beam to each tile that it affects, in any order. Whatever
// ends the animation, rainbow and beams go with it.
class RainbowAnimator {
public:
    RainbowAnimator(FiredAbility fired, board::ColorIndex color) : fired(std::move(fired)), color(color) {}
    RainbowAnimator(const RainbowAnimator&) = delete;
    virtual ~RainbowAnimator() = default;

    engine::Task<> Animate();

protected:
    virtual void OnArrivedBeam(board::Tile& /*end*/) {}
    // All beams have landed, and the rainbow fades.
    virtual engine::Task<> SendComplete() = 0;
    static void DesactivateBeamWithDelay(engine::SceneObject& beam, double seconds);

    FiredAbility fired;
    std::deque<EffectHolder> beams;

private:
    // Ends when the last one has landed.
    engine::Task<> AnimateBeams();
    // Gives the time of its flight in seconds.
    double CreateBeam(board::Tile& end);
    void ClearBeams() { beams.clear(); }

    board::ColorIndex color;
};

// Hits all tiles together, once the last beam has landed.
class RainbowHitAnimator final : public RainbowAnimator {
public:
    using RainbowAnimator::RainbowAnimator;

private:
    engine::Task<> SendComplete() override;
};

// Converts each cube when its beam arrives.
class RainbowConvertAnimator final : public RainbowAnimator {
public:
    using RainbowAnimator::RainbowAnimator;

private:
    void OnArrivedBeam(board::Tile& end) override { fired.onTileComplete(end); }
    engine::Task<> SendComplete() override;
};

}  // namespace game
