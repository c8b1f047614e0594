/*
 * Runs each deletion popup as a task: it makes a root, locks the screen through it, lets the root
 * show a popup and waits for the player's answer. Beside it stands the one shared stack of popups
 * that the back action can cancel. The stack holds plain pointers and owns nothing, so a popup has
 * to leave it before it is destroyed.
 */
#include "platform/consent/notices/account_deletion_helper.h"

#include "engine/core/stack_trace.h"
#include "engine/core/tasks/completion_source.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/account/ostrane_helper.h"
#include "platform/consent/notices/account_deletion_root_popup.h"
#include "platform/core/module_guard.h"

namespace platform::consent {

namespace {

using Root = AccountDeletionRootPopup;

struct CancelableStack : foundation::Singleton<CancelableStack> {
    std::vector<ICancelablePopup*> popups;
};

std::string ClassNameOf(const ICancelablePopup& popup) {
    // Without a colon rfind gives npos, and npos + 1 wraps to 0, so the whole name stays. "a::B"
    // gives "B".
    const std::string name = engine::NameOf(typeid(popup));
    return name.substr(name.rfind(':') + 1);
}

enum class Ending { Closes, Stays };

// `show` gets the root and what to call with the player's answer.
engine::Task<bool> RunDeletionFlow(const char* name, Ending ending,
                                   std::function<void(Root&, Root::Decision)> show) {
    engine::CompletionSource<bool> completion;
    engine::Handle<Root> root;
    const bool isShown = ModuleGuard(name, [&] {
        root = Root::Instantiate();
        root->HoldLock();
        show(*root, [root, completion, ending](bool answer) mutable {
            // The root goes first, so that whoever awaits the answer goes on without the popups
            // and the lock.
            if (ending == Ending::Closes) Root::HidePopup(root.Get());
            completion.SetResult(answer);
        });
        return true;
    });
    if (isShown) co_return co_await completion.Completion();
    // The setup failed, perhaps halfway. No answer can come any more, so the root is taken down,
    // if there is one, and the task ends with false.
    Root::HidePopup(root.Get());
    co_return false;
}

}  // namespace

engine::Task<bool> AccountDeletionHelper::Show() {
    return RunDeletionFlow("AccountDeletionHelper.Show", Ending::Closes, &Root::Show);
}

engine::Task<> AccountDeletionHelper::ShowFailPopup(foundation::ErrorReason) {
    const auto failure =
        OstraneHelper::IsDeletionOpen() ? Root::Failure::NotKnown : Root::Failure::NotDeleted;
    co_await RunDeletionFlow("AccountDeletionHelper.ShowFailPopup", Ending::Closes,
                             [failure](Root& root, Root::Decision end) {
                                 // Binding true makes a callback without arguments. The value is
                                 // dropped, for this task has no result.
                                 root.ShowFailPopup(failure, std::bind_front(end, true));
                             });
}

engine::Task<> AccountDeletionHelper::ShowCompleteAndQuitPopup() {
    co_await RunDeletionFlow(
        "AccountDeletionHelper.ShowCompleteAndQuitPopup", Ending::Stays,
        [](Root& root, Root::Decision end) { root.ShowCompletePopup(std::bind_front(end, true)); });
}

void AccountDeletionHelper::ClosePopup() {
    if (!CancelablePopups().empty()) CancelablePopups().back()->Cancel();
}

const std::vector<ICancelablePopup*>& AccountDeletionHelper::CancelablePopups() {
    return CancelableStack::Instance().popups;
}

void AccountDeletionHelper::AddCancelablePopup(ICancelablePopup& popup) {
    CancelableStack::Instance().popups.push_back(&popup);
}

void AccountDeletionHelper::RemoveCancelablePopup(ICancelablePopup& popup) {
    std::vector<ICancelablePopup*>& popups = CancelableStack::Instance().popups;
    // Read before the erase, which would make another popup the last one.
    const ICancelablePopup* const top = popups.empty() ? nullptr : popups.back();
    // A popup that isn't there is passed over silently, so removing twice is fine. With A below B,
    // removing A takes it off and then reports that it is not B.
    if (std::erase(popups, &popup) == 0 || top == &popup) return;
    foundation::Assertion::Check(
        false, foundation::Format("AccountDeletionHelper.RemoveCancelablePopup | {0} is not {1}!!",
                                  ClassNameOf(popup), ClassNameOf(*top)));
}

void AccountDeletionHelper::Dispose() {
    // Only the pointers go; the popups themselves stay as they are.
    CancelableStack::Instance().popups.clear();
}

}  // namespace platform::consent
