/*
 * Draws a bubble and its foam, both in the stage that the durability gives, and plays its
 * animations. Prepare and OnUpdate redraw from the entity; OnHit only notes the hit type, and
 * OnDestroyEntity shows the break.
 */
#include "game/views/locks/custom_normal_shade_view.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void CustomNormalShadeView::Prepare(board::Tile*, board::DrawMode) {
    Redraw();
    // Started here and not in Redraw, so an update doesn't cut off a running shake.
    animator->Play(AnimatorConstant::Idle);
}

void CustomNormalShadeView::OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw();
}

void CustomNormalShadeView::Redraw() {
    // At 0 it is about to burst, and looks as it did.
    const int stage = Durability() == 0 ? 1 : NearestDrawn("durability", Durability(), 1, 2);
    // Both take the same stage: durability 2 gives bubble_2 and bubble_foam_2, while 1 and 0 both
    // give stage 1.
    sprite->SetSprite(fmt::format("bubble_{}", stage));
    foam->SetSprite(fmt::format("bubble_foam_{}", stage));
}

Task<> CustomNormalShadeView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                    board::HitType hitType) {
    SetLastHitType(hitType);
    return {};
}

Task<> CustomNormalShadeView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    return ShowBreak(playView, ignored, "bubble", "Crash_Bubble");
}

void CustomNormalShadeView::ShowShakeAnimation() {
    animator->Play("shake");
}

void CustomNormalShadeView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("sprite", sprite).Add("foam", foam).Add("animator", animator);
}

}  // namespace game
