#include "game/ui/widgets/popups/popup_utility.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"
#include "ui/screen/screen_change.h"

#include <algorithm>
#include <map>

namespace game {

using namespace engine;
using ui::AnyValue;
using ui::PopupManager;

namespace {

using PopupHandle = Handle<ui::BasePopupHandler>;

struct HiddenPopups : foundation::Singleton<HiddenPopups> {
    // With their handles: one that was closed meanwhile leaves no mark on the next of its name.
    std::map<std::string, PopupHandle> popupHideSet;
};

bool TakeHiddenMark(const ui::IPopupHandler& popup) {
    const auto mark = HiddenPopups::Instance().popupHideSet.extract(popup.GetName());
    return mark && mark.mapped().Get() == &popup;
}

Task<> PlayPopupAnimation(ui::BasePopupHandler& popup, Task<> (ui::IPopupAnimation::*way)()) {
    ui::IPopupAnimation* const animation = popup.GetAnimation();
    if (!animation) return {};
    return ui::Animate(
        "PopupUtility", [=] { return (animation->*way)(); }, popup.Object().DestroyToken());
}

Task<> StepAside(PopupHandle popup) {
    if (!popup) co_return;
    const ui::ScreenMultiLock touches;
    const ui::EscapeLock backKey;
    HiddenPopups::Instance().popupHideSet[popup->GetName()] = popup;
    // Its opening may still run, and would have the next popup refused.
    co_await PopupManager::WaitWhileChanging();
    if (popup) co_await PlayPopupAnimation(*popup, &ui::IPopupAnimation::AnimationOut);
    if (popup) popup->Object().SetActive(false);
    co_await NextFrame();
}

Task<> ComeBack(PopupHandle popup, PopupUtility::Callback callback) {
    if (!popup || !TakeHiddenMark(*popup)) co_return;
    const ui::ScreenMultiLock touches;
    const ui::EscapeLock backKey;
    co_await NextFrame();
    // One that was closed and kept meanwhile would stand there for good: nothing could close it again.
    if (!popup || std::ranges::count(PopupManager::GetOpenedPopups(), popup.Get()) == 0) co_return;
    popup->Object().SetActive(true);
    if (callback) foundation::Guard("PopupUtility.ShowSpuriously", callback);
    if (popup) co_await PlayPopupAnimation(*popup, &ui::IPopupAnimation::AnimationIn);
    Scene::Current().Touches().StartSettling();
}

Task<AnyValue> ShowInItsPlace(std::string popupName, PopupHandle popup, PopupUtility::Callback callback,
                              AnyValue param) {
    co_await StepAside(popup);
    const AnyValue answer = co_await PopupManager::ShowAsync(std::move(popupName), std::move(param));
    co_await ComeBack(popup, std::move(callback));
    co_return answer;
}

}  // namespace

Task<AnyValue> PopupUtility::ShowSpuriously(std::string popupName, ui::BasePopupHandler* popup,
                                            Callback callback, AnyValue param) {
    return WithCancellation(
        ShowInItsPlace(std::move(popupName), popup, std::move(callback), std::move(param)), {},
        foundation::ApplicationScope());
}

Task<> PopupUtility::HideSpuriously(ui::BasePopupHandler* popup) {
    return WithCancellation(StepAside(popup), {}, foundation::ApplicationScope());
}

Task<> PopupUtility::ShowSpuriously(ui::BasePopupHandler* popup, Callback callback) {
    return WithCancellation(ComeBack(popup, std::move(callback)), {}, foundation::ApplicationScope());
}

void PopupUtility::CloseImmediately(const AnyValue& param) {
    // A close that is refused must leave the popup its way back.
    if (PopupManager::IsChanging() || !PopupManager::CurrentPopup()) return;
    TakeHiddenMark(*PopupManager::CurrentPopup());
    PopupManager::CloseImmediate(param);
}

}  // namespace game
