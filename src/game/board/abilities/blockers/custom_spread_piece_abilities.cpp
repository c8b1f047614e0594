/*
 * Narrows where thrown pieces may land and adapts three throwing abilities to that. CanThrowTile
 * judges the state of a tile and CanThrow what stands on it; the abilities inherit both through
 * CustomThrow. Around the base run they add a drop lock, a delay or a shorter list of candidates.
 */
#include "game/board/abilities/blockers/custom_spread_piece_abilities.h"

#include "board/model/controller/then.h"
#include "engine/core/tasks/waits.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>

namespace game {

using namespace board;

template <typename Base>
bool CustomThrow<Base>::CanThrowTile(const Tile& destTile, const PlayGameController& controller) const {
    // The special piece that the player has earned would find its place taken.
    const auto& play = static_cast<const CustomPlayGameController&>(controller);
    if (&destTile == play.PivotTile() && destTile.IsLocked()) return false;
    return destTile.Visible() && controller.IsInsideCurrentCamera(destTile);
}

template <typename Base>
bool CustomThrow<Base>::CanThrow(const Tile& destTile, const Entity&) const {
    if (Glintberry::CheckEntity(destTile)) return false;
    // A cube that is breaking has yet to count for its goal.
    const Entity* const piece = destTile.Piece();
    // An empty tile passes. Anything on the piece layer other than a normal piece at rest is
    // refused.
    return !piece ||
           (piece->Index() == EntityIndex::NORMAL_PIECE && piece->MatchState() == MatchState::READY);
}

// The header declares both instantiations extern, so other units link against these. A further
// base needs a line here and one there.
template class CustomThrow<SpreadPieceRandomAbility>;
template class CustomThrow<SpreadTreasurePieceAbility>;

engine::Task<> CustomSpreadPieceNearbyAbility::Run(PlayGameController& controller,
                                                   std::span<Tile* const> targets) {
    // Without this, targets[0] below would be read from an empty span.
    if (targets.empty()) return {};
    return LockWhile(*targets[0], TileLock::Kind::Drop, CustomThrow::Run(controller, targets));
}

Ability* CustomSpreadPieceNearbyAbility::Clone(Arena& arena) const {
    auto* const copy = static_cast<CustomSpreadPieceNearbyAbility*>(CloneOf(*this, arena));
    // The copied pointer would still name the blast of the original. A clone spares its pieces
    // from a blast only after its own SetHitAbility.
    copy->hitAbility = nullptr;
    return copy;
}

void CustomSpreadPieceNearbyAbility::OnTileComplete(PlayGameController& controller, Tile& tile) {
    CustomThrow::OnTileComplete(controller, tile);
    tile.AddResistanceFromAbility(hitAbility);
}

engine::Task<> CustomSpreadTreasurePieceAbility::Run(PlayGameController& controller,
                                                     std::span<Tile* const> targets) {
    constexpr double openingSeconds = 0.1;
    // Without a view nobody sees the pause, so the throw starts at once.
    if (controller.View()) co_await engine::Delay(openingSeconds, controller.CancellationToken());
    co_await CustomThrow::Run(controller, targets);
}

bool CustomSpreadPieceAbility::CanThrow(const Tile& destTile, const Entity& throwEntity) const {
    if (destTile.HasEntityByCompareTo(&throwEntity) || !CustomThrow::CanThrow(destTile, throwEntity))
        return false;
    const Tile* const below = destTile.Down();
    // An empty tile needs support: the end of the column, a piece or a glintberry right below.
    // With two empty tiles above a piece, the lower one qualifies and the upper one does not.
    return destTile.Piece() || !below || below->Piece() || Glintberry::CheckEntity(*below);
}

std::vector<Tile*> CustomSpreadPieceAbility::GetCandidateTiles(PlayGameController& controller,
                                                               std::span<Tile* const> targets) {
    std::vector<Tile*> candidates = CustomThrow::GetCandidateTiles(controller, targets);
    // The first group of two or more in the order of play is spared, and the search stops there.
    // With groups of 1, 3 and 5 tiles in that order, the 3 leave the candidates and the 5 stay.
    // The list may end up empty.
    for (const Tile* tile : controller.PlayingTiles()) {
        const TileSet* const group = tile->CachedColorConnectedTiles();
        if (!group || group->size() < 2) continue;
        std::erase_if(candidates, [group](const Tile* candidate) { return group->Contains(*candidate); });
        break;
    }
    return candidates;
}

}  // namespace game
