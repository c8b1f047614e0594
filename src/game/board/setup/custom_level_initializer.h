#pragma once

namespace board {
class GameController;
class Tile;
}  // namespace board

namespace game {

// The blank level that a new design starts from: random cubes of four colours below a row of creators.
class CustomLevelInitializer {
public:
    // Fills an empty controller.
    void LoadDefaultLevel(board::GameController& controller, int width, int height) const;
    board::Tile* CreateDefaultTileData(board::GameController& controller, bool makeCreator, int x,
                                       int y) const;
};

}  // namespace game
