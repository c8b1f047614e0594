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
    enum class Hits {
        Together,  // all tiles once the last beam has landed
        OnArrival,
    };

    RainbowAnimator(FiredAbility fired, board::ColorIndex color, Hits hits)
        : fired(std::move(fired)), color(color), hits(hits) {}
    RainbowAnimator(const RainbowAnimator&) = delete;

    engine::Task<> Animate();

private:
    // Gives the time of its flight in seconds.
    double CreateBeam(board::Tile& end);
    void OnArrivedBeam(board::Tile& end) const;
    static void DesactivateBeamWithDelay(engine::SceneObject& beam, double seconds);

    FiredAbility fired;
    board::ColorIndex color;
    Hits hits;
    std::deque<EffectHolder> beams;
};

}  // namespace game
