/*
 * Fires beams at every matchable tile of one colour. One ability reads the colour from the piece
 * that fires and leaves that piece standing; the other removes the rainbow and uses the colour
 * that was stored in it by SetColor before Run. Both collect their tiles first, then hand the list
 * and a shared hit callback to ShowAbility and wait for its task.
 */
#include "board/abilities/rainbow/rainbow_hit_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/merged_pieces.h"
#include "board/abilities/rainbow/rainbow_rules.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/editor_logger.h"

#include <array>

namespace board {
namespace {

std::vector<Tile*> MatchableTilesOfColor(PlayGameController& controller, ColorIndex color) {
    // An unreal colour gives an empty list here, so callers need only test for empty.
    return RainbowRules::FindTilesOfColor(controller, color,
                                          [](const Tile& tile) { return !tile.PreventMatch(); })
        .value_or(std::vector<Tile*>());
}

// The callback refers to the controller and the ability themselves, so both must outlive the last
// beam. HasSpread is read when a beam lands, which is why MergeSpread has to run before the beams
// start.
TileCallback BeamHit(PlayGameController& controller, Ability& ability) {
    return [&](Tile& tile) {
        PlayTileExtension::Hit(tile, controller, HitType::RAINBOW, &ability, ability.HasSpread());
    };
}

}  // namespace

std::vector<Tile*> RainbowHitAbility::GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) {
    const Entity* const piece = targets.empty() ? nullptr : targets[0]->Piece();
    if (!piece || !piece->Answers(Rule::CanMatch)) return {};
    return MatchableTilesOfColor(controller, PlayTileExtension::GetColor(targets[0]));
}

engine::Task<> RainbowHitAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    const std::vector<Tile*> affected = GetAffectedTiles(controller, targets);
    if (affected.empty()) co_return;
    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    // Lives in the coroutine's frame, so the tile stays locked until the wait below is over.
    const TileLock startLock(*targets[0]);
    engine::Task<> shown =
        ShowAbility(controller, *this, targets, affected, TileLock::Kind::Full, BeamHit(controller, *this));
    co_await shown;
}

bool RainbowHitAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets) && !GetAffectedTiles(controller, targets).empty();
}

engine::Task<> RainbowByMergeAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.size() < 3) co_return;
    Tile& rainbowTile = RainbowRules::FindRainbowTile(targets);
    // Done before the search, so the rainbow is gone even when no tile of the colour is found.
    rainbowTile.DestroyEntity(Layer::PIECE);
    const std::vector<Tile*> affected = MatchableTilesOfColor(controller, Color());
    if (affected.empty()) {
        EditorLogger::LogWarning("<color=yellow>Cannot found valid tiles</color>");
        co_return;
    }
    SetTileOnActivated(*targets[0]);
    MergeSpread(MergedPieces::HaveSpread(targets));
    // The beams start where the rainbow was, whichever kind the rule names first.
    const std::array shownTargets{targets[0], &rainbowTile, targets[targets[1] == &rainbowTile ? 2 : 1]};
    const TileCallback hit = BeamHit(controller, *this);
    TileLock startLock(rainbowTile);
    engine::Task<> shown = ShowAbility(controller, *this, shownTargets, affected, TileLock::Kind::Full, hit);
    co_await shown;
    // The lock has to go before the rainbow's own tile gets its hit, which comes after all the
    // beams and only if the controller still has a view.
    startLock.Release();
    if (controller.View()) hit(rainbowTile);
}

bool RainbowByMergeAbility::CanUseAbility(PlayGameController&, std::span<Tile* const> targets) {
    // The size test comes first because targets[1] need not exist otherwise.
    return targets.size() >= 3 && PlayTileExtension::GetColor(targets[1]).IsRealColor();
}

}  // namespace board
