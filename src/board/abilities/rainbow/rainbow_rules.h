#pragma once

#include "board/model/grid/tile.h"

#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace board {

class IRainbowConvertStrategy;

// What the rainbows have in common. A merge fires on the tile where it happens, the rainbow's and its
// partner's.
namespace RainbowRules {

bool HasPlainPiece(const Tile& tile);
// It holds a coloured piece that nothing shields, and that no beam or flight has taken yet.
bool CanTakeBeam(const Tile& tile);
// The accepted playing tiles whose piece has that colour. None when it is no real colour.
std::optional<std::vector<Tile*>> FindTilesOfColor(PlayGameController& controller, ColorIndex color,
                                                   const std::function<bool(const Tile&)>& accepts);
// Throws std::logic_error when none of the targets holds a rainbow.
Tile& FindRainbowTile(std::span<Tile* const> targets);

// The game's, or else the default one.
const IRainbowConvertStrategy& GetStrategy(const PlayGameController& controller);
// The rainbow's own, or else one that the strategy picks.
ColorIndex GetTargetColor(PlayGameController& controller, const Tile& rainbowTile,
                          std::span<const ColorIndex> excludeColors = {});
// Some colour that the rainbow may take has a piece to convert.
bool CanConvertAny(PlayGameController& controller, std::span<Tile* const> targets);
// The colour of the pieces that it makes: none when a tap sets the rainbow off.
ColorIndex GetConvertColor(const Tile& rainbowTile, ColorIndex targetColor);
// The partner goes without firing, and the rainbow moves to where the merge happens.
void Gather(PlayGameController& controller, std::span<Tile* const> targets);

// None when the game has no such kind. A line's direction is drawn.
Entity* CreateSpecialPiece(PlayGameController& controller, EntityIndex kind, ColorIndex color);
// Puts the special piece, if there is one, in place of the tile's. A colourless one collects that piece.
void Convert(PlayGameController& controller, Tile& tile, Entity* special, ColorIndex color);
// Through everything above the piece, until that is gone too.
void HitThrough(PlayGameController& controller, Tile& tile, HitType hitType, Ability& ability);

}  // namespace RainbowRules

// The conversion of that family into that kind of special piece.
template <typename Conversion, EntityIndex kind>
class RainbowConversionInto final : public Conversion {
public:
    Ability* Clone(Arena& arena) const override { return arena.Make<RainbowConversionInto>(*this); }

protected:
    Entity* CreateEntity(PlayGameController& controller, ColorIndex color) const override {
        return RainbowRules::CreateSpecialPiece(controller, kind, color);
    }
};

}  // namespace board
