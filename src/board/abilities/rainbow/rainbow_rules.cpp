/*
 * Shared steps of the rainbow abilities: testing and finding tiles, settling the colour, and
 * making and placing the special pieces. The colour comes from the rainbow itself or else from the
 * strategy, and the strategy in turn uses the tile tests here. Nothing is kept between calls but
 * one default strategy, which has no state.
 */
#include "board/abilities/rainbow/rainbow_rules.h"

#include "board/abilities/ability.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/entities/special_pieces.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>
#include <stdexcept>

namespace board::RainbowRules {

bool HasPlainPiece(const Tile& tile) {
    return tile.HasEntity(EntityIndex::NORMAL_PIECE) || tile.HasEntity(EntityIndex::PLUMETH_PIECE);
}

bool CanTakeBeam(const Tile& tile) {
    const Entity* const piece = tile.Piece();
    // The piece is tested first since the later conditions read it. A destroyed piece, a tile in
    // flight and a tile locked by a rainbow are refused, so that a tile already taken gets no
    // second beam.
    return piece && piece->Has(Trait::Color) && piece->MatchState() != MatchState::DESTROYED &&
           tile.Visible() && !tile.Entities().Any(Rule::PreventMatch) && tile.FlyAwayCount() == 0 &&
           !tile.IsLockedRainbow();
}

std::optional<std::vector<Tile*>> FindTilesOfColor(PlayGameController& controller, ColorIndex color,
                                                   const std::function<bool(const Tile&)>& accepts) {
    // No list at all means the colour cannot be searched for; an empty list means that the board
    // has none of it. CanConvertAny relies on the difference.
    if (!color.IsRealColor()) return std::nullopt;
    std::vector<Tile*> tiles;
    for (Tile* tile : controller.PlayingTiles()) {
        if (PlayTileExtension::GetColor(tile) == color && accepts(*tile)) tiles.push_back(tile);
    }
    return tiles;
}

Tile& FindRainbowTile(std::span<Tile* const> targets) {
    const auto found = std::ranges::find_if(
        targets, [](const Tile* tile) { return tile->HasEntity(EntityIndex::RAINBOW_PIECE); });
    if (found == targets.end()) throw std::logic_error("None of the merged pieces is a rainbow");
    return **found;
}

const IRainbowConvertStrategy& GetStrategy(const PlayGameController& controller) {
    static const DefaultRainbowConvertStrategy defaultStrategy;
    const IRainbowConvertStrategy* const strategy = controller.Initializer().RainbowConvertStrategy();
    return strategy ? *strategy : defaultStrategy;
}

ColorIndex GetTargetColor(PlayGameController& controller, const Tile& rainbowTile,
                          std::span<const ColorIndex> excludeColors) {
    const ColorIndex own = PlayTileExtension::GetColor(&rainbowTile);
    // A rainbow with a real colour keeps it even if that colour is among the excluded ones.
    return own.IsRealColor() ? own : GetStrategy(controller).PickColor(controller, excludeColors);
}

bool CanConvertAny(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.size() < 2) return false;
    std::vector<ColorIndex> tried;
    // Each round either returns or adds a new colour to tried, so the loop ends. A red rainbow
    // without red targets finds nothing, gets red again in the second round and returns false. A
    // colourless one may draw red in vain, then blue, and return true at the first blue target.
    while (true) {
        const ColorIndex color = GetTargetColor(controller, *targets[1], tried);
        // A colour comes again only when there is no other.
        if (std::ranges::count(tried, color) > 0) return false;
        const auto tiles = GetStrategy(controller).GetAffectedTilesForConvert(controller, color);
        if (!tiles) return false;
        if (!tiles->empty()) return true;
        tried.push_back(color);
    }
}

ColorIndex GetConvertColor(const Tile& rainbowTile, ColorIndex targetColor) {
    // Passed on to Convert, NO_COLOR turns its last argument to false.
    return rainbowTile.CanSingleTouchActivation() ? ColorIndex::NO_COLOR : targetColor;
}

void Gather(PlayGameController& controller, std::span<Tile* const> targets) {
    // Needs three targets: the tile of the merge, the rainbow's tile and the partner's. If the
    // merge happens on the rainbow's own tile, nothing has to move.
    targets[2]->DestroyEntity(Layer::PIECE);
    if (targets[0] != targets[1]) {
        PlayTileExtension::ChangeEntity(*targets[0], controller, *targets[1], Layer::PIECE);
    }
}

Entity* CreateSpecialPiece(PlayGameController& controller, EntityIndex kind, ColorIndex color) {
    Entity* const special = controller.CreateNeededEntity(kind);
    if (!special) return nullptr;
    // Kinds without a colour skip this, so the colour is simply dropped for them.
    if (IColor* const colored = special->As<IColor>()) colored->SetColor(color);
    if (LinePiece* const line = special->As<LinePiece>()) {
        line->SetLineDirection(LinePiece::CalculateRandomLineDirection(controller, LineDirection::RANDOM));
    }
    return special;
}

void Convert(PlayGameController& controller, Tile& tile, Entity* special, ColorIndex color) {
    if (!special) return;
    special->OnCreateInGame(controller);
    // Started but not awaited: the caller goes on while the conversion may still be running.
    controller.Start(PlayTileExtension::Convert(tile, controller, *special, color != ColorIndex::NO_COLOR));
}

void HitThrough(PlayGameController& controller, Tile& tile, HitType hitType, Ability& ability) {
    // A fresh validator for each call, so nothing carries over from one tile to the next.
    DestroyPieceHitValidator validator;
    PlayTileExtension::HitWithValidator(tile, controller, hitType, &ability, ability.HasSpread(), validator);
}

}  // namespace board::RainbowRules
