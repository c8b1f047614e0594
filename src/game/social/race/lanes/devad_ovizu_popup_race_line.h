#pragma once

#include "game/social/race/lanes/devad_ovizu_popup_prizes.h"
#include "game/social/race/lanes/devad_ovizu_popup_racer.h"

namespace game {

// First: the popup is entered for the first time at this table, and the dogs run in.
enum class RaceEntry { First, Later };

// One lane of the race popup. Its dog runs from the score that was last shown to the present one. The markers
// and the dog are children of the lane.
class DevadOvizuPopupRaceLine final : public engine::Component {
public:
    // The lane number decides only about colours.
    void Init(SharedRacer row, int shownScore, int lane, float screenWidth);
    void SetActive(bool isActive);
    engine::Task<> Anim(RaceEntry entry);

    void Describe(engine::Fields& fields) override;

private:
    void SetDestPosWithCanvas(float screenWidth);
    float CalculateRacerDestPos(int score) const;
    void KeepChestClearOfRacer();
    bool CanRunRace() const { return cachedPrevScore < itemData->Score(); }
    bool CanShowRankButton() const;
    bool IsRewardWaiting() const;
    engine::Task<> RunIn(double seconds);
    engine::Task<> RunToScore(double seconds);

    engine::SceneObject* startPosition = nullptr;
    engine::SceneObject* firstInStartPosition = nullptr;
    engine::LayoutRect* finishPosition = nullptr;
    engine::LayoutRect* beforeFinishPosition = nullptr;
    DevadOvizuPopupPlayer* player = nullptr;
    DevadOvizuPopupRacer* racer = nullptr;
    DevadOvizuPopupRewardChest* rewardChest = nullptr;
    DevadOvizuPopupRankButton* rankButton = nullptr;

    SharedRacer itemData;
    int cachedPrevScore = 0;
    int laneNumber = 0;
};

}  // namespace game
