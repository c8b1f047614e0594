/*
 * Shows one frame at a time under the view's effect parent: the old effect is dropped before the
 * new one is made.
 */
#include "game/play/touch/select_block_handler.h"

#include "board/view/play_game_view.h"

namespace game {

void SelectBlockHandler::Show(const board::PlayGameView& view, engine::Vec3 position) {
    Reset();
    effect.emplace(EffectHandler::CreateEffect("SelectBlock", view.EffectParent(), position));
}

}  // namespace game
