/*
 * Borrows the views of two merging pieces, shows them in the two slots of a pooled animation and
 * gives them back. Setup must run first, since it records in guests the parents to which
 * DestroyAsync returns the views.
 */
#include "game/views/effects/spin_combine_animation_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/specials/special_piece_views.h"
#include "resources/pool/pool.h"

namespace game {

void SpinCombineAnimationHandler::Setup(board::EntityView& first, board::EntityView& second) {
    SFXSoundIntervalHelper::Play("bigfirebomb");
    guests = {Take(first, *item1), Take(second, *item2)};
}

SpinCombineAnimationHandler::Guest SpinCombineAnimationHandler::Take(board::EntityView& view,
                                                                     engine::SceneObject& slot) {
    // Read before the view moves, or the way back would be lost.
    engine::SceneObject* const home = view.Object().Parent();
    view.Object().SetParent(slot);
    view.Object().ResetPlace();
    view.ResetRenderers("GameEffect");
    // Views without a combine animation of their own are only carried along.
    if (auto* const special = dynamic_cast<ICombineAnimatable*>(&view)) special->InitCombine();
    return {&view.Object(), home};
}

engine::Task<> SpinCombineAnimationHandler::DestroyAsync() {
    co_await engine::Delay(0.88);
    // The board destroys the pieces next. In this object they would go to its pool with it.
    for (const Guest& guest : guests) {
        // View or parent may have gone during the wait.
        if (guest.view && guest.home) guest.view->SetParent(*guest.home);
    }
    resources::Pool::Abandon(Object());
}

void SpinCombineAnimationHandler::Describe(engine::Fields& fields) {
    fields.Add("item1", item1).Add("item2", item2);
}

}  // namespace game
