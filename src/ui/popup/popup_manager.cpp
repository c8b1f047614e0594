/*
 * Gives the rest of the game its popup calls by passing them on to the one PopupStack, which holds
 * the open popups, the registry, the memory policy and the global animation. The Async calls use
 * the same request as the others and turn it into a task, with callbacks that complete a shared
 * CompletionSource. Closing by name or closing all at once first asks the stack which popups are
 * open and then works from that answer. No state is kept here.
 */
#include "ui/popup/popup_manager.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/completion_source.h"
#include "ui/popup/popup_memory_policy.h"
#include "ui/popup/popup_stack.h"

namespace ui {

using namespace engine;

namespace {

// The source is made before the request, so a request that is dropped within the call already
// finds something to complete. Both callbacks share it, so it lives as long as either of them,
// whatever becomes of this coroutine.
Task<AnyValue> RequestAndWait(std::string popupName, AnyValue param, PopupStack::Turn turn) {
    const auto closed = std::make_shared<CompletionSource<AnyValue>>();
    PopupStack::Instance().Request({.name = std::move(popupName),
                                    .param = std::move(param),
                                    .closeCallback =
                                        [closed](const AnyValue& answer) {
                                            // Close(Unanswered{}) makes the co_await below throw
                                            // TaskCancelled, while a plain Close() lets the
                                            // waiting task go on with an empty value. A dropped
                                            // request gives an empty value too, so the waiting
                                            // code can't tell those two apart.
                                            answer.Is<Unanswered>()
                                                ? closed->SetError(std::make_exception_ptr(TaskCancelled()))
                                                : closed->SetResult(answer);
                                        },
                                    .whenDropped = [closed] { closed->SetResult({}); }},
                                   turn);
    co_return co_await closed->Completion();
}

}  // namespace

void PopupManager::Show(std::string popupName, AnyValue param, CloseCallback closeCallback) {
    // The braces fill the first three members of PopupItem in the order of their declaration, so
    // that order matters here. whenDropped stays empty: a plain show that is refused tells its
    // caller nothing.
    PopupStack::Instance().Request({std::move(popupName), std::move(param), std::move(closeCallback)},
                                   PopupStack::Turn::Now);
}

Task<AnyValue> PopupManager::ShowAsync(std::string popupName, AnyValue param) {
    return RequestAndWait(std::move(popupName), std::move(param), PopupStack::Turn::Now);
}

void PopupManager::Queue(std::string popupName, AnyValue param, CloseCallback closeCallback) {
    // The place in the queue is chosen after loading, so the popup goes behind the one that is on
    // top then, not at the time of this call.
    PopupStack::Instance().Request({std::move(popupName), std::move(param), std::move(closeCallback)},
                                   PopupStack::Turn::Queued);
}

Task<AnyValue> PopupManager::QueueAsync(std::string popupName, AnyValue param) {
    return RequestAndWait(std::move(popupName), std::move(param), PopupStack::Turn::Queued);
}

void PopupManager::Close(AnyValue param, AfterClose after) {
    // The top popup is picked now. With none open it is null, which the stack ignores.
    PopupStack::Instance().Close(CurrentPopup(), std::move(param), after);
}

void PopupManager::CloseByName(const std::string& popupName, AnyValue param, AfterClose after) {
    // Goes from the bottom up and stops at the first match, so of two popups that report the same
    // name the lower one closes. The name compared is the popup's own GetName, not the one it was
    // requested under.
    for (const IPopupHandler* popup : GetOpenedPopups()) {
        if (popup->GetName() == popupName)
            return PopupStack::Instance().Close(popup, std::move(param), after);
    }
}

void PopupManager::CloseWhenOnTop(const IPopupHandler& popup, AnyValue param) {
    PopupStack::Instance().CloseWhenOnTop(popup, std::move(param));
}

void PopupManager::CloseAll(AnyValue param, AfterClose after) {
    PopupStack::Instance().CloseAll(std::move(param), after);
}

void PopupManager::CloseImmediate(const AnyValue& param) {
    // Keep leaves the popup registered, so the next show of its name finds it without loading.
    PopupStack::Instance().CloseImmediate(param, AfterClose::Keep);
}

void PopupManager::CloseAllImmediate(const AnyValue& param, AfterClose after) {
    // The value may belong to a popup that goes.
    const AnyValue answer = param;
    // The number is fixed before the first close, so the loop ends even when close callbacks keep
    // opening popups. During a change each round does nothing.
    for (int left = GetPopupStackCount(); left > 0; --left)
        PopupStack::Instance().CloseImmediate(answer, after);
}

void PopupManager::Clear() {
    PopupStack::Instance().Clear();
}

bool PopupManager::IsChanging() {
    return PopupStack::Instance().IsChanging();
}

Task<> PopupManager::WaitWhileChanging() {
    co_await WaitUntil([] { return !IsChanging(); });
}

IPopupHandler* PopupManager::CurrentPopup() {
    return PopupStack::Instance().Top();
}

std::vector<IPopupHandler*> PopupManager::GetOpenedPopups() {
    return PopupStack::Instance().Opened();
}

int PopupManager::GetPopupStackCount() {
    // Popups that were destroyed while open are not counted, as Opened leaves them out.
    return static_cast<int>(GetOpenedPopups().size());
}

void PopupManager::Add(const std::string& popupName, IPopupHandler& popup) {
    PopupStack::Instance().popups.Add(popupName, popup);
}

void PopupManager::Remove(const std::string& popupName) {
    PopupStack::Instance().popups.Remove(popupName);
}

void PopupManager::Remove(const std::string& popupName, const IPopupHandler& popup) {
    PopupStack::Instance().popups.Remove(popupName, popup);
}

bool PopupManager::Contains(const std::string& popupName) {
    return PopupStack::Instance().popups.Find(popupName) != nullptr;
}

int PopupManager::GetPopupCount() {
    return PopupStack::Instance().popups.Count();
}

void PopupManager::ClearPopups() {
    PopupStack::Instance().popups.Clear();
}

std::shared_ptr<IPopupMemoryPolicy> PopupManager::MemoryPolicy() {
    // A reference, so that the default is stored in the stack and not just returned. Setting a
    // null policy therefore brings the default back at the next call. The caller gets a shared
    // pointer of its own, which keeps the policy alive if another is set while it is in use.
    std::shared_ptr<IPopupMemoryPolicy>& policy = PopupStack::Instance().memoryPolicy;
    if (!policy) policy = std::make_shared<PopupInstantiatePolicy>();
    return policy;
}

void PopupManager::SetMemoryPolicy(std::shared_ptr<IPopupMemoryPolicy> policy) {
    PopupStack::Instance().memoryPolicy = std::move(policy);
}

std::shared_ptr<IGlobalPopupAnimation> PopupManager::GlobalAnimation() {
    // Null when none is set. Popups then play their own animations.
    return PopupStack::Instance().globalAnimation;
}

void PopupManager::SetGlobalAnimation(std::shared_ptr<IGlobalPopupAnimation> animation) {
    PopupStack::Instance().globalAnimation = std::move(animation);
}

}  // namespace ui
