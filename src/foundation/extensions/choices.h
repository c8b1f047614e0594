#pragma once

#include "engine/core/random.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <ranges>

namespace foundation {

// Both give a pointer into the list, which must outlive it, or none and a warning.

// An element by chance. Rules hand over their play's own source, so that the play can be repeated.
template <std::ranges::random_access_range List>
auto PickRandom(List& list, engine::Random& random = engine::Random::Shared())
    -> decltype(&*std::ranges::begin(list)) {
    if (std::ranges::empty(list)) {
        Debugger::Warning("리스트가 null이거나 인자가 없습니다.");
        return nullptr;
    }
    return &std::ranges::begin(list)[random.Next(0, static_cast<int>(std::ranges::size(list)))];
}

// The element after this one, or the first when it is the last: for stepping through a list of choices.
template <std::ranges::random_access_range List>
auto NextOrFirst(List& list, const std::ranges::range_value_t<List>& item)
    -> decltype(&*std::ranges::begin(list)) {
    const auto found = std::ranges::find(list, item);
    if (found == std::ranges::end(list)) {
        Debugger::Warning("포함된 아이템이 아닙니다.");
        return nullptr;
    }
    const auto next = std::ranges::next(found);
    return next == std::ranges::end(list) ? &*std::ranges::begin(list) : &*next;
}

}  // namespace foundation
