#pragma once

#include "game/meta/events/core/collect_event_controller.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class Button;
}

namespace game {

class EventPopupPlayButtonHolder;
class TickAnimTimerHolder;
class TitleHolder;

class ICollectEventView {
public:
    virtual ~ICollectEventView() = default;
    virtual CollectEventController& TargetEvent() const = 0;
};

class IFillAmount {
public:
    virtual ~IFillAmount() = default;
    virtual void SetFillAmount(int value, int maxValue) = 0;
};

// The base of a collect event's popup: a gauge, the time left, and a button that claims, continues or plays.
// While a reward waits only the claim closes it, with a RewardParam for whoever opened it.
class CollectEventPopup : public ui::BasePopupHandler,
                          public ICollectEventView,
                          public IEventView,
                          public IFillAmount {
public:
    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnClickCurtain() override;
    void OnClickClose() override;
    void OnClickClaim();
    void Redraw() override;

    // Binds the buttons. The close button is bound by "BasePopup".
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !isCurtainLock; }
    bool IsEventEndPopup() const { return TargetEvent().IsEventOver(); }
    void MustPressClaim() { isCurtainLock = TargetEvent().CanClaim(ProgressType::Total); }

    virtual std::string RewardChestPopupName() const { return "RewardChestPopup"; }
    virtual std::string HeadChestSpriteName() const = 0;
    // Empty keeps the open lid of the chest's popup.
    virtual std::string HeadOpenChestSpriteName() const { return ""; }
    virtual std::string BodyChestSpriteName() const = 0;

    virtual void SetButtons();
    virtual void SetTimer();
    virtual void SetTitle() {}
    void Anim();
    // A routine of the popup.
    virtual engine::Task<> AnimUpdateGauge() { return {}; }
    // It closes the popup, and so runs in the application's scope: keep a Handle across its waits.
    virtual engine::Task<> Claim();

    // All but the close button may be missing.
    TitleHolder* titleHolder = nullptr;
    TickAnimTimerHolder* timerHolder = nullptr;
    engine::Button* closeButton = nullptr;
    engine::Button* claimButton = nullptr;
    engine::Button* continueButton = nullptr;
    EventPopupPlayButtonHolder* playButton = nullptr;
    bool isCurtainLock = false;

private:
    engine::Task<> CountUp();
    void TakeInEnd();
    engine::Task<> ShowEnd();

    std::vector<engine::Subscription> clicks;
};

}  // namespace game
