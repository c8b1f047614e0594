/*
 * Shows a piece jumping to another place on the board, leaving the screen and coming in again, or
 * appearing anew. OnPrepareAbility plays the reaction before the jump; OnRun then takes the view
 * off its old tiles, moves it and lands it on the new ones. TakeOff removes the view from its
 * tiles and Land adds it to the new ones, so a TakeOff that gives a view must be followed by Land.
 * The tweens work in places local to the parent of the target tile.
 */
#include "board/view/abilities/jump_move_ability_view.h"

#include "board/abilities/rearranging/jump_move_ability.h"
#include "board/view/play_game_view.h"
#include "engine/core/scope_guards.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/scene.h"

namespace board {

using namespace engine;

namespace {

constexpr double jumpSeconds = 0.5;

const JumpMoveData& DataOf(const Ability& ability) {
    return dynamic_cast<const JumpMoveAbility&>(ability).MoveData();
}

}  // namespace

Task<> JumpMoveAbilityView::OnPrepareAbility(IPlayGameView& view, Ability& ability, std::span<Tile* const>,
                                             std::span<Tile* const> affectedTiles,
                                             TileCallback onTileComplete) {
    // Copied, like the tiles below, because the coroutine may outlive what the reference and the
    // span point to.
    const JumpMoveData data = DataOf(ability);
    if (data.IsNewSpawn()) co_return;
    const std::vector<Tile*> affected(affectedTiles.begin(), affectedTiles.end());
    if (EntityView* const boss =
            dynamic_cast<PlayGameView&>(view).GetEntityView(*data.fromTile, *data.targetEntity))
        co_await boss->React(data.IsOutAndIn() ? OnBeforeMoveOut(data, *boss) : OnBeforeJump(data, *boss));
    for (Tile* tile : affected)
        onTileComplete(*tile);
}

Task<> JumpMoveAbilityView::OnRun(IPlayGameView& view, Ability& ability, std::span<Tile* const>,
                                  std::span<Tile* const>) {
    auto& playView = dynamic_cast<PlayGameView&>(view);
    // Declared before the guard, which holds it by reference and reads it when the coroutine ends.
    const JumpMoveData data = DataOf(ability);
    EntityView* const boss = TakeOff(playView, data);
    if (!boss) co_return;
    // Also when something fails on the way: the board counts on its view.
    const ScopeExit landing([&playView, &data, jumper = Handle<EntityView>(boss)] {
        if (jumper) Land(playView, data, *jumper);
    });
    co_await boss->React(MoveBoss(playView, data, *boss));
}

EntityView* JumpMoveAbilityView::TakeOff(PlayGameView& view, const JumpMoveData& data) {
    // Checked before a view is created or removed, so a target without a tile view changes
    // nothing.
    const TileView* const to = view.GetTileView(*data.toTile);
    if (!to) return nullptr;
    EntityView* const boss = data.IsNewSpawn() ? &view.CreateEntityView(data.toTile, *data.targetEntity)
                                               : view.GetEntityView(*data.fromTile, *data.targetEntity);
    if (!boss) return nullptr;
    for (const Tile* tile : data.CalculateFromTiles(view.Controller())) {
        if (TileView* const left = view.GetTileView(*tile)) left->RemoveEntityView(*data.targetEntity);
    }
    // A jumping view keeps its place in the world while its parent changes; a new one has no such
    // place to keep.
    boss->Object().SetParent(*to->Object().Parent(), data.IsNewSpawn() ? KeepPlace::Local : KeepPlace::World);
    boss->ResetRenderers("GameEffect");
    return boss;
}

void JumpMoveAbilityView::Land(PlayGameView& view, const JumpMoveData& data, EntityView& boss) {
    for (const Tile* tile : data.CalculateToTiles(view.Controller())) {
        TileView* const covered = view.GetTileView(*tile);
        // Only the target tile may become the parent; the other covered tiles take the view
        // without that.
        if (covered && tile == data.toTile) covered->AddEntityView(boss);
        if (covered && tile != data.toTile) covered->AddEntityViewWithoutChangeParent(boss);
    }
    // A run cut short may leave a tween going, which would pull the view away from its place
    // again.
    Tweens::KillTarget(boss.Object());
    boss.Object().ResetPlace();
    boss.ResetRenderers("Game");
}

Task<> JumpMoveAbilityView::MoveBoss(PlayGameView& view, JumpMoveData data, EntityView& boss) {
    const TileView& to = *view.GetTileView(*data.toTile);
    // Comes first because a new spawn may be out-and-in as well, and MoveBossNewSpawn handles that
    // itself.
    if (data.IsNewSpawn()) return MoveBossNewSpawn(data, boss, to);
    if (data.IsOutAndIn()) return MoveBossChangeDirection(data, boss, *view.GetTileView(*data.fromTile), to);
    return MoveBossNormal(data, boss, to);
}

Task<> JumpMoveAbilityView::MoveBossNormal(JumpMoveData data, EntityView& boss, const TileView& to) {
    co_await CreateJumpTween(boss.Object(), to.Object().LocalPosition());
    co_await OnLand(data, boss);
}

Task<> JumpMoveAbilityView::MoveBossChangeDirection(JumpMoveData data, EntityView& boss, const TileView& from,
                                                    const TileView& to) {
    // Two tweens of half a second each, one after the other, so this way takes a full second
    // before OnLand.
    co_await OnMoveOut(data, boss.Object(), from);
    co_await OnMoveIn(data, boss.Object(), to);
    co_await OnLand(data, boss);
}

Task<> JumpMoveAbilityView::MoveBossNewSpawn(JumpMoveData data, EntityView& boss, const TileView& to) {
    if (data.IsOutAndIn()) {
        co_await OnMoveIn(data, boss.Object(), to);
    } else {
        // It has no side to come from.
        boss.Object().SetLocalPosition(to.Object().LocalPosition());
        boss.Object().SetLocalScale(0);
        co_await ScaleTo(boss.Object(), 1, jumpSeconds);
    }
    co_await OnLand(data, boss);
}

Tween JumpMoveAbilityView::OnMoveOut(const JumpMoveData& data, SceneObject& boss, const TileView& from) {
    // The tween wants a place local to the parent, while OutOfSight gives one in the world.
    return CreateMoveOutTween(boss, boss.Parent()->PointFromWorld(OutOfSight(from, data.initialDirection)));
}

Tween JumpMoveAbilityView::OnMoveIn(const JumpMoveData& data, SceneObject& boss, const TileView& to) {
    const Direction direction = data.newMoveDirection;
    // It comes in from behind its own travel: moving RIGHT it starts past the left edge. Without a
    // direction it starts on the target itself.
    boss.SetWorldPosition(OutOfSight(to, IsDirection(direction) ? Opposite(direction) : Direction::NONE));
    return CreateMoveInTween(boss, to.Object().LocalPosition());
}

// Moves only the coordinate across the edge; the other stays that of the tile. With the screen's
// left at -5 and a margin of 1, LEFT gives x = -6. NONE and the diagonals return the tile's own
// position.
Vec3 JumpMoveAbilityView::OutOfSight(const TileView& tileView, Direction edge) const {
    const engine::Rect screen = tileView.GetScene().Screen().World();
    Vec3 point = tileView.Object().WorldPosition();
    if (edge == Direction::DOWN) point.y = screen.y - 2 * Margin();
    if (edge == Direction::LEFT) point.x = screen.x - Margin();
    if (edge == Direction::UP) point.y = screen.Top() + Margin();
    if (edge == Direction::RIGHT) point.x = screen.Right() + Margin();
    return point;
}

Tween JumpMoveAbilityView::CreateJumpTween(SceneObject& boss, Vec3 destination) {
    return MoveLocal(boss, destination, jumpSeconds);
}

Tween JumpMoveAbilityView::CreateMoveOutTween(SceneObject& boss, Vec3 destination) {
    return MoveLocal(boss, destination, jumpSeconds);
}

Tween JumpMoveAbilityView::CreateMoveInTween(SceneObject& boss, Vec3 destination) {
    return MoveLocal(boss, destination, jumpSeconds);
}

}  // namespace board
