#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"
#include "platform/consent/popup_utility.h"

namespace platform::consent {

enum class WindowType { ConsentKR, ConsentEU, ConsentWorld, TargetingAds, ATT };

// The stage on which a form of consent stands, above everything else. There is one at a time, and it lasts as
// long as its form: until the player has confirmed that, until another is shown, or until Finish.
class QJConsentBehaviour final : public engine::Component {
public:
    static constexpr const char* IS_GDPR_REJECTED_KEY = "QJCONSENT_IS_GDPR_REJECTED";

    // The player has said no in the consent platform's form.
    static bool IsGdprRejected();
    static void SetGdprRejected(bool rejected);
    static std::shared_ptr<ITinkerdeckHandler>& TinkerdeckHandler();

    // None while no form is shown.
    static QJConsentBehaviour* Instance();
    // These end with the form, which stores the player's answers itself.
    static engine::Task<> ShowTOSKR(engine::ScreenOrientation orientation);
    static engine::Task<> ShowTOSEU(engine::ScreenOrientation orientation);
    static engine::Task<> ShowTOSWorld();
    static engine::Task<> ShowTargetingAds();
    // One window alone, without a lock.
    static engine::Task<> ShowWindow(WindowType type);
    // Takes away what is shown.
    static void Finish();

    void WhenEnabled() override;
    void WhenDisabled() override;
};

}  // namespace platform::consent
