#pragma once

#include "board/abilities/ability.h"
#include "board/model/controller/hit_result.h"

#include <optional>

namespace board {

// Hits a pattern of tiles, each once the effect has reached it.
class HitAbility : public Ability, public ICalculableRangeAbility {
public:
    // Has ended when it returns: the hits come on their own.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    std::vector<Tile*> CalculateAffectedTiles(PlayGameController& controller, Tile& start) override;
    ICalculableRangeAbility* AsCalculableRange() override { return this; }

    virtual board::HitType HitType() const { return HitType::ABILITY; }
    // In the order in which they are hit when nothing is shown. None when it cannot fire on these targets.
    virtual std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                               std::span<Tile* const> targets) const = 0;

protected:
    void Activate(Tile& target, PlayGameController& controller);
};

}  // namespace board
