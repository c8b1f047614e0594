/*
 * Holds the ways in which climbers leave the top, rise and come into being. A climber moves only
 * from an unlocked tile, and the locks that go with a swap or a new climber keep it from being
 * moved again meanwhile. FindAbove decides when a climber is at the top and, for one of the rise
 * strategies, where it goes next. New climbers replace pieces on changer tiles.
 */
#include "board/entities/paths/climber_strategies.h"

#include "board/entities/paths/tile_exchange.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "board/model/grid/rect.h"
#include "board/model/rules/interaction_helper.h"

#include <algorithm>

namespace board {
namespace {

bool HasMovableClimber(const Tile& tile) {
    return tile.HasEntity(EntityIndex::CLIMBER_PIECE) && !tile.IsLocked() && tile.CanMove();
}

// The nearest tile above that is wanted, seen through those that pieces fall through.
template <typename Wanted>
Tile* FindAbove(Tile& start, Wanted isWanted) {
    // A breadth-first search: tiles that let pieces through are added while the loop runs, which
    // is why it goes by index. A tile that neither lets pieces through nor is wanted closes its
    // branch, and so does one with a creator.
    TileSet reached;
    reached.Append(start);
    for (size_t next = 0; next < reached.size(); ++next) {
        for (Tile* above : reached[next]->RiseDirectionTiles()) {
            if (above->HasCreator()) continue;
            if (above->CanPassThrough()) {
                reached.Add(*above);
            } else if (above != &start && isWanted(*above)) {
                return above;
            }
        }
    }
    return nullptr;
}

bool HasReachedTop(Tile& tile) {
    // Any tile that cannot be passed through counts here, even one the climber cannot swap with,
    // so a climber under a blocker is not at the top.
    return HasMovableClimber(tile) && !FindAbove(tile, [](const Tile&) { return true; });
}

bool HasClimberBelow(const Tile& tile) {
    return std::ranges::any_of(tile.DropDirectionTilesInARow(), [&](const Tile* below) {
        return below != &tile && HasMovableClimber(*below);
    });
}

}  // namespace

void ClimberTopRandomNormalStrategy::HandleTopClimbers(PlayGameController& controller) {
    for (Tile* tile : controller.Tiles()) {
        if (!HasReachedTop(*tile)) continue;
        // A climber with none below it just goes. Otherwise a cube takes its place, so that the
        // tile is filled when the rise that follows tries to bring the next one up.
        if (!HasClimberBelow(*tile)) {
            tile->DestroyEntity(tile->Piece(), HitType::NONE, Ignore::Mission);
            continue;
        }
        const ColorIndex color = controller.CalculateRandomColor();
        Entity* const cube = controller.CreateNeededEntity(EntityIndex::NORMAL_PIECE);
        if (!cube) continue;
        cube->As<IColor>()->SetColor(color);
        tile->SetEntity(*cube, Ignore::Mission);
    }
}

std::vector<ClimberSwap> BaseClimberRiseStrategy::RiseClimbers(PlayGameController& controller,
                                                               std::span<Tile* const> startTiles) {
    std::vector<ClimberSwap> swaps;
    for (Tile* start : startTiles) {
        RiseClimber(controller, *start, swaps);
        for (Tile* tile : start->DropDirectionTilesInARow())
            RiseClimber(controller, *tile, swaps);
    }
    return swaps;
}

void BaseClimberRiseStrategy::RiseClimber(PlayGameController& controller, Tile& tile,
                                          std::vector<ClimberSwap>& swaps) const {
    Tile* const target = HasMovableClimber(tile) ? GetSwitchableTile(tile) : nullptr;
    if (!target || WallChecker::HasWall(tile, *target) || !RectChecker::HasSpace(controller, *target, tile) ||
        !TileExchange::CanSwap(tile, *target)) {
        return;
    }
    // Braces evaluate in order, so both tiles are locked before the swap starts. The locks live in
    // the record, so a tile reached from two starts does not lift its climber twice.
    swaps.push_back({TileLock(tile), TileLock(*target),
                     InteractionHelper::SwapAsync(controller, tile, *target, SwapReason::CLIMBER)});
}

Tile* ClimberRiseImpassableWallStrategy::GetSwitchableTile(Tile& tile) const {
    const std::span<Tile* const> above = tile.RiseDirectionTiles();
    // Only direct neighbours are looked at, while ClimberRisePassThroughStrategy also searches
    // beyond those that let pieces through.
    const auto target = std::ranges::find_if(above, &Tile::CanMove);
    return target == above.end() ? nullptr : *target;
}

Tile* ClimberRisePassThroughStrategy::GetSwitchableTile(Tile& tile) const {
    return FindAbove(tile, [](const Tile& above) { return above.CanMove(); });
}

std::vector<engine::Task<>> ClimberChangePieceStrategy::ChangeClimbers(PlayGameController& controller) {
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates), [this](const Tile* tile) {
        return tile->HasEntity(EntityIndex::CLIMBER_CHANGER) && !tile->IsLocked() && tile->Piece() &&
               !tile->PreventClimberChange() && IsChangablePiece(*tile->Piece());
    });
    if (candidates.empty()) return {};
    // The sample only serves to look up the spawn setting; it is not placed on the board.
    const Entity* const sample = controller.CreateNeededEntity(EntityIndex::CLIMBER_PIECE);
    SpawnPieceGlobalSetting* const setting =
        sample ? controller.GetSpawnPieceGlobalSetting(*sample) : nullptr;
    if (!setting) return {};

    // If there are five candidates and the setting allows two climbers, the shuffle picks which
    // two tiles get them. CanSpawn is asked again for each tile, and the first refusal ends the
    // round.
    Shuffle(candidates, controller.Random());
    std::vector<engine::Task<>> creations;
    for (Tile* tile : candidates) {
        Entity* const climber = setting->CanSpawn(controller) ? setting->Spawn(controller) : nullptr;
        if (!climber) break;
        creations.push_back(Spawn(controller, *tile, *climber));
    }
    return creations;
}

engine::Task<> ClimberChangePieceStrategy::Spawn(PlayGameController& controller, Tile& tile,
                                                 Entity& climber) {
    PlayTileExtension::DestroyEntityWithAbility(tile, controller, tile.Piece(), HitType::NONE);
    tile.SetEntity(climber);
    // The lock lasts until the view has shown the climber; without a view it ends at once.
    const TileLock lock(tile);
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnMakeEntity(tile, climber, MakeEntityReason::CLIMBER);
    }
}

}  // namespace board
