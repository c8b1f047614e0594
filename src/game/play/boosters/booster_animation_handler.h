#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/handle.h"
#include "game/board/match/booster_type.h"

#include <vector>

namespace board {
class Tile;
}

namespace game {

class CustomPlayGameView;

// A booster's tool on the board, from the pool. Its animation tells it of two moments: when the tool strikes,
// and when all is over. One that never tells is taken away after a while, so that the level goes on.
class BoosterAnimationHandler : public engine::Component {
public:
    // Puts the tool in its place, and ends when it strikes or has gone.
    virtual engine::Task<> HandleBoosterAnimation(CustomPlayGameView& view,
                                                  std::vector<board::Tile*> tiles) = 0;
    // Back to the pool.
    virtual void OnFinishAnimation();

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

protected:
    static engine::Vec3 PlaceOf(const CustomPlayGameView& view, const board::Tile& tile);
    // Unless the player has selected a booster meanwhile.
    static void PutBackButton(BoosterType type);

    // False when the tool has gone, which must then be left alone.
    engine::Task<bool> WaitForHit();
    void SignalHit() { hasHit = true; }

private:
    engine::Task<> FinishAtTheLatest();

    bool hasHit = false;
};

}  // namespace game
