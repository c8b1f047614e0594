/*
 * Draws lines along both diagonals and hits the affected tiles in step with them. HandleAbility
 * runs side by side the drawing, a lock beside the target tiles and one HitWithShockWave for each
 * affected tile. Subclasses replace DrawLines and tune the hits through FallingDelay and
 * PushesBesideStraightLines.
 */
#include "game/views/effects/diagonal_handlers.h"

#include "board/abilities/ray_hit_abilities.h"
#include "board/model/controller/then.h"
#include "engine/core/frame_loop.h"
#include "engine/graphics/units.h"
#include "game/views/board/custom_tile_extension.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/effects/heading.h"

namespace game {

using namespace engine;

// Through the corners of the tiles, which are not square.
static float RisingAngle(const FiredAbility& fired) {
    // On square tiles the heading is 45, so this gives -45: an upright line leaning to the right.
    return HeadingOf(fired.view.TileSize()) - uprightHeading;
}

Task<> RemoveDiagonalCrossWithColorAbilityHandler::HandleAbility(FiredAbility fired) const {
    board::TaskGroup all;
    all.Add(DrawLines(fired));
    all.Add(LockAdjacentTiles(fired.targetTiles));
    for (board::Tile* tile : fired.affectedTiles)
        all.Add(HitWithShockWave(fired, *tile));
    // Each hit holds a reference to fired, which lives in this coroutine, so the group has to end
    // before it returns.
    co_await all.End();
}

Task<> RemoveDiagonalCrossWithColorAbilityHandler::HitWithShockWave(const FiredAbility& fired,
                                                                    board::Tile& tile) const {
    using enum board::Direction;
    const int right = tile.X() - fired.Origin().X();
    const int up = tile.Y() - fired.Origin().Y();
    // The product is negative only on the falling diagonal: 2 right and 2 down give -4. On the row
    // or the column it is 0, so those tiles do not wait.
    if (right * up < 0 && FallingDelay() > 0) co_await Delay(FallingDelay());
    co_await CustomTileExtension::DelayFromDistance(tile, fired.Origin());

    std::vector<board::Direction> pushed;
    // Pushes away from the origin: a tile 2 right and 2 up pushes its upper and its right
    // neighbour.
    if (right != 0 && up != 0) pushed = {up > 0 ? UP : DOWN, right > 0 ? RIGHT : LEFT};
    if (up == 0 && PushesBesideStraightLines()) pushed.insert(pushed.end(), {DOWN, UP});
    if (right == 0 && PushesBesideStraightLines()) pushed.insert(pushed.end(), {LEFT, RIGHT});
    for (const board::Direction direction : pushed) {
        if (board::Tile* const neighbour = tile.Neighbor(direction))
            fired.view.Start(CustomTileExtension::DoShockWaveMove(*neighbour, fired.view, &tile, 1, 1));
    }
    fired.onTileComplete(tile);
}

Task<> RemoveDiagonalCrossWithColorAbilityHandler::DrawLines(FiredAbility fired) const {
    DrawLinePieceEffect(fired, -RisingAngle(fired));
    DrawLinePieceEffect(fired, RisingAngle(fired));
    return {};
}

Task<> RemoveLineAndDiagonalCrossWithColorAbilityHandler::DrawLines(FiredAbility fired) const {
    const auto line = dynamic_cast<const board::RemoveLineAndDiagonalCrossAbility&>(fired.ability).Line();
    if (line.Has(board::FlagLineDirection::HORIZONTAL)) DrawLinePieceEffect(fired, -90);
    if (line.Has(board::FlagLineDirection::VERTICAL)) DrawLinePieceEffect(fired, 0);
    return RemoveDiagonalCrossWithColorAbilityHandler::DrawLines(std::move(fired));
}

Task<> RemoveWideDiagonalCrossWithColorAbilityHandler::DrawLines(FiredAbility fired) const {
    const auto drawThree = [&fired](float angle, Vec2 aside) {
        fired.view.ShakeBoard();
        for (const float side : {0.f, 0.7f, -0.7f})
            DrawLinePieceEffect(fired, angle, aside * (side * worldUnit));
    };
    drawThree(RisingAngle(fired), {-1, 1});
    // The same pause that HitWithShockWave gives to tiles on the falling diagonal, so lines and
    // hits stay together.
    co_await Delay(FallingDelay());
    drawThree(-RisingAngle(fired), {1, 1});
}

}  // namespace game
