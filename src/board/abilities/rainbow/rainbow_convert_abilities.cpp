/*
 * Converts or hits all tiles of a rainbow merge, chosen in one go before anything is shown. Run
 * gathers the merge, asks the level's strategy for the tiles to convert and those to hit, and
 * passes their union to ShowAbility, which calls back into Activate for a tile. The list of tiles
 * to convert is shared state: Activate uses it up, and IsConvertTile reads it.
 */
#include "board/abilities/rainbow/rainbow_convert_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/merged_pieces.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"

#include <algorithm>

namespace board {

bool RainbowConvertAbility::IsConvertTile(const Tile& tile) const {
    return std::ranges::count(affectedTilesForConvert, &tile) > 0;
}

engine::Task<> RainbowConvertAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    MergeSpread(MergedPieces::HaveSpread(targets));
    SetTileOnActivated(*targets[0]);
    const ColorIndex targetColor = RainbowRules::GetTargetColor(controller, *targets[1]);
    // Leaves before Gather, so the merged pieces stay on the board.
    if (!targetColor.IsRealColor()) {
        EditorLogger::LogWarning("A rainbow found no colour to convert");
        co_return;
    }
    const ColorIndex color = RainbowRules::GetConvertColor(*targets[1], targetColor);
    RainbowRules::Gather(controller, targets);

    const IRainbowConvertStrategy& strategy = RainbowRules::GetStrategy(controller);
    const std::vector<Tile*> none;
    affectedTilesForConvert = strategy.GetAffectedTilesForConvert(controller, targetColor).value_or(none);
    TileSet affected;
    for (Tile* tile : affectedTilesForConvert)
        affected.Add(*tile);
    for (Tile* tile : strategy.GetAffectedTilesForHit(controller, targetColor).value_or(none))
        affected.Add(*tile);
    // The rainbow's own tile joins in when there is no colour to convert to.
    if (color == ColorIndex::NO_COLOR) affected.Add(*targets[0]);

    // Locks the second and third target until Run ends; subspan needs at least three targets.
    const std::vector<TileLock> dropLocks = LockTiles(targets.subspan(1, 2), TileLock::Kind::Drop);
    engine::Task<> shown = ShowAbility(controller, *this, targets, affected, TileLock::Kind::Full,
                                       [&](Tile& tile) { Activate(controller, tile, color); });
    co_await shown;
}

void RainbowConvertAbility::Activate(PlayGameController& controller, Tile& tile, ColorIndex color) {
    // Erasing the entry makes the conversion happen once. If the same tile is activated again, it
    // is no longer listed and takes a hit instead.
    if (std::erase(affectedTilesForConvert, &tile) > 0) {
        RainbowRules::Convert(controller, tile, CreateEntity(controller, color), color);
    } else {
        RainbowRules::HitThrough(controller, tile, HitType::RAINBOW_CONVERT, *this);
    }
}

}  // namespace board
