/*
 * Moves a matched cube from its tile to the tapped one and tells its owner when the view may go.
 * OnMatch starts the slide and sets the flag by which OnHit chooses what to wait for. Both use the
 * same delay, so the wait covers the slide.
 */
#include "game/views/cubes/matchable_view.h"

#include "board/view/entity_view.h"
#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "game/board/setup/game_parameters_manager.h"

#include <utility>

namespace game {

using namespace engine;

int MatchableView::GetDelay() {
    return GameParametersManager::Instance().matchDelay;
}

void MatchableView::OnMatch(board::EntityView& view, const board::PlayGameView& playView,
                            const board::Tile& start, const board::Tile& end) {
    // Sets the flag and tests its old value in one step, so a repeated call leaves the running
    // slide alone.
    if (std::exchange(matched, true)) return;
    view.StopMove();
    MoveByTween(view, playView, start, end);
}

void MatchableView::MoveByTween(board::EntityView& view, const board::PlayGameView& playView,
                                const board::Tile& start, const board::Tile& end) {
    // Over everything that it passes, the frame and the holes of the board too.
    view.ResetRenderers("GameEffect");
    constexpr float aboveAllRows = -500;
    SceneObject& object = view.Object();
    object.SetLocalPosition({object.LocalPosition().Flat(), aboveAllRows});
    // The target is local to the start tile, so the difference between both tiles is enough. For
    // an end tile two columns to the right it is two tile widths in x.
    const Vec3 way = playView.GetTilePosition(end) - playView.GetTilePosition(start);
    MoveLocal(object, {way.Flat(), aboveAllRows}, GetDelaySecond()).SetEase(Ease::InBack);
}

Task<> MatchableView::OnHit(board::EntityView& view) const {
    // The full delay is counted from this call, not from the start of the slide.
    if (matched) {
        co_await Delay(GetDelaySecond());
    } else {
        co_await ScaleTo(view.Object(), 0.f, GetDelaySecond());
    }
}

}  // namespace game
