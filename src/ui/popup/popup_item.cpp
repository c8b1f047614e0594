/*
 * Chains popups into a queue in which each item owns the next and calls pass down the line. An
 * item ends through Answer or Drop, and each discards the other's callback.
 */
#include "ui/popup/popup_item.h"

#include "ui/screen/screen_change.h"

#include <utility>

namespace ui {

void PopupItem::QueuePopup(std::shared_ptr<PopupItem> item) {
    if (nextPopupItem) return nextPopupItem->QueuePopup(std::move(item));
    nextPopupItem = std::move(item);
}

bool PopupItem::Holds(const IPopupHandler* wanted) const {
    return popup.Get() == wanted || (nextPopupItem && nextPopupItem->Holds(wanted));
}

void PopupItem::Answer(const AnyValue& value) {
    whenDropped = nullptr;
    // Taken out before the call, so a callback that leads back here is not called twice.
    if (const auto callback = std::exchange(closeCallback, nullptr))
        Attempt("The close callback of " + name, [&] { callback(value); });
}

void PopupItem::Drop() {
    closeCallback = nullptr;
    if (const auto release = std::exchange(whenDropped, nullptr)) release();
}

void PopupItem::CallCloseCallback(const AnyValue& callbackParam) {
    // Cut off first, so an item that the callback queues here is not answered along with the old
    // ones.
    const auto next = std::exchange(nextPopupItem, nullptr);
    Answer(callbackParam);
    if (next) next->CallCloseCallback(callbackParam);
}

void PopupItem::DropQueue() {
    const auto next = std::exchange(nextPopupItem, nullptr);
    Drop();
    if (next) next->DropQueue();
}

}  // namespace ui
