/*
 * Loads the remote configuration and reads values from it, logging where each came from.
 * InitializeAsync should finish before values are read, or GetConfigValue may find only defaults
 * or nothing. The source changes just the log, as the value is returned in each case.
 */
#include "game/meta/economy/analytics/qorvi_remote_config_helper.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "platform/remote_config/tarnix_remote_config.h"

namespace game {

using foundation::Debugger;
using platform::remote_config::ConfigValue;
using platform::remote_config::TarnixRemoteConfig;
using platform::remote_config::ValueSource;

engine::Task<> QorviRemoteConfigHelper::InitializeAsync() {
    TarnixRemoteConfig& remoteConfig = TarnixRemoteConfig::GetInstance();
    // Set ahead of the fetch, so that the key has the value "10" even when the fetch fails.
    remoteConfig.SetDefaults({{SKIP_INTERSTITIAL_KEY, std::to_string(skipInterstitialNum)}});
    co_await foundation::Guard("QorviRemoteConfigHelper.InitializeAsync",
                               remoteConfig.FetchAndActivateAsync());
}

ConfigValue QorviRemoteConfigHelper::GetConfigValue(const std::string& key) {
    const TarnixRemoteConfig& remoteConfig = TarnixRemoteConfig::GetInstance();
    const ConfigValue value = remoteConfig.GetValue(key);
    if (value.Source() == ValueSource::RemoteValue) {
        Debugger::Verbose("QorviRemoteConfigHelper::GetRemoteConfigValue key:" + key +
                          " value:" + value.StringValue());
        return value;
    }
    // The state of the configuration is logged only when the value is not remote, to help explain
    // why.
    Debugger::Verbose("QorviRemoteConfigHelper::RemoteConfigInfo:$" + remoteConfig.Info().ToString());
    if (value.Source() == ValueSource::DefaultValue) {
        Debugger::Warning("QorviRemoteConfigHelper::DefaultValue_Warning key:" + key + " is not updated");
    } else {
        Debugger::Error("QorviRemoteConfigHelper::StaticValue_Error key:" + key + " is not exist");
    }
    // A key without any value gets here too, so the caller must cope with such a value.
    return value;
}

}  // namespace game
