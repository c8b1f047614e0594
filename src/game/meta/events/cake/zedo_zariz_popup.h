#pragma once

#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/core/collect_event_popup.h"

#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

class Gauge;
class ZedoZarizPopupAnimatorHandler;
class ZedoZarizPopupGaugePartition;

// The cake's popup counts up to the total, berry by berry. The last chest that is reached waits for the claim
// button; those before it are paid on the way.
class ZedoZarizPopup final : public CollectEventPopup {
public:
    ZedoZarizPopup() : CollectEventPopup("ZedoZarizPopup") {}

    ZedoZarizManager& TargetEvent() const override { return ZedoZarizManager::Instance(); }
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickClose() override;
    void Redraw() override;
    void SetFillAmount(int value, int maxValue) override;

    void Describe(engine::Fields& fields) override;

private:
    int CurrentRewardNumber() const { return TargetEvent().GetCurrentRewardIndex(ProgressType::Popup) + 1; }
    std::string HeadChestSpriteName() const override;
    std::string HeadOpenChestSpriteName() const override { return HeadChestSpriteName() + "_open"; }
    std::string BodyChestSpriteName() const override;

    bool MustBeClaimedNow() const;
    void SetButtons() override;
    void SetCake();
    void SetDuze();
    void SetDescription();
    void SetPartition();
    ZedoZarizPopupGaugePartition& Partition(int rewardIndex) const;

    engine::Task<> AnimUpdateGauge() override;
    void ReceiveDelayed(int rewardIndex);
    engine::Task<> GaugeAnim(int from, int to);
    engine::Task<> AnimChangeStep(int destProgress);
    engine::Task<> AnimReceiveDelayedRewardBeforeGaugeStartPoint(int progressBeforeAnim);
    void AnimReceiveDelayedReward(int rewardIndex);

    Gauge* gauge = nullptr;
    engine::TextLabel* description = nullptr;
    engine::LayoutRect* gaugeFillAreaRectTransform = nullptr;
    std::vector<ZedoZarizPopupGaugePartition*> zedoZarizPopupGaugePartitions;
    ZedoZarizPopupAnimatorHandler* animatorHandler = nullptr;
    std::vector<int> paidUnseen;  // chests that are paid, and still stand there
};

}  // namespace game
