#pragma once

#include "board/abilities/rainbow/rainbow_convert_strategy.h"

namespace game {

// Takes every plain cube that nothing passes over, locked or not: whether it turns into a special piece shows
// when the beam arrives.
class CustomRainbowConvertStrategy final : public board::DefaultRainbowConvertStrategy {
public:
    bool HasConvertTargetEntity(const board::Tile& tile) const override;

protected:
    bool CanConvert(const board::Tile& tile) const override;
};

}  // namespace game
