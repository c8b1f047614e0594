/*
 * Keeps the one registered consent implementation and runs its forms so that callers get a plain
 * UmpResult. ShowConsent and ShowConsentAgain share ShowAndTell, which guards the call, fills in a
 * missing result and tells the listeners. The privacy options come from the same registered object
 * by a cast, and their results go to the caller alone. SetUmpConsent has to come first; until then
 * the forms end with NoInstance.
 */
#include "platform/ump/ump_helper.h"

#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/core/warn_on_failure.h"

namespace platform {
namespace {

struct UmpFront : foundation::Singleton<UmpFront> {
    std::shared_ptr<IUmpConsent> umpConsent;
    engine::Listeners<const UmpResult&> onChangeConsent;
};

// Null both when nothing is registered and when the implementation doesn't offer the privacy
// options; callers treat the two alike.
std::shared_ptr<IUmpPrivacyOptions> RegisteredPrivacyOptions() {
    return std::dynamic_pointer_cast<IUmpPrivacyOptions>(UmpFront::Instance().umpConsent);
}

engine::Task<UmpResult> ShowAndTell(UmpTask (IUmpConsent::*show)(), std::string name) {
    // This copy keeps the implementation alive while its form is open, even if SetUmpConsent
    // replaces it meanwhile.
    const std::shared_ptr<IUmpConsent> consent = UmpFront::Instance().umpConsent;
    if (!consent) co_return UmpResult{UmpStatusType::NoInstance, "IUmpConsent impl does not exist"};
    const auto shown = co_await foundation::Guard<foundation::CodeFamily::Platform>(name, (*consent.*show)());
    // A missing result becomes ShowError, with a message such as "umpConsent.Show() result is
    // null".
    const UmpResult result = shown.value_or(UmpResult{UmpStatusType::ShowError, name + "() result is null"});
    // The player's answer must reach the caller, who stores it, whatever a listener makes of it.
    ModuleGuard("UmpHelper.OnChangeConsent", [&] { UmpHelper::OnChangeConsent().Call(result); });
    co_return result;
}

}  // namespace

bool UmpHelper::UmpImplemented() {
    return UmpFront::Instance().umpConsent != nullptr;
}

int UmpHelper::SetUmpConsent(std::shared_ptr<IUmpConsent> consent) {
    if (!foundation::Assertion::Check(consent != nullptr, "UmpHelper.SetUmpConsent consent is null"))
        return foundation::QorviConstants::Fail;
    UmpFront::Instance().umpConsent = std::move(consent);
    return foundation::QorviConstants::Success;
}

engine::Task<UmpResult> UmpHelper::ShowConsent() {
    return ShowAndTell(&IUmpConsent::Show, "umpConsent.Show");
}

engine::Task<UmpResult> UmpHelper::ShowConsentAgain() {
    return ShowAndTell(&IUmpConsent::ShowAgain, "umpConsent.ShowAgain");
}

engine::Listeners<const UmpResult&>& UmpHelper::OnChangeConsent() {
    return UmpFront::Instance().onChangeConsent;
}

bool UmpHelper::IsUsPrivacyOptionsRequired() {
    // Stays false if there are no options or if the question throws.
    bool isRequired = false;
    if (const auto options = RegisteredPrivacyOptions())
        WarnOnFailure("IsUsPrivacyOptionsRequired: ",
                      [&] { isRequired = options->IsUsPrivacyOptionsRequired(); });
    return isRequired;
}

engine::Task<UmpResult> UmpHelper::ShowPrivacyOptionsAsync() {
    const auto options = RegisteredPrivacyOptions();
    if (!options) co_return UmpResult{UmpStatusType::NoInstance, "IUmpPrivacyOptions impl does not exist"};
    try {
        const std::optional<UmpResult> result = co_await options->ShowPrivacyOptionsAsync();
        co_return result.value_or(
            UmpResult{UmpStatusType::ShowError, "privacyOptions.ShowPrivacyOptionsAsync() result is null"});
    } catch (const std::exception& error) {
        foundation::QorviLogger::LogError(std::current_exception(), "UmpHelper.ShowPrivacyOptionsAsync");
        co_return UmpResult{UmpStatusType::ShowError, error.what()};
    }
}

}  // namespace platform
