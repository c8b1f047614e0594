#pragma once

namespace engine {
class Input;
class Scene;
}  // namespace engine

// The left button is read as a touch, so that a finger or a script can paint too.
namespace tools::EditorInput {

bool WasLeftPressed(const engine::Input& input);
bool IsLeftHeld(const engine::Input& input);
bool WasLeftReleased(const engine::Input& input);
bool IsCommandHeld(const engine::Input& input);
// While a field or a popup has the keyboard.
bool AreKeysTaken(engine::Scene& scene);

}  // namespace tools::EditorInput
