/*
 * Runs what the board tools have in common. Enabling a tool clears its hit flag and starts a five
 * second limit; a subclass then waits in WaitForHit until SignalHit sets the flag.
 * OnFinishAnimation, called by the animation or by the limit, hands the object back to the pool.
 */
#include "game/play/boosters/booster_animation_handler.h"

#include "board/view/tile_view.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/views/play/custom_play_game_view.h"
#include "resources/pool/pool.h"

namespace game {
namespace {

constexpr double longestToolSeconds = 5;

}  // namespace

void BoosterAnimationHandler::WhenEnabled() {
    // A pooled tool can be enabled again, and a flag left from its last use would end the next
    // wait at once.
    hasHit = false;
    StartRoutine(FinishAtTheLatest());
}

engine::Task<> BoosterAnimationHandler::FinishAtTheLatest() {
    co_await engine::Delay(longestToolSeconds);
    foundation::Debugger::Warning("The animation of " + Object().Name() + " never called OnFinishAnimation");
    // The call is virtual, so a subclass undoes its own changes also when the limit runs out.
    OnFinishAnimation();
}

engine::Task<bool> BoosterAnimationHandler::WaitForHit() {
    // The handle reads as null once the tool is gone, which ends the wait with false.
    const engine::Handle<BoosterAnimationHandler> self = this;
    co_await engine::WaitUntil([self] { return !self || self->hasHit; });
    co_return self.Get() != nullptr;
}

void BoosterAnimationHandler::OnFinishAnimation() {
    resources::Pool::Abandon(Object());
}

engine::Vec3 BoosterAnimationHandler::PlaceOf(const CustomPlayGameView& view, const board::Tile& tile) {
    const board::TileView* const tileView = view.GetTileView(tile);
    if (!tileView) throw std::runtime_error("a booster is aimed at a tile that isn't drawn");
    return tileView->Object().WorldPosition();
}

void BoosterAnimationHandler::PutBackButton(BoosterType type) {
    if (IngameBoosterHandler::SelectedIngameBooster()) return;
    if (BoosterHandler* const button = BoosterData::GetBoosterButton(type))
        button->SetSortingOrderToDefault();
}

void BoosterAnimationHandler::Describe(engine::Fields& fields) {
    fields.Operation("OnFinishAnimation", [this] { OnFinishAnimation(); });
}

}  // namespace game
