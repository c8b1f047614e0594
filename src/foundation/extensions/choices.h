#pragma once

#include "engine/core/random.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>
#include <vector>

// One element is given as a pointer into the list, which must outlive it. None comes with a warning, except
// from the forms "OrDefault".

namespace foundation {
namespace detail {

inline constexpr const char* nothingToPick = "리스트가 null이거나 인자가 없습니다.";

enum class AtEnd { Warn, GiveNone, Wrap };

// Of the first element that equals the item.
template <std::ranges::random_access_range List>
auto NeighbourOf(List& list, const std::ranges::range_value_t<List>& item, int step, AtEnd atEnd)
    -> decltype(&*std::ranges::begin(list)) {
    const auto first = std::ranges::begin(list);
    const auto size = std::ranges::ssize(list), place = std::ranges::find(list, item) - first;
    if (place == size) {
        Debugger::Warning("포함된 아이템이 아닙니다.");
        return nullptr;
    }
    if (atEnd == AtEnd::Wrap || (place + step >= 0 && place + step < size))
        return &first[(place + step + size) % size];
    if (atEnd == AtEnd::Warn) Debugger::Warning(step > 0 ? "마지막 아이템입니다." : "첫 번째 아이템입니다.");
    return nullptr;
}

}  // namespace detail

// An element by chance. Rules hand over their play's own source, so that the play can be repeated.
template <std::ranges::random_access_range List>
auto PickRandomOrDefault(List& list, engine::Random& random = engine::Random::Shared())
    -> decltype(&*std::ranges::begin(list)) {
    if (std::ranges::empty(list)) return nullptr;
    return &std::ranges::begin(list)[random.Next(0, static_cast<int>(std::ranges::size(list)))];
}

template <std::ranges::random_access_range List>
auto PickRandom(List& list, engine::Random& random = engine::Random::Shared()) {
    if (std::ranges::empty(list)) Debugger::Warning(detail::nothingToPick);
    return PickRandomOrDefault(list, random);
}

// Copies of up to that many, each from another place. Throws for an empty list.
template <std::ranges::range List>
auto PickRandom(const List& list, int count, engine::Random& random = engine::Random::Shared()) {
    std::vector<std::ranges::range_value_t<List>> picked(std::ranges::begin(list), std::ranges::end(list));
    if (picked.empty()) throw std::invalid_argument(detail::nothingToPick);
    std::ranges::shuffle(picked, random);
    picked.erase(picked.begin() + std::clamp(count, 0, static_cast<int>(picked.size())), picked.end());
    return picked;
}

// For stepping through a list of choices.
template <std::ranges::random_access_range List>
auto NextOf(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, 1, detail::AtEnd::Warn);
}

template <std::ranges::random_access_range List>
auto NextOrDefault(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, 1, detail::AtEnd::GiveNone);
}

template <std::ranges::random_access_range List>
auto NextOrFirst(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, 1, detail::AtEnd::Wrap);
}

template <std::ranges::random_access_range List>
auto PrevOf(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, -1, detail::AtEnd::Warn);
}

template <std::ranges::random_access_range List>
auto PrevOrDefault(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, -1, detail::AtEnd::GiveNone);
}

template <std::ranges::random_access_range List>
auto PrevOrLast(List& list, const std::ranges::range_value_t<List>& item) {
    return detail::NeighbourOf(list, item, -1, detail::AtEnd::Wrap);
}

}  // namespace foundation
