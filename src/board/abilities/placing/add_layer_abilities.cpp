/*
 * Puts layers on tiles: shade, durable covers and movable match locks. Each Run goes through its
 * tiles, uses Thicken where the layer already lies and Lay where it is new, then passes the tiles
 * to OwnView::AfterRun. They differ in which tiles they accept, and shade leaves that choice to a
 * strategy that can be replaced.
 */
#include "board/abilities/placing/add_layer_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace board {
namespace {

// The sum is capped at the maximum but never falls below 1: durability 2 with 3 added and a
// maximum of 4 gives 4. A layer already above the maximum is brought down to it. A layer without
// durability is left alone, and no change is reported.
void Thicken(PlayGameController& controller, Tile& tile, Entity& layer, int added, int maxDurability) {
    IDurability* const durable = layer.As<IDurability>();
    if (!durable) return;
    durable->SetDurability(std::max(std::min(durable->Durability() + added, maxDurability), 1));
    controller.OnChangeEntity(tile, layer);
}

// The layer gets its display type and durability before it goes onto the tile, so the tile
// receives it complete. If the controller creates none, the tile stays as it was.
void Lay(PlayGameController& controller, Tile& tile, EntityIndex kind, int durability, int displayType = 0) {
    Entity* const layer = controller.CreateNeededEntity(kind);
    if (!layer) return;
    layer->SetDisplayType(displayType);
    if (IDurability* const durable = layer->As<IDurability>()) durable->SetDurability(durability);
    tile.SetEntity(*layer);
}

// Pieces are judged by whether they can be destroyed, other layers by their place in the order:
// those up to PANEL keep shade off, except PUZZLE and shade itself. Shade must pass, or it could
// never be thickened.
bool KeepsShadeOff(const Entity* entity) {
    if (entity->Layer() == Layer::PIECE) return !entity->Answers(Rule::CanDestroy);
    return entity->Layer() <= Layer::PANEL && entity->Layer() != Layer::PUZZLE &&
           entity->Index() != EntityIndex::NORMAL_SHADE;
}

}  // namespace

bool AddShadeAbilityStrategy::CanAffectTile(const PlayGameController& controller, const Tile& tile) const {
    return tile.Visible() && controller.IsInsideCurrentCamera(tile) &&
           std::ranges::none_of(tile.Entities(), KeepsShadeOff);
}

AddShadeAbility::AddShadeAbility(int maxDurability, int addDurability, int displayType,
                                 std::span<Tile* const> affectedTiles)
    : maxDurability(maxDurability),
      addDurability(addDurability),
      displayType(displayType),
      affectedTiles(affectedTiles) {
    if (maxDurability < 1) throw std::invalid_argument(fmt::format("maxDurability={}", maxDurability));
    if (addDurability < 1) throw std::invalid_argument(fmt::format("addDurability={}", addDurability));
}

engine::Task<> AddShadeAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    // The targets are kept, so a later run of this object uses the same tiles whatever targets it
    // is given.
    if (affectedTiles.IsEmpty()) affectedTiles = TilePlaces(targets);
    const std::vector<Tile*> tiles = affectedTiles.On(controller);
    for (Tile* tile : tiles) {
        if (!strategy->CanAffectTile(controller, *tile)) continue;
        // Only shade of the same display type is thickened. Beside shade of another type a new
        // layer is laid.
        if (Entity* const shade = tile->GetEntity(EntityIndex::NORMAL_SHADE, displayType)) {
            Thicken(controller, *tile, *shade, addDurability, maxDurability);
        } else {
            Lay(controller, *tile, EntityIndex::NORMAL_SHADE, addDurability, displayType);
        }
    }
    return OwnView::AfterRun(controller, *this, tiles, tiles);
}

// A cover that is already there is thickened without asking CanCover, which decides only about new
// ones. Null targets are passed over.
engine::Task<> AddCoverAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    for (Tile* tile : targets) {
        if (Entity* const cover = tile ? tile->GetEntity(EntityIndex::DURABLE_COVER) : nullptr) {
            Thicken(controller, *tile, *cover, 1, maxDurability);
        } else if (CanCover(tile)) {
            Lay(controller, *tile, EntityIndex::DURABLE_COVER, 1);
        }
    }
    return OwnView::AfterRun(controller, *this, targets, targets);
}

bool AddCoverAbility::CanCover(const Tile* tile) const {
    return tile && tile->HasEntity(EntityIndex::NORMAL_PIECE);
}

// Unlike with covers, CanTarget is asked first, so a lock that is already there is thickened only
// while its tile holds a normal piece.
engine::Task<> AddMovableLockAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    for (Tile* tile : targets) {
        if (!CanTarget(tile)) continue;
        if (Entity* const lock = tile->GetEntity(EntityIndex::MOVABLE_MATCH_LOCK)) {
            Thicken(controller, *tile, *lock, 1, maxDurability);
        } else {
            Lay(controller, *tile, EntityIndex::MOVABLE_MATCH_LOCK, 1);
        }
    }
    return OwnView::AfterRun(controller, *this, targets, targets);
}

bool AddMovableLockAbility::CanTarget(const Tile* tile) const {
    return tile && tile->Piece() && tile->Piece()->Has(Trait::NormalPiece);
}

}  // namespace board
