/*
 * Helpers for abilities born from a merge, working on the second and third targets, where the
 * merged pieces stand. TakeAbility and TakeColor read the piece on a tile and throw when it has
 * nothing to give, so call them before Destroy.
 */
#include "board/abilities/merged_pieces.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>
#include <stdexcept>

namespace board::MergedPieces {
namespace {

// The first target is where the merge happens and is left out. Targets beyond the third are
// ignored.
std::span<Tile* const> MergedTiles(std::span<Tile* const> targets) {
    if (targets.size() < 3) throw std::logic_error("A merge fires on three tiles");
    return targets.subspan(1, 2);
}

}  // namespace

void Destroy(std::span<Tile* const> targets) {
    for (Tile* tile : MergedTiles(targets))
        tile->DestroyEntity(tile->Piece());
}

// The hits name no ability as their source.
void HitTiles(PlayGameController& controller, std::span<Tile* const> targets, bool hasSpread) {
    for (Tile* tile : MergedTiles(targets))
        PlayTileExtension::Hit(*tile, controller, HitType::ABILITY, nullptr, hasSpread);
}

bool HaveSpread(std::span<Tile* const> targets) {
    return std::ranges::any_of(MergedTiles(targets),
                               [](const Tile* tile) { return tile->CanInfectSpread(); });
}

Ability& TakeAbility(PlayGameController& controller, const Tile& tile, bool hasSpread) {
    Entity* const piece = tile.Piece();
    // The piece gets its notice before its ability is read, so whatever the notice changes is
    // already in what is taken. The ability is handed over itself, not as a copy, and the merged
    // spread stays with it.
    if (piece) piece->OnBeforeDestroy(controller);
    if (!piece || !piece->Ability()) throw std::logic_error("The merged piece has nothing to fire");
    piece->Ability()->MergeSpread(hasSpread);
    return *piece->Ability();
}

ColorIndex TakeColor(Ability& ability, const Tile& tile) {
    const IColor* const piece = tile.Piece() ? tile.Piece()->As<IColor>() : nullptr;
    if (!piece) throw std::logic_error("The merged piece has no colour");
    // An ability without a colour is left as it is, and the caller still learns the colour of the
    // piece.
    if (IColor* const colored = ability.AsColor()) colored->SetColor(piece->Color());
    return piece->Color();
}

}  // namespace board::MergedPieces
