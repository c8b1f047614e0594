#pragma once

#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/lazy_sequence.h"

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace foundation {

// Hands out the greatest element first. Among equals the newest rises highest, which std::priority_queue
// leaves open.
template <typename T>
class PriorityQueue {
public:
    // Negative, zero or positive, as the first is less than, equal to or greater than the second.
    using Comparer = std::function<int(const T&, const T&)>;

    PriorityQueue() : PriorityQueue([](const T& a, const T& b) { return a < b ? -1 : b < a ? 1 : 0; }) {}
    explicit PriorityQueue(Comparer comparision) : comparision(std::move(comparision)) {}

    int Count() const { return static_cast<int>(heap.size()); }
    const Comparer& Comparision() const { return comparision; }

    void Enqueue(T item) {
        heap.push_back(std::move(item));
        for (size_t child = heap.size() - 1; child > 0;) {
            const size_t parent = (child - 1) / 2;
            if (IsLess(child, parent)) break;
            std::swap(heap[child], heap[parent]);
            child = parent;
        }
    }
    // The default value, and a warning, when it is empty.
    T Dequeue() {
        if (heap.empty()) {
            Debugger::Warning("PriorityQueue.Dequeue: the queue is empty");
            return T{};
        }
        std::swap(heap.front(), heap.back());
        T greatest = std::move(heap.back());
        heap.pop_back();
        SiftDown();
        return greatest;
    }
    // Throws when it is empty.
    const T& Peek() const { return heap.at(0); }

    // The greatest first.
    std::vector<T> GetSortedList() const {
        std::vector<T> sorted = heap;
        std::ranges::sort(sorted, [this](const T& a, const T& b) { return comparision(b, a) < 0; });
        return sorted;
    }

    // Walks what GetSortedList gives when the walk begins.
    auto begin() const {
        const auto next = [sorted = GetSortedList(), at = size_t{0}]() mutable -> std::optional<T> {
            if (at == sorted.size()) return std::nullopt;
            return sorted[at++];
        };
        return LazySequence<T>(next).begin();
    }
    std::default_sentinel_t end() const { return {}; }

private:
    bool IsLess(size_t a, size_t b) const { return comparision(heap[a], heap[b]) < 0; }
    void SiftDown() {
        for (size_t parent = 0;;) {
            size_t best = parent;
            for (const size_t child : {2 * parent + 1, 2 * parent + 2}) {
                if (child < heap.size() && IsLess(best, child)) best = child;
            }
            if (best == parent) return;
            std::swap(heap[parent], heap[best]);
            parent = best;
        }
    }

    Comparer comparision;
    std::vector<T> heap;
};

}  // namespace foundation
