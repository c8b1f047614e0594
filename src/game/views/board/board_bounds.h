#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

#include <string>
#include <vector>

namespace board {
class PlayGameView;
class Tile;
}  // namespace board

namespace game {

// The frame around the part of the board that is to be seen. Its pieces hang under the views of the tiles and
// move with them.
class BoardBounds final : public engine::Component {
public:
    // In place of the last frame. To be called again when other tiles are shown.
    void Redraw(board::PlayGameView& view);
    // Gives the pieces back.
    void Abandon();

    int PieceCount() const { return static_cast<int>(pieces.size()); }

private:
    void AddInnerCorners(board::PlayGameView& view, const board::Tile& tile);
    void AddOuterCorners(board::PlayGameView& view, const board::Tile& tile);
    void AddEdges(board::PlayGameView& view, const board::Tile& tile);
    // A size of 0 keeps the sprite's own.
    void Add(board::PlayGameView& view, const board::Tile& tile, const std::string& itemName,
             engine::Vec2 position, engine::Vec2 size = {});

    std::vector<engine::Handle<engine::SceneObject>> pieces;
};

}  // namespace game
