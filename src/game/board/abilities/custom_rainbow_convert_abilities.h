#pragma once

#include "board/abilities/ability.h"
#include "board/model/grid/tile_lock.h"

#include <memory>

namespace game {

// A rainbow merged with another special piece: the cubes of its colour turn into such pieces, which then go
// off one after the other.
class CustomRainbowConvertAbility : public board::Ability {
public:
    // Of the cubes that it converts. For the view's beams.
    board::ColorIndex Color() const { return color; }

    // Ends when the last piece has been set off.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    bool CanUseAbility(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;

protected:
    virtual board::Entity* CreateEntity(board::PlayGameController& controller) = 0;

private:
    // A piece that it has made, and what holds its tile until it is there to be seen.
    struct MadePiece {
        int tileIndex;
        board::Entity* entity;
        std::shared_ptr<board::TileLock> lock;
    };
    void Convert(board::PlayGameController& controller, board::Tile& tile, std::vector<MadePiece>& made);
    engine::Task<> HitEntitiesAsync(board::PlayGameController& controller, std::vector<MadePiece> made);

    board::ColorIndex color;
};

// Bombs, all at once. They share one blast: what several of them reach takes one hit.
class CustomRainbowBombAbility final : public CustomRainbowConvertAbility {
public:
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRainbowBombAbility>(*this);
    }

protected:
    board::Entity* CreateEntity(board::PlayGameController& controller) override;

private:
    board::Ability* blast = nullptr;
};

// Fly-aways that hit nothing but the tile where they land.
class CustomRainbowFlyAwayAbility final : public CustomRainbowConvertAbility {
public:
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRainbowFlyAwayAbility>(*this);
    }

protected:
    board::Entity* CreateEntity(board::PlayGameController& controller) override;
};

class CustomRainbowLineAbility final : public CustomRainbowConvertAbility {
public:
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRainbowLineAbility>(*this);
    }

protected:
    board::Entity* CreateEntity(board::PlayGameController& controller) override;
};

}  // namespace game
