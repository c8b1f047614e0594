/*
 * Builds three gallery pages: remote configuration values, the shared key-value store, and the
 * mobile SDK. Each page has the same shape: AddReport shows a text that is read anew ten times a
 * second, and buttons below it act on the service. The buttons therefore need not refresh the
 * report, since a change appears with the next reading. The remote page also has a RemoteExhibit
 * for the answers of its coroutines, and the SDK page an SdkExhibit that listens for tokens and
 * messages.
 */
#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/extensions/date_text.h"
#include "platform/backend_config/config_manager.h"
#include "platform/common_db/common_db_helper.h"
#include "platform/common_db/common_db_prefs.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "platform/remote_config/store_update.h"
#include "platform/remote_config/tarnix_remote_config.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

using platform::FirebaseInitializer;
using platform::common_db::CommonDBHelper;
using platform::common_db::CommonDBPrefs;
using platform::remote_config::StoreUpdateHelper;
using platform::remote_config::TarnixRemoteConfig;

// The upper half of a page, for a few lines that change.
void AddReport(SceneObject& page, std::function<std::string()> read) {
    AddTray(page, {-320, 40, 640, 460});
    // The text is read once right here, so whatever it reads has to be set up before AddReport is
    // called.
    TextLabel& label = AddBodyText(page, read(), {-300, 55, 600, 430});
    // The timer sits on the label's own object, the one it writes to. It keeps a copy of read,
    // because the function that built the page has returned by then.
    Repeat(label.Object(), 0.1, [&label, read] { label.SetText(read()); });
}

std::string RemoteReport() {
    // Limits that keep the report within its tray, whatever the configuration holds.
    constexpr size_t mostValues = 3, longestValue = 24;
    const auto& info = TarnixRemoteConfig::GetInstance().Info();
    std::string report =
        fmt::format("Environment: {}\nLast fetch: {} at {}\n",
                    platform::EnvironmentsString::From(platform::ConfigManager::TargetEnvironment()),
                    EnumName(info.LastFetchStatus), foundation::ToText(info.FetchTime.ToUtc(), "HH:mm:ss"));
    size_t count = 0;
    for (const auto& [key, value] : TarnixRemoteConfig::GetInstance().AllValues()) {
        // The count goes up before the test, so with five values three are listed and the fourth
        // ends the report with "and more".
        if (++count > mostValues) return report + "\nand more";
        // Cuts by UTF-16 length, while the sizes compared below are in bytes. Both sizes come from
        // the same text, so they differ exactly when something was cut: 30 plain letters show as
        // 24 and " ...".
        const std::string_view shown = Utf16Prefix(value.StringValue(), longestValue);
        report += fmt::format("\n{} ({})\n{}{}\n", key, EnumName(value.Source()), shown,
                              shown.size() < value.StringValue().size() ? " ..." : "");
    }
    return report;
}

// Runs the remote page's requests and keeps their last answer for the readout.
class RemoteExhibit final : public Component {
public:
    Task<> Fetch(TimeSpan cacheExpiration) {
        const bool isNew = co_await TarnixRemoteConfig::GetInstance().FetchAndActivateAsync(cacheExpiration);
        answer = isNew ? "new values have come" : "no new values";
    }
    // Asks whether the store has an update for the running version, and keeps the version found
    // for SkipUpdate.
    Task<> CheckUpdate() {
        const auto [isOffered, record] =
            co_await StoreUpdateHelper::CheckForStoreUpdateAsync(platform::Profile::CurrentVersion());
        // Emptied when there is no record, so that a version from an earlier check does not
        // linger.
        version = record ? record->Version() : "";
        answer = !record ? "there is no record of an update"
                         : fmt::format("the {} version {} is {}",
                                       record->IsOptionalUpdate() ? "optional" : "mandatory", version,
                                       isOffered ? "offered" : "not offered");
    }
    // The first check finds the version to skip. The second asks again, so that the answer shows
    // what the skipping has changed.
    Task<> SkipUpdate() {
        co_await CheckUpdate();
        StoreUpdateHelper::SetLastSkippedVersion(version);
        co_await CheckUpdate();
    }

    std::string answer = "no answer yet";

private:
    std::string version;
};

// Lists the integers of the store and how many keys wait to be saved. Adding raises that report's
// values, and the Save button sends them.
std::string KeyValueReport() {
    std::string report = CommonDBPrefs::IsReady() ? "The store is ready\n" : "The store waits for a sync\n";
    for (const auto& [key, value] : *CommonDBPrefs::DataSet().IntData())
        report += fmt::format("\n{}: {}", key, value);
    return report + fmt::format("\n\nKeys that the next save sends: {}",
                                CommonDBPrefs::GetUpdateRequestFromDirty().intDataMap->size());
}

// The handler owns a copy of the key, as it runs long after this call. A key not yet stored counts
// as 0, so the first press makes it 1.
std::function<void()> Adding(std::string key) {
    return [key] { CommonDBPrefs::SetInt(key, CommonDBPrefs::GetInt(key, 0) + 1); };
}

// Calls the handler for a finished sync directly, as a success with the given choice, so that a
// tester can try each way to settle a conflict.
std::function<void()> EndingSyncWith(platform::ResolveDataConflictResult choice) {
    return [choice] { CommonDBHelper::OnCompleteDataSync(platform::SyncResult::Success, choice); };
}

// Gathers what the SDK page reports: the phone's state is read afresh each time, while tokens and
// messages are noted as they arrive.
class SdkExhibit final : public Component {
public:
    std::string Report() const {
        const DesktopSdkAnalytics& analytics = DesktopPhone::Required().sdkAnalytics;
        // The order matters: a start that is not usable counts as failed only once the check has
        // finished, and until then as starting.
        const char* const start = FirebaseInitializer::CheckAndFixedFirebase()   ? "usable"
                                  : FirebaseInitializer::FinishedCheckFirebase() ? "failed"
                                                                                 : "starting";
        // Of the consent map only the first entry is shown. The test for an empty map comes first
        // because begin() may not be dereferenced there.
        return fmt::format(
            "The SDK is {}\n\nCollection: {}\nConsent: {}\nSigned in: {}\n\nTokens heard: {}\nMessage: {}",
            start, analytics.isCollecting ? "on" : "off",
            analytics.consent.empty() ? "not set" : EnumName(analytics.consent.begin()->second),
            SdkAuth::Required().CurrentUser() ? "yes" : "no", tokens, message);
    }

private:
    int tokens = 0;
    std::string message = "none";
    // Both subscriptions stand after the fields that their handlers write, so they are destroyed
    // before those fields.
    Subscription counting =
        FirebaseInitializer::OnTokenReceived().Add([this](const std::string&) { ++tokens; });
    Subscription noting = FirebaseInitializer::OnMessageReceived().Add(
        [this](const platform::FirebaseMessageArgs& received) { message = received.NotificationTitle; });
};

}  // namespace

void ShowRemoteValues(SceneObject& page) {
    auto& exhibit = page.Add<RemoteExhibit>();
    // Set before AddReport, which reads the values at once.
    TarnixRemoteConfig::GetInstance().SetDefaults({{"Greeting", "Hello"}});
    AddReport(page, RemoteReport);
    // The handlers capture by reference, which is sound here because exhibit is itself a
    // reference: they reach the component on the page, not a local. The two fetches differ only in
    // the cache expiration that they pass.
    AddButtonPairs(
        page, -90,
        {{"Fetch", [&] { exhibit.StartRoutine(exhibit.Fetch({})); }},
         {"Fetch anew", [&] { exhibit.StartRoutine(exhibit.Fetch(std::chrono::milliseconds(1))); }},
         {"Check update", [&] { exhibit.StartRoutine(exhibit.CheckUpdate()); }},
         {"Skip update", [&] { exhibit.StartRoutine(exhibit.SkipUpdate()); }}});
    AddReadout(page, {0, -300}, [&] { return exhibit.answer; });
    AddCaption(page, "The values are in backend/remoteconfig.json", {0, -440});
}

void ShowKeyValues(SceneObject& page) {
    using platform::ResolveDataConflictResult;
    AddReport(page, KeyValueReport);
    // The last three buttons end a sync in the same way and differ only in who wins: nobody
    // chosen, the device, or the server.
    AddButtonPairs(page, -90,
                   {{"Bake a cake", Adding("cakes")},
                    {"Bake a pie", Adding("pies")},
                    {"Save", CommonDBPrefs::Save},
                    {"Sync", EndingSyncWith(ResolveDataConflictResult::None)},
                    {"Device wins", EndingSyncWith(ResolveDataConflictResult::SelectClient)},
                    {"Server wins", EndingSyncWith(ResolveDataConflictResult::SelectServer)}});
    AddCaption(page, "The devices of one account share this record", {0, -440});
}

void ShowMobileSdk(SceneObject& page) {
    using platform::UmpStatusType;
    auto& exhibit = page.Add<SdkExhibit>();
    DesktopPhone& phone = DesktopPhone::Required();
    AddReport(page, [&] { return exhibit.Report(); });
    // Consent goes to FirebaseInitializer, while the token, the push and the sign-in go to the
    // simulated phone. The sign-in runs in the application's scope and not as a routine of the
    // exhibit, so it is not bound to this page.
    AddButtonPairs(
        page, -90,
        {{"Agree", [] { FirebaseInitializer::OnChangeConsent({UmpStatusType::Agreed}); }},
         {"Refuse", [] { FirebaseInitializer::OnChangeConsent({UmpStatusType::Rejected}); }},
         {"New token", [&] { phone.sdkMessaging.RenewToken(); }},
         {"Push",
          [&] {
              // The delivered title comes back through OnMessageReceived and appears in the report
              // as the message.
              phone.sdkMessaging.Deliver({{{"Fresh cakes", "Come and taste them"}}});
          }},
         {"Sign in", [&] { foundation::ApplicationScope().Run(phone.sdkAuth.SignInAnonymously()); }}});
    AddCaption(page, "--push sends a message at launch", {0, -440});
}

}  // namespace tools
