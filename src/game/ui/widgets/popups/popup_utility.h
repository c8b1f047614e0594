#pragma once

#include "engine/core/tasks/task.h"
#include "ui/screen/any_value.h"

#include <functional>
#include <string>

namespace ui {
class BasePopupHandler;
}

namespace game {

// Lets a popup step aside without being closed: it stays in the stack, and none of its hooks is called.
//
// It is switched off meanwhile, which ends its routines and starts its animators anew; the callback is the
// place to take them up again. What is begun here runs to its end even if the task that awaits it does not.
// Touches and the back key are locked while the popup goes and comes.
class PopupUtility {
public:
    // Runs when the popup is switched on again, just before its animation.
    using Callback = std::function<void()>;

    // Opens another popup in its place, and gives that one's answer when this one is back.
    static engine::Task<ui::AnyValue> ShowSpuriously(std::string popupName, ui::BasePopupHandler* popup,
                                                     Callback callback = {}, ui::AnyValue param = {});

    // The two halves of that. A popup that was not hidden here is not shown here either.
    static engine::Task<> HideSpuriously(ui::BasePopupHandler* popup);
    static engine::Task<> ShowSpuriously(ui::BasePopupHandler* popup, Callback callback = {});
    // In place of the second half: closes the top popup without showing it again.
    static void CloseImmediately(const ui::AnyValue& param = {});
};

}  // namespace game
