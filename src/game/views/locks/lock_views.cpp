/*
 * Draws three locks: gelato, ice and cage. The first two share PassableLockView, where Prepare and
 * OnUpdate both end in the subclass's Redraw and a hit only notes its type. The gelato takes its
 * outline from the neighbours, the ice its sprite from whether it is at the bottom, and the cage
 * from its durability. All three show their end through ShowBreak.
 */
#include "game/views/locks/lock_views.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/locks/locks.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/views/joined/joints.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// -- gelato and ice

void PassableLockView::Prepare(board::Tile* tile, board::DrawMode) {
    ShowIconInPalette();
    Redraw(tile);
}

void PassableLockView::OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw(tile);
}

Task<> PassableLockView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) {
    SetLastHitType(hitType);
    return {};
}

void CustomPassableBlockerLockView::Redraw(const board::Tile* tile) {
    SetSprite(tile);
    SetSpriteMainsPosition();
    // Without a tile Joints joins nothing and the inner sprites are hidden, so their place doesn't
    // matter.
    if (tile) SetSpriteInnersPosition(*tile);
}

void CustomPassableBlockerLockView::SetSprite(const board::Tile* tile) {
    // Any neighbour with an entity of this index counts as joined; no group is compared, unlike in
    // Joints::OfGroup.
    const Joints joints(tile, [](const board::Tile& neighbor) {
        return neighbor.HasEntity(board::EntityIndex::PASSABLE_BLOCKER_LOCK);
    });
    for (size_t i = 0; i < quadrants.size(); ++i) {
        const Quadrant& quadrant = quadrants[i];
        // A lock with only LEFT joined gets jelato_horizontal_top_left on that side and
        // jelato_corner_top_right on the other.
        spriteMains.at(i)->SetSprite(
            fmt::format("jelato_{}_{}", joints.PartWithTurn(quadrant), quadrant.name));
        spriteInners.at(i)->SetActive(joints.HasNotch(quadrant));
    }
}

void CustomPassableBlockerLockView::SetSpriteMainsPosition() {
    const bool isTop = static_cast<const CustomPassableBlockerLock&>(Entity()).IsTop();
    // Front and back are the two upper quadrants. On a top lock they reach 0.625 of a tile above
    // their base line instead of 0.5.
    PlaceTopQuadrants(*spriteMains.front(), *spriteMains.back(), isTop ? 1.25f : 1);
}

void CustomPassableBlockerLockView::SetSpriteInnersPosition(const board::Tile& tile) {
    const auto place = [](SceneObject& inner, const board::Tile* side, float sign) {
        const auto* const lock = side ? side->GetEntity<CustomPassableBlockerLock>() : nullptr;
        // A notch needs that side to be joined, so without a lock there the inner sprite is hidden
        // and can stay where it is.
        if (!lock) return;
        // The height follows the side neighbour, not this lock: if that one is a top, the sprite
        // sits at 1.178 * 0.7, about 0.82 of a tile, and else at 0.7.
        const float rise = lock->IsTop() ? 1.178f : 1;
        inner.SetLocalPosition({sign * 0.7f * CustomGameInitializer::tileWidth,
                                rise * 0.7f * CustomGameInitializer::tileHeight});
    };
    place(*spriteInners.front(), tile.Left(), -1);
    place(*spriteInners.back(), tile.Right(), 1);
}

Task<> CustomPassableBlockerLockView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    return ShowBreak(playView, ignored, "gelato", "CrashGelato");
}

void CustomPassableBlockerLockView::Describe(Fields& fields) {
    PassableLockView::Describe(fields);
    fields.Add("spriteMains", spriteMains).Add("spriteInners", spriteInners);
}

void CustomSpecialPassableBlockerLockView::Redraw(const board::Tile*) {
    const bool isBottom = static_cast<const CustomSpecialPassableBlockerLock&>(Entity()).IsBottom();
    spriteLock->SetSprite(isBottom ? "ice_bottom" : "ice_basic");
}

Task<> CustomSpecialPassableBlockerLockView::OnDestroyEntity(board::PlayGameView& playView,
                                                             board::Ignored ignored) {
    return ShowBreak(playView, ignored, "ice", "CrashCustomSpecialPassableBlockerLock");
}

void CustomSpecialPassableBlockerLockView::Describe(Fields& fields) {
    PassableLockView::Describe(fields);
    fields.Add("spriteLock", spriteLock);
}

// -- cage

void CustomBlockerLockView::Prepare(board::Tile*, board::DrawMode) {
    // One that is shown for a goal may have broken already.
    Redraw(IsInMission() ? 2 : Durability());
}

void CustomBlockerLockView::Redraw(int durability) {
    spriteLock->SetSprite(fmt::format("blocker_cage{}", NearestDrawn("durability", durability, 1, 2)));
}

Task<> CustomBlockerLockView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                    board::HitType hitType) {
    // A cage at 0 is skipped here; its break shows through a direct call of OnDestroyEntity.
    if (Durability() == 0) return {};
    SetLastHitType(hitType);
    // Redrawn before the break effect, so a cage that still stands already has its new sprite:
    // durability 1 gives blocker_cage1.
    Redraw(Durability());
    return OnDestroyEntity(playView, {});
}

Task<> CustomBlockerLockView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    return ShowBreak(playView, ignored, "cage", "CrashIce1st");
}

void CustomBlockerLockView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("spriteLock", spriteLock);
}

}  // namespace game
