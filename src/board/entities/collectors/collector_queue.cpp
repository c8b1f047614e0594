/*
 * Keeps collectors sorted by order and decides which of them may take a destroyed entity. Add
 * files a collector, Finish notes which entity filled it, and IsNext walks the entries until one
 * of the same kind and colour settles the answer.
 */
#include "board/entities/collectors/collector_queue.h"

#include "board/model/controller/board_copy.h"
#include "board/model/grid/tile.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {
namespace {

bool TakeTurns(const Entity& a, const Entity& b) {
    return a.Index() == b.Index() && a.As<IColor>()->Color() == b.As<IColor>()->Color();
}

}  // namespace

void CollectorQueue::Add(const Entity& collector, int order, const Tile& tile) {
    const auto sameOrder = std::ranges::equal_range(pieces, order, {}, &Entry::order);
    if (std::ranges::any_of(sameOrder,
                            [&](const Entry& other) { return TakeTurns(collector, *other.collector); })) {
        foundation::Debugger::Error(fmt::format("{} at ({}, {}) repeats the order {} of its colour",
                                                Name(collector.Index()), tile.X(), tile.Y(), order));
    }
    // The end of the equal range keeps the entries sorted, which the binary search above needs:
    // with orders 1, 2, 2, 3 a new 2 goes in before the 3.
    pieces.insert(sameOrder.end(), {&collector, order});
}

void CollectorQueue::Finish(const Entity& collector, const Entity& lastCollected) {
    const auto entry = std::ranges::find(pieces, &collector, &Entry::collector);
    if (entry != pieces.end()) entry->finishedBy = &lastCollected;
}

bool CollectorQueue::IsNext(const Entity& collector, const Entity& destroyed) const {
    for (const Entry& entry : pieces) {
        if (!TakeTurns(collector, *entry.collector)) continue;
        // Comes before the turn passes on, or the entity that filled this collector would count
        // for the next one too.
        if (entry.finishedBy == &destroyed) return false;
        if (!entry.finishedBy && entry.collector->MatchState() != MatchState::DESTROYED)
            return entry.collector == &collector;
    }
    return false;
}

std::unique_ptr<PlayRegistry> CollectorQueue::Clone(BoardCopy& copy) const {
    auto queue = std::make_unique<CollectorQueue>();
    for (const Entry& entry : pieces) {
        // Spent entries are left out, so no finishedBy pointer into the board being copied has to
        // be carried over.
        if (!entry.finishedBy && entry.collector->MatchState() != MatchState::DESTROYED)
            queue->pieces.push_back({copy.Of(entry.collector), entry.order});
    }
    return queue;
}

}  // namespace board
