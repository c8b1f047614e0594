#pragma once

#include "board/model/controller/game_view.h"
#include "board/view/entity_view.h"
#include "engine/motion/tween.h"

#include <vector>

namespace game {

class EffectGameView;

// Shows what is thrown from one tile to others, all at once. It has to live as long as its tasks. Whatever
// ends them, the flying views and the locks go with them.
class SpreadAnimator {
public:
    // The callback, if there is one, hears of each tile where something is still to be placed.
    SpreadAnimator(EffectGameView& view, board::Tile& start, board::TileCallback onTileComplete)
        : view(view), start(start), onTileComplete(std::move(onTileComplete)) {}
    SpreadAnimator(const SpreadAnimator&) = delete;

    // In the way of what stands on the start tile.
    engine::Task<> Animate(std::vector<board::Tile*> end, board::Entity& createdEntity);
    // A bubble floats to each tile and bursts there.
    engine::Task<> MoveBubblesAsync(std::vector<board::Tile*> end);

private:
    engine::Task<> Spread(board::Tile& end, board::Entity& createdEntity);

    // -- a copy flies, and the board places the entity when it has landed
    engine::Task<> OnSpreadTreasurePiece(board::Tile& end, board::Entity& treasure);
    engine::Task<> OnSpreadExtraPiece(board::Tile& end, board::Entity& piece);
    engine::Task<> OnSpreadMissionEntity(board::Tile& end, board::Entity& item);
    engine::Task<> Throw(board::ViewHolder copy, engine::Tween travel, board::Tile& end);
    board::ViewHolder CreateCopy(board::Entity& entity) const;
    void Complete(board::Tile& end) const;

    // -- the entity is there already, and its own view comes from the start tile
    engine::Task<> OnSpreadPassableBlockerLock(board::Tile& end);
    engine::Task<> OnSpreadNormalShade(board::Tile& end);
    board::EntityView* ViewOn(const board::Tile& end, board::Layer layer) const;
    engine::Sequence SlideFromStart(engine::SceneObject& object, const board::Tile& end) const;

    engine::Task<> MoveBubble(board::Tile& end);

    EffectGameView& view;
    board::Tile& start;
    board::TileCallback onTileComplete;
};

}  // namespace game
