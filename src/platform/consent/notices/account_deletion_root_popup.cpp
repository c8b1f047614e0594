/*
 * Builds the popups of one deletion flow below a root and gives the player's answer to a single
 * decision. Show stores the decision and opens the consent popup; agreeing there opens the confirm
 * popup above it, and agreeing once more decides true. Closing the consent popup decides false,
 * while closing the confirm popup only leads back to the consent popup. The root also watches the
 * back key and passes it to the top of the cancel stack.
 */
#include "platform/consent/notices/account_deletion_root_popup.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"

namespace platform::consent {

namespace {

// One handler for all roots. It may be empty, so it is tested before each use.
struct DeletionPanelHook : foundation::Singleton<DeletionPanelHook> {
    std::shared_ptr<ITinkerdeckHandler> handler;
};

}  // namespace

AccountDeletionRootPopup& AccountDeletionRootPopup::Instantiate() {
    return CreateScreen<AccountDeletionRootPopup>(
        "AccountDeletion/AccountDeletionConsentRoot", engine::Scene::Current().Root(),
        "AccountDeletionRootPopup.Instantiate", engine::Creation::AsDescribed);
}

std::shared_ptr<ITinkerdeckHandler>& AccountDeletionRootPopup::TinkerdeckHandler() {
    return DeletionPanelHook::Instance().handler;
}

void AccountDeletionRootPopup::HidePopup(AccountDeletionPopupBase* popup) {
    if (popup) popup->Object().Destroy();
}

void AccountDeletionRootPopup::Show(Decision decision) {
    // Stored before anything is shown, because Decide does nothing while it is empty.
    isAgreeCallback = std::move(decision);
    ShowConsentPopup();
}

void AccountDeletionRootPopup::ShowConsentPopup() {
    const std::string shape =
        PopupUtility::ConvertOrientationToNoDirectionName(screenOrientationProvider.GetOrientation());
    consentPopup =
        CreateScreen<AccountDeletionConsentPopup>("AccountDeletion/AccountDeletionConsent." + shape, Object(),
                                                  "AccountDeletionRootPopup.ShowConsentPopup");
    // Decide comes last, for the decision may destroy this root.
    const auto close = [this] {
        HidePopup(consentPopup.Get());
        Decide(false);
    };
    consentPopup->Initialize([this] { ShowConfirmPopup(); }, close);
    consentPopup->ShowBase();
}

void AccountDeletionRootPopup::ShowConfirmPopup() {
    confirmPopup = CreateScreen<AccountDeletionConfirmPopup>(
        "AccountDeletion/AccountDeletionConfirm", Object(), "AccountDeletionRootPopup.ShowConfirmPopup");
    // Agreeing leaves the popup in place: whoever gets the decision takes down the root with all
    // that is below it. Closing leaves the consent popup, where another agree makes a new confirm
    // popup.
    confirmPopup->Initialize([this] { Decide(true); }, [this] { HidePopup(confirmPopup.Get()); });
    confirmPopup->ShowBase();
}

void AccountDeletionRootPopup::ShowFailPopup(Failure failure, Callback ok) {
    const char* const screen = failure == Failure::NotKnown ? "AccountDeletion/AccountDeletionOpen"
                                                            : "AccountDeletion/AccountDeletionFail";
    auto& popup =
        CreateScreen<AccountDeletionFailPopup>(screen, Object(), "AccountDeletionRootPopup.ShowFailPopup");
    // Runs before the caller's callback, which was added second. The lambda refers to the popup
    // itself, not to the local name, so it still works after this method returns.
    popup.Initialize([&popup] { HidePopup(&popup); });
    popup.Initialize(std::move(ok));
    popup.ShowBase();
}

void AccountDeletionRootPopup::ShowCompletePopup(Callback ok) {
    auto& popup = CreateScreen<AccountDeletionCompletePopup>(
        "AccountDeletion/AccountDeletionComplete", Object(), "AccountDeletionRootPopup.ShowCompletePopup");
    // No callback hides this popup, so it stays up after OK.
    popup.Initialize(std::move(ok));
    popup.ShowBase();
}

void AccountDeletionRootPopup::Decide(bool isAgreed) {
    // The fail and complete popups never set the decision, so cancelling the root does nothing in
    // their flows.
    if (isAgreeCallback) isAgreeCallback(isAgreed);
}

void AccountDeletionRootPopup::WhenEnabled() {
    AccountDeletionPopupBase::WhenEnabled();
    PopupUtility::UpdateUIWithOrientation(*this, screenOrientationProvider.GetOrientation(),
                                          "AccountDeletionRootPopup.UpdateUIWithOrientation:");
    if (TinkerdeckHandler()) TinkerdeckHandler()->AddTinkerdeckView();
}

// A parent hears of its end before its children, so it takes them off the stack itself, the top one first.
void AccountDeletionRootPopup::WhenDisabled() {
    if (TinkerdeckHandler()) TinkerdeckHandler()->RemoveTinkerdeckView();
    // Going from the back keeps each popup the last one on the stack as it leaves, which avoids
    // the report. When a child is disabled later, its own removal finds nothing and stays silent.
    for (auto popups = Object().AllBelow<AccountDeletionPopupBase>(); !popups.empty(); popups.pop_back())
        AccountDeletionHelper::RemoveCancelablePopup(*popups.back());
}

// The game's own handler of the key is silent under the lock, and must not get its release afterwards.
void AccountDeletionRootPopup::EachFrame() {
    engine::Input& input = GetScene().Input();
    if (!input.WasKeyPressed("Escape")) return;
    // Taken before the popup is closed, since closing may destroy this root.
    input.TakeKey("Escape");
    AccountDeletionHelper::ClosePopup();
}

}  // namespace platform::consent
