#pragma once

#include "board/abilities/ability.h"
#include "board/model/rules/shuffle.h"

namespace board {

// Rearranges the pieces so that the board offers a move, and shows that through a view of its own.
class ShuffleAbility : public Ability {
public:
    // The moves of the last run; none when it found no arrangement.
    const std::vector<ShuffleHistory>& ShuffleHistories() const { return shuffleHistories; }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<ShuffleAbility>(*this); }

protected:
    // One try, on a copy of the board.
    virtual std::vector<ShuffleHistory> ShufflePosition(PlayGameController& copy,
                                                        ShuffleColors colors) const {
        return ShuffleRuleBasic::TryArrangement(copy, colors);
    }

private:
    std::vector<ShuffleHistory> shuffleHistories;
};

// Shuffles by the game's rule: the shuffle booster.
class ShuffleAllAbility : public Ability {
public:
    explicit ShuffleAllAbility(bool canMatch) : canMatch(canMatch) {}

    // It asks for an arrangement that matches by itself.
    bool CanMatch() const { return canMatch; }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<ShuffleAllAbility>(*this); }

private:
    bool canMatch;
};

}  // namespace board
