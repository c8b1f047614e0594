#pragma once

#include "engine/core/random.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace board {

// The random source of one play. Every random choice of the rules draws from it, in a fixed order, so that
// the same seed and the same taps give the same board in every build. A copy goes on with the same numbers.
//
// When two plays that should be the same part, have the source record its draws and compare where they
// differ.
class KestruneRandom {
public:
    enum class Record { Nothing, Count, CountAndCallers };

    explicit KestruneRandom(int seed, Record record = Record::Nothing);

    // a <= result < b
    int Next(int a, int b);
    // A key to sort by.
    float Next();
    // 0 <= result < 1
    double NextDouble();

    // The draws so far, those of the source that this one was copied from included. 0 when nothing is
    // recorded.
    int ReferenceCount() const { return recording ? recording->referenceCount : 0; }
    // Who drew, a line for each draw of this source.
    const std::vector<std::string>& StackTraces() const;

private:
    struct Recording {
        explicit Recording(bool withCallers) : withCallers(withCallers) {}
        // A copy counts on, and lists its own draws.
        Recording(const Recording& other)
            : withCallers(other.withCallers), referenceCount(other.referenceCount) {}
        Recording& operator=(const Recording& other);
        Recording(Recording&&) = default;
        Recording& operator=(Recording&&) = default;

        bool withCallers;
        int referenceCount = 0;
        std::vector<std::string> stackTraces;
    };
    void RecordDraw();

    engine::Random random;
    std::optional<Recording> recording;
};

// Puts the items in a random order: one draw for each, in the order in which they come.
template <typename T>
void Shuffle(std::vector<T>& items, KestruneRandom& random) {
    std::vector<std::pair<float, T>> keyed;
    keyed.reserve(items.size());
    for (T& item : items) {
        const float key = random.Next();
        keyed.emplace_back(key, std::move(item));
    }
    std::ranges::stable_sort(keyed, {}, &std::pair<float, T>::first);
    std::ranges::transform(keyed, items.begin(), [](auto& entry) { return std::move(entry.second); });
}

}  // namespace board
