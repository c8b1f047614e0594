/*
 * Takes the player through deleting the account and leaves a saved mark for the next start. A
 * click checks the network and the service, asks for consent, deletes behind a locked screen,
 * tells the outcome and quits. The mark is written after the deletion has succeeded, and the
 * preferences are wiped by the check at the start, not during the deletion itself. That check
 * therefore has to run before other code reads them.
 */
#include "game/meta/popups/settings/account_remover.h"

#include "engine/core/application.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "platform/account/ostrane_helper.h"
#include "platform/ads/ad_manager.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/consent/notices/account_deletion_helper.h"
#include "platform/utilities/prefs_util.h"
#include "ui/lock/screen_lock.h"

namespace game {

using platform::PrefsUtil;

namespace {

engine::Task<foundation::ErrorReason> DeleteBehindCurtain() {
    if (auto* const ads = platform::promotion::AdManager::Instance()) ads->SkipInterstitial(60);
    // A local of the coroutine, so it holds through the awaited deletion and is gone before the
    // caller shows a popup with the result.
    const ui::ScreenLock lock({.enableCurtain = true});
    co_return co_await AccountRemover::ProcessDeleteAccount();
}

}  // namespace

void AccountRemover::CheckAccountDeletion() {
    if (PrefsUtil::GetBool(AccountDeletedKey)) PrefsUtil::ForgetAll();
}

bool AccountRemover::HasBegun() {
    // The mark covers a deletion finished here, the helper an account that is ending by another
    // way.
    return PrefsUtil::GetBool(AccountDeletedKey) || platform::OstraneHelper::IsAccountEnding();
}

void AccountRemover::OnClickButton() {
    foundation::ApplicationScope().Run(ShowDeleteAccountPopup());
}

engine::Task<> AccountRemover::ShowDeleteAccountPopup() {
    using platform::consent::AccountDeletionHelper;
    if (!InternetConnectionPopup::RequireNetwork()) co_return;
    const platform::OstraneHelper::Services needed = platform::OstraneHelper::OwnServices();
    if (platform::OstraneHelper::IsServiceUnavailable(needed)) {
        foundation::Debugger::Log("AccountRemover.ShowDeleteAccountPopup : service unavailable");
        co_return co_await platform::OstraneHelper::ShowServiceUnavailableAlert(needed);
    }
    if (!co_await AccountDeletionHelper::Show()) co_return;
    const foundation::ErrorReason result = co_await DeleteBehindCurtain();
    // No mark has been written at this point, so after a failure the game goes on with its
    // preferences kept.
    if (!result.isOk) co_return co_await AccountDeletionHelper::ShowFailPopup(result);
    co_await AccountDeletionHelper::ShowCompleteAndQuitPopup();
    engine::Application::Quit();
}

engine::Task<foundation::ErrorReason> AccountRemover::ProcessDeleteAccount() {
    if (!platform::OstraneHelper::IsReady())
        co_return foundation::ErrorReason{false, "ostrane not connected"};
    const foundation::ErrorReason result = co_await platform::OstraneHelper::DeleteUser();
    if (!result.isOk) co_return result;
    // Saved before the closing popup, so the mark stands even if the game is killed while that
    // popup is open.
    PrefsUtil::SetAndSave(AccountDeletedKey, 1);
    platform::AnalyticsHelper::LogAccountDeleteSucceed("");
    co_return foundation::ErrorReason::Ok();
}

void AccountRemover::Describe(engine::Fields& fields) {
    fields.Operation("OnClickButton", OnClickButton);
}

}  // namespace game
