#pragma once

#include "game/meta/events/core/collect_event_popup.h"

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class Gauge;
class VuzezAriroRewardStateObject;

// The treats' popup: the gauge of the current bowl above the ladder of five. It turns what was collected into
// reached steps, which the player claims one by one. After the event's end, closing it claims the rest.
class VuzezAriroPopup final : public CollectEventPopup {
public:
    VuzezAriroPopup() : CollectEventPopup("VuzezAriroPopup") {}

    CollectEventController& TargetEvent() const override;
    void Redraw() override;
    void SetFillAmount(int value, int maxValue) override;

    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    // Like the close button, so that it too claims what is left.
    void OnEscape() override { OnClickCurtain(); }
    void OnClickClose() override;
    void OnClickInfo();
    void OnClickRewardClaim(int index);
    void OnClickBubble();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    enum class BowlEntrance { Idle, Next };

    std::string HeadChestSpriteName() const override { return ""; }
    std::string BodyChestSpriteName() const override { return ""; }
    void SetButtons() override;
    void SetGauge();
    void SetGaugeBowl();
    void SetBowl(BowlEntrance entrance);
    void SetRewards();
    void SetCurrentStep();
    void SetDescription();

    engine::Task<> AnimUpdateGauge() override;
    engine::Task<> AnimFillStep();
    engine::Task<> AnimBowlToStep(int step);
    engine::Task<> AnimNextBowl(int startIndex);
    engine::Task<> AnimGaugeToTotal();
    engine::Task<> OnClaimAnim();
    engine::Task<> CheckTutorial();
    engine::Task<> ShowInfoPopup();

    engine::SceneObject* goInfoButton = nullptr;
    engine::Animator* animatorCurrGauge = nullptr;
    Gauge* currGauge = nullptr;
    engine::SceneObject* tsReward = nullptr;  // the small bowl at the gauge's end
    engine::Image* imageBowl = nullptr;
    engine::Animator* animatorBowl = nullptr;
    engine::LayoutRect* rtRewardGauge = nullptr;
    std::vector<VuzezAriroRewardStateObject*> vuzezAriroRewardStateObjects;
    engine::TextLabel* description = nullptr;
    std::vector<engine::Subscription> claims;
};

}  // namespace game
