/*
 * Reads and writes JSON texts in the cloud database, each under its own key below dbRootKey.
 * Reading refuses to start until FirebaseInitializer reports its check as finished, while writing
 * runs the initialisation itself first, so that a tool can write without the game's start.
 */
#include "platform/content/firebase_database.h"

#include "engine/core/frame_loop.h"
#include "engine/device/mobile_sdk.h"
#include "engine/device/sdk_cloud.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "resources/bundles/bundle_log.h"

namespace platform {
namespace {

namespace BundleLog = resources::BundleLog;

// With the key "abc" this gives "storage_metadata/abc".
std::string DatabasePath(const std::string& key) {
    return fmt::format("{}/{}", FirebaseDatabase::dbRootKey, key);
}

}  // namespace

engine::Task<bool> FirebaseDatabase::InitializeIfNotInitialized() {
    using namespace engine;
    if (FirebaseInitializer::FinishedCheckFirebase()) co_return true;
    // Even when the dependencies are available, the database and auth objects may take some frames
    // to appear, so both are awaited before they are used.
    if (co_await MobileSdk::Required().CheckAndFixDependencies() == DependencyStatus::Available)
        co_await WaitUntil([] { return SdkDatabase::Current() && SdkAuth::Current(); });
    // A user who is already signed in is kept, and no anonymous one is made.
    if (!SdkAuth::Current() || SdkAuth::Current()->CurrentUser()) co_return true;

    BundleLog::Note("Anonymous login to firebase...");
    try {
        co_await SdkAuth::Required().SignInAnonymously();
        co_return true;
    } catch (const TaskCancelled&) {
        BundleLog::Error("SignInAnonymouslyAsync was canceled.");
    } catch (const std::exception& error) {
        BundleLog::Error("SignInAnonymouslyAsync encountered an error: {}", error.what());
    }
    co_return false;
}

engine::Task<std::optional<std::string>> FirebaseDatabase::GetJsonAsync(std::string key,
                                                                        engine::CancellationToken token) {
    if (!FirebaseInitializer::FinishedCheckFirebase()) {
        BundleLog::Error("Firebase is not initialized");
        co_return std::nullopt;
    }
    // A missing entry comes back as an empty optional and is logged; an exception from the read is
    // not caught here and reaches whoever awaits.
    std::optional<std::string> json =
        co_await engine::SdkDatabase::Required().GetRawJson(DatabasePath(key), token);
    if (!json) BundleLog::Error("snapshot.Exists == false");
    co_return json;
}

engine::Task<bool> FirebaseDatabase::SetJsonAsync(std::string key, std::string json) {
    co_await InitializeIfNotInitialized();
    try {
        co_await engine::SdkDatabase::Required().SetRawJson(DatabasePath(key), std::move(json));
        co_return true;
    } catch (const std::exception& error) {
        BundleLog::Error("{}", error.what());
        co_return false;
    }
}

}  // namespace platform
