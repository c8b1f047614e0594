/*
 * Sets Limited Data Use in the social network's SDK, starts that SDK and passes data processing
 * options to its ads counterpart. BeforeSceneLoad runs a background task that only waits for the
 * SDK to be ready, so Initialize or other code has to bring that about. The two meet only in the
 * SDK's IsInitialized.
 */
#include "platform/ump/facebook_initializer.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/device/social_sdk.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/core/module_guard.h"

namespace platform {
namespace {

using engine::SocialSdk;

engine::Task<> EnableLimitedDataUse() {
    const auto log = [](std::string_view line) { engine::Console::Write(engine::ConsoleEntry::Log, line); };
    const auto isReady = [] { return SocialSdk::Required().IsInitialized(); };
    const char* const key = FacebookInitializer::FacebookLduFlagEnabledKey;
    // The key's presence decides, not its value.
    if (engine::Preferences::Current().HasKey(key)) co_return log("FacebookSDK LDU already enabled");
    if (!isReady()) log("FacebookSDK LDU waits for the SDK's initialisation");
    co_await engine::WaitUntil(isReady);
    // Country and state 0 leave it to the network to find out where the player is.
    SocialSdk::Required().SetDataProcessingOptions({"LDU"}, 0, 0);
    // Written after the options have been set: if that call throws, the key stays absent and the
    // next start tries again.
    engine::Preferences::Current().SetInt(key, 1);
    log("FacebookSDK LDU enabled");
}

}  // namespace

bool AdSettings::SetDataProcessingOptions(const std::vector<std::string>& options) {
    return ModuleGuard("AdSettings.SetDataProcessingOptions", [&] {
        engine::SocialAdSdk::Required().SetDataProcessingOptions(options);
        return true;
    });
}

bool AdSettings::SetDataProcessingOptions(const std::vector<std::string>& options, int country, int state) {
    return ModuleGuard("AdSettings.SetDataProcessingOptions", [&] {
        engine::SocialAdSdk::Required().SetDataProcessingOptions(options, country, state);
        return true;
    });
}

void FacebookInitializer::BeforeSceneLoad() {
    foundation::ApplicationScope().Run(EnableLimitedDataUse());
}

void FacebookInitializer::Initialize() {
    const auto activate = [] {
        // Has a guard of its own because Init may call it later, when the guard around Initialize
        // no longer covers it.
        ModuleGuard("FacebookInitializer.ActivateApp", [] { SocialSdk::Required().ActivateApp(); });
    };
    ModuleGuard("FacebookInitializer.Initialize", [&] {
        SocialSdk& sdk = SocialSdk::Required();
        // An SDK that is already initialised won't need Init, so the activation is called
        // directly; otherwise it follows as Init's callback.
        sdk.IsInitialized() ? activate() : sdk.Init(activate);
    });
}

}  // namespace platform
