#pragma once

#include "board/model/grid/entity.h"

#include <algorithm>
#include <array>
#include <cassert>

namespace board {

// A few entities of one tile, in order. Cheap to copy: whoever walks entities that the walk may take off or
// add to takes a copy first.
class EntityArray {
public:
    using value_type = Entity*;
    using const_iterator = Entity* const*;

    EntityArray() {}
    EntityArray(const EntityArray& other) { *this = other; }
    EntityArray& operator=(const EntityArray& other) {
        count = other.count;
        std::copy_n(other.items.begin(), count, items.begin());
        return *this;
    }

    Entity* const* begin() const { return items.data(); }
    Entity* const* end() const { return items.data() + count; }
    int size() const { return count; }
    bool empty() const { return count == 0; }
    Entity* operator[](int place) const { return items[place]; }
    Entity* front() const { return items[0]; }

    void Add(Entity* entity) { Insert(count, entity); }
    void Insert(int place, Entity* entity) {
        assert(count < layerCount);
        std::copy_backward(items.begin() + place, items.begin() + count, items.begin() + count + 1);
        items[place] = entity;
        ++count;
    }
    bool Remove(const Entity* entity) {
        Entity** const found = std::find(items.data(), items.data() + count, entity);
        if (found == items.data() + count) return false;
        std::copy(found + 1, items.data() + count, found);
        --count;
        return true;
    }
    void Clear() { count = 0; }

private:
    int count = 0;
    std::array<Entity*, layerCount> items;
};

// The entities of one tile: at most one on each layer. Keeps at hand what the board asks all the time: the
// piece, the order of layers, and the combined answers of all entities to the rules.
class EntityListWithCache {
public:
    using value_type = Entity*;
    using const_iterator = Entity* const*;

    // In the order in which they came.
    Entity* const* begin() const { return list.begin(); }
    Entity* const* end() const { return list.end(); }
    int size() const { return list.size(); }
    bool empty() const { return list.empty(); }
    operator const EntityArray&() const { return list; }
    // From the highest layer down, as hits meet them.
    const EntityArray& Sorted() const { return sorted; }

    Entity* Piece() const { return piece; }
    // The entity on that layer, or none.
    Entity* Find(Layer layer) const {
        if (layer == Layer::PIECE) return piece;
        for (Entity* entity : list) {
            if (entity->Layer() == layer) return entity;
        }
        return nullptr;
    }

    // Throws std::logic_error "Layer entity already have" when the layer is taken. None is ignored.
    void Add(Entity* entity);
    // Takes off what stands on the layer. False when it is free.
    bool Remove(Layer layer);
    void Clear();

    // At least one entity answers yes; every entity does.
    bool Any(Rule rule) const { return anyAnswers.Has(rule) || (byState.Has(rule) && AnyNow(rule)); }
    bool All(Rule rule) const { return allAnswers.Has(rule) && (!byState.Has(rule) || AllNow(rule)); }
    bool Has(Trait trait) const { return traits.Has(trait); }

private:
    bool AnyNow(Rule rule) const;
    bool AllNow(Rule rule) const;
    void Combine(const Entity& entity);

    Entity* piece = nullptr;
    Rules anyAnswers;
    Rules allAnswers = Rules::All();
    Rules byState;
    Traits traits;
    EntityArray list;
    EntityArray sorted;
};

}  // namespace board
