#pragma once

#include "engine/scene/drawing/sorting.h"
#include "platform/consent/notices/account_deletion_popups.h"
#include "platform/consent/popup_utility.h"
#include "platform/consent/screen_orientation_provider.h"

namespace platform::consent {

// The canvas of one flow, with its popups below it. What shows a popup throws when its template is missing.
class AccountDeletionRootPopup final : public AccountDeletionPopupBase {
public:
    using Decision = std::function<void(bool isAgreed)>;

    static AccountDeletionRootPopup& Instantiate();
    static std::shared_ptr<ITinkerdeckHandler>& TinkerdeckHandler();
    // Destroys it, if there is one.
    static void HidePopup(AccountDeletionPopupBase* popup);

    // For as long as it exists.
    void HoldLock() { lock = ShareScreenLock(); }
    void Show(Decision decision);
    void ShowConsentPopup();
    void ShowConfirmPopup();
    enum class Failure { NotDeleted, NotKnown };
    void ShowFailPopup(Failure failure, Callback ok);
    void ShowCompletePopup(Callback ok);
    void Cancel() override { Decide(false); }

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void WhenDestroyed() override { lock.reset(); }
    void Describe(engine::Fields& fields) override { fields.Add("canvas", canvas); }

private:
    void Decide(bool isAgreed);

    engine::Canvas* canvas = nullptr;
    engine::Handle<AccountDeletionConsentPopup> consentPopup;
    engine::Handle<AccountDeletionConfirmPopup> confirmPopup;
    ScreenOrientationProvider screenOrientationProvider;
    Decision isAgreeCallback;
    LockShare lock;
};

}  // namespace platform::consent
