#pragma once

#include "board/model/controller/kestrune_random.h"

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace board {

// Draws items with a probability proportional to their weights, one random number for each draw.
template <typename T>
class ProbabilityCounter {
public:
    explicit ProbabilityCounter(KestruneRandom& random, std::initializer_list<std::pair<int, T>> list = {})
        : random(&random) {
        for (const auto& [probability, value] : list)
            Add(probability, value);
    }

    // A weight below 1 is ignored.
    void Add(int probability, T value) {
        if (probability < 1) return;
        accumulatedProbability += probability;
        infos.push_back({probability, std::move(value)});
    }
    bool IsValid() const { return !infos.empty(); }
    void Clear() {
        accumulatedProbability = 0;
        infos.clear();
    }

    const T& Get() { return infos[Draw()].value; }
    // All items in a weighted random order. Leaves the counter empty.
    void GetAllProbabilities(std::vector<T>& result) {
        result.clear();
        while (IsValid()) {
            const size_t drawn = Draw();
            accumulatedProbability -= infos[drawn].probability;
            result.push_back(std::move(infos[drawn].value));
            infos.erase(infos.begin() + static_cast<std::ptrdiff_t>(drawn));
        }
    }

private:
    struct Info {
        int probability;
        T value;
    };

    size_t Draw() {
        if (!IsValid()) throw std::logic_error("ProbabilityInfo MUST EXIST");
        int rest = random->Next(0, accumulatedProbability);
        size_t place = 0;
        while (rest >= infos[place].probability)
            rest -= infos[place++].probability;
        return place;
    }

    KestruneRandom* random;
    std::vector<Info> infos;
    int accumulatedProbability = 0;
};

}  // namespace board
