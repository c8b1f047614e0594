#pragma once

#include "board/model/grid/tile.h"
#include "board/model/rules/interaction.h"

#include <array>

namespace board {

// Fires a special piece that reacts to a single touch.
class SingleTouchInteraction final : public IInteraction {
public:
    static Pooled<SingleTouchInteraction> Get(PlayGameController& controller, Tile& tile);

    int Priority() const override { return priority; }
    std::span<Tile* const> InputTiles() const override { return tiles; }
    std::span<Tile* const> TargetTiles() const override { return tiles; }
    engine::Task<> Execute(PlayGameController& controller, int combo) override;
    std::string ToString() const override;

private:
    int priority = 0;
    std::array<Tile*, 1> tiles{};
};

// Runs an ability that the player chose, on the tiles that the player chose.
class AbilityInteraction final : public IInteraction {
public:
    static Pooled<AbilityInteraction> Get(PlayGameController& controller, Ability& ability,
                                          std::span<Tile* const> tiles);
    // The tiles must last until the ability has ended.
    static engine::Task<> ExecuteAbility(PlayGameController& controller, Ability& ability,
                                         std::span<Tile* const> tiles);

    Ability& SelectedAbility() const { return *selectedAbility; }
    int Priority() const override { return 0; }
    std::span<Tile* const> InputTiles() const override { return tiles; }
    std::span<Tile* const> TargetTiles() const override { return tiles; }
    engine::Task<> Execute(PlayGameController& controller, int combo) override;
    std::string ToString() const override;

private:
    Ability* selectedAbility = nullptr;
    std::vector<Tile*> tiles;
};

}  // namespace board
