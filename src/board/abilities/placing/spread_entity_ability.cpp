/*
 * Throws copies of an entity in batches until the count is used up or the time runs out. Run
 * guards ThrowAll, which asks SearchDestination for free tiles, starts a batch on them through
 * CreateSpreadEntities and tries again later for the rest. SpreadAsync shows a batch and reports
 * each landing to OnTileComplete, where the board gets its entity. The remaining count lives in
 * the ability itself, so a second Run goes on from what the first one left.
 */
#include "board/abilities/placing/spread_entity_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "board/model/rules/editor_logger.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {

engine::Task<> AbstractSpreadEntityAbility::Run(PlayGameController& controller,
                                                std::span<Tile* const> targets) {
    if (targets.empty()) co_return;
    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    try {
        engine::Task<> thrown = ThrowAll(controller, {targets.begin(), targets.end()});
        co_await thrown;
    } catch (const engine::TaskCancelled&) {
        // Who waits for it must not go on with a play that has ended.
        throw;
    } catch (const std::exception& error) {
        foundation::Debugger::Error(fmt::format("SpreadPieceAbility.Run: Exception : {}", error.what()));
    }
}

// Takes the targets by value, because they must stay valid in the coroutine's frame across its
// waits.
engine::Task<> AbstractSpreadEntityAbility::ThrowAll(PlayGameController& controller,
                                                     std::vector<Tile*> targets) {
    TaskGroup batches;
    for (double elapsed = 0; pieceCount > 0;) {
        std::vector<Tile*> tiles = SearchDestination(controller, pieceCount, targets);
        if (!tiles.empty()) {
            // The count drops as a batch starts, not as it lands, so the next search asks only for
            // the rest. With 5 to throw and 3 free tiles, 2 remain and the next try looks for 2.
            pieceCount -= static_cast<int>(tiles.size());
            EditorLogger::Log("CreateSpreadEntities: {}: remain: {}", tiles.size(), pieceCount);
            // The batch isn't awaited here; it flies on while the loop looks for more tiles.
            batches.Add(CreateSpreadEntities(controller, targets, std::move(tiles)));
        }
        if (pieceCount <= 0) break;
        if (elapsed >= timeOut) {
            foundation::Debugger::Warning(
                fmt::format("SpreadPieceAbility.Run: Time Out: {:.1f}, {}", elapsed, pieceCount));
            // Batches still in flight are handed to the controller, since this coroutine returns
            // without waiting for them.
            controller.Start(batches.End());
            co_return;
        }
        // The time is measured and not taken from RetrySeconds, which may be 0; adding that would
        // leave elapsed at 0 and the loop without an end when no tile comes free.
        const double before = engine::FrameLoop::Current().Time();
        co_await engine::Delay(RetrySeconds(), controller.CancellationToken());
        elapsed += engine::FrameLoop::Current().Time() - before;
    }
    co_await batches.End();
}

std::vector<Tile*> AbstractSpreadEntityAbility::SearchDestination(PlayGameController& controller,
                                                                  int searchCount,
                                                                  std::span<Tile* const> targets) {
    std::vector<Tile*> tiles = GetCandidateTiles(controller, targets);
    // The minimum keeps resize from growing the list, which would append null tiles.
    tiles.resize(std::min(tiles.size(), static_cast<size_t>(searchCount)));
    return tiles;
}

std::vector<Tile*> AbstractSpreadEntityAbility::GetCandidateTiles(PlayGameController& controller,
                                                                  std::span<Tile* const> targets) {
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates), [&](const Tile* tile) {
        return !ignoreTiles.Contains(*tile) && std::ranges::count(targets, tile) == 0 &&
               CanThrowTile(*tile, controller) && CanThrow(*tile, *createEntity);
    });
    // Sorting comes last and decides who is thrown at, as SearchDestination cuts the list from its
    // end.
    SetCandidateOrder(candidates, controller);
    return candidates;
}

bool AbstractSpreadEntityAbility::CanThrowTile(const Tile& destTile,
                                               const PlayGameController& controller) const {
    return destTile.Visible() && controller.IsInsideCurrentCamera(destTile) && !destTile.IsLocked() &&
           !destTile.IsLockedDrop() && destTile.IsStable();
}

// The tile must hold a piece with the NormalPiece trait, which the copy will replace, and no
// entity that compares equal to the thrown one.
bool AbstractSpreadEntityAbility::CanThrow(const Tile& destTile, const Entity& throwEntity) const {
    return destTile.Piece() && destTile.Piece()->Has(Trait::NormalPiece) &&
           !destTile.HasEntityByCompareTo(&throwEntity);
}

engine::Task<> AbstractSpreadEntityAbility::CreateSpreadEntities(PlayGameController& controller,
                                                                 std::vector<Tile*> targets,
                                                                 std::vector<Tile*> tiles) {
    // The callback holds this ability and the controller by reference. A batch can outlast Run
    // after a time-out, so both have to live until its last landing.
    return SpreadAsync(controller, std::move(targets), std::move(tiles),
                       [this, &controller](Tile& tile) { OnTileComplete(controller, tile); });
}

engine::Task<> AbstractSpreadEntityAbility::SpreadAsync(PlayGameController& controller,
                                                        std::vector<Tile*> targets, std::vector<Tile*> tiles,
                                                        TileCallback onLanding) {
    IPlayGameView* const view = controller.View();
    // Without a view nothing flies: all copies land at once, in list order, before the first wait.
    if (!view) {
        for (Tile* tile : tiles)
            onLanding(*tile);
        co_return;
    }
    engine::Task<> prepared = view->OnPrepareAbility(*this, targets, tiles, [](Tile&) {});
    co_await prepared;
    // This clone is only for the view to show in flight. Each tile gets another one of its own in
    // OnTileComplete.
    Entity& shown = *createEntity->Clone(controller.Arena());
    engine::Task<> landed = ActWhenReached(tiles, std::nullopt, onLanding, [&](TileCallback reach) {
        return view->OnSpreadPiece(*targets[0], tiles, shown, std::move(reach));
    });
    co_await landed;
}

void AbstractSpreadEntityAbility::OnTileComplete(PlayGameController& controller, Tile& tile) {
    Entity& entity = *createEntity->Clone(controller.Arena());
    // The creation hook runs while the entity is not yet on the tile.
    entity.OnCreateInGame(controller);
    tile.SetEntity(entity, {Ignore::Mission, Ignore::Effect});
}

}  // namespace board
