/*
 * Registers the consent module's component types with the engine, from the forms to the account
 * deletion and session popups, in a single call.
 */
#include "platform/consent/components.h"

#include "platform/consent/forms/consent_forms.h"
#include "platform/consent/forms/consent_texts.h"
#include "platform/consent/forms/text_linker.h"
#include "platform/consent/notices/account_deletion_root_popup.h"
#include "platform/consent/notices/privacy_policy_popup.h"
#include "platform/consent/notices/session_expired.h"
#include "platform/consent/qj_consent_behaviour.h"

namespace platform::consent {

// Each type goes under a string equal to its class name. The strings are written by hand, so
// renaming a class leaves its registered name as it was. BaseConsent and TermsConsent are absent
// because they are abstract; only the concrete forms can be created. A new component of this
// module needs its own line here.
void RegisterConsentComponents() {
    engine::RegisterComponent<AccountDeletionCompletePopup>("AccountDeletionCompletePopup");
    engine::RegisterComponent<AccountDeletionConfirmPopup>("AccountDeletionConfirmPopup");
    engine::RegisterComponent<AccountDeletionConsentPopup>("AccountDeletionConsentPopup");
    engine::RegisterComponent<AccountDeletionFailPopup>("AccountDeletionFailPopup");
    engine::RegisterComponent<AccountDeletionRootPopup>("AccountDeletionRootPopup");
    engine::RegisterComponent<ConsentEU>("ConsentEU");
    engine::RegisterComponent<ConsentKR>("ConsentKR");
    engine::RegisterComponent<ConsentTargetingAds>("ConsentTargetingAds");
    engine::RegisterComponent<ConsentWorld>("ConsentWorld");
    engine::RegisterComponent<FindAndLocalizeAllText>("FindAndLocalizeAllText");
    engine::RegisterComponent<PrivacyPolicyPopup>("PrivacyPolicyPopup");
    engine::RegisterComponent<QJConsentBehaviour>("QJConsentBehaviour");
    engine::RegisterComponent<SessionExpiredQuitPopup>("SessionExpiredQuitPopup");
    engine::RegisterComponent<SessionExpiredRootPopup>("SessionExpiredRootPopup");
    engine::RegisterComponent<TextLinker>("TextLinker");
}

}  // namespace platform::consent
