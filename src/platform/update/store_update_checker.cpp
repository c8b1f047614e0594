/*
 * Runs the update check and answers questions about its result. InitializeAsync waits for the
 * network, then collects the installed version, the store's version and the server's suggestions
 * under one deadline, and ChooseSuggestion picks at most one suggestion. The outcome lives in the
 * UpdateCheck singleton, which the static methods read, so callers may ask at once, wait with a
 * time limit or register a callback. Both getters have to be set before InitializeAsync, or no
 * check is made.
 */
#include "platform/update/store_update_checker.h"

#include "engine/core/preferences.h"
#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "foundation/settings/configuration.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/handlers.h"
#include "platform/device/native_interface.h"
#include "platform/diagnostics/debugger.h"

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviVersion;

struct UpdateCheck : foundation::Singleton<UpdateCheck> {
    std::shared_ptr<IStoreVersionGetter> storeVersionGetter;
    std::shared_ptr<IVersionSuggestionsGetter> versionSuggestionsGetter;
    std::shared_ptr<ISystemUpdatePopupHandler> systemUpdatePopupHandler;
    LocalVersionGetter localVersionGetter;
    // True even before the first check, so that early callers wait instead of taking the missing
    // suggestion for a no.
    bool isProgressing = true;
    // Makes HasUpdate say no but leaves the suggestion in place, so GetVersionSuggestion and the
    // callbacks still deliver it.
    bool disabled = false;
    std::optional<VersionSuggestion> versionSuggestion;
    Handlers<void(const std::optional<VersionSuggestion>&)> onCheckCompleted;

    bool HasUpdate() const { return versionSuggestion && !disabled; }
};

// Tests the two getters one after the other, so that one call warns of both when both are missing.
bool AreGettersInstalled() {
    const UpdateCheck& check = UpdateCheck::Instance();
    if (!check.storeVersionGetter)
        diagnostics::Debugger::Warning("StoreVersionGetter is null! Please check!");
    if (!check.versionSuggestionsGetter)
        diagnostics::Debugger::Warning("VersionSuggestionsGetter is null! Please check!");
    return check.storeVersionGetter && check.versionSuggestionsGetter;
}

std::optional<VersionSuggestion> ChooseSuggestion(const std::vector<VersionSuggestion>& suggestions,
                                                  const QorviVersion& local, const QorviVersion& store) {
    // Pairs compare their first parts first: the priority decides, and the version only breaks a
    // tie.
    const auto urgency = [](const VersionSuggestion& suggestion) {
        return std::pair(suggestion.UpdatePriority(), suggestion.TargetVersion());
    };
    std::optional<VersionSuggestion> chosen;
    for (const VersionSuggestion& suggestion : suggestions) {
        const QorviVersion target = suggestion.TargetVersion();
        // A suggestion without a version text can't be compared with a store that tells no code.
        const bool isComparable = target.HasSemanticVersion() || store.HasVersionCode();
        // Keeps targets above the installed version and up to the store's, the latter included.
        // Taking versions as plain numbers, with 100 installed and 120 in the store, 100 and 130
        // drop out while 110 and 120 stay. Priority 5 at 110 then wins over priority 3 at 120.
        if (!isComparable || target <= local || target > store) continue;
        // The comparison is strict, so of two equally urgent suggestions the earlier one in the
        // list stays.
        if (!chosen || urgency(suggestion) > urgency(*chosen)) chosen = suggestion;
    }
    return chosen;
}

void LogFindings(const QorviVersion& local, const QorviVersion& store,
                 const std::vector<VersionSuggestion>& suggestions) {
    std::string listed;
    for (const VersionSuggestion& suggestion : suggestions)
        listed += (listed.empty() ? "" : " | ") + suggestion.ToString();
    diagnostics::Debugger::Verbose("StoreUpdateChecker.Initialize After: localVersion: " + local.ToString());
    diagnostics::Debugger::Verbose("StoreUpdateChecker.Initialize After: storeVersion: " + store.ToString());
    diagnostics::Debugger::Verbose("StoreUpdateChecker.Initialize After: request: " + listed);
}

// Also remembers a version that has to go, so that the next check can report whether it did.
void SendLog(const QorviVersion& local, const QorviVersion& store) {
    using foundation::Format;
    constexpr const char* lastVersionKey = "storeupdate_lastversion";
    // Without a suggestion an empty one is logged. Its priority of 0 also keeps the version from
    // being remembered below.
    const VersionSuggestion suggestion =
        UpdateCheck::Instance().versionSuggestion.value_or(VersionSuggestion());
    AnalyticsHelper::LogEvent(
        "storeupdate_custom",
        {Format("isNeeded : {0}", StoreUpdateChecker::IsNeedUpdate()),
         Format("isTimeOut : {0}", StoreUpdateChecker::IsProgressing()),
         Format("localVer : {0}", local.ToString()), Format("storeVer : {0}", store.ToString()),
         Format("suggestVer : {0}", suggestion.TargetVersion().ToString()),
         Format("suggestPriority : {0}", engine::EnumName(suggestion.UpdatePriority())),
         "suggestMsg : " + suggestion.message});

    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string& version = engine::Device::Facts().version;
    // Has to come before the version is stored again below, or it would be compared with itself.
    // If 1.0 was remembered and 1.1 runs now, true is logged. Deleting the key makes each
    // remembered version count for one report.
    if (preferences.HasKey(lastVersionKey)) {
        AnalyticsHelper::LogEvent("storeupdate_didupdated",
                                  {preferences.GetString(lastVersionKey) != version, version});
        preferences.DeleteKey(lastVersionKey);
    }
    if (suggestion.UpdatePriority() == UpdatePriority::MustImmediately)
        preferences.SetString(lastVersionKey, version);
}

engine::Task<> RunCheck() {
    UpdateCheck& check = UpdateCheck::Instance();
    // These copies share ownership, so the getters outlive the waits below even if others are
    // installed meanwhile.
    const auto storeGetter = check.storeVersionGetter;
    const auto suggestionsGetter = check.versionSuggestionsGetter;
    co_await engine::WaitUntil(engine::Device::IsReachable);
    const float timeout =
        co_await foundation::Configuration::GetAsync(StoreUpdateChecker::TimeoutConfigKey, -1.f);
    // The deadline is created only now, so neither the time offline nor the reading of the setting
    // uses it up. A missing setting arrives as -1 and, like 0, gives the default of 3 seconds.
    const engine::Deadline deadline(timeout > 0 ? timeout : StoreUpdateChecker::DefaultTimeoutSeconds);
    // The results come in the order of the calls. The store and the server share one token, so a
    // slow one gets no extra time.
    const auto [local, store, suggestions] = co_await engine::WaitAll(
        check.localVersionGetter.Get(deadline.Token()), storeGetter->Get(deadline.Token()),
        suggestionsGetter->Get(deadline.Token()));
    LogFindings(local, store, suggestions);

    check.versionSuggestion = ChooseSuggestion(suggestions, local, store);
    diagnostics::Debugger::Verbose("StoreUpdateChecker.Initialize After: VersionSuggestion: " +
                                   (check.versionSuggestion ? check.versionSuggestion->ToString() : ""));
    // Cleared after the suggestion is stored and before the handlers run, so that a handler which
    // calls IsNeedUpdate already gets the new answer.
    check.isProgressing = false;
    check.onCheckCompleted.Call(check.versionSuggestion);
    // Comes after the handlers, so a handler that disables the update also changes the logged
    // isNeeded.
    SendLog(local, store);
}

}  // namespace

// Needs no waiting and so ignores the token. It gives both text and code, which lets the version
// be compared with either kind.
engine::Task<QorviVersion> LocalVersionGetter::Get(engine::CancellationToken) {
    co_return QorviVersion(engine::Device::Facts().version, NativeInterface::GetBundleVersionCode());
}

void StoreUpdateChecker::SetStoreVersionGetter(std::shared_ptr<IStoreVersionGetter> getter) {
    UpdateCheck::Instance().storeVersionGetter = std::move(getter);
}

void StoreUpdateChecker::SetVersionSuggestionsGetter(std::shared_ptr<IVersionSuggestionsGetter> getter) {
    UpdateCheck::Instance().versionSuggestionsGetter = std::move(getter);
}

void StoreUpdateChecker::SetSystemUpdatePopupHandler(std::shared_ptr<ISystemUpdatePopupHandler> handler) {
    UpdateCheck::Instance().systemUpdatePopupHandler = std::move(handler);
}

engine::Task<> StoreUpdateChecker::InitializeAsync() {
    // With a getter missing this becomes false at once, which releases those who wait for a check
    // that won't take place.
    UpdateCheck::Instance().isProgressing = AreGettersInstalled();
    if (!IsProgressing()) co_return;
    try {
        co_await RunCheck();
    } catch (const engine::TaskCancelled& cancelled) {
        diagnostics::Debugger::Verbose(fmt::format("StoreUpdateChecker Exception: {}", cancelled.what()));
    } catch (const std::exception& error) {
        diagnostics::Debugger::Error(fmt::format("StoreUpdateChecker Exception: {}", error.what()));
    }
}

bool StoreUpdateChecker::IsProgressing() {
    return UpdateCheck::Instance().isProgressing;
}

std::optional<VersionSuggestion> StoreUpdateChecker::GetVersionSuggestion() {
    return UpdateCheck::Instance().versionSuggestion;
}

engine::Subscription StoreUpdateChecker::OnCheckCompleted(Callback handler) {
    return UpdateCheck::Instance().onCheckCompleted.Add(std::move(handler));
}

engine::Subscription StoreUpdateChecker::AddCallback(Callback onCheckCompleted) {
    // Once no check is awaited, the handler gets the stored result directly, and the empty
    // subscription returned has nothing to end.
    if (IsProgressing()) return OnCheckCompleted(std::move(onCheckCompleted));
    onCheckCompleted(GetVersionSuggestion());
    return {};
}

bool StoreUpdateChecker::IsNeedUpdate() {
    return !IsProgressing() && UpdateCheck::Instance().HasUpdate();
}

// When the time runs out, the answer comes from what is stored: no during a first check, but the
// previous suggestion during a repeated one, since starting a check doesn't clear it.
engine::Task<bool> StoreUpdateChecker::IsNeedUpdateAsync(float timeOutSeconds) {
    const double end = engine::FrameLoop::Current().Time() + timeOutSeconds;
    co_await engine::WaitUntil(
        [end] { return !IsProgressing() || engine::FrameLoop::Current().Time() >= end; });
    co_return UpdateCheck::Instance().HasUpdate();
}

// Reads the answer before disabling, as the other order would always give no. A no uses up the
// single answer too, so call it only after the check has completed.
bool StoreUpdateChecker::IsNeedUpdateOnce() {
    const bool isNeeded = IsNeedUpdate();
    DisableStoreUpdate();
    return isNeeded;
}

void StoreUpdateChecker::DisableStoreUpdate() {
    UpdateCheck::Instance().disabled = true;
}

engine::Task<bool> StoreUpdateChecker::IsStoreUpdated(std::function<void(bool)> result) {
    const bool isNeeded = co_await IsNeedUpdateAsync(5);
    if (result) result(isNeeded);
    co_return isNeeded;
}

bool StoreUpdateChecker::IsAvailableSystemUpdatePopup() {
    const auto& handler = UpdateCheck::Instance().systemUpdatePopupHandler;
    return handler && handler->IsAvailable();
}

// The flow runs in the application's scope, so the caller needn't await it. IsAvailable isn't
// asked here; that is up to the caller.
void StoreUpdateChecker::ShowSystemUpdatePopup() {
    if (const auto& handler = UpdateCheck::Instance().systemUpdatePopupHandler)
        foundation::ApplicationScope().Run(handler->Show());
}

}  // namespace platform
