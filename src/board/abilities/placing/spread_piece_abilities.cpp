/*
 * Specialises the spread for pieces, with a reservation for each tile that a piece is flying to.
 * CreateSpreadEntities puts a placeholder and a lock on all tiles of a batch before the first one
 * is shown, and each landing swaps the placeholder for the real piece. The concrete kinds differ
 * in how they order the candidates: by distance, at random, or by height for treasure, which also
 * replaces the search to favour columns with a goal.
 */
#include "board/abilities/placing/spread_piece_abilities.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "board/model/grid/rect.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <map>

namespace board {
namespace {

// Keeps a tile for a piece that is on its way. The tile is as it was when this goes, also when the piece
// never arrives.
class ReservedTile {
public:
    // The old piece is read in the initialiser list, before the body puts the placeholder over it.
    // It stays null where the layer was empty, and then nothing is put back.
    ReservedTile(Tile& tile, Entity& placeholder)
        : tile(tile), placeholder(placeholder), removed(tile.GetEntity(placeholder.Layer())), lock(tile) {
        // A placeholder that covers a rectangle needs its pivot on this tile before it is placed.
        if (IRect* const rect = placeholder.As<IRect>()) RectExtension::SetPivot(*rect, tile);
        tile.AddOrUpdateEntity(placeholder);
    }
    ReservedTile(const ReservedTile&) = delete;
    ReservedTile& operator=(const ReservedTile&) = delete;
    // Members are destroyed after this body, so the tile is still locked while its old entity
    // returns.
    ~ReservedTile() {
        tile.RemoveEntity(&placeholder);
        if (removed) tile.AddOrUpdateEntity(*removed);
    }

private:
    Tile& tile;
    Entity& placeholder;
    Entity* removed;
    TileLock lock;
};

}  // namespace

AbstractSpreadPieceAbility::AbstractSpreadPieceAbility(int pieceCount, const Entity& createEntity,
                                                       std::span<Tile* const> ignoreTiles, double timeOut)
    : AbstractSpreadEntityAbility(pieceCount, createEntity, ignoreTiles, timeOut) {
    foundation::Debugger::Assert(createEntity.Layer() == Layer::PIECE,
                                 "Use AbstractSpreadEntityAbility for Entity with not PIECE Layer.");
}

engine::Task<> AbstractSpreadPieceAbility::CreateSpreadEntities(PlayGameController& controller,
                                                                std::vector<Tile*> targets,
                                                                std::vector<Tile*> tiles) {
    // Keyed by tile index, so that a landing can end its own reservation. Entries are built in
    // place because ReservedTile can't be copied; those left over are undone when the coroutine's
    // frame goes.
    std::map<int, ReservedTile> reserved;
    for (Tile* tile : tiles)
        reserved.try_emplace(tile->Index(), *tile, *ThrownEntity().Clone(controller.Arena()));
    engine::Task<> landed = SpreadAsync(controller, targets, tiles, [&](Tile& tile) {
        // The reservation has to end first. Its destructor puts the old piece back, which would
        // otherwise overwrite the one that has just landed.
        reserved.erase(tile.Index());
        OnTileComplete(controller, tile);
    });
    co_await landed;
}

void AbstractSpreadPieceAbility::OnTileComplete(PlayGameController& controller, Tile& tile) {
    tile.DestroyEntityForce(Layer::COVER);
    AbstractSpreadEntityAbility::OnTileComplete(controller, tile);
}

void SpreadPieceNearbyAbility::SetCandidateOrder(std::vector<Tile*>& candidates, PlayGameController&) const {
    // Squared distance gives the same order as the true one. From (4, 4), the tile (6, 5) scores 4
    // + 1 = 5 and goes before (4, 7) with 9. Ties keep the order of the playing tiles.
    std::ranges::stable_sort(candidates, {}, [&start = *TileOnActivated()](const Tile* tile) {
        const int dx = tile->X() - start.X();
        const int dy = tile->Y() - start.Y();
        return dx * dx + dy * dy;
    });
}

void SpreadPieceRandomAbility::SetCandidateOrder(std::vector<Tile*>& candidates,
                                                 PlayGameController& controller) const {
    Shuffle(candidates, controller.Random());
}

engine::Task<> SpreadTreasurePieceAbility::Run(PlayGameController& controller,
                                               std::span<Tile* const> targets) {
    // The check waits for the whole run, so it also catches a time-out that left pieces unthrown.
    return Then(AbstractSpreadPieceAbility::Run(controller, targets), [this] {
        foundation::Debugger::Assert(PieceCount() <= 0,
                                     "SpreadTreasurePieceAbility spread less than pieceCount!");
    });
}

std::vector<Tile*> SpreadTreasurePieceAbility::SearchDestination(PlayGameController& controller,
                                                                 int searchCount,
                                                                 std::span<Tile* const> targets) {
    std::vector<Tile*> tiles = GetCandidateTiles(controller, targets);
    std::vector<Tile*> columnPicks;
    for (int x = 0; x < controller.Width(); ++x) {
        // The candidates come sorted with the highest Y first, so the first match is the top free
        // tile of column x.
        const auto best = std::ranges::find(tiles, x, &Tile::X);
        const bool hasGoal = std::ranges::any_of(controller.PlayingTiles(), [&](const Tile* tile) {
            return tile->X() == x && tile->HasEntity(EntityIndex::TREASURE_GOAL);
        });
        if (best != tiles.end() && hasGoal) columnPicks.push_back(*best);
    }
    // The column picks count only if they can serve the whole search. For 2 pieces, 3 picks are
    // shuffled and cut to 2; a single pick is dropped, and the full list is used in its order by
    // height.
    if (std::ssize(columnPicks) >= searchCount) {
        tiles = std::move(columnPicks);
        Shuffle(tiles, controller.Random());
    }
    tiles.resize(std::min(tiles.size(), static_cast<size_t>(searchCount)));
    return tiles;
}

void SpreadTreasurePieceAbility::SetCandidateOrder(std::vector<Tile*>& candidates,
                                                   PlayGameController& controller) const {
    // Each tile draws its key once, before the sort, since a comparison that drew random numbers
    // would not be consistent. The factor 1000 outweighs the random part: Y 8 gives at least 8000
    // and Y 7 at most 7100, so chance only orders tiles of the same row.
    std::vector<int> keys(controller.Tiles().size());
    for (const Tile* tile : candidates)
        keys[static_cast<size_t>(tile->Index())] = tile->Y() * 1000 + controller.Random().Next(0, 100);
    std::ranges::stable_sort(candidates, std::greater<>(),
                             [&](const Tile* tile) { return keys[static_cast<size_t>(tile->Index())]; });
}

}  // namespace board
