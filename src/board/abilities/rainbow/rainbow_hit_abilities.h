#pragma once

#include "board/abilities/ability.h"

#include <optional>

namespace board {

// Hits every piece that has the colour of the one that fires, which stays where it is.
class RainbowHitAbility : public Ability {
public:
    // Ends when the last beam has landed.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<RainbowHitAbility>(*this); }

private:
    static std::vector<Tile*> GetAffectedTiles(PlayGameController& controller,
                                               std::span<Tile* const> targets);
};

// The colour that a merge gives an ability: that of the piece of its rule's first kind.
template <typename Base>
class WithMergeColor : public Base, public IRainbowByMergeAbility {
public:
    ColorIndex Color() const override { return color; }
    void SetColor(ColorIndex newColor) override { color = newColor; }
    IRainbowByMergeAbility* AsRainbowByMerge() override { return this; }

private:
    ColorIndex color;
};

// A rainbow merged with another piece: it goes, and beams hit every piece of the merge's colour.
class RainbowByMergeAbility : public WithMergeColor<Ability> {
public:
    // Ends when the last beam has landed.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<RainbowByMergeAbility>(*this); }
};

}  // namespace board
