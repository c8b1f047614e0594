#pragma once

namespace engine {
class Scene;
}

namespace game {

// Lets templates use the components of this folder and those below it, but for the widgets.
void RegisterGameUiComponents();
// Puts into the scene what all screens share: the host of the bubbles and the day's ticker.
void CreateGameUiHosts(engine::Scene& scene);

}  // namespace game
