#pragma once

#include "board/abilities/rainbow/rainbow_hit_abilities.h"
#include "board/abilities/rainbow/rainbow_rules.h"
#include "board/abilities/rainbow/rainbow_tile_walk.h"
#include "board/model/grid/tile_lock.h"

namespace board {

// A rainbow merge that looks for one tile after the other, and so also finds what falls onto the board
// meanwhile. It holds each tile that it has found, and hits them all at the end.
class DynamicRainbowAbility : public Ability {
protected:
    struct BeamedTile {
        Tile* tile;
        TileLock lock;
    };

    // Shows the rainbow and its beams, from the tile that it fires on.
    engine::Task<std::vector<BeamedTile>> SendBeams(PlayGameController& controller, RainbowTileWalk walk,
                                                    std::function<void(Tile&)> convert);
};

// Turns the cubes of the rainbow's colour into special pieces, and sets those off.
class DynamicRainbowConvertAbility : public DynamicRainbowAbility {
public:
    // Without a colour to take it fails, and leaves the board as it is.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override {
        return RainbowRules::CanConvertAny(controller, targets);
    }

protected:
    virtual Entity* CreateEntity(PlayGameController& controller, ColorIndex color) const = 0;
};

using DynamicRainbowBombAbility =
    RainbowConversionInto<DynamicRainbowConvertAbility, EntityIndex::BOMB_PIECE>;
using DynamicRainbowFlyAwayAbility =
    RainbowConversionInto<DynamicRainbowConvertAbility, EntityIndex::FLY_AWAY_PIECE>;
using DynamicRainbowLineAbility =
    RainbowConversionInto<DynamicRainbowConvertAbility, EntityIndex::LINE_PIECE>;

// Hits the cubes of the merge's colour; special pieces of that colour stay.
class DynamicRainbowByMergeAbility : public WithMergeColor<DynamicRainbowAbility> {
public:
    explicit DynamicRainbowByMergeAbility(bool splashOnActivatedTile)
        : splashOnActivatedTile(splashOnActivatedTile) {}

    // The neighbours of the rainbow take a splash.
    bool SplashOnActivatedTile() const { return splashOnActivatedTile; }

    // Without a colour it fails, and leaves the board as it is.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const> targets) override {
        return targets.size() == 3;
    }
    Ability* Clone(Arena& arena) const override { return arena.Make<DynamicRainbowByMergeAbility>(*this); }

protected:
    virtual bool HasConvertTargetEntity(const Tile& tile) const { return RainbowRules::HasPlainPiece(tile); }
    virtual bool CanAffectTile(const Tile& tile, ColorIndex searchColor) const;
    virtual RainbowTileWalk EnumerateAffectedTiles(PlayGameController& controller,
                                                   ColorIndex searchColor) const;

private:
    bool splashOnActivatedTile;
};

}  // namespace board
