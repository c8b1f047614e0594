/*
 * Shows the notice that a session has expired and holds the caller until the player presses its OK
 * button. The helper makes the root screen; the root takes a share of the screen lock and puts the
 * quit popup under itself. A press runs back along the same chain: the popup calls the callback it
 * was given, that destroys the root and completes the awaited result, and then the program quits.
 */
#include "platform/consent/notices/session_expired.h"

#include "engine/core/application.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "platform/core/platform.h"

namespace platform::consent {

engine::Task<int> SessionExpiredHelper::Show() {
    engine::CompletionSource<int> completion;
    engine::Handle<SessionExpiredRootPopup> root;
    const int outcome = ModuleGuard("SessionExpiredHelper.Show", [&] {
        root = SessionExpiredRootPopup::Instantiate();
        root->Show([root, completion]() mutable {
            if (root) root->Object().Destroy();
            completion.SetResult(foundation::QorviConstants::Success);
        });
    });
    if (outcome == foundation::QorviConstants::Success) co_return co_await completion.Completion();
    // The quit popup's template can turn out to be missing after the root has been made and has
    // locked the screen. Without this the root would stay and keep its share of the lock.
    if (root) root->Object().Destroy();
    co_return outcome;
}

// Right under the root it belongs to no scene.
SessionExpiredRootPopup& SessionExpiredRootPopup::Instantiate() {
    return CreateScreen<SessionExpiredRootPopup>(
        "SessionExpired/SessionExpiredRoot", engine::Scene::Current().Root(),
        "SessionExpiredRootPopup.Instantiate", engine::Creation::AsDescribed);
}

void SessionExpiredRootPopup::Show(std::function<void()> quit) {
    lock = ShareScreenLock();
    quitCallback = std::move(quit);
    ShowQuitPopup();
}

void SessionExpiredRootPopup::ShowQuitPopup() {
    auto& popup = CreateScreen<SessionExpiredQuitPopup>("SessionExpired/SessionExpiredQuit", Object(),
                                                        "SessionExpiredRootPopup.ShowQuitPopup");
    popup.Initialize(quitCallback);
    popup.Show();
}

void SessionExpiredRootPopup::WhenEnabled() {
    PopupUtility::UpdateUIWithOrientation(*this, screenOrientationProvider.GetOrientation(),
                                          "SessionExpiredRootPopup.UpdateUIWithOrientation:");
}

// The request that found the session expired may open the lock when it ends: the back key stays dead anyway.
void SessionExpiredRootPopup::EachFrame() {
    if (GetScene().Input().WasKeyPressed("Escape")) GetScene().Input().TakeKey("Escape");
}

void SessionExpiredRootPopup::Describe(engine::Fields& fields) {
    fields.Add("canvas", canvas);
}

void SessionExpiredQuitPopup::OnClickOkButton() {
    // The callback destroys the root above this popup, so the loop goes over a copy of the list
    // and not over the member.
    for (const auto& callback : std::vector(OnDidClickOk))
        Platform::SafeCallback(callback);
    engine::Application::Quit();
}

void SessionExpiredQuitPopup::WhenEnabled() {
    clicking =
        Need(okBtn, "SessionExpiredQuitPopup.WhenEnabled", "okBtn").OnClick([this] { OnClickOkButton(); });
}

void SessionExpiredQuitPopup::Describe(engine::Fields& fields) {
    fields.Add("okBtn", okBtn);
}

}  // namespace platform::consent
