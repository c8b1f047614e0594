#pragma once

#include "engine/scene/drawing/sorting.h"
#include "engine/ui/button.h"
#include "platform/consent/popup_utility.h"
#include "platform/consent/screen_orientation_provider.h"

#include <functional>

namespace platform::consent {

class SessionExpiredHelper {
public:
    // A notice above everything, through all changes of scene, whose only way out ends the program. Gives
    // QorviConstants::Success just before that, or Fail at once when it can't be shown.
    static engine::Task<int> Show();
};

class SessionExpiredRootPopup final : public engine::Component {
public:
    // These throw when their template is missing.
    static SessionExpiredRootPopup& Instantiate();
    // Locks the screen for as long as it exists.
    void Show(std::function<void()> quit);
    void ShowQuitPopup();

    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDestroyed() override { lock.reset(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Canvas* canvas = nullptr;
    ScreenOrientationProvider screenOrientationProvider;
    std::function<void()> quitCallback;
    LockShare lock;
};

class SessionExpiredQuitPopup final : public engine::Component {
public:
    void Initialize(std::function<void()> ok) { OnDidClickOk.push_back(std::move(ok)); }
    void Show() { Object().SetActive(true); }
    void OnClickOkButton();

    void WhenEnabled() override;
    void WhenDisabled() override { clicking.Cancel(); }
    void Describe(engine::Fields& fields) override;

    std::vector<std::function<void()>> OnDidClickOk;

private:
    engine::Button* okBtn = nullptr;
    engine::Subscription clicking;
};

}  // namespace platform::consent
