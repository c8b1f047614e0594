/*
 * Animates what the start tile throws at a list of target tiles, with one task per target and a
 * group that is awaited until they have ended. What stands on the start tile picks the motion.
 * Pieces, treasures and mission items fly as temporary copies, and the target is reported through
 * the callback after the copy is gone. Locks and shades already have a view on the target: it is
 * shifted back over the start tile and slides home, and no callback follows. Bubbles are effects
 * that fly on their own path, then report their tile and burst.
 */
#include "game/views/effects/spread_animator.h"

#include "board/model/controller/then.h"
#include "board/model/grid/rect.h"
#include "engine/core/random.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/locks/custom_normal_shade_view.h"

namespace game {

using namespace engine;

Task<> SpreadAnimator::Animate(std::vector<board::Tile*> end, board::Entity& createdEntity) {
    board::TaskGroup flights;
    for (board::Tile* tile : end)
        flights.Add(Spread(*tile, createdEntity));
    co_await flights.End();
}

// Not a coroutine itself: the start tile is read at the moment of the call, and the chosen
// handler's task is handed back. The first match wins, and a start tile with none of the four is
// treated as throwing an extra piece.
Task<> SpreadAnimator::Spread(board::Tile& end, board::Entity& createdEntity) {
    using enum board::EntityIndex;
    if (start.HasEntity(DESTROY_WITH_SPREAD_TREASURE_PIECE)) return OnSpreadTreasurePiece(end, createdEntity);
    if (start.HasEntity(DESTROY_WITH_PASSABLE_BLOCKER_LOCK_PIECE)) return OnSpreadPassableBlockerLock(end);
    if (start.HasEntity(DESTROY_WITH_SHADE_BLOCKER_PIECE)) return OnSpreadNormalShade(end);
    if (start.HasEntity(MISSION_ENTITY_SPREADER)) return OnSpreadMissionEntity(end, createdEntity);
    return OnSpreadExtraPiece(end, createdEntity);
}

// -- copies that fly

Task<> SpreadAnimator::OnSpreadTreasurePiece(board::Tile& end, board::Entity& treasure) {
    // The start tile must hold a piece that is also a rectangle covering at least one tile, since
    // neither step is checked.
    const board::IRect& showcase = *start.Piece()->As<board::IRect>();
    const board::Tile& corner = **board::RectExtension::GetTiles(showcase, view.Controller()).begin();
    // From somewhere on its shelves, up and over.
    const auto shelf = [] { return 10.f * static_cast<float>(Random::Shared().Next(2, 8)); };
    // The two calls draw separately, so the copy sets out 20 to 70 units from the corner on either
    // axis, in steps of ten.
    const Vec2 from = view.GetTilePosition(corner).Flat() + Vec2{shelf(), shelf()};
    const Vec3 to = view.GetTilePosition(end);
    // The bend lies within 5 units of the start's x, but its height is measured from the target.
    const Vec2 top{from.x + static_cast<float>(Random::Shared().NextDouble()) * 10 - 5, to.y + 250};

    board::ViewHolder copy = CreateCopy(treasure);
    copy->Object().SetLocalPosition(from);
    copy->Object().SetLocalScale(0.9f);
    const Tween arc = CurveLocal(copy->Object(), from, top, to, 0.8).SetEase(Ease::OutCubic);
    return Throw(std::move(copy), arc, end);
}

Task<> SpreadAnimator::OnSpreadExtraPiece(board::Tile& end, board::Entity& piece) {
    board::ViewHolder copy = CreateCopy(piece);
    const Tween slide = MoveLocal(copy->Object(), view.GetTilePosition(end), 0.8).SetEase(Ease::OutBack);
    return Throw(std::move(copy), slide, end);
}

// Shared end of the treasure and extra piece flights. The travel tween must move the object of the
// copy that is passed in.
Task<> SpreadAnimator::Throw(board::ViewHolder copy, Tween travel, board::Tile& end) {
    {
        // A coroutine's parameter lives as long as its frame. Moved into this block, the copy goes
        // when the block ends, so it no longer covers the tile when the callback runs. The lock,
        // declared later, is released just before it.
        const board::ViewHolder flying = std::move(copy);
        const board::TileLock lock(end, board::TileLock::Kind::Drop);
        Sequence flight;
        flight.SetEase(Ease::Linear);
        // Growth takes 0 to 0.65 and the shrinking ends at 0.8. Both callers pass a travel of 0.8
        // seconds, which starts at 0.1 and lands at 0.9, so the copy arrives at normal size.
        flight.Insert(0, ScaleTo(flying->Object(), 1.2f, 0.65)).Insert(0.1, travel);
        flight.Insert(0.65, ScaleTo(flying->Object(), 1, 0.15));
        co_await flight;
    }
    Complete(end);
}

Task<> SpreadAnimator::OnSpreadMissionEntity(board::Tile& end, board::Entity& item) {
    {
        const board::ViewHolder flying = CreateCopy(item);
        SceneObject& object = flying->Object();
        const Vec3 from = view.GetTilePosition(start) + Vec3{0, 0.3f * worldUnit, 0};
        const Vec3 to = view.GetTilePosition(end);
        object.SetLocalPosition(from);
        object.SetLocalScale(0);
        // The turn follows the direction of the throw: -360 degrees towards the right, 360
        // otherwise.
        RotateBy(object, from.x < to.x ? -360 : 360, 0.65).SetDelay(0.1);
        Sequence flight;
        flight.SetEase(Ease::Linear);
        flight.Insert(0, ScaleTo(object, 1.5f, 0.55)).Insert(0.55, ScaleTo(object, 1, 0.15));
        // The jump's height grows with the distance: a throw over 200 units gets 140.
        flight.Insert(0.1, JumpLocal(object, to, 0.7f * (to - from).Length(), 1, 0.6));
        co_await flight;
    }
    Complete(end);
}

board::ViewHolder SpreadAnimator::CreateCopy(board::Entity& entity) const {
    board::ViewHolder copy = view.CreateFlyingView(entity, start);
    copy->ResetRenderers("GameEffect");
    return copy;
}

// The callback may be empty, and then a landing goes unreported.
void SpreadAnimator::Complete(board::Tile& end) const {
    if (onTileComplete) onTileComplete(end);
}

// -- what lies there already

Task<> SpreadAnimator::OnSpreadPassableBlockerLock(board::Tile& end) {
    board::EntityView* const lock = ViewOn(end, board::Layer::LOCK);
    if (!lock) co_return;
    SceneObject& object = lock->Object();
    // Slide and scaling end together: the slide runs from 0.05 to 0.35, the scale is back at 1
    // after 0.3 + 0.05.
    co_await SlideFromStart(object, end)
        .Insert(0, ScaleTo(object, 1.2f, 0.3))
        .Insert(0.3, ScaleTo(object, 1, 0.05));
}

Task<> SpreadAnimator::OnSpreadNormalShade(board::Tile& end) {
    // A missing view and one of another class both give null here, and the task then ends without
    // any motion.
    const Handle<CustomNormalShadeView> shade =
        dynamic_cast<CustomNormalShadeView*>(ViewOn(end, board::Layer::SHADE));
    if (!shade) co_return;
    SceneObject& object = shade->Object();
    object.SetLocalScale(0.3f);
    co_await SlideFromStart(object, end).Insert(0, ScaleTo(object, 1, 0.3));
    // The view may have been destroyed while the slide was awaited, so the handle is asked again.
    if (shade) shade->ShowShakeAnimation();
}

board::EntityView* SpreadAnimator::ViewOn(const board::Tile& end, board::Layer layer) const {
    const board::TileView* const tileView = view.GetTileView(end);
    return tileView ? tileView->GetEntityView(layer) : nullptr;
}

// It keeps its depth: the view stays on the board, under what lies over it.
Sequence SpreadAnimator::SlideFromStart(SceneObject& object, const board::Tile& end) const {
    // A view rests at zero on its own tile, so the offset is start minus end: with the start at
    // (0, 0) and the end at (200, 100) it begins at (-200, -100) and slides to zero.
    object.SetLocalPosition(view.GetTilePosition(start) - view.GetTilePosition(end));
    Sequence slide;
    slide.SetEase(Ease::Linear);
    slide.Insert(0.05, MoveLocal(object, {}, 0.3).SetEase(Ease::OutBack));
    return slide;
}

// -- bubbles

Task<> SpreadAnimator::MoveBubblesAsync(std::vector<board::Tile*> end) {
    board::TaskGroup flights;
    for (board::Tile* tile : end)
        flights.Add(MoveBubble(*tile));
    co_await flights.End();
}

Task<> SpreadAnimator::MoveBubble(board::Tile& end) {
    // Without an effect the flight is skipped, yet the tile is still reported below. The holder's
    // scope ends with this block, so the bubble is gone by then.
    if (const EffectHolder bubble(view.CreateEffect("MoveBubble", start)); bubble) {
        const Vec3 from = view.GetTilePosition(start);
        // The bend sits 2 units short of the corner: from (0, 0) to (100, 100) it is (98, 2).
        const Vec3 to = view.GetTilePosition(end);
        // Along its row first, then up or down.
        const Vec3 bend{to.x + (to.x > from.x ? -2.f : 2.f), from.y + (to.y > from.y ? 2.f : -2.f), 0};
        // Time follows distance, so 300 units take 0.6 seconds.
        constexpr double secondsPerUnit = 0.002;
        bubble->Object().SetLocalScale(0.2f);
        ScaleTo(bubble->Object(), 1, 0.2);
        co_await CurveLocal(bubble->Object(), from, bend, to, (to - from).Length() * secondsPerUnit)
            .SetEase(Ease::Linear);
    }
    Complete(end);
    SFXSoundIntervalHelper::Play("perfume_make", 0.5f);
    view.CreateEffect("Crash_Bubble", end);
}

}  // namespace game
