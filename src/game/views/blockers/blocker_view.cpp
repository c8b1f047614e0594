/*
 * Shared steps of the blocker views: preparing leads to Init, and destruction to Break unless
 * effects are ignored. The helpers turn the entity's durability and display type into a picture
 * that exists.
 */
#include "game/views/blockers/blocker_view.h"

#include "engine/motion/animator.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

void BlockerView::Prepare(board::Tile*, board::DrawMode) {
    Init();
}

Task<> BlockerView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType hitType) {
    SetLastHitType(hitType);
    return {};
}

Task<> BlockerView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    if (!ignored.Has(board::Ignore::Effect)) Break(playView);
    return {};
}

int BlockerView::FirstStage(int stages) const {
    // What flies to the goals is worn out.
    return IsInMission() ? Stage(stages) : NearestDrawn("durability", Durability(), 1, stages);
}

int BlockerView::Stage(int stages) const {
    // With 3 stages drawn, a durability of 5 shows 3, and 0 shows 1.
    return std::clamp(Durability(), 1, stages);
}

int BlockerView::Look(size_t looks) const {
    return NearestDrawn("display type", Entity().DisplayType(), 0, static_cast<int>(looks) - 1);
}

bool BlockerView::Survives(board::HitType hitType) {
    // The durability is already lowered when the hit is shown, so below 1 means broken.
    if (Durability() < 1) return false;
    SetLastHitType(hitType);
    return true;
}

void BlockerView::PlayNumbered(Animator& animator, int number) {
    animator.Play(fmt::format("{:02}", number));
}

}  // namespace game
