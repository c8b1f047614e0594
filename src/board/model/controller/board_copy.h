#pragma once

#include "board/model/grid/entity.h"

#include <concepts>
#include <utility>
#include <vector>

namespace board {

// Finds, for something of one board, what takes its place on a copy. Lives while the copy is made. None gives
// none.
class BoardCopy {
public:
    BoardCopy(const GameController& original, GameController& copy) : original(original), copy(copy) {}

    Tile* Of(const Tile* tile) const;
    // None for one that is not among the level's.
    Mission* Of(const Mission* mission) const;
    // One that is on no tile, hidden or not, is copied now, and once only.
    template <std::derived_from<Entity> Kind>
    Kind* Of(const Kind* entity) {
        return static_cast<Kind*>(entity ? OfEntity(*entity) : nullptr);
    }

    // Tells the entities on the copy's tiles, see Entity::MoveToCopy.
    void MoveEntities();

private:
    Entity* OfEntity(const Entity& entity);
    Entity* FindOnTiles(const Entity& entity) const;

    const GameController& original;
    GameController& copy;
    std::vector<std::pair<const Entity*, Entity*>> offBoard;
};

}  // namespace board
