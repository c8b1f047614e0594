#pragma once

#include <algorithm>
#include <deque>
#include <vector>

namespace platform {

// The rows that wait, the oldest first. Nothing of it outlasts the run. Without a network they gather for
// hours, so the oldest go once there are too many to be worth the memory.
template <typename T>
class MemoryList {
public:
    // It takes more than that; the dispatcher then hurries.
    static constexpr size_t MaxLogCount = 100;

    void Insert(T item) {
        constexpr size_t mostRows = 3000;
        if (items.size() == mostRows) items.pop_front();
        items.push_back(std::move(item));
    }
    // Says how many.
    template <typename Predicate>
    size_t DeleteMany(Predicate predicate) {
        return std::erase_if(items, predicate);
    }
    // Takes the first ones out, at most `count`.
    std::vector<T> TakeOldest(int count) {
        const auto end = items.begin() + std::clamp(count, 0, static_cast<int>(items.size()));
        std::vector<T> oldest(std::make_move_iterator(items.begin()), std::make_move_iterator(end));
        items.erase(items.begin(), end);
        return oldest;
    }

    bool IsExceedMaxCount() const { return items.size() > MaxLogCount; }
    const std::deque<T>& Query() const { return items; }

private:
    std::deque<T> items;
};

}  // namespace platform
