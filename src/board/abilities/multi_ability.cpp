/*
 * Treats a list of abilities as one. Run starts them in list order without waiting in between and
 * gathers their tasks into a group, whose end is the end of the whole.
 */
#include "board/abilities/multi_ability.h"

#include "board/model/controller/then.h"

#include <algorithm>

namespace board {

engine::Task<> MultiAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    TaskGroup members;
    for (Ability* ability : abilities)
        members.Add(ability->Run(controller, targets));
    return members.End();
}

// One member that cannot fire stops them all, while an empty list can always be used.
bool MultiAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return std::ranges::all_of(abilities,
                               [&](Ability* ability) { return ability->CanUseAbility(controller, targets); });
}

// Each member is cloned into the same arena, so the copy does not share its members with the
// original.
Ability* MultiAbility::Clone(Arena& arena) const {
    std::vector<Ability*> copies;
    for (const Ability* ability : abilities)
        copies.push_back(ability->Clone(arena));
    return arena.Make<MultiAbility>(std::move(copies));
}

}  // namespace board
