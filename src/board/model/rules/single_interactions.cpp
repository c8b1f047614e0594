/*
 * Turns a touch on one piece, or an ability that was chosen, into a pooled interaction that can be
 * ranked, run and logged. Get takes an object from the controller's pools and fills it in. Execute
 * and ToString read what Get stored, so they must come after it, and Execute hands the work to
 * PlayTileExtension or to the ability itself.
 */
#include "board/model/rules/single_interactions.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_pools.h"
#include "board/model/rules/match_condition.h"

#include <fmt/format.h>

namespace board {

Pooled<SingleTouchInteraction> SingleTouchInteraction::Get(PlayGameController& controller, Tile& tile) {
    Pooled<SingleTouchInteraction> touch = controller.Pools().singleTouches.Get();
    touch->tiles = {&tile};
    touch->priority = 0;
    // The first condition that gives a no-colour match sets the priority, and later ones are not
    // asked. With none it stays 0.
    for (const MatchCondition* condition : controller.MatchConditions()) {
        if (const NoColorMatchCondition* ranking = condition->AsNoColorMatch()) {
            touch->priority = ranking->HintPriority();
            break;
        }
    }
    return touch;
}

engine::Task<> SingleTouchInteraction::Execute(PlayGameController& controller, int) {
    Tile& tile = *tiles[0];
    return PlayTileExtension::HitAsync(tile, controller, HitType::SINGLE_TOUCH_ACTIVATION, nullptr,
                                       tile.CanInfectSpread());
}

std::string SingleTouchInteraction::ToString() const {
    return fmt::format("[SingleTouch, {}]", tiles[0]->ToString());
}

Pooled<AbilityInteraction> AbilityInteraction::Get(PlayGameController& controller, Ability& ability,
                                                   std::span<Tile* const> tiles) {
    Pooled<AbilityInteraction> use = controller.Pools().abilities.Get();
    use->selectedAbility = &ability;
    // Copies the pointers, so the caller's list may go once Get has returned.
    use->tiles.assign(tiles.begin(), tiles.end());
    return use;
}

// The task works on a span over this object's own tiles, so the interaction must live, with its
// tiles unchanged, until the task has ended.
engine::Task<> AbilityInteraction::Execute(PlayGameController& controller, int) {
    if (EditorLogger::EnableLog()) EditorLogger::Log("ExecuteAbility: {}", ToString());
    return ExecuteAbility(controller, *selectedAbility, tiles);
}

engine::Task<> AbilityInteraction::ExecuteAbility(PlayGameController& controller, Ability& ability,
                                                  std::span<Tile* const> tiles) {
    return ability.Run(controller, tiles);
}

std::string AbilityInteraction::ToString() const {
    return fmt::format("[{}, {}]", selectedAbility->ToString(), JoinTiles(tiles));
}

}  // namespace board
