#include "game/play/touch/editor_touch.h"

#include "engine/scene/drawing/drawable.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "game/play/masks/mask_handler.h"

namespace game {

using namespace engine;

// A mask's dimming lies behind the board.
static bool IsBoardCoveredAt(Vec2 position) {
    const Drawable* const cover = Scene::Current().Touches().TouchableAt(position);
    return cover && !cover->Object().GetAbove<MaskHandler>();
}

std::optional<board::TouchData> EditorTouch::Update() {
    const std::string touchId = TakeTouchId(TOUCH_ID);
    const std::vector<Touch>& touches = Scene::Current().Input().Touches();
    // An editor's popup covers the whole screen.
    if (touches.empty() || IsBoardCoveredAt(touches.front().position)) return std::nullopt;
    Touch touch = touches.front();
    // A second tile may be selected by a press of its own, which then ends the pair without a drag.
    if (touch.phase == TouchPhase::Stationary) touch.phase = TouchPhase::Moved;
    return Follow(touch, touchId);
}

std::optional<board::TouchData> CustomEditorTouch::Update() {
    const std::string touchId = TakeTouchId(TOUCH_ID);
    const std::vector<Touch>& touches = Scene::Current().Input().Touches();
    if (touches.size() != 1) return std::nullopt;
    const Touch& touch = touches.front();
    if (touch.phase == TouchPhase::Began)
        touched = !IsBoardCoveredAt(touch.position) && !Scene::Current().Touches().IsSettling(touch);
    if (touch.phase != TouchPhase::Ended) return std::nullopt;

    SceneObject* const hit = touched && !IsBoardCoveredAt(touch.position) ? Raycast(touch.position) : nullptr;
    touched = hit != nullptr;
    if (!hit) return std::nullopt;
    return board::TouchData{touchId, {hit}};
}

}  // namespace game
