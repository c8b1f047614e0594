/*
 * Runs the opening and closing of popups as flows over two lists: the open ones, and those that
 * have left the stack but whose queue is still to be taken up. A request is loaded and registered,
 * then shown or linked behind the top item. A close takes the item out, plays its animation,
 * answers the opener and gives the next in the queue its turn. While a Change runs, new shows and
 * closes are turned away, so it has to end before the callbacks are called. Clear can end it in
 * the middle of a show.
 */
#include "ui/popup/popup_stack.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"
#include "ui/popup/popup_memory_policy.h"

#include <algorithm>

namespace ui {

using namespace engine;
using foundation::Debugger;

namespace {

void NotifyPopup(const PopupItem& item, ScreenStep step) {
    NotifyScreen(item.popup.Get(), ScreenKind::Popup, step, item.param);
}

// Also undoes a show that failed halfway. The handle is tested before each call, because the call
// before it may have destroyed the popup.
void PutAway(const PopupItem& item) {
    if (item.popup) Attempt("IPopupHandler.ResetSortingOrder", [&] { item.popup->ResetSortingOrder(); });
    if (item.popup) Attempt("IPopupHandler.Hide", [&] { item.popup->Hide(); });
    EscapeButtonHandler::Instance().RemoveListener(item.popup.Get());
}

// Gives the animation a token tied to the popup's object. A handler that is no Component has no
// such object and gets an empty token.
CancellationToken DestroyTokenOf(IPopupHandler& popup) {
    const auto* const component = dynamic_cast<Component*>(&popup);
    return component ? component->Object().DestroyToken() : CancellationToken();
}

}  // namespace

IPopupHandler* PopupStack::Top() const {
    const std::vector<IPopupHandler*> opened = Opened();
    return opened.empty() ? nullptr : opened.back();
}

std::vector<IPopupHandler*> PopupStack::Opened() const {
    std::vector<IPopupHandler*> opened;
    // An item whose popup was destroyed stays in the stack until ForgetDestroyed takes it out, so
    // Top may be lower than popupStack.back().
    for (const Item& item : popupStack) {
        if (item->popup) opened.push_back(item->popup.Get());
    }
    return opened;
}

// -- opening

void PopupStack::Request(PopupItem item, Turn turn) {
    tasks.Run(LoadAndShow(std::make_shared<PopupItem>(std::move(item)), turn));
}

Task<> PopupStack::LoadAndShow(Item item, Turn turn) {
    co_await LoadOrCreatePopup(item->name);
    // Looked up afresh, as the popup may have been registered before this request or by another
    // one that loaded it.
    item->popup = popups.Find(item->name);
    if (!item->popup) {
        if (turn == Turn::Queued) Debugger::Error("POPUP NOT EXIST: " + item->name);
        item->Drop();
    } else if (turn == Turn::Queued) {
        co_await QueueInternal(item);
    } else {
        co_await ShowInternal(item);
    }
}

Task<> PopupStack::LoadOrCreatePopup(std::string name) {
    // A second load of the same name would make a second copy.
    co_await WaitUntil([&] { return !loading.contains(name); });
    // Tested after the wait: of two requests for the same new name, the second waits for the first
    // and then finds its popup here.
    if (popups.Find(name)) co_return;

    loading.insert(name);
    // Held across the co_await, so that setting another policy meanwhile doesn't destroy the one
    // that is loading.
    const std::shared_ptr<IPopupMemoryPolicy> policy = PopupManager::MemoryPolicy();
    IPopupHandler* popup = nullptr;
    try {
        popup = co_await policy->LoadPopup(name);
    } catch (const std::exception& error) {
        Debugger::Warning("IPopupMemoryPolicy.LoadPopup: " + name + ": " + error.what());
    }
    // Has to be reached after a failed load too, which is why the exception is caught above. A
    // name left in the set would make later requests for it wait forever.
    loading.erase(name);
    if (popup) {
        popups.Add(name, *popup);
    } else {
        Debugger::Error("LoadOrCreatePopup: PopupHandler == null");
    }
}

Task<> PopupStack::QueueInternal(Item item) {
    if (popupStack.empty()) return ShowInternal(std::move(item));
    // With A open, queueing B and then C makes a chain. When A closes, B is taken from it and
    // opens, and C stays behind B for its turn.
    popupStack.back()->QueuePopup(std::move(item));
    return {};
}

Task<> PopupStack::ShowInternal(Item item) {
    const std::vector<IPopupHandler*> opened = Opened();
    if (IsChanging()) {
        Debugger::Warning("Popup IsChanging");
    } else if (!item->popup) {
        // It was there when it was requested, but may have been destroyed while it waited in the
        // queue.
        Debugger::Error("POPUP NOT EXIST: " + item->name);
    } else if (item->popup->IsActivePopup() || std::ranges::count(opened, item->popup.Get()) > 0) {
        Debugger::Warning("Target Popup is Active Already.");
    } else {
        return ShowInternalAsync(std::move(item));
    }
    // All refusals end here. Whoever waits for the popup is told first, and then the rest of its
    // queue goes on, so one refused popup doesn't block the others.
    item->Drop();
    // Those behind it have their own turn.
    return CheckNextPopup(std::move(item));
}

Task<> PopupStack::ShowInternalAsync(Item item) {
    Debugger::Verbose("PopupManager.ShowInternalAsync START");
    Change change(state);
    watching = FrameLoop::Current().On(FramePhase::Tasks, [this] { ForgetDestroyed(); });
    const bool isShown = Attempt("IPopupHandler.Show", [&] {
        // Reads Top before the item is pushed, so it is the popup below: above one of order 5 this
        // adds 6, and the first popup adds 1. The push comes before Show, so code that Show calls
        // already finds this popup in the stack.
        item->popup->AddSortingOrder((Top() ? Top()->GetSortingOrder() : 0) + 1);
        popupStack.push_back(item);
        item->popup->Show();
    });
    if (!isShown) {
        // The failed popup is out of the stack, hidden and the change over before Drop, so what
        // Drop calls may open another. If the failure came before the push, the erase finds
        // nothing.
        std::erase(popupStack, item);
        PutAway(*item);
        change.End();
        item->Drop();
        co_await CheckNextPopup(item);
        co_return;
    }
    // After each step Clear may have ended the change.
    if (change.IsRunning()) NotifyPopup(*item, ScreenStep::WillEnter);
    if (change.IsRunning()) co_await PlayAnimation(item, Way::In);
    if (change.IsRunning()) NotifyPopup(*item, ScreenStep::DidEnter);
    // Last, so the back key reaches the popup only once it is fully open. The handle is tested
    // because the hook before may have destroyed it.
    if (change.IsRunning() && item->popup) EscapeButtonHandler::Instance().PushListener(item->popup.Get());
}

Task<> PopupStack::PlayAnimation(Item item, Way way) {
    if (!item->popup) co_return;
    // Kept for the whole animation, even if another global one is set meanwhile.
    const std::shared_ptr<IGlobalPopupAnimation> global = globalAnimation;
    const auto start = [&]() -> Task<> {
        const std::string name = item->popup->GetName();
        // Asked for each way apart, so a global animation may bring a popup in and leave its way
        // out to the popup's own.
        const bool isGlobal =
            global && (way == Way::In ? global->CanAnimateIn(name) : global->CanAnimateOut(name));
        IPopupAnimation* const animation = isGlobal ? global.get() : item->popup->GetAnimation();
        if (!animation) return {};
        return way == Way::In ? animation->AnimationIn() : animation->AnimationOut();
    };
    co_await Animate("The animation of " + item->name, start, DestroyTokenOf(*item->popup));
}

// -- closing

PopupStack::Item PopupStack::TakeToClose(const IPopupHandler* popup) {
    // The test for null also guards the search below, where an item whose popup was destroyed
    // would match a null pointer.
    if (IsChanging() || !popup) return nullptr;
    const auto place =
        std::ranges::find(popupStack, popup, [](const Item& item) { return item->popup.Get(); });
    if (place == popupStack.end()) return nullptr;
    const Item item = *place;
    popupStack.erase(place);
    // Here Clear can still find the queue behind the item, and DestroyPopup can see that its popup
    // is in use.
    leaving.push_back(item);
    return item;
}

void PopupStack::Close(const IPopupHandler* popup, AnyValue value, AfterClose after) {
    if (const Item item = TakeToClose(popup)) tasks.Run(CloseInternalAsync(item, std::move(value), after));
}

Task<> PopupStack::CloseInternalAsync(Item item, AnyValue value, AfterClose after) {
    Debugger::Verbose("PopupManager.CloseInternalAsync START");
    Change change(state);
    NotifyPopup(*item, ScreenStep::WillLeave);
    co_await PlayAnimation(item, Way::Out);
    CloseAfter(*item, value, change);
    co_await CheckNextPopup(item);
    // Comes after the next one has opened, since that may be the same popup again. DestroyPopup
    // then finds it in the stack and leaves it alone.
    if (after == AfterClose::Destroy) DestroyPopup(*item);
}

void PopupStack::CloseAfter(PopupItem& item, const AnyValue& value, Change& change) {
    Debugger::Verbose("PopupManager.CloseAfter START");
    NotifyPopup(item, ScreenStep::DidLeave);
    PutAway(item);
    // Before Answer, so that the close callback may show or close popups without being refused.
    change.End();
    item.Answer(value);
}

Task<> PopupStack::CheckNextPopup(Item item) {
    // A refused item was never in this list, and then this does nothing. The queue is unlinked as
    // it is taken, so it can't be started twice.
    std::erase(leaving, item);
    Item next = std::exchange(item->nextPopupItem, nullptr);
    if (!next) return {};
    // The close callback may have begun to open another popup.
    return IsChanging() ? QueueInternal(std::move(next)) : ShowInternal(std::move(next));
}

void PopupStack::CloseWhenOnTop(const IPopupHandler& popup, AnyValue value) {
    const auto open =
        std::ranges::find(popupStack, &popup, [](const Item& item) { return item->popup.Get(); });
    if (open != popupStack.end()) tasks.Run(CloseOnceOnTop(*open, std::move(value)));
}

// By its item: a popup that is kept and shown again is not the one that was meant.
Task<> PopupStack::CloseOnceOnTop(Item item, AnyValue value) {
    const auto isOpen = [&] { return std::ranges::count(popupStack, item) > 0; };
    // The order of the tests matters: back() is read only when the item is still in the stack,
    // which is then not empty.
    co_await WaitUntil([&] { return !isOpen() || (!IsChanging() && popupStack.back() == item); });
    // The wait also ends when the popup was closed another way, and then there is nothing left to
    // do.
    if (isOpen()) Close(item->popup.Get(), std::move(value), AfterClose::Destroy);
}

void PopupStack::CloseAll(AnyValue value, AfterClose after) {
    if (!IsChanging()) tasks.Run(CloseInTurn(std::move(value), after));
}

Task<> PopupStack::CloseInTurn(AnyValue value, AfterClose after) {
    // Takes the top anew each round. With B queued behind A, closing A opens B, and the next round
    // closes B.
    while (const Item item = TakeToClose(Top())) {
        co_await CloseInternalAsync(item, value, after);
        // A close callback may have begun to open a popup. Without this wait TakeToClose would
        // give none during that change, and the loop would end with popups still open.
        co_await WaitUntil([this] { return !IsChanging(); });
    }
}

void PopupStack::CloseImmediate(const AnyValue& value, AfterClose after) {
    const Item item = TakeToClose(Top());
    if (!item) return;
    Change change(state);
    NotifyPopup(*item, ScreenStep::WillLeave);
    CloseAfter(*item, value, change);
    std::erase(leaving, item);
    // In place of CheckNextPopup: the queue is told that it was dropped, and none of it opens.
    item->DropQueue();
    if (after == AfterClose::Destroy) DestroyPopup(*item);
}

void PopupStack::DestroyPopup(const PopupItem& item) {
    // Since it closed it may have been shown or queued again.
    const auto isInUse = [&item](const Item& other) { return other->Holds(item.popup.Get()); };
    if (item.popup && (std::ranges::any_of(popupStack, isInUse) || std::ranges::any_of(leaving, isInUse)))
        return;
    // Or destroyed, and another one loaded under its name.
    if (const IPopupHandler* const registered = popups.Find(item.name);
        registered && registered != item.popup.Get())
        return;
    Attempt("IPopupMemoryPolicy.DestroyPopup", [&] {
        // The name is unregistered only when the policy takes the popup back. One that was
        // registered through Add and not loaded by the policy stays available for the next show.
        if (PopupManager::MemoryPolicy()->DestroyPopup(item.name)) popups.Remove(item.name);
    });
}

void PopupStack::Clear() {
    // Emptied first, so that the hooks and callbacks below find no popup open. The local copy
    // keeps the items alive until the end.
    const std::vector<Item> open = std::exchange(popupStack, {});
    if (!open.empty()) {
        const Change change(state);
        NotifyPopup(*open.back(), ScreenStep::WillLeave);
        NotifyPopup(*open.back(), ScreenStep::DidLeave);
    }
    for (const Item& item : open) {
        // The top popup has had its leave hooks. Those below it are only reported as detached.
        if (item->popup && item != open.back())
            ScreenTools::Publish(*item->popup, ScreenTools::Action::Detach);
        EscapeButtonHandler::Instance().RemoveListener(item->popup.Get());
    }
    // A show that is still waiting for its animation sees that its change no longer runs and skips
    // the steps that are left.
    state.Abort();
    // One that is closing ends as it began, but nothing follows it.
    for (const Item& item : std::vector(leaving)) {
        // Only the queue is answered here, as the closing popup is answered by its own flow. The
        // loop goes over a copy because callbacks may change the list.
        if (const Item next = std::exchange(item->nextPopupItem, nullptr)) next->CallCloseCallback({});
    }
    for (const Item& item : open)
        item->CallCloseCallback({});
}

void PopupStack::ForgetDestroyed() {
    if (IsChanging()) return;
    // One at a time: its close goes through the usual flow, and further ones are found at later
    // calls, once no change runs.
    const auto gone = std::ranges::find_if(popupStack, [](const Item& item) { return !item->popup; });
    if (gone == popupStack.end()) return;
    leaving.push_back(*gone);
    popupStack.erase(gone);
    // Nothing is left to destroy, hence Keep. Whoever waits for the popup gets an empty value, and
    // its queue goes on.
    tasks.Run(CloseInternalAsync(leaving.back(), {}, AfterClose::Keep));
}

}  // namespace ui
