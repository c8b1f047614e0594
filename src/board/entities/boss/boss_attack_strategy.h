#pragma once

#include <span>

namespace board {

class Ability;
class BossPiece;
class Entity;
class PlayGameController;
struct JumpMoveData;

// What bosses throw, and how much of it: all of a turn share one budget. Each ability may be none.
class BossAttackStrategy {
public:
    virtual ~BossAttackStrategy() = default;

    // Throws when the level names nothing to throw, as all that need it do.
    static void ValidateData(const PlayGameController& controller);
    static const Entity& GetAttackEntity(const PlayGameController& controller);

    // Once a turn, before the attacks: no more than the board may hold, and than a mission still needs.
    virtual void CalculateTotalThrowCount(PlayGameController& controller, std::span<BossPiece* const> bosses);
    virtual Ability* CreateAbilityOnBeforeJump(PlayGameController& controller, BossPiece& boss) {
        return CreateThrowAbility(controller, boss);
    }
    virtual Ability* CreateAbilityOnJumpTiles(PlayGameController&, const JumpMoveData&) { return nullptr; }
    virtual Ability* CreateAbilityOnLandTiles(PlayGameController&, const JumpMoveData&) { return nullptr; }

protected:
    virtual Ability* CreateThrowAbility(PlayGameController& controller, BossPiece& boss);

private:
    int remainThrowCountInThisTurn = 0;
};

}  // namespace board
