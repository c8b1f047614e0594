/*
 * Runs rainbow merges that find and lock their tiles one beam at a time. Both Run methods prepare
 * a tile walk, give it to SendBeams and get back the tiles with their locks still held, then
 * release and hit them one after the other. The converting kind also changes tiles as their beams
 * arrive, while the kind by merge only hits.
 */
#include "board/abilities/rainbow/dynamic_rainbow_abilities.h"

#include "board/abilities/merged_pieces.h"
#include "board/abilities/rainbow/dynamic_rainbow_ability_handler.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

namespace board {

engine::Task<std::vector<DynamicRainbowAbility::BeamedTile>> DynamicRainbowAbility::SendBeams(
    PlayGameController& controller, RainbowTileWalk walk, std::function<void(Tile&)> convert) {
    // The handler is null without a view or when the view doesn't show beams. The walk then runs
    // through without a wait, with the same locks and conversions.
    IDynamicRainbowAbilityHandler* const handler =
        controller.View() ? controller.View()->AsDynamicRainbowHandler() : nullptr;
    if (handler) {
        co_await handler->OnAppearDynamicRainbow(*this);
    }
    std::vector<BeamedTile> beamed;
    while (const std::optional<RainbowTarget> target = walk.Next()) {
        Tile& tile = *target->tile;
        // The beam's data is taken before the tile is converted, so it names the old piece. The
        // order is the number of tiles found before: 0 for the first beam.
        const RainbowBeamData beam{TileOnActivated(), &tile, tile.Piece(), static_cast<int>(beamed.size())};
        // The lock is taken before the wait for the beam, so the tile is already held while the
        // beam is on its way. The vector owns the locks and passes them to the caller.
        beamed.push_back({&tile, TileLock(tile, TileLock::Kind::Rainbow)});
        if (handler) {
            co_await handler->OnRainbowBeam(beam);
        }
        if (target->effect == RainbowEffect::Convert) convert(tile);
    }
    if (handler) {
        co_await handler->OnDisappearDynamicRainbow(*this);
    }
    co_return std::move(beamed);
}

engine::Task<> DynamicRainbowConvertAbility::Run(PlayGameController& controller,
                                                 std::span<Tile* const> targets) {
    MergeSpread(MergedPieces::HaveSpread(targets));
    Tile& start = *targets[0];
    SetTileOnActivated(start);
    const ColorIndex targetColor = RainbowRules::GetTargetColor(controller, *targets[1]);
    const ColorIndex color = RainbowRules::GetConvertColor(*targets[1], targetColor);
    // The colours and the walk are settled before Gather, so that a failure here comes before the
    // merge changes the board. This reads targets[0] and targets[1], so at least two targets are
    // needed.
    RainbowTileWalk walk = RainbowRules::GetStrategy(controller)
                               .EnumerateAffectedTiles(controller, targets[1]->Piece(), targetColor);
    RainbowRules::Gather(controller, targets);

    // Held until Run ends, and so through the beams and all the hits that follow.
    const TileLock dropLock(start, TileLock::Kind::Drop);
    engine::Task<std::vector<BeamedTile>> beams = SendBeams(controller, std::move(walk), [&](Tile& tile) {
        RainbowRules::Convert(controller, tile, CreateEntity(controller, color), color);
    });
    std::vector<BeamedTile> beamed = co_await beams;
    // With no target colour the rainbow's own tile is hit too, ahead of the beamed ones.
    if (targetColor == ColorIndex::NO_COLOR)
        RainbowRules::HitThrough(controller, start, HitType::RAINBOW, *this);
    for (auto& [tile, lock] : beamed) {
        // Each tile is freed just before its own hit, while those later in the list stay locked.
        lock.Release();
        RainbowRules::HitThrough(controller, *tile, HitType::RAINBOW_CONVERT, *this);
    }
}

engine::Task<> DynamicRainbowByMergeAbility::Run(PlayGameController& controller,
                                                 std::span<Tile* const> targets) {
    MergeSpread(MergedPieces::HaveSpread(targets));
    Tile& start = RainbowRules::FindRainbowTile(targets);
    SetTileOnActivated(start);
    // Checks the colour as well, and so has to come before the rainbow is destroyed in the next
    // step.
    RainbowTileWalk walk = EnumerateAffectedTiles(controller, Color());
    start.DestroyEntity(Layer::PIECE);

    const TileLock dropLock(start, TileLock::Kind::Drop);
    // The callback is empty because the walk from EnumerateAffectedTiles yields only Hit, and
    // SendBeams calls it only for Convert.
    engine::Task<std::vector<BeamedTile>> beams = SendBeams(controller, std::move(walk), [](Tile&) {});
    std::vector<BeamedTile> beamed = co_await beams;
    if (splashOnActivatedTile) {
        PlayTileExtension::SendSplashHit(start, controller, HitType::RAINBOW, start.Piece(), this);
    }
    for (auto& [tile, lock] : beamed) {
        lock.Release();
        PlayTileExtension::Hit(*tile, controller, HitType::RAINBOW, this, HasSpread());
    }
}

bool DynamicRainbowByMergeAbility::CanAffectTile(const Tile& tile, ColorIndex searchColor) const {
    return RainbowRules::CanTakeBeam(tile) && HasConvertTargetEntity(tile) &&
           PlayTileExtension::GetColor(&tile) == searchColor;
}

RainbowTileWalk DynamicRainbowByMergeAbility::EnumerateAffectedTiles(PlayGameController& controller,
                                                                     ColorIndex searchColor) const {
    RainbowTileWalk::CheckSearchColor(searchColor);
    // The walk keeps this ability in its test, so the ability must outlive it. A tile that fails
    // the test gives nullopt.
    return {controller, [this, searchColor](const Tile& tile) {
                return CanAffectTile(tile, searchColor) ? std::optional(RainbowEffect::Hit) : std::nullopt;
            }};
}

}  // namespace board
