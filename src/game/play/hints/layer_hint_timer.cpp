/*
 * Rings the last few tiles that hold NORMAL_SHADE while the player lets the board wait.
 * UpdateTimer counts the waiting frames, checks that the level has such a mission at all, and then
 * starts ShowHint. The markers live inside that task, so they go when it finishes or when Reset
 * drops it.
 */
#include "game/play/hints/layer_hint_timer.h"

#include "board/model/grid/tile.h"
#include "board/model/rules/mission.h"
#include "board/view/play_game_view.h"
#include "game/ui/widgets/effect_handler.h"

#include <algorithm>
#include <list>

namespace game {

using board::EntityIndex;

void LayerHintTimer::Reset() {
    showHint = {};
    disabled = false;
    elapsedTime = 0;
}

void LayerHintTimer::UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) {
    // The order counts: HasWaited adds the frame's time, so it must not run while markers stand. A
    // round thus takes about 8.5 seconds, 5 of waiting and 3.5 of showing.
    if (disabled || !showHint.IsDone() || !HasWaited(controller, 5)) return;
    elapsedTime = 0;
    disabled = !HasShadeMission(controller);
    if (!disabled) showHint = ShowHint(controller, view);
}

bool LayerHintTimer::HasShadeMission(const board::PlayGameController& controller) {
    return std::ranges::any_of(controller.Missions(), [](const board::Mission* mission) {
        return mission && mission->MissionEntity() &&
               mission->MissionEntity()->Index() == EntityIndex::NORMAL_SHADE;
    });
}

engine::Task<> LayerHintTimer::ShowHint(board::PlayGameController& controller,
                                        const board::PlayGameView& view) {
    const auto hasShade = [](const board::Tile* tile) { return tile->HasEntity(EntityIndex::NORMAL_SHADE); };
    const auto count = std::ranges::count_if(controller.PlayingTiles(), hasShade);
    // One to five tiles get markers; six or more are easy enough to find.
    if (count == 0 || count >= 6) co_return;
    std::list<EffectHolder> effects;
    for (const board::Tile* tile : controller.PlayingTiles()) {
        if (!hasShade(tile)) continue;
        effects.emplace_back(
            EffectHandler::CreateEffect("LayerAlarm", view.EffectParent(), view.GetTilePosition(*tile)));
    }
    co_await engine::Delay(3.5);
}

}  // namespace game
