/*
 * Places a tutorial's hand or arrow in the world and drives its animator by triggers.
 * PlayAnimation stops what is running and starts a routine, which waits a frame, asks SpotOf for
 * the place and hands it to PointAt. PointAt can also be called directly. Both ways share one
 * glide, which is killed before another starts.
 */
#include "game/meta/tutorials/level/tutorial_pointer.h"

#include "board/view/tile_view.h"
#include "engine/core/enum_names.h"
#include "engine/core/tasks/waits.h"
#include "engine/graphics/units.h"
#include "engine/motion/animation.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/play/play_page.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/views/play/custom_play_game_view.h"

namespace game {

using namespace engine;

// None when its button or its cell is not there.
static std::optional<Vec3> SpotOf(const TutorialAnimInfo& info) {
    // A booster goes before a cell, and a cell before the fixed animRootPos. The pointer stands
    // one worldUnit above a button's position.
    if (info.boosterType != BoosterType::NONE) {
        const BoosterHandler* const button = BoosterData::GetBoosterButton(info.boosterType);
        if (!button) return std::nullopt;
        return button->Object().WorldPosition() + Vec3{0, worldUnit, 0};
    }
    if (!info.cell) return info.animRootPos;
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    foundation::Debugger::Assert(controller != nullptr, "Error : Game is NOT playing");
    const board::Tile* const tile = controller ? controller->GetTile(info.cell->x, info.cell->y) : nullptr;
    if (!tile) return std::nullopt;
    return PlayPage::Instance()->View().GetTileView(*tile)->Object().WorldPosition();
}

void TutorialPointer::PlayAnimation(const std::optional<TutorialAnimInfo>& info) {
    StopAnimation();
    if (info) StartRoutine(PointInNextFrame(*info));
}

// Takes the info by value, for the routine outlives the call that started it. The place is looked
// up after the wait, so it is where the tile or button stands by then.
Task<> TutorialPointer::PointInNextFrame(TutorialAnimInfo info) {
    co_await NextFrame();
    if (const std::optional<Vec3> spot = SpotOf(info)) PointAt(*spot, info.animType);
}

void TutorialPointer::PointAt(Vec3 place, TutoAnimType type) {
    constexpr double animMoveDuration = 0.3;
    gliding.Kill();
    // An idle pointer jumps to the place; one in use glides there in 0.3.
    if (IsAnimatorIdle()) {
        animator->Object().SetWorldPosition(place);
    } else {
        gliding = MoveWorld(animator->Object(), place, animMoveDuration);
    }
    animator->SetTrigger(AnimatorConstant::TutorialDict.at(EnumName(type)));
}

void TutorialPointer::StopAnimation() {
    // Comes first, or a PointInNextFrame that still waits would show the pointer again a frame
    // later.
    StopRoutines();
    gliding.Kill();
    // Its parts are shown by the states alone.
    if (!IsAnimatorIdle()) animator->SetTrigger(AnimatorConstant::TutorialDict.at("StopAnimation"));
}

bool TutorialPointer::IsAnimatorIdle() const {
    // An inactive animator or one without a state counts as idle too, and these checks guard the
    // reading of the state's name.
    return !animator->IsActive() || !animator->State() || animator->State()->name == "Idle";
}

void TutorialPointer::Describe(Fields& fields) {
    fields.Add("animator", animator);
}

}  // namespace game
