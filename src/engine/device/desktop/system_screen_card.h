#pragma once

#include "engine/device/desktop/system_screen.h"

#include <functional>
#include <string>

namespace engine {

class SceneObject;

// Builds the objects that show a system screen, over the whole of `parent`. They use nothing of the game's
// art, for they must not look like the game. `press` is told the name of what is pressed.
void AddSystemScreenCard(SceneObject& parent, const SystemScreen& screen,
                         const std::function<void(const std::string&)>& press);

// A small note at the upper edge, which takes no touches.
SceneObject& AddSystemBadge(SceneObject& parent, const std::string& text);
// A notification, which hangs from the upper edge and takes no touches either.
SceneObject& AddSystemBanner(SceneObject& parent, const std::string& sender, const std::string& title,
                             const std::string& message);

}  // namespace engine
