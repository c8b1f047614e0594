/*
 * Gathers the tiles on one side of the blocker, keeps those with a destroyable piece and hits each
 * one when the effect reaches it.
 */
#include "board/abilities/direction_clear_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

namespace board {

engine::Task<> DirectionClearAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.empty()) return {};
    Tile& start = *targets[0];
    SetTileOnActivated(start);
    if (!start.Piece() || start.Piece()->GetParameterType() != typeid(DirectionClearParameter)) return {};

    std::vector<Tile*> tiles;
    TileSearchUtility::FindAdjacentTile(controller, &start, clearDirection, tiles);
    // Filtered before the effect starts, so a tile dropped here is neither locked nor hit.
    std::erase_if(
        tiles, [](const Tile* tile) { return !tile->Piece() || !tile->Piece()->Answers(Rule::CanDestroy); });
    // Must come before the effect, because the callback asks for HasSpread() only when a tile is
    // reached.
    MergeSpread(start.CanInfectSpread());
    return ShowAbility(
        controller, *this, targets, tiles, TileLock::Kind::Full, [this, &controller](Tile& tile) {
            PlayTileExtension::HitInfinite(tile, controller, HitType::ABILITY, this, HasSpread());
        });
}

}  // namespace board
