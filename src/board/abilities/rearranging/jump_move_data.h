#pragma once

#include "board/model/grid/direction.h"

#include <vector>

namespace board {

class Entity;
class GameController;
class Tile;

// One jump. Of an entity that covers a rectangle, the tiles are its origins.
struct JumpMoveData {
    Entity* targetEntity = nullptr;
    Tile* fromTile = nullptr;  // none for one that is new on the board
    Tile* toTile = nullptr;
    Direction initialDirection = Direction::NONE;
    Direction newMoveDirection = Direction::NONE;  // NONE while it goes on in its lane

    // It leaves the board and comes in again from a side.
    bool IsOutAndIn() const { return newMoveDirection != Direction::NONE; }
    bool IsNewSpawn() const { return !fromTile; }
    bool ComeFromOutOfBoard() const { return IsOutAndIn() || IsNewSpawn(); }

    // All tiles that it covers before and after.
    std::vector<Tile*> CalculateFromTiles(const GameController& controller) const;
    std::vector<Tile*> CalculateToTiles(const GameController& controller) const;
};

}  // namespace board
