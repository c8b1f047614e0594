/*
 * Translates pointers into one board to their counterparts on its copy: tiles by index, missions
 * by position, entities by the layer or hidden slot they hold on a tile. Both boards must
 * therefore still have the same layout. MoveEntities visits the entities that hold references, and
 * they ask this object for the replacements.
 */
#include "board/model/controller/board_copy.h"

#include "board/model/controller/game_controller.h"

#include <algorithm>

namespace board {

Tile* BoardCopy::Of(const Tile* tile) const {
    return tile ? copy.GetTile(tile->Index()) : nullptr;
}

Mission* BoardCopy::Of(const Mission* mission) const {
    const std::span<Mission* const> missions = original.Missions();
    const auto found = std::ranges::find(missions, mission);
    return mission && found != missions.end() ? copy.Missions()[static_cast<size_t>(found - missions.begin())]
                                              : nullptr;
}

void BoardCopy::MoveEntities() {
    for (const Tile* tile : copy.Tiles()) {
        for (Entity* hidden : tile->HiddenEntities()) {
            if (hidden->Has(Trait::HoldsReferences)) hidden->MoveToCopy(*this);
        }
        if (!tile->Entities().Has(Trait::HoldsReferences)) continue;
        for (Entity* entity : tile->Entities()) {
            // An entity that covers several tiles is met on each of them, but is moved only from
            // its root tile.
            const IRect* const rect = entity->As<IRect>();
            if (entity->Has(Trait::HoldsReferences) && (!rect || tile->IsRootInRect(*rect)))
                entity->MoveToCopy(*this);
        }
    }
}

Entity* BoardCopy::OfEntity(const Entity& entity) {
    if (Entity* const standing = FindOnTiles(entity)) return standing;
    for (const auto& [theirs, mine] : offBoard) {
        if (theirs == &entity) return mine;
    }
    Entity* const copied = entity.Clone(copy.Arena());
    // Noted before MoveToCopy: if the references lead back to this entity, the lookup finds the
    // copy and does not clone without end.
    offBoard.emplace_back(&entity, copied);
    if (copied->Has(Trait::HoldsReferences)) copied->MoveToCopy(*this);
    return copied;
}

Entity* BoardCopy::FindOnTiles(const Entity& entity) const {
    for (const Tile* tile : original.Tiles()) {
        if (tile->HasEntity(entity)) return Of(tile)->GetEntity(entity.Layer());
        const std::span<Entity* const> hidden = tile->HiddenEntities();
        const auto found = std::ranges::find(hidden, &entity);
        if (found != hidden.end())
            return Of(tile)->HiddenEntities()[static_cast<size_t>(found - hidden.begin())];
    }
    return nullptr;
}

}  // namespace board
