#pragma once

#include "board/model/controller/play_registry.h"

#include <vector>

namespace board {

class Entity;
class Tile;

// Whose turn it is to collect. The collectors of one kind and colour take turns by their order. Their colour
// is asked each time: a level may leave it to chance, and a panel may paint it.
class CollectorQueue final : public PlayRegistry {
public:
    // An order that is taken is an error of the level. It is logged, and the newcomer waits behind the other.
    void Add(const Entity& collector, int order, const Tile& tile);
    // It collects no more. What filled it is still being offered to the others, and is not theirs.
    void Finish(const Entity& collector, const Entity& lastCollected);
    bool IsNext(const Entity& collector, const Entity& destroyed) const;

    std::unique_ptr<PlayRegistry> Clone(BoardCopy& copy) const override;

private:
    struct Entry {
        const Entity* collector;
        int order;
        const Entity* finishedBy = nullptr;
    };

    std::vector<Entry> pieces;  // by order
};

}  // namespace board
