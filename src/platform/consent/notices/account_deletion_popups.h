/*
 * Declares the popups of the deletion flow as one family: a base that joins the cancel stack,
 * notices with a single button, and questions with agree and close. The owner first hands in
 * callbacks through Initialize and then shows the popup, which enables it and connects its
 * controls. Clicks go through the OnClick methods to the lists of callbacks. A kind of question
 * differs from the next in MayAgree and in the controls it watches for it.
 */
#pragma once

#include "engine/scene/drawing/text_label.h"
#include "engine/ui/button.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "platform/consent/forms/gated_button.h"
#include "platform/consent/notices/account_deletion_helper.h"

#include <functional>

namespace platform::consent {

// Stands on the stack of cancelable popups while it is active. Its callbacks may destroy it.
class AccountDeletionPopupBase : public engine::Component, public ICancelablePopup {
public:
    using Callback = std::function<void()>;

    // Being active is what counts: WhenEnabled and WhenDisabled follow from it, and with them the
    // place on the stack and the listening.
    void ShowBase() { Object().SetActive(true); }
    void HideBase() { Object().SetActive(false); }
    // There is one action at a time; a later call replaces the earlier one.
    void SetCancelAction(Callback cancel) { action = std::move(cancel); }
    void Cancel() override;

    // An override must call this, or the back key passes the popup by.
    void WhenEnabled() override { AccountDeletionHelper::AddCancelablePopup(*this); }
    void WhenDisabled() override;

protected:
    // A failure is only a warning.
    static void ExecuteWithProfilingAndErrorHandling(const Callback& callback, std::string_view methodName);
    static void RunAll(std::vector<Callback> callbacks, std::string_view methodName);

    // To its controls, while it is active.
    std::vector<engine::Subscription> listening;

private:
    // Empty until a subclass sets it on being enabled.
    Callback action;
};

// A notice for which the back key is OK too.
class AccountDeletionCommonOkPopupBase : public AccountDeletionPopupBase {
public:
    // Adds to the list instead of replacing it, and callbacks run in the order they came. The
    // root's fail popup counts on that: it hides first and then reports.
    void Initialize(Callback ok) { OnDidClickOk.push_back(std::move(ok)); }
    void Show() { ShowBase(); }
    void OnClickOkButton() { RunAll(OnDidClickOk, "OnClickOkButton"); }

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override { fields.Add("okBtn", okBtn); }

    std::vector<Callback> OnDidClickOk;

private:
    engine::Button* okBtn = nullptr;
};

// These two differ from their base, and from each other, by type only.
class AccountDeletionFailPopup final : public AccountDeletionCommonOkPopupBase {};
class AccountDeletionCompletePopup final : public AccountDeletionCommonOkPopupBase {};

// A question whose agree button waits until the player has shown that he means it.
class AccountDeletionQuestionPopup : public AccountDeletionPopupBase {
public:
    // Virtual because the consent popup also resets its toggles and its picture here.
    virtual void Initialize(Callback agree, Callback close);
    void Show() { ShowBase(); }
    void Hide() { HideBase(); }
    void OnClickAgreeButton();
    // Unlike agree, closing has no condition.
    void OnClickCloseButton() { RunAll(OnDidClickClose, "OnClickCloseButton"); }

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override {
        fields.Add("agreeBtn", agreeBtn).Add("closeBtn", closeBtn);
    }

    std::vector<Callback> OnDidClickAgree, OnDidClickClose;

protected:
    explicit AccountDeletionQuestionPopup(const char* className) : className(className) {}

    // Asked on each click of agree and whenever a watched control changes, so it must change
    // nothing. The operation names the caller in the error about a missing control.
    virtual bool MayAgree(std::string_view operation) const = 0;

    engine::Button* agreeBtn = nullptr;

private:
    // Names the concrete popup in error texts, since the code that uses it is shared by both
    // questions.
    std::string className;
    engine::Button* closeBtn = nullptr;
};

// Two notices to tick.
class AccountDeletionConsentPopup final : public AccountDeletionQuestionPopup {
public:
    AccountDeletionConsentPopup() : AccountDeletionQuestionPopup("AccountDeletionConsentPopup") {}

    void Initialize(Callback agree, Callback close) override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    bool MayAgree(std::string_view operation) const override;
    void CheckToggleStatus();

    engine::Toggle *dataNoticeToggle = nullptr, *subscribeNoticeToggle = nullptr;
    // The two strings are the names of the fields; image and sprites keep their defaults until
    // Describe offers them to be filled.
    GatedButton agreeLook{"agreeBtnImage", "btnSprites"};
};

// A word to type: the one that its label shows.
class AccountDeletionConfirmPopup final : public AccountDeletionQuestionPopup {
public:
    AccountDeletionConfirmPopup() : AccountDeletionQuestionPopup("AccountDeletionConfirmPopup") {}

    void WhenCreated() override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    bool MayAgree(std::string_view operation) const override;
    void OnInputValueChanged(std::string text);
    void CheckInputStatus();

    engine::TextField* inputField = nullptr;
    // The expected answer is read from what this label shows, so a translated label changes the
    // word to type as well.
    engine::TextLabel* confirmAnswer = nullptr;
};

}  // namespace platform::consent
