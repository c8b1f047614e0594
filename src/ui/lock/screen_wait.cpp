#include "ui/lock/screen_wait.h"

#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/guard.h"
#include "ui/toast/toast_message_system.h"

namespace ui {

ScreenWait::ScreenWait() : sign(ShowAfterBlink()) {}

ScreenWait::~ScreenWait() {
    if (cover) cover->Object().Destroy();
}

engine::Task<> ScreenWait::ShowAfterBlink() {
    constexpr double blink = 0.5;
    co_await engine::UnscaledDelay(blink);
    foundation::Guard<foundation::CodeFamily::Utility>("ScreenWait.ShowAfterBlink", [this] {
        cover = &IndicatorWithMessage::Create();
        cover->Show({.enableCurtain = true});
    });
}

engine::Task<bool> AwaitOnScreen(engine::Task<> flow, ScreenPatience patience) {
    const ScreenWait wait;
    const auto waiting = patience.Use();
    co_return co_await engine::WithTimeout(std::move(flow), patience.Left(), foundation::ApplicationScope());
}

namespace {

engine::Task<> OpenWhenTooLong(std::function<void()> whenOpened) {
    constexpr double longest = 12;
    const engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double end = loop.UnscaledTime() + longest;
    co_await engine::WaitUntil([&] { return !ScreenLock::IsLock() || loop.UnscaledTime() >= end; });
    if (!ScreenLock::IsLock()) co_return;
    ScreenLock::Unlock();
    if (whenOpened) whenOpened();
    ToastMessageSystem::Instance().ShowMessage("This takes longer than usual.\nYou can play on meanwhile.");
}

}  // namespace

void OpenScreenLockInTime(std::function<void()> whenOpened) {
    foundation::ApplicationScope().Run(OpenWhenTooLong(std::move(whenOpened)));
}

}  // namespace ui
