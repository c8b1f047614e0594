#pragma once

#include "game/meta/events/core/quest_button.h"

namespace engine {
class Canvas;
}

namespace game {

class MissionRewardView;

// The rockets' banner at the top of the home: the gauge of the current mission, and its reward.
class ZazoviZarerBanner final : public QuestButton {
public:
    CollectEventController& TargetEvent() const override;
    int Priority() const override { return 0; }
    bool CanShow() const override;
    void Initialize() override;
    // Once a second.
    void Refresh();

    // The step of the home's flow: shows the last level's gain, passes the missions that it completes, and
    // pays all that are unpaid.
    engine::Task<> PlayRocketSequence();
    bool IsAnimation() const { return isAnimation; }
    engine::Task<> AnimShowGain();
    engine::Task<> AnimMoveGain();
    engine::Task<> AnimProgressUI() override;
    // Where a reward's popup lets it fly from; meanwhile the banner shows none.
    engine::SceneObject& GetRewardTransform() const;
    void DisableRewardObject();
    // Above a popup of that order, and back among the home's things. It keeps its parent, so whatever becomes
    // of the popup cannot take it along.
    void Lift(int sortingOrder);
    void PutBack();

    void OnButton();
    void Describe(engine::Fields& fields) override;

private:
    void InitGainIcon(int count) override;
    void SetAlert() override {}
    void SetRoot() override {}
    void SetSprite() override;
    void SetTimer() override;

    engine::Task<> PassCompleteMissions();
    engine::Task<> AnimRewardObject();
    static engine::Task<> ButtonAction(engine::Task<ui::AnyValue> popup);

    engine::Canvas* canvas = nullptr;
    engine::Image* imageMission = nullptr;
    engine::SceneObject* goMissionEffect = nullptr;
    engine::SceneObject* goMissionShine = nullptr;
    MissionRewardView* goReward = nullptr;
    engine::SceneObject* goRewardEffect = nullptr;
    engine::SceneObject* goGain = nullptr;
    bool isAnimation = false;
};

}  // namespace game
