/*
 * Plays the hits and the breaking of the spreader pieces. The dispenser answers with sound and
 * animation and makes its caller wait for a part of them, while DestroyWithPieceView only notes
 * the hit type and leaves the breaking to its derived classes.
 */
#include "game/views/spreaders/spreader_views.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"

namespace game {

using namespace engine;

void CustomMissionEntitySpreaderView::Prepare(board::Tile*, board::DrawMode) {
    animator->Play(AnimatorConstant::Idle);
}

Task<> CustomMissionEntitySpreaderView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                              board::HitType hitType) {
    // Noted before the sound is played, as in the other views that play one on a hit.
    SetLastHitType(hitType);
    PlayHitSound("macaronbox_match");
    animator->Play(AnimatorConstant::Hit);
    co_await Delay(0.2);
}

Task<> CustomMissionEntitySpreaderView::OnDestroyEntity(board::PlayGameView&, board::Ignored ignored) {
    // When effects are to be ignored, the sound, the animation and the wait of 0.7 seconds are all
    // left out.
    if (ignored.Has(board::Ignore::Effect)) co_return;
    PlayHitSound("macaronbox_break");
    animator->Play("destroy");
    co_await Delay(0.7);
}

void CustomMissionEntitySpreaderView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("animator", animator);
}

Task<> DestroyWithPieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                   board::HitType hitType) {
    SetLastHitType(hitType);
    // This is no coroutine: the hit type is noted during the call itself, and the empty task
    // brings no delay.
    return {};
}

}  // namespace game
