/*
 * Draws four movable blockers with one class, which switches on the type chosen in Init. The
 * biscuit shows its stage by the number of visible sprites, the drinks by animations whose numbers
 * rise as the stage falls, and the macaron has no stages. OnHit deals with the hits that leave
 * something over, and Break with the last one. Drinks then fly to their goal, while the macaron
 * and the biscuit end in a crash effect.
 */
#include "game/views/blockers/custom_movable_blocker_piece_view.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/views/goals/mission_move_animator.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

constexpr int lemonadeStages = 3;
constexpr int coffeeStages = 5;

}  // namespace

void CustomMovableBlockerPieceView::Init() {
    // The index is the type as well as the place in goDisplays, so that list must follow the order
    // of the enum.
    const int look = Look(goDisplays.size());
    displayType = static_cast<Type>(look);
    animator = goDisplays[static_cast<size_t>(look)]->Get<Animator>();
    ShowOnly(goDisplays, look);
    // The drinks are collected: a goal shows what is left at the end.
    const bool isDrink = displayType == Type::LEMONADE || displayType == Type::COFFEE;
    Redraw(isDrink && IsInMission() ? 1 : FirstStage(Stages()));
}

// The biscuit has as many stages as it was given sprites; those of the drinks are fixed by their
// animations.
int CustomMovableBlockerPieceView::Stages() const {
    switch (displayType) {
        case Type::LEMONADE:
            return lemonadeStages;
        case Type::BISQUIT:
            return static_cast<int>(bisquitSprites.size());
        case Type::COFFEE:
            return coffeeStages;
        case Type::MACARON:
            break;
    }
    return 1;
}

// Stages count down and animation numbers count up: a full coffee, stage 5, plays "00_idle", and
// its last stage plays "04_idle". A lemonade shown as a goal ignores the stage. The macaron must
// not reach the animator, as it has none.
void CustomMovableBlockerPieceView::Redraw(int stage) {
    switch (displayType) {
        case Type::LEMONADE:
            return IsInMission() ? animator->Play("idle") : PlayNumbered(*animator, lemonadeStages - stage);
        case Type::BISQUIT:
            return ShowFirst(bisquitSprites, stage);
        case Type::COFFEE:
            return animator->Play(fmt::format("{:02}_idle", coffeeStages - stage));
        case Type::MACARON:
            break;
    }
}

Task<> CustomMovableBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                            board::HitType hitType) {
    if (!Survives(hitType)) return {};
    const int left = Durability();
    // The number of the stage that this hit ended, capped at the full look. A coffee with 4 hits
    // left gives 5, so it plays "coffee5" and "00_crash". With 7 left it is still 5. Break carries
    // the count on to its end with "coffee1" and "CrashBiscuit01".
    const int lost = std::min(left + 1, Stages());
    switch (displayType) {
        case Type::LEMONADE:
            PlayHitSound("lemonade_create");
            // While at least a full set of hits is left, the glass looks the same, so only the
            // sound is played.
            if (left < lemonadeStages) animator->Play(fmt::format("{:02}hit", left));
            break;
        case Type::BISQUIT:
            PlayHitSound("biscuit2");
            animator->Play("hit");
            CreateEffect(playView, fmt::format("CrashBiscuit{:02}", lost));
            // The biscuit's "hit" animation is the same at each stage, so the lost sprite has to
            // be hidden separately.
            Redraw(left);
            break;
        case Type::COFFEE:
            PlayHitSound(fmt::format("coffee{}", lost));
            if (left < coffeeStages) animator->Play(fmt::format("{:02}_crash", coffeeStages - lost));
            break;
        case Type::MACARON:
            break;
    }
    return {};
}

// The drinks don't break: they fly to the goals.
void CustomMovableBlockerPieceView::Break(board::PlayGameView& playView) {
    switch (displayType) {
        case Type::MACARON:
            PlayHitSound("macaron");
            return CreateEffect(playView, "Crash_Macaron_W");
        case Type::LEMONADE:
            return PlayHitSound("lemonade_earn");
        case Type::BISQUIT:
            PlayHitSound("biscuit1");
            return CreateEffect(playView, "CrashBiscuit01");
        case Type::COFFEE:
            return PlayHitSound("coffee1");
    }
}

Task<> CustomMovableBlockerPieceView::OnAchieveMission(board::PlayGameView&, Vec3 goalPosition, board::Tile&,
                                                       board::Entity*) {
    co_await MissionMoveAnimator::OutBackScaleUp(goalPosition, Object(), 1);
}

// Must agree with Break, which gives these two a sound but no crash effect.
bool CustomMovableBlockerPieceView::FliesToGoal(const board::Tile&) const {
    return displayType == Type::LEMONADE || displayType == Type::COFFEE;
}

void CustomMovableBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("goDisplays", goDisplays).Add("bisquitSprites", bisquitSprites);
}

}  // namespace game
