/*
 * Draws the chocolate rabbits. The small one adds only its break to what BlockerView does. The
 * large one is laid over its rectangle in Init and changes its sprite at each hit it survives,
 * while the last hit is left to Break.
 */
#include "game/views/blockers/rabbit_views.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

constexpr int rabbitStages = 4;

}  // namespace

void CustomMovableSpecialBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("rabbit");
    CreateEffect(playView, "CrashMovableSpecialBlocker");
}

void FixedSpecialRectBlockerPieceView::Init() {
    // The root is both the pivot and the object laid over the rectangle, and it is dereferenced
    // unchecked.
    SetPivot(*tsRoot);
    PlaceOverRect(*tsRoot);
    Redraw(FirstStage(rabbitStages));
    animator->Play("idle");
}

void FixedSpecialRectBlockerPieceView::Redraw(int stage) {
    // The stage is padded to two digits: stage 3 gives "bigchocolaterabbit_03".
    sprite->SetSprite(fmt::format("bigchocolaterabbit_{:02}", stage));
}

Task<> FixedSpecialRectBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                               board::HitType hitType) {
    // The last hit stops here, so its sound and effect come from Break alone.
    if (!Survives(hitType)) return {};
    PlayHitSound("bigrabbit_match");
    CreateEffect(playView, "CrashMovableSpecialBlockerBig01");
    animator->Play("hit");
    Redraw(Stage(rabbitStages));
    return {};
}

void FixedSpecialRectBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("bigrabbit_break");
    CreateEffect(playView, "CrashMovableSpecialBlockerBig02");
}

void FixedSpecialRectBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("tsRoot", tsRoot).Add("sprite", sprite).Add("animator", animator);
}

}  // namespace game
