#pragma once

#include "board/abilities/ability.h"

namespace board {

// A rainbow that fires on its own: it goes, and beams hit every piece of one colour.
class RainbowRandomAbility : public Ability {
public:
    // What the last beam does on the rainbow's own tile.
    enum class LastBeam { Hits, SplashesNeighbours };

    explicit RainbowRandomAbility(LastBeam lastBeam) : lastBeam(lastBeam) {}

    bool SplashOnActivatedTile() const { return lastBeam == LastBeam::SplashesNeighbours; }

    // Ends when the last beam has landed.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<RainbowRandomAbility>(*this); }

protected:
    // Beams reach the tile if it has the right colour.
    virtual bool CanAffectTile(const Tile& tile) const;
    // A colour as often as it is there.
    virtual ColorIndex PickColor(std::span<Tile* const> matchableTiles, PlayGameController& controller) const;

private:
    std::vector<Tile*> GetAffectedTiles(PlayGameController& controller) const;
    void Activate(PlayGameController& controller, Tile& tile);

    LastBeam lastBeam;
};

// The same with a colour that is given.
class RainbowTargetColorAbility : public RainbowRandomAbility {
public:
    RainbowTargetColorAbility(ColorIndex color, LastBeam lastBeam)
        : RainbowRandomAbility(lastBeam), color(color) {}

    ColorIndex Color() const { return color; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RainbowTargetColorAbility>(*this); }

protected:
    ColorIndex PickColor(std::span<Tile* const>, PlayGameController&) const override { return color; }

private:
    ColorIndex color;
};

}  // namespace board
