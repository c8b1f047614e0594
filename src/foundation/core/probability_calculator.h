#pragma once

#include "engine/core/random.h"

#include <optional>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

namespace foundation {

class IProbabilityItem {
public:
    virtual ~IProbabilityItem() = default;
    virtual int Probability() const = 0;
};

// Picks one item, each as often as its weight says. An empty list gives nothing, and one without any weight
// its first item; both are reported.
class ProbabilityCalculator {
public:
    // Of a list of IProbabilityItems.
    template <std::ranges::random_access_range List>
    static auto Calculate(List& items, engine::Random& random = engine::Random::Shared())
        -> decltype(items[0].Probability(), &items[0]) {
        std::vector<int> weights;
        for (const auto& item : items)
            weights.push_back(item.Probability());
        const auto index = PickIndex(weights, random);
        return index ? &items[*index] : nullptr;
    }
    // Of pairs of weight and item.
    template <typename T>
    static T Calculate(const std::vector<std::pair<int, T>>& items,
                       engine::Random& random = engine::Random::Shared()) {
        std::vector<int> weights;
        for (const auto& item : items)
            weights.push_back(item.first);
        const auto index = PickIndex(weights, random);
        return index ? items[*index].second : T{};
    }

private:
    static std::optional<size_t> PickIndex(std::span<const int> weights, engine::Random& random);
};

}  // namespace foundation
