#pragma once

#include "board/abilities/hit_ability.h"
#include "game/board/abilities/custom_remove_abilities.h"

#include <optional>
#include <span>
#include <vector>

namespace game {

// Hits every bubble gum of one group that is in play, through any lock on its tile.
class RemoveGroupAbility : public board::HitAbility {
public:
    explicit RemoveGroupAbility(int group) : group(group) {}

    board::HitType HitType() const override { return board::HitType::INFINITE; }
    std::optional<std::vector<board::Tile*>> GetAffectedTiles(board::PlayGameController& controller,
                                                              std::span<board::Tile* const>) const override;

private:
    int group;
};

using CustomGroupBlockerPieceAbility = CustomRemoveAbility<RemoveGroupAbility>;

}  // namespace game
