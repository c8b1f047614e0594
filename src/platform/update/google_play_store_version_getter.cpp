/*
 * Gets the version code that the store offers and keeps the first answer for as long as the object
 * lives. Get sees to it that AppUpdateHelper is initialized, then leaves the request to AskStore,
 * which hands its result back only by filling the cache. When the cache stays empty, Get answers
 * with the installed version's text instead.
 */
#include "platform/update/google_play_store_version_getter.h"

#include "engine/device/device.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/update/app_update_helper.h"

namespace platform {

engine::Task<foundation::QorviVersion> GooglePlayStoreVersionGetter::Get(engine::CancellationToken token) {
    using foundation::Debugger;
    if (cache) {
        Debugger::Verbose("GooglePlayStoreVersionGetter: has Cached: " + cache->ToString());
        co_return *cache;
    }
    if (!AppUpdateHelper::IsInitialized()) {
        Debugger::Verbose("GooglePlayStoreVersionGetter: Initialize AppUpdateHelper");
        co_await AppUpdateHelper::InitializeAsync(token);
    }
    const foundation::QorviVersion fallback(engine::Device::Facts().version);
    // A failed InitializeAsync is only logged, so its outcome has to be read from the state
    // afterwards.
    if (AppUpdateHelper::IsSuccess()) {
        co_await AskStore(token);
    } else {
        Debugger::Verbose("GooglePlayStoreVersionGetter: Initialize AppUpdateHelper Failed! Return " +
                          fallback.ToString());
    }
    // The fallback is never put into the cache, so a later Get asks the store again.
    co_return cache.value_or(fallback);
}

engine::Task<> GooglePlayStoreVersionGetter::AskStore(engine::CancellationToken token) {
    using foundation::Debugger;
    Debugger::Verbose("GooglePlayStoreVersionGetter: Start AppUpdateManager");
    try {
        const engine::AppUpdateReply reply = co_await engine::AppUpdates::Required().GetAppUpdateInfo(token);
        // A refused request leaves the cache empty, which is how Get learns of it.
        if (!reply.IsSuccessful()) {
            Debugger::Verbose(
                "GooglePlayStoreVersionGetter: appUpdateInfoOperation Failed. Load Default Version");
            Debugger::Verbose(reply.error);
            co_return;
        }
        cache.emplace(reply.info.availableVersionCode);
        Debugger::Verbose("GooglePlayStoreVersionGetter Result: " + AppUpdateHelper::Describe(reply.info));
        Debugger::Verbose("GooglePlayStoreVersionGetter: Success: " + cache->ToString());
    } catch (const std::exception& error) {
        Debugger::Error(error.what());
    }
}

}  // namespace platform
