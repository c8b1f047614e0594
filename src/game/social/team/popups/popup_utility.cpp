/*
 * Wraps the PopupManager and remembers the names of the popups opened through it, so that only
 * these are destroyed after a close. Show, ShowAsync and Queue note the name first, and a close
 * ends in DestroyPopup, which takes it out again unless the popup is open once more. Closes that
 * have to wait run in the application scope, because they must outlive the popup they destroy.
 */
#include "game/social/team/popups/popup_utility.h"

#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "foundation/diagnostics/application_scope.h"
#include "ui/popup/popup_memory_policy.h"

#include <algorithm>

namespace game::troupel {

using namespace engine;
using ui::AnyValue;
using ui::PopupManager;

void PopupUtility::Show(const std::string& popupName, AnyValue param, CloseCallback closeCallback) {
    Instance().popupInstances.insert(popupName);
    PopupManager::Show(popupName, std::move(param), std::move(closeCallback));
}

Task<AnyValue> PopupUtility::ShowAsync(const std::string& popupName, AnyValue param) {
    Instance().popupInstances.insert(popupName);
    return PopupManager::ShowAsync(popupName, std::move(param));
}

void PopupUtility::Queue(const std::string& popupName, AnyValue param, CloseCallback closeCallback) {
    Instance().popupInstances.insert(popupName);
    PopupManager::Queue(popupName, std::move(param), std::move(closeCallback));
}

void PopupUtility::Close(AnyValue param) {
    if (PopupManager::CurrentPopup()) foundation::ApplicationScope().Run(CloseWhenStable(std::move(param)));
}

void PopupUtility::Close(Handle<ui::PopupHandler> popup, AnyValue param) {
    foundation::ApplicationScope().Run(CloseWhenOnTop(popup, std::move(param)));
}

Task<> PopupUtility::CloseWhenStable(AnyValue param) {
    {
        // Makes IsChanging true while this close waits, so WaitStable does not end ahead of it.
        // The block lowers the count again before the popup is closed.
        const engine::RaisedCount waiting(Instance().lockCount);
        co_await PopupManager::WaitWhileChanging();
    }
    // The popup that was open when Close was called may have gone during the wait.
    if (!PopupManager::CurrentPopup()) co_return;
    // Read before the close, since CurrentPopup may be another one or none afterwards.
    const std::string name = PopupManager::CurrentPopup()->GetName();
    PopupManager::CloseImmediate(param);
    DestroyPopup(name);
}

Task<> PopupUtility::CloseWhenOnTop(Handle<ui::PopupHandler> popup, AnyValue param) {
    const auto isOpen = [&] { return popup && popup->IsActivePopup(); };
    co_await WaitUntil([&] {
        // A popup that is gone ends the wait too; otherwise the task would wait for ever for it to
        // come on top.
        return !isOpen() || (PopupManager::CurrentPopup() == popup.Get() && !PopupManager::IsChanging());
    });
    if (isOpen()) Close(std::move(param));
}

void PopupUtility::CloseAll(const AnyValue& param) {
    PopupManager::CloseAllImmediate(param, ui::AfterClose::Keep);
    DestroyAllPopups();
}

void PopupUtility::DestroyPopup(const std::string& popupName) {
    // Its close callback may have shown it again.
    const auto opened = PopupManager::GetOpenedPopups();
    if (std::ranges::count(opened, popupName, &ui::IPopupHandler::GetName) > 0) return;
    // A name that is not in the set was not opened from here or is destroyed already, so it is
    // left alone.
    if (Instance().popupInstances.erase(popupName) == 0) return;
    // The memory policy may keep the popup loaded, but its name has left the set either way.
    if (PopupManager::MemoryPolicy()->DestroyPopup(popupName)) PopupManager::Remove(popupName);
    if (opened.empty()) Instance().LastAllClosedTime = FrameLoop::Current().Time();
}

void PopupUtility::DestroyAllPopups() {
    // Goes through a copy, because DestroyPopup erases from the set and would invalidate the
    // iterator in use.
    for (const std::string& name : std::set(Instance().popupInstances))
        DestroyPopup(name);
}

Task<> PopupUtility::WaitStable() {
    co_await WaitUntil([] { return !IsChanging(); });
}

bool PopupUtility::IsAllPopupClosedWithin(double sec) {
    // If the last one went at 10.0, a limit of 2 seconds gives false at 12.0 and true at 12.5.
    return IsAllPopupClosed() && FrameLoop::Current().Time() - Instance().LastAllClosedTime > sec;
}

}  // namespace game::troupel
