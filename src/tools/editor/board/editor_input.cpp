/*
 * Reads the first touch and the held keys to answer the board tools' questions about input.
 */
#include "tools/editor/board/editor_input.h"

#include "engine/scene/input.h"
#include "engine/ui/text_field.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/hot_keys/hot_key_helper.h"

#include <algorithm>

namespace tools::EditorInput {

using engine::TouchPhase;

bool WasLeftPressed(const engine::Input& input) {
    return !input.Touches().empty() && input.Touches()[0].phase == TouchPhase::Began;
}

bool IsLeftHeld(const engine::Input& input) {
    // Holds from the press up to the release: a touch in the phase Ended is still listed, yet no
    // longer counts as held.
    return !input.Touches().empty() && !WasLeftReleased(input);
}

bool WasLeftReleased(const engine::Input& input) {
    return !input.Touches().empty() && input.Touches()[0].phase == TouchPhase::Ended;
}

bool IsCommandHeld(const engine::Input& input) {
    // One of the command keys is enough.
    return std::ranges::any_of(commandKeys, [&](const char* key) { return input.IsKeyHeld(key); });
}

bool AreKeysTaken(engine::Scene& scene) {
    return PopupUtility::CurrentPopup() || IsTyping(scene);
}

}  // namespace tools::EditorInput
