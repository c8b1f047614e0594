#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/rearranging/jump_move_data.h"
#include "board/model/grid/tile_lock.h"

namespace board {

// Moves an entity in one jump: it gives back what it hid, and hides what it lands on. Serves one jump on one
// board.
class JumpMoveAbility : public Ability {
public:
    // The abilities fire on the tiles that it leaves and on those that it lands on. Each may be none, and the
    // view too.
    JumpMoveAbility(const JumpMoveData& moveData, Ability* abilityOnJump, Ability* abilityOnLand,
                    IAbilityView* view)
        : Ability(view), moveData(moveData), abilityOnJump(abilityOnJump), abilityOnLand(abilityOnLand) {}

    const JumpMoveData& MoveData() const { return moveData; }

    // Ends when the entity stands on its new tiles. They stay locked until the landing is over.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<JumpMoveAbility>(*this); }

private:
    engine::Task<> Prepare(PlayGameController& controller, std::span<Tile* const> targets);
    void Jump(PlayGameController& controller, std::vector<TileLock> landingLocks);
    engine::Task<> Land(PlayGameController& controller, std::vector<TileLock> landingLocks);

    JumpMoveData moveData;
    std::vector<Tile*> fromTiles;
    std::vector<Tile*> toTiles;
    Ability* abilityOnJump;
    Ability* abilityOnLand;
};

}  // namespace board
