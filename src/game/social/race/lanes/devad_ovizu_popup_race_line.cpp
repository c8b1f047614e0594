#include "game/social/race/lanes/devad_ovizu_popup_race_line.h"

#include "engine/motion/tween.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/social/race/devad_ovizu_helper.h"

#include <cmath>

namespace game {

using namespace engine;

void DevadOvizuPopupRaceLine::Init(SharedRacer row, int shownScore, int lane, float screenWidth) {
    itemData = std::move(row);
    cachedPrevScore = shownScore;
    laneNumber = lane;
    SetDestPosWithCanvas(screenWidth);
    KeepChestClearOfRacer();
    player->Init(*itemData);

    const bool isFirst = DevadOvizuHelper::CanShowFirstInRacePopupAnim();
    const bool hadArrived = cachedPrevScore >= DevadOvizuHelper::MaxScore();
    racer->Object().SetActive(!hadArrived || IsRewardWaiting());
    racer->InitBeforeAnim(*itemData, cachedPrevScore);
    racer->SetX(isFirst ? firstInStartPosition->LocalPosition().x : CalculateRacerDestPos(cachedPrevScore));

    // Without a run to bring it up, a waiting chest stands there from the start, however far the dog has
    // come.
    const bool showsChest = (hadArrived && DevadOvizuHelper::IsMyData(*itemData) && CanShowRankButton()) ||
                            (IsRewardWaiting() && !CanRunRace());
    rewardChest->SetActive(showsChest);
    if (showsChest) rewardChest->Init(itemData->Rank(), laneNumber);

    const bool showsMedal = !isFirst && CanShowRankButton() && !(IsRewardWaiting() && hadArrived);
    rankButton->Object().SetActive(showsMedal);
    if (showsMedal) rankButton->Init(itemData->Rank());
}

void DevadOvizuPopupRaceLine::SetActive(bool isActive) {
    player->Object().SetActive(isActive);
    racer->Object().SetActive(isActive);
    rankButton->Object().SetActive(isActive);
    rewardChest->SetActive(isActive);
}

void DevadOvizuPopupRaceLine::SetDestPosWithCanvas(float screenWidth) {
    beforeFinishPosition->SetAnchoredPosition(
        {screenWidth - 150, beforeFinishPosition->AnchoredPosition().y});
    finishPosition->SetAnchoredPosition({screenWidth - 74, finishPosition->AnchoredPosition().y});
}

float DevadOvizuPopupRaceLine::CalculateRacerDestPos(int score) const {
    const int goal = DevadOvizuHelper::MaxScore();
    if (score >= goal) return finishPosition->Object().LocalPosition().x;
    return std::lerp(startPosition->LocalPosition().x, beforeFinishPosition->Object().LocalPosition().x,
                     static_cast<float>(score) / static_cast<float>(goal));
}

// A dog that has arrived leaves it the whole lane. Beside any other it takes the roomier side.
void DevadOvizuPopupRaceLine::KeepChestClearOfRacer() {
    if (itemData->Score() >= DevadOvizuHelper::MaxScore()) return;
    const float place = CalculateRacerDestPos(itemData->Score());
    const float toStart = place - startPosition->LocalPosition().x;
    const float toFinish = beforeFinishPosition->Object().LocalPosition().x - place;
    rewardChest->StandAt(toStart < toFinish ? place + 130 : place - 155);
}

bool DevadOvizuPopupRaceLine::CanShowRankButton() const {
    return DevadOvizuHelper::CanGetRewardRank(itemData->Rank());
}

bool DevadOvizuPopupRaceLine::IsRewardWaiting() const {
    return DevadOvizuHelper::IsMyData(*itemData) && DevadOvizuHelper::CanClaim();
}

Task<> DevadOvizuPopupRaceLine::Anim(RaceEntry entry) {
    if (!itemData) co_return;
    double runSeconds = 1.5;
    if (entry == RaceEntry::First) {
        // The two legs share their time by how far their ends are from where the dog waits.
        constexpr double totalDuration = 3;
        const double toStart = std::abs(startPosition->LocalPosition().x - racer->X());
        const double raceDistance = std::abs(CalculateRacerDestPos(itemData->Score()) - racer->X());
        const double totalDistance = std::max(1.0, toStart + raceDistance);
        runSeconds = totalDuration * raceDistance / totalDistance;
        co_await RunIn(totalDuration * toStart / totalDistance);
    }
    if (CanRunRace()) co_await RunToScore(runSeconds);
    racer->AnimStop();
}

Task<> DevadOvizuPopupRaceLine::RunIn(double seconds) {
    co_await racer->AnimMove(startPosition->LocalPosition().x, seconds);
    player->AnimAppear();
    if (!CanShowRankButton()) co_return;
    rankButton->Object().SetActive(true);
    rankButton->AnimAppear(itemData->Rank());
}

Task<> DevadOvizuPopupRaceLine::RunToScore(double seconds) {
    TweenNumber(cachedPrevScore, itemData->Score(), seconds,
                [this](double score) { racer->SetScore(static_cast<int>(std::lround(score))); })
        .SetEase(Ease::InOutCubic)
        .SetTarget(Object());
    co_await racer->AnimMove(CalculateRacerDestPos(itemData->Score()), seconds);
    if (itemData->Score() >= DevadOvizuHelper::MaxScore()) rankButton->AnimDisappear();
    if (IsRewardWaiting()) rewardChest->AnimAppear(itemData->Rank(), laneNumber);
}

void DevadOvizuPopupRaceLine::Describe(Fields& fields) {
    fields.Add("startPosition", startPosition)
        .Add("firstInStartPosition", firstInStartPosition)
        .Add("finishPosition", finishPosition)
        .Add("beforeFinishPosition", beforeFinishPosition)
        .Add("player", player)
        .Add("racer", racer)
        .Add("rewardChest", rewardChest)
        .Add("rankButton", rankButton);
}

}  // namespace game
