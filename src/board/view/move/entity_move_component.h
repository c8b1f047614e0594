#pragma once

#include "board/model/controller/game_controller.h"
#include "board/view/move/entity_move_strategy.h"

#include <algorithm>
#include <vector>

namespace board {

// Adds something to the moves of a view: a bounce, a speed shared with others. CompositeEntityMoveStrategy
// calls it around the strategy's own operations.
class IEntityMoveComponent {
public:
    virtual ~IEntityMoveComponent() = default;

    virtual void OnCreate(EntityView& parent, Tile* tile) = 0;
    virtual void OnDestroy() = 0;
    virtual void Move(Tile& start, Tile& end) = 0;
    virtual void Conveyor(Tile& start, Tile& end) = 0;
    // The view stays on its tile.
    virtual void MoveWithDirection(engine::Vec2 /*direction*/, MovingReason) {}
    virtual void OnWillBeforeGameUpdate(PlayGameView&, TileView&) {}
    // After the strategy has moved the view, and before it brings it to rest.
    virtual void OnDidBeforeGameUpdate(PlayGameView&, TileView&) {}
    virtual void AfterGameUpdate(PlayGameView&, TileView&) {}
};

// Knows the components of one kind by the tile on which their view stands, so that the pieces of one column
// can tell each other something. One serves all views of a play.
template <typename T>
class EntityMoveComponentManager {
public:
    void AddStrategy(const Tile* tile, T& component) {
        if (!tile) return;
        components.resize(std::max(components.size(), tile->Controller().Tiles().size()));
        components[tile->Index()].push_back(&component);
    }
    void RemoveStrategy(const Tile* tile, T& component) {
        if (tile) std::erase(components[tile->Index()], &component);
    }

protected:
    using Components = std::vector<T*>;

    // Goes up the fall path from the tile, each tile once: a portal may lead the path back into itself.
    // visit(components, carried) may change what it carries on to the tiles above.
    template <typename Visit>
    void VisitUpwards(Tile& lowest, float carried, Visit visit) {
        visited.assign(components.size(), false);
        path.assign(1, {&lowest, carried});
        while (!path.empty()) {
            Step step = path.back();
            path.pop_back();
            const auto index = static_cast<size_t>(step.tile->Index());
            if (index >= components.size() || visited[index]) continue;
            visited[index] = true;
            visit(components[index], step.carried);
            for (const Tile* above : step.tile->RiseDirectionTiles())
                path.push_back({above, step.carried});
        }
    }

private:
    struct Step {
        const Tile* tile;
        float carried;
    };

    std::vector<Components> components;  // by the tile's index
    std::vector<bool> visited;
    std::vector<Step> path;
};

}  // namespace board
