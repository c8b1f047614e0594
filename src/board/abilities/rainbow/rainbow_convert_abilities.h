#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/rainbow/rainbow_rules.h"

namespace board {

// A rainbow merged with another special piece: the cubes of its colour turn into such pieces, and stay. The
// other pieces of that colour are hit.
class RainbowConvertAbility : public Ability {
public:
    // For views: the beam that is on its way there will convert the piece.
    bool IsConvertTile(const Tile& tile) const;

    // Ends when the last beam has landed. Without a colour to take it leaves the board as it is.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override {
        return RainbowRules::CanConvertAny(controller, targets);
    }

protected:
    virtual Entity* CreateEntity(PlayGameController& controller, ColorIndex color) const = 0;

private:
    void Activate(PlayGameController& controller, Tile& tile, ColorIndex color);

    std::vector<Tile*> affectedTilesForConvert;  // that no beam has reached yet
};

using RainbowBombAbility = RainbowConversionInto<RainbowConvertAbility, EntityIndex::BOMB_PIECE>;
using RainbowCrossAbility = RainbowConversionInto<RainbowConvertAbility, EntityIndex::CROSS_PIECE>;
using RainbowFlyAwayAbility = RainbowConversionInto<RainbowConvertAbility, EntityIndex::FLY_AWAY_PIECE>;
using RainbowLineAbility = RainbowConversionInto<RainbowConvertAbility, EntityIndex::LINE_PIECE>;

}  // namespace board
