#pragma once

#include "board/abilities/rearranging/jump_move_data.h"
#include "board/view/abilities/ability_view.h"
#include "board/view/entity_view.h"
#include "engine/graphics/units.h"
#include "engine/motion/tween.h"

namespace board {

// Shows the jumps of bosses on a PlayGameView: across the board, or out over one edge of the screen and in
// again over another. It keeps nothing of a jump, so one serves all bosses at once
// (CheckBossStep::SetJumpView).
class JumpMoveAbilityView : public AbilityView {
public:
    engine::Task<> OnPrepareAbility(IPlayGameView& view, Ability& ability, std::span<Tile* const> targetTiles,
                                    std::span<Tile* const> affectedTiles,
                                    TileCallback onTileComplete) override;
    // No tile lists the boss's view until it has landed.
    engine::Task<> OnRun(IPlayGameView& view, Ability& ability, std::span<Tile* const> targetTiles,
                         std::span<Tile* const> tiles) override;

protected:
    // How far beyond the edge of the screen it is out of sight. Twice that below: it reaches up from its
    // place.
    virtual float Margin() const { return 2.5f * engine::worldUnit; }

    virtual engine::Task<> OnBeforeJump(JumpMoveData, EntityView& /*boss*/) { return {}; }
    virtual engine::Task<> OnBeforeMoveOut(JumpMoveData, EntityView& /*boss*/) { return {}; }
    virtual engine::Task<> OnLand(JumpMoveData, EntityView& /*boss*/) { return {}; }
    // Across the board; out over one edge and in over another; in from outside.
    virtual engine::Task<> MoveBossNormal(JumpMoveData data, EntityView& boss, const TileView& to);
    virtual engine::Task<> MoveBossChangeDirection(JumpMoveData data, EntityView& boss, const TileView& from,
                                                   const TileView& to);
    virtual engine::Task<> MoveBossNewSpawn(JumpMoveData data, EntityView& boss, const TileView& to);
    // To a place in the coordinates of the boss's parent.
    virtual engine::Tween CreateJumpTween(engine::SceneObject& boss, engine::Vec3 destination);
    virtual engine::Tween CreateMoveOutTween(engine::SceneObject& boss, engine::Vec3 destination);
    virtual engine::Tween CreateMoveInTween(engine::SceneObject& boss, engine::Vec3 destination);

private:
    // Over the board and its mask, in the place where it stood.
    static EntityView* TakeOff(PlayGameView& view, const JumpMoveData& data);
    static void Land(PlayGameView& view, const JumpMoveData& data, EntityView& boss);
    engine::Task<> MoveBoss(PlayGameView& view, JumpMoveData data, EntityView& boss);
    engine::Tween OnMoveOut(const JumpMoveData& data, engine::SceneObject& boss, const TileView& from);
    engine::Tween OnMoveIn(const JumpMoveData& data, engine::SceneObject& boss, const TileView& to);
    // In the world: in line with the tile, beyond that edge of the screen.
    engine::Vec3 OutOfSight(const TileView& tileView, Direction edge) const;
};

}  // namespace board
