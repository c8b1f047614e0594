/*
 * Unpacks a bundle of entities onto a tile and compares bundles; sorting once at construction
 * gives both a fixed order to rely on.
 */
#include "board/entities/modifiers/auxiliary_entities.h"

#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <stdexcept>

namespace board {

MultiEntity::MultiEntity(std::vector<const Entity*> entities) : EntityKind(EntityIndex::MULTI_ENTITY) {
    // Stable, so entities of one layer keep the order they were given in.
    std::ranges::stable_sort(entities, {}, &Entity::Layer);
    parameter->entities = std::move(entities);
}

void MultiEntity::OnCreateInGameOnTile(PlayGameController& controller, Tile& tile) {
    tile.DestroyEntity(this);
    for (const Entity* entity : Entities()) {
        // The listed entities are shared templates, so the tile gets a clone from the arena.
        Entity& placed = *entity->Clone(controller.Arena());
        placed.OnCreateInGame(controller);
        tile.SetEntity(placed);
    }
}

void MultiEntity::InitializeAfterCreateEntityInGame(PlayGameController&, Tile&) {
    throw std::logic_error("배치될 수 없는 엔티티임");
}

int MultiEntity::CompareTo(const Entity* other) const {
    const MultiEntity* const multi = other ? other->As<MultiEntity>() : nullptr;
    // Lists of 2 and 3 entities give -1 from either side, so -1 does not mean smaller.
    if (!multi || multi->Entities().size() != Entities().size()) return -1;
    for (size_t place = 0; place < Entities().size(); ++place) {
        if (const int order = Entities()[place]->CompareTo(multi->Entities()[place])) return order;
    }
    return 0;
}

}  // namespace board
