/*
 * Draws from a list of weighted items: either one that stays listed, or all of them in turn until
 * the list is empty. Both ways go through Draw, which relies on the running total being the exact
 * sum of the listed weights.
 */
#pragma once

#include "board/model/controller/kestrune_random.h"

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace board {

template <typename T>
struct ProbabilityInfo {
    int probability;
    T value;
};

// Draws items with a probability proportional to their weights, one random number for each draw.
template <typename T>
class ProbabilityCounter {
public:
    explicit ProbabilityCounter(KestruneRandom& random, std::initializer_list<std::pair<int, T>> list = {})
        : random(&random) {
        AddRange(list);
    }

    // A weight below 1 is ignored.
    void Add(int probability, T value) {
        if (probability < 1) return;
        accumulatedProbability += probability;
        probabilityInfos.push_back({probability, std::move(value)});
    }
    // Pairs of weight and item.
    void AddRange(const auto& list) {
        for (const auto& [probability, value] : list)
            Add(probability, value);
    }
    // GetInfo and Get throw on an empty counter, so ask this first.
    bool IsValid() const { return !probabilityInfos.empty(); }
    void Clear() {
        accumulatedProbability = 0;
        probabilityInfos.clear();
    }

    // The reference points into the list: a later Add or Clear may invalidate it.
    const ProbabilityInfo<T>& GetInfo() { return probabilityInfos[Draw()]; }
    const T& Get() { return GetInfo().value; }
    // All items in a weighted random order. Leaves the counter empty.
    void GetAllProbabilities(std::vector<T>& result) {
        result.clear();
        while (IsValid()) {
            const size_t drawn = Draw();
            // Read before the erase, and taken off the total so that the next draw covers just
            // what remains.
            accumulatedProbability -= probabilityInfos[drawn].probability;
            result.push_back(std::move(probabilityInfos[drawn].value));
            probabilityInfos.erase(probabilityInfos.begin() + static_cast<std::ptrdiff_t>(drawn));
        }
    }

private:
    size_t Draw() {
        if (!IsValid()) throw std::logic_error("ProbabilityInfo MUST EXIST");
        int rest = random->Next(0, accumulatedProbability);
        size_t place = 0;
        // With weights 2 and 3, a rest of 3 passes the first item, becomes 1 and stops at the
        // second. A rest below the total keeps the walk inside the list.
        while (rest >= probabilityInfos[place].probability)
            rest -= probabilityInfos[place++].probability;
        return place;
    }

    KestruneRandom* random;
    std::vector<ProbabilityInfo<T>> probabilityInfos;
    int accumulatedProbability = 0;
};

}  // namespace board
