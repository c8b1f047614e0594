#pragma once

#include "foundation/diagnostics/singleton.h"
#include "ui/popup/popup_manager.h"

#include <set>
#include <string>

namespace game::troupel {

// Opens and closes the team popups. The PopupManager loads them by their names; a close from here takes no
// time, and destroys the popup, also from inside its own button.
//
//     const std::string name = (co_await PopupUtility::ShowAsync("InputNamePopup", state)).Or<std::string>();
class PopupUtility final : public foundation::Singleton<PopupUtility> {
public:
    using CloseCallback = ui::PopupManager::CloseCallback;

    static void Show(const std::string& popupName, ui::AnyValue param = {}, CloseCallback closeCallback = {});
    // No value when it could not be shown.
    static engine::Task<ui::AnyValue> ShowAsync(const std::string& popupName, ui::AnyValue param = {});
    static void Queue(const std::string& popupName, ui::AnyValue param = {},
                      CloseCallback closeCallback = {});

    // The top popup, once no popup opens or closes. One that is no team popup is kept.
    static void Close(ui::AnyValue param = {});
    // That one and no other, as soon as it is on top; nothing when it is gone by then.
    static void Close(engine::Handle<ui::PopupHandler> popup, ui::AnyValue param);
    static void CloseAll(const ui::AnyValue& param = {});

    static engine::Task<> WaitStable();
    // No popup is open, and the last team popup went longer ago than that.
    static bool IsAllPopupClosedWithin(double sec);

private:
    static bool IsChanging() { return ui::PopupManager::IsChanging() || Instance().lockCount > 0; }
    static bool IsAllPopupClosed() { return !ui::PopupManager::CurrentPopup() && !IsChanging(); }
    static engine::Task<> CloseWhenStable(ui::AnyValue param);
    static engine::Task<> CloseWhenOnTop(engine::Handle<ui::PopupHandler> popup, ui::AnyValue param);
    static void DestroyPopup(const std::string& popupName);
    static void DestroyAllPopups();

    std::set<std::string> popupInstances;
    int lockCount = 0;  // closes that wait
    double LastAllClosedTime = 0;
};

}  // namespace game::troupel
