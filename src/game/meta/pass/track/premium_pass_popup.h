#pragma once

#include "game/meta/pass/premium_pass_params.h"
#include "game/meta/pass/track/premium_pass_popup_tutorial_handler.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/base_popup_handler.h"

#include <optional>

namespace engine {
class TextLabel;
}

namespace game {

class PremiumPassPopupLockLine;
class PremiumPassPopupStepsAreaHandler;
class PremiumPassPopupUnlock;
class TickAnimTimerHolder;
class TopButtonCanvasOnPopup;

// The season's track. It opens on the progress that it showed last, and catches up with the real one. It may
// be opened with an AnimType, and closes with a PremiumPassPopupCloseParam.
class PremiumPassPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PremiumPassPopup";
    enum class AnimType { None, TierUnlock, Purchase, Tutorial };

    PremiumPassPopup() : BasePopupHandler(Name) {}

    // What is still to be shown. It outlives the popup: a flow that was cut off comes again.
    static AnimType AnimTypeNow();
    static void SetAnimTypeNow(AnimType animType);
    // For a premium player too, until the locks have been seen to fall.
    static bool LooksLocked();
    // Beyond the step in progress, as far as the popup has shown it.
    static bool LooksUnreached(int stepIndex);

    // None unless it is the top popup.
    static PremiumPassPopup* OnTop();
    // For its parts: a click, and the offer if the popup is on top.
    static void OnClickActivateButton();
    static void OnClickInfoButton();
    static engine::Task<> ShowInfoPopup();

    ui::TableView& TableView() const;

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    ui::AnyValue DefaultCloseParam() const override { return PremiumPassPopupCloseParam(); }

    void WhenDisabled() override { inputHold.reset(); }
    void Describe(engine::Fields& fields) override;

private:
    // No routine of the popup, which it closes.
    static engine::Task<> TryPurchase();

    void ScreenLockBeforeAnim();
    void InitView();
    // False for the special reward, which has no line.
    bool PlaceLockLine(int stepIndex);
    engine::Task<> Anim();
    engine::Task<> AnimGauge();
    engine::Task<> AnimTierUnlock(int startIndex, int destIndex);
    engine::Task<> AnimPremiumUnlock();
    engine::Task<> AnimTutorial();

    TopButtonCanvasOnPopup* topCanvas = nullptr;
    PremiumPassPopupStepsAreaHandler* stepsArea = nullptr;
    PremiumPassPopupLockLine* lockLine = nullptr;
    PremiumPassPopupGauge* gauge = nullptr;
    PremiumPassPopupActivateButton* activateButton = nullptr;
    TickAnimTimerHolder* timerHolder = nullptr;
    PremiumPassPopupUnlock* premiumUnlock = nullptr;
    engine::TextLabel* title = nullptr;

    bool hasView = false;
    // The player may leave while the gauge fills within a step; he has seen it then.
    bool isCountingUp = false;
    std::optional<ui::ScreenMultiLock> inputHold;
};

}  // namespace game
