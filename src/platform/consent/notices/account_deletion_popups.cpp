/*
 * Ties the controls of the deletion popups to their callbacks for as long as the popups are
 * enabled. WhenEnabled puts a popup on the cancel stack, sets its back action and listens to its
 * controls, and WhenDisabled takes back the stack entry and the listening. A question passes agree
 * on only if MayAgree allows it: the consent popup wants both toggles on, the confirm popup a
 * typed word equal to its label's. Each change of those inputs runs the same test to set the look
 * of the button.
 */
#include "platform/consent/notices/account_deletion_popups.h"

#include "foundation/diagnostics/guard.h"
#include "platform/consent/popup_utility.h"

namespace platform::consent {

void AccountDeletionPopupBase::Cancel() {
    if (action) action();
}

void AccountDeletionPopupBase::WhenDisabled() {
    AccountDeletionHelper::RemoveCancelablePopup(*this);
    // Otherwise the next WhenEnabled would add a second set of listeners, and one click would
    // count twice.
    listening.clear();
}

void AccountDeletionPopupBase::ExecuteWithProfilingAndErrorHandling(const Callback& callback,
                                                                    std::string_view methodName) {
    if (callback) foundation::Guard<foundation::CodeFamily::Utility>(methodName, callback);
}

// Takes the list by value, for a callback may destroy the popup and its own list with it. The
// method name must outlive the popup too, so callers pass literals.
void AccountDeletionPopupBase::RunAll(std::vector<Callback> callbacks, std::string_view methodName) {
    for (const Callback& callback : callbacks)
        ExecuteWithProfilingAndErrorHandling(callback, methodName);
}

void AccountDeletionCommonOkPopupBase::WhenEnabled() {
    AccountDeletionPopupBase::WhenEnabled();
    const Callback ok = [this] { OnClickOkButton(); };
    SetCancelAction(ok);
    // The button and the back key share one action, so both run the same list.
    listening.push_back(Need(okBtn, "AccountDeletionCommonOkPopupBase.WhenEnabled", "okBtn").OnClick(ok));
}

void AccountDeletionQuestionPopup::Initialize(Callback agree, Callback close) {
    OnDidClickAgree.push_back(std::move(agree));
    OnDidClickClose.push_back(std::move(close));
}

void AccountDeletionQuestionPopup::OnClickAgreeButton() {
    // Tested again on the click itself, so the answer doesn't depend on how the button looks at
    // that moment.
    if (MayAgree(className + ".OnClickAgreeButton")) RunAll(OnDidClickAgree, "OnClickAgreeButton");
}

void AccountDeletionQuestionPopup::WhenEnabled() {
    AccountDeletionPopupBase::WhenEnabled();
    const std::string operation = className + ".WhenEnabled";
    const Callback close = [this] { OnClickCloseButton(); };
    SetCancelAction(close);
    listening.push_back(Need(closeBtn, operation, "closeBtn").OnClick(close));
    listening.push_back(Need(agreeBtn, operation, "agreeBtn").OnClick([this] { OnClickAgreeButton(); }));
}

void AccountDeletionConsentPopup::Initialize(Callback agree, Callback close) {
    constexpr const char* operation = "AccountDeletionConsentPopup.Initialize";
    AccountDeletionQuestionPopup::Initialize(std::move(agree), std::move(close));
    Need(dataNoticeToggle, operation, "dataNoticeToggle").SetOn(false);
    Need(subscribeNoticeToggle, operation, "subscribeNoticeToggle").SetOn(false);
    // Set directly, for toggles that were off already need not report a change. This touches only
    // the picture; a click is still held back by MayAgree.
    agreeLook.ShowClosed(operation);
}

void AccountDeletionConsentPopup::WhenEnabled() {
    AccountDeletionQuestionPopup::WhenEnabled();
    const auto watch = [this](engine::Toggle* toggle, const char* field, const char* handler) {
        // The new value is ignored, since the button depends on both toggles: with one on and one
        // off it stays closed.
        const auto check = [this, handler](bool) {
            ExecuteWithProfilingAndErrorHandling([this] { CheckToggleStatus(); }, handler);
        };
        listening.push_back(Need(toggle, "AccountDeletionConsentPopup.WhenEnabled", field).OnChange(check));
    };
    watch(dataNoticeToggle, "dataNoticeToggle", "OnValueChangedDataNoticeToggle");
    watch(subscribeNoticeToggle, "subscribeNoticeToggle", "OnValueChangedSubscribeNoticeToggle");
}

bool AccountDeletionConsentPopup::MayAgree(std::string_view operation) const {
    return Need(dataNoticeToggle, operation, "dataNoticeToggle").IsOn() &&
           Need(subscribeNoticeToggle, operation, "subscribeNoticeToggle").IsOn();
}

void AccountDeletionConsentPopup::CheckToggleStatus() {
    constexpr const char* operation = "AccountDeletionConsentPopup.CheckToggleStatus";
    agreeLook.SetOpen(MayAgree(operation), operation);
}

void AccountDeletionConsentPopup::Describe(engine::Fields& fields) {
    AccountDeletionQuestionPopup::Describe(fields);
    agreeLook.Describe(fields);
    fields.Add("dataNoticeToggle", dataNoticeToggle).Add("subscribeNoticeToggle", subscribeNoticeToggle);
}

void AccountDeletionConfirmPopup::WhenCreated() {
    Need(inputField, "AccountDeletionConfirmPopup.WhenCreated", "inputField")
        .SetContent(engine::TextFieldContent::LettersAndDigits);
}

void AccountDeletionConfirmPopup::WhenEnabled() {
    // Has to come first: it checks agreeBtn through Need, so the pointer can be used below without
    // another check.
    AccountDeletionQuestionPopup::WhenEnabled();
    agreeBtn->SetInteractable(false);
    listening.push_back(Need(inputField, "AccountDeletionConfirmPopup.WhenEnabled", "inputField")
                            .OnChange([this](const std::string& text) { OnInputValueChanged(text); }));
}

bool AccountDeletionConfirmPopup::MayAgree(std::string_view operation) const {
    // Upper and lower case count: for a label that shows "Yes", typing "yes" is not enough.
    return Need(inputField, operation, "inputField").Text() ==
           Need(confirmAnswer, operation, "confirmAnswer").Text();
}

// Writing it back comes here once more, with nothing left to take out.
void AccountDeletionConfirmPopup::OnInputValueChanged(std::string text) {
    // Works byte by byte, so all bytes of a character outside ASCII go too. "Ye1s" becomes "Yes".
    const auto isNoLetter = [](char c) { return (c < 'a' || c > 'z') && (c < 'A' || c > 'Z'); };
    if (std::erase_if(text, isNoLetter) > 0) inputField->SetText(text);
    CheckInputStatus();
}

void AccountDeletionConfirmPopup::CheckInputStatus() {
    agreeBtn->SetInteractable(MayAgree("AccountDeletionConfirmPopup.CheckInputStatus"));
}

void AccountDeletionConfirmPopup::Describe(engine::Fields& fields) {
    AccountDeletionQuestionPopup::Describe(fields);
    fields.Add("inputField", inputField).Add("confirmAnswer", confirmAnswer);
}

}  // namespace platform::consent
