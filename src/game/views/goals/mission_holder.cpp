/*
 * Runs the panel's canvas order, layout, title and coin counter. For a level, Init resets the look
 * and SetMissionSpace fits the goals; ReadyBonusTime then turns the same panel into a coin
 * counter. Coin changes pass through SetCoin, which keeps the stored count and the text equal.
 */
#include "game/views/goals/mission_holder.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/layout_group.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

// Leaves scale and spacing alone. After bonus time, SetMissionSpace has to restore them.
void MissionHolder::Init() {
    CloseTutorial();
    SetTitleText(false);
    animator->Play("idle");
}

void MissionHolder::SetTitleText(bool isBonus) {
    titleText->SetText(isBonus ? "Reward" : "Goals");
}

void MissionHolder::SetLayerName(const std::string& layerName) {
    canvas->SetSortingLayer(layerName);
}

void MissionHolder::SetTutorial() {
    canvas->SetSortingOrder(5000);
}

void MissionHolder::CloseTutorial() {
    canvas->SetSortingOrder(-19);
}

// Two goals get spacing 10 and scale 0.9, three get 6 and 0.9, four get 6 and 0.8. Other numbers
// are logged and leave the layout as it was.
void MissionHolder::SetMissionSpace(int missionCount) {
    if (missionCount < 1 || missionCount > 4)
        return foundation::QorviLogger::LogWarning(
            fmt::format("The goal panel has no layout for {} goals", missionCount));
    const float spacing = missionCount < 3 ? 10 : 6;
    layoutGroup->SetSpacing({spacing, spacing});
    Object().SetLocalScale(missionCount < 4 ? 0.9f : 0.8f);
}

void MissionHolder::ReadyBonusTime(int initialCoinCount) {
    SetCoin(initialCoinCount);
    ChangeToBonus();
}

void MissionHolder::ChangeToBonus() {
    // The goals' layout had shrunk the panel to 0.9 or 0.8.
    Object().SetLocalScale(1);
    SetTitleText(true);
    animator->Play("change");
}

void MissionHolder::SetCoin(int coinCount) {
    currCoin = coinCount;
    bonusCoinCountText->SetText(fmt::format("{}", currCoin));
}

// Takes the new total, not an increase. Totals arriving as 5, 7, 6 show 5, 7, 7, though the late
// coin still has its sound and animation. SetCoin itself may lower the count.
void MissionHolder::AddCoin(int coinCount) {
    SFXSoundIntervalHelper::Play("coin_get");
    coinAnimator->Play("get");
    SetCoin(std::max(currCoin, coinCount));
}

void MissionHolder::Describe(Fields& fields) {
    fields.Add("canvas", canvas)
        .Add("layoutGroup", layoutGroup)
        .Add("coinAnimator", coinAnimator)
        .Add("bonusCoinRoot", bonusCoinRoot)
        .Add("bonusCoinCountText", bonusCoinCountText)
        .Add("titleText", titleText)
        .Add("animator", animator);
}

}  // namespace game
