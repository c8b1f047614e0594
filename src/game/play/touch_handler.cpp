#include "game/play/touch_handler.h"

#include "board/model/controller/play_game_controller.h"
#include "board/view/tile_view.h"
#include "engine/scene/box_collider.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"

namespace game {

using namespace engine;

void TouchHandler::Update(board::PlayGameController& controller, Scene& scene) {
    for (const Touch& touch : scene.Input().Touches()) {
        if (touch.phase == TouchPhase::Began && !scene.Touches().TouchableAt(touch.position))
            pressing.insert(touch.id);
        const bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
        if (isOver && pressing.erase(touch.id) > 0 && touch.phase == TouchPhase::Ended)
            HandleTap(controller, scene, touch);
    }
}

void TouchHandler::HandleTap(board::PlayGameController& controller, Scene& scene, const Touch& touch) {
    if (scene.Touches().TouchableAt(touch.position)) return;
    const BoxCollider* const collider = ColliderAt(scene, touch.position, "TileView");
    if (!collider) return;
    controller.HandleUserInput(collider->Object().Get<board::TileView>()->Tile().AsSpan());
}

}  // namespace game
