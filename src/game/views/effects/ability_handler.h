#pragma once

#include "board/model/controller/game_view.h"
#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"

#include <vector>

namespace game {

class EffectGameView;

// An ability that fires, as the board has announced it. The lists are copies: the first hit may change what
// the board's own refer to.
struct FiredAbility {
    EffectGameView& view;
    board::Ability& ability;
    // Where it fires; after that, the tiles of the pieces that have merged.
    std::vector<board::Tile*> targetTiles;
    std::vector<board::Tile*> affectedTiles;
    // To be called with each affected tile when the effect is there: only that hits it.
    board::TileCallback onTileComplete;

    board::Tile& Origin() const { return *targetTiles[0]; }
};

// How one kind of ability looks, and when it hits which tile. Keeps nothing between two firings: many run
// side by side.
class AbilityHandler {
public:
    virtual ~AbilityHandler() = default;

    // The one for exactly that kind; none for abilities that hit at once and show nothing.
    static const AbilityHandler* Find(const board::Ability& ability);

    // Ends when every tile has been hit and the board may go on.
    virtual engine::Task<> HandleAbility(FiredAbility fired) const = 0;

protected:
    // Each tile when the effect has spread that far from the origin. Takes at least that many seconds.
    static engine::Task<> HitOutward(FiredAbility fired, double seconds);
    // The way of everything that fires along lines. Its picture is there already.
    static engine::Task<> SpreadAlongLines(FiredAbility fired);
    // The piece that slid into the merge has left a gap, which is not to fill before the lines have set out.
    static engine::Task<> LockAdjacentTiles(std::vector<board::Tile*> targetTiles);
    // Upright at an angle of 0, and that far beside the origin.
    static void DrawLinePieceEffect(const FiredAbility& fired, float angle, engine::Vec2 offset = {});
};

}  // namespace game
