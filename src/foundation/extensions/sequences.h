#pragma once

#include "foundation/extensions/lazy_sequence.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <vector>

// What the standard library's ranges lack.

namespace foundation {

// Whether `target` has each element of `other`, however often that stands there.
template <std::ranges::range Target, std::ranges::range Other>
bool ContainsRange(const Target& target, const Other& other) {
    return std::ranges::all_of(other, [&](const auto& item) {
        if constexpr (requires { target.contains(item); }) {
            return target.contains(item);
        } else {
            return std::ranges::find(target, item) != std::ranges::end(target);
        }
    });
}

template <std::ranges::range Target, std::ranges::range Other>
bool IsSubsetOf(const Target& target, const Other& other) {
    return ContainsRange(other, target);
}

// A view of the collection without the elements that equal the item.
template <std::ranges::range Collection>
auto Except(Collection& collection, std::ranges::range_value_t<Collection> item) {
    return collection |
           std::views::filter([item = std::move(item)](const auto& other) { return other != item; });
}

// The list over and over, while the validator, asked before each element, says yes. The list must outlive the
// result, and changes to it show. An empty list ends it.
template <std::ranges::random_access_range List, typename T = std::ranges::range_value_t<List>>
LazySequence<T> RepeatWhile(List& list, std::function<bool()> continueValidator) {
    return LazySequence<T>([&list, continueValidator, next = size_t{0}]() mutable -> std::optional<T> {
        if (next >= std::ranges::size(list)) next = 0;
        if (std::ranges::empty(list) || !continueValidator()) return std::nullopt;
        return list[next++];
    });
}

template <std::ranges::random_access_range List>
auto RepeatUntil(List& list, std::function<bool()> endValidator) {
    return RepeatWhile(list, std::not_fn(std::move(endValidator)));
}

template <std::ranges::random_access_range List>
auto RepeatInfinitely(List& list) {
    return RepeatWhile(list, [] { return true; });
}

// Every ordering, none for an empty source. Each place in turn is swapped with itself and all later ones, the
// last places fastest: abc, acb, bac, bca, cba, cab.
template <std::ranges::range Source, typename Ordering = std::vector<std::ranges::range_value_t<Source>>>
LazySequence<Ordering> GetPermutations(const Source& source) {
    const Ordering items(std::ranges::begin(source), std::ranges::end(source));
    // How far behind each place its partner stands; empty after the last ordering.
    std::vector<size_t> distances(items.size());
    return LazySequence<Ordering>([items, distances]() mutable -> std::optional<Ordering> {
        if (distances.empty()) return std::nullopt;
        Ordering ordering = items;
        for (size_t place = 0; place < items.size(); ++place)
            std::swap(ordering[place], ordering[place + distances[place]]);
        while (!distances.empty() && ++distances.back() > items.size() - distances.size())
            distances.pop_back();
        if (!distances.empty()) distances.resize(items.size());
        return ordering;
    });
}

}  // namespace foundation
