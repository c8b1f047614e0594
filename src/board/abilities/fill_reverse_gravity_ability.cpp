/*
 * Grows the area of reverse gravity in rounds. Each round lists the tiles next to the area or
 * reached from it through a portal, gives them panels, and spreads on from there to neighbours
 * that do not fall towards the filled tile. It stops at the level's fill length, or sooner when a
 * round finds nothing to fill. The game states are then initialised again, once for all rounds.
 */
#include "board/abilities/fill_reverse_gravity_ability.h"

#include "board/entities/paths/portals.h"
#include "board/entities/paths/reverse_gravity_panel.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

namespace board {
namespace {

// An entrance counts only if it stands in reverse gravity itself and leads to the exit on this
// tile.
bool IsReachedThroughPortal(const Tile& tile, const GameController& controller) {
    const Entity* const exit = tile.ReverseGravityExitPortal();
    return exit && std::ranges::any_of(controller.Tiles(), [&](const Tile* other) {
               const auto* const entrance = other->GetEntity<ReverseGravityEntrancePortal>();
               return entrance && other->IsReverseGravity() && entrance->CheckTarget(*exit->As<IPortal>());
           });
}

// SpreadPerpendicular relies on the second condition to end: a tile that has its panel is not
// entered again.
bool CanReverseGravity(const Tile& tile) {
    return tile.CanDropped() && !tile.IsReverseGravity();
}

}  // namespace

bool FillReverseGravityAbility::CanUseAbility(PlayGameController& controller,
                                              std::span<Tile* const> targets) {
    return !targets.empty() && controller.IsInsideCurrentCamera(*targets[0]);
}

engine::Task<> FillReverseGravityAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    const auto* const setting =
        controller.GetGlobalSetting<ReverseGravityGlobalSetting>(GlobalSettingIndex::REVERSE_GRAVITY);
    if (!setting) {
        foundation::Debugger::Error("Reverse gravity cannot grow: the level has no REVERSE_GRAVITY setting");
        return {};
    }
    // With a fill length of 3 and room for two rounds, the third finds no tile and breaks the
    // loop.
    for (int fill = 0; fill < setting->FillLength(); ++fill) {
        if (!FillReverseGravity(controller)) break;
    }
    for (int index = 0; index < gameStateCount; ++index) {
        if (GameState* const state = controller.State(static_cast<GameStateIndex>(index)))
            state->InitializeAfterLoad(controller);
    }
    return {};
}

std::vector<Tile*> FillReverseGravityAbility::GetTilesToFill(const PlayGameController& controller) {
    std::vector<Tile*> tiles;
    std::ranges::copy_if(controller.Tiles(), std::back_inserter(tiles), [&](const Tile* tile) {
        return CanReverseGravity(*tile) &&
               (tile->IsRightBeforeReverseGravity() || IsReachedThroughPortal(*tile, controller));
    });
    return tiles;
}

bool FillReverseGravityAbility::FillReverseGravity(PlayGameController& controller) {
    // Listed before any panel is placed, so tiles that come to border the area in this round wait
    // for the next.
    const std::vector<Tile*> tiles = GetTilesToFill(controller);
    if (tiles.empty()) return false;
    // Runs before the spread, so that only panels from before this round are marked as inside; the
    // new ones keep their initial state.
    for (const Tile* tile : controller.Tiles()) {
        if (auto* const panel = tile->GetEntity<ReverseGravityPanel>())
            panel->SetState(ReverseGravityPanel::STATE::InSide);
    }
    // A listed tile may have been filled already from its neighbour, in which case the call
    // returns at once.
    for (Tile* tile : tiles)
        SpreadPerpendicular(*tile, controller);
    // Reports old panels as well as new ones, after all of them have reached their state for this
    // round.
    for (Tile* tile : controller.Tiles()) {
        if (auto* const panel = tile->GetEntity<ReverseGravityPanel>())
            controller.OnChangeEntity(*tile, *panel);
    }
    return true;
}

void FillReverseGravityAbility::SpreadPerpendicular(Tile& tile, PlayGameController& controller) {
    if (!CanReverseGravity(tile)) return;
    tile.SetEntity(*controller.Arena().Make<ReverseGravityPanel>());
    // Skips a neighbour whose gravity points at this tile. Where pieces fall down, the tile above
    // is skipped, while those to the left, to the right and below are tried.
    for (Tile* neighbour : tile.AdjacentTiles()) {
        if (!neighbour->GravityDirections().Contains(neighbour->GetDirection(tile)))
            SpreadPerpendicular(*neighbour, controller);
    }
}

}  // namespace board
