#pragma once

#include "ui/popup/popup_manager.h"
#include "ui/screen/interface_handle.h"

#include <functional>
#include <memory>
#include <string>

namespace ui {

// A popup that is open or waits for its turn, and those who wait for it. Each of them hears once.
struct PopupItem {
    std::string name;  // under which it is registered
    AnyValue param;
    PopupManager::CloseCallback closeCallback;
    // In place of the callback, when the popup never opens.
    std::function<void()> whenDropped = {};
    InterfaceHandle<IPopupHandler> popup = {};
    // The first of those that are queued behind it, which leads to the others.
    std::shared_ptr<PopupItem> nextPopupItem = {};

    void QueuePopup(std::shared_ptr<PopupItem> item);
    // Whether it, or one behind it, is that popup.
    bool Holds(const IPopupHandler* wanted) const;

    void Answer(const AnyValue& value);
    void Drop();
    // The same for it and all behind it, which are no longer queued then.
    void CallCloseCallback(const AnyValue& callbackParam);
    void DropQueue();
};

}  // namespace ui
