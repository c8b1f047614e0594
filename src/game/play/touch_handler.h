#pragma once

#include <set>

namespace engine {
class Scene;
struct Touch;
}  // namespace engine

namespace board {
class PlayGameController;
}

namespace game {

// Turns the player's taps into input of the board: the tile on which the finger leaves the screen is tapped.
// What lies over the board keeps its touches.
class TouchHandler {
public:
    // In each frame in which the board may be touched.
    void Update(board::PlayGameController& controller, engine::Scene& scene);
    // In each other frame. A finger that came down in one of these doesn't tap.
    void Ignore() { pressing.clear(); }

private:
    void HandleTap(board::PlayGameController& controller, engine::Scene& scene, const engine::Touch& touch);

    std::set<int> pressing;  // the touches that may become taps
};

}  // namespace game
