#pragma once

#include "board/model/grid/color_index.h"
#include "game/views/effects/ability_handler.h"

#include <string>

// Effects of abilities that have a colour, or take any. No piece of this game fires them, so
// AbilityHandler::Find knows none of them.

namespace game {

// Drops of jam rise from the first tile and fly to all the others. A magic wand hits at once.
class HitSameColorAbilityHandler final : public AbilityHandler {
public:
    engine::Task<> HandleAbility(FiredAbility fired) const override;
    // As sprites and effects are named. Red for what is none of the six.
    static std::string ColorToString(board::ColorIndex color);

private:
    static engine::Task<> PerformPower(FiredAbility fired, board::ColorIndex color);
};

// A blast in the bomb's colour.
class RemoveRhombusBombWithSpreadAbilityHandler final : public AbilityHandler {
public:
    engine::Task<> HandleAbility(FiredAbility fired) const override;
};

// Beams from the tile that has merged into the rainbow.
class RainbowByMergeAbilityHandler final : public AbilityHandler {
public:
    engine::Task<> HandleAbility(FiredAbility fired) const override;
};

class RainbowRandomAbilityHandler final : public AbilityHandler {
public:
    engine::Task<> HandleAbility(FiredAbility fired) const override;
};

}  // namespace game
