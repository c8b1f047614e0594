/*
 * Shows a rainbow over the origin of an ability and sends beams from it to the affected tiles.
 * Animate waits in AnimateBeams until the last beam is due, lets the rainbow fade, then calls
 * SendComplete and clears the beams. The subclasses differ in when they report tiles: one by one
 * in OnArrivedBeam, or together in SendComplete.
 */
#include "game/views/effects/rainbow_animator.h"

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/board/custom_tile_view.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/effects/heading.h"
#include "game/views/specials/special_piece_views.h"

#include <algorithm>

namespace game {

using namespace engine;

Task<> RainbowAnimator::Animate() {
    CustomRainbowPiece entity(color == board::ColorIndex::NONE ? board::ColorIndex::RANDOM : color);
    const board::ViewHolder holder = fired.view.CreateFlyingView(entity, fired.Origin());
    holder->ResetRenderers("GameEffect");
    // Asked again after the beams, since the view may have gone in the meantime.
    const Handle<CustomRainbowPieceView> rainbowEntityView =
        dynamic_cast<CustomRainbowPieceView*>(holder.Get());
    if (rainbowEntityView) {
        rainbowEntityView->AnimateAppear();
    } else {
        foundation::Debugger::Warning("Cannot Find CustomRainbowPieceView");
    }
    SFXSoundIntervalHelper::Play("rainbow");
    co_await AnimateBeams();
    if (rainbowEntityView) rainbowEntityView->AnimateDisappear();
    co_await SendComplete();
    // Only now, because SendComplete may still fade the beams.
    ClearBeams();
}

Task<> RainbowAnimator::AnimateBeams() {
    const GameParametersManager& parameters = GameParametersManager::Instance();
    std::vector<board::Tile*> order = fired.affectedTiles;
    // Shuffles a copy, so the ability's own list keeps its order.
    std::ranges::shuffle(order, Random::Shared());
    double lastLanding = 0;
    for (board::Tile* tile : order) {
        // The beam sent last need not land last. One sent at 0 for 1 second lands at 1, one sent
        // at 0.1 for 0.3 lands at 0.4, so the latest time is kept.
        lastLanding = std::max(lastLanding, FrameLoop::Current().Time() + CreateBeam(*tile));
        co_await Delay(parameters.beamChargeInterval.min);
    }
    // Zero when there are no tiles, or when the last beam has landed during the pause in the loop.
    const double flight = std::max(0.0, lastLanding - FrameLoop::Current().Time());
    co_await Delay(flight + parameters.beamDisappearRamdomDelay.min);
}

double RainbowAnimator::CreateBeam(board::Tile& end) {
    const Vec3 from = fired.view.GetTilePosition(fired.Origin());
    const Vec3 to = fired.view.GetTilePosition(end);
    const Vec2 way = (to - from).Flat();
    const double seconds =
        way.Length() / worldUnit * GameParametersManager::Instance().beamExpandRandomDuration.min;
    HapticHelper::VibrateLevel2();
    EffectHandler* const beam = fired.view.CreateEffect("RainbowBeam", fired.Origin(), HeadingOf(way));
    // Without the effect nothing flies, and AnimateBeams has no landing to wait for.
    if (!beam) return 0;
    beams.emplace_back(beam);
    // Never comes to its end once the beam was cleared.
    MoveLocal(beam->Object(), to, seconds).SetEase(Ease::Linear).OnComplete([this, beam, &end] {
        beam->Object().Get<Animator>()->Play("arrived");
        // The beam was turned towards its tile; what plays on arrival stands upright.
        beam->Object().SetLocalAngle(0);
        if (auto* const tileView = dynamic_cast<CustomTileView*>(fired.view.GetTileView(end)))
            tileView->AnimateRainbow();
        OnArrivedBeam(end);
    });
    return seconds;
}

void RainbowAnimator::DesactivateBeamWithDelay(SceneObject& beam, double seconds) {
    // Narrows the beam to nothing across its width and keeps its length.
    ScaleTo(beam, {0, 1, 1}, GameParametersManager::Instance().beamFadeDuration).SetDelay(seconds);
}

Task<> RainbowHitAnimator::SendComplete() {
    HapticHelper::VibrateLevel2();
    for (const EffectHolder& beam : beams) {
        if (beam) DesactivateBeamWithDelay(beam->Object(), 0);
    }
    // No wait in between, so all tiles are hit in the same frame.
    for (board::Tile* tile : fired.affectedTiles)
        fired.onTileComplete(*tile);
    co_await Delay(0.25);
}

Task<> RainbowConvertAnimator::SendComplete() {
    // The player sees what the cubes have become.
    co_await Delay(0.4);
}

}  // namespace game
