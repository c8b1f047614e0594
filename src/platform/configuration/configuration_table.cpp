/*
 * Loads the shipped configuration on first use and keeps it in one shared singleton. The store
 * type and the short application id are both read through ConfigurationTable, so whichever is
 * asked first triggers the load. A table handed to SetConfigurationTable before that takes the
 * place of the resource.
 */
#include "platform/configuration/configuration_table.h"

#include "engine/core/console.h"
#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/platform_context.h"
#include "platform/http/json_validator.h"

namespace platform {
namespace {

constexpr const char* configurationResource = "qorviplatform.configuration";

struct LoadedConfiguration : foundation::Singleton<LoadedConfiguration> {
    std::optional<ConfigurationTable> table;
};

// Two kinds of failure end differently. Text that the validator turns down gives nullopt, while a
// missing resource or a parsing exception is logged and gives a table of defaults, whose store is
// None.
std::optional<ConfigurationTable> LoadConfiguration() {
    try {
        const auto text = engine::Resources::LoadText(configurationResource);
        if (!text)
            throw std::runtime_error(std::string("there is no text resource ") + configurationResource);
        return PlatformContext::DeserializeConfigurationTable(*text);
    } catch (const std::exception& error) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               std::string("PlatformContext.ConfigurationTable::exception: ") + error.what());
        return ConfigurationTable();
    }
}

}  // namespace

void ConfigurationTable::Fields(engine::JsonFields& fields) {
    fields("appname", appname);
    fields("flurrykey", flurrykey);
    fields("helpshift_apikey", helpshift_apikey);
    fields("admob_appid", admob_appid);
    fields("auto_campaign_mgr", auto_campaign_mgr);
    fields("team", team);
    fields("kochava_appid", kochava_appid);
    fields("storekey", storekey);
    fields("pubid", pubid);
    fields("helpshift_domain", helpshift_domain);
    fields("googleplaygames_key", googleplaygames_key);
    fields("facebook_secret", facebook_secret);
    fields("fabrickey", fabrickey);
    fields("bundle", bundle);
    fields("storeType", storeType);
    fields("facebook_appid", facebook_appid);
    fields("facebook_clienttoken", facebook_clienttoken);
    fields("helpshift_appid", helpshift_appid);
    fields("appsflyer_appid", appsflyer_appid);
    fields("backtrace_address", backtrace_address);
    fields("vungle_appid", vungle_appid);
    fields("appsflyer_sdk_token", appsflyer_sdk_token);
}

const ConfigurationTable* PlatformContext::ConfigurationTable() {
    auto& table = LoadedConfiguration::Instance().table;
    // Only a filled optional counts as loaded: the defaults after an exception are kept and not
    // loaded again, but after a nullopt the next call tries once more.
    if (!table) table = LoadConfiguration();
    return table ? &*table : nullptr;
}

void PlatformContext::SetConfigurationTable(platform::ConfigurationTable table) {
    LoadedConfiguration::Instance().table = std::move(table);
}

std::optional<ConfigurationTable> PlatformContext::DeserializeConfigurationTable(const std::string& text) {
    if (!JsonValidator::Validate(text)) return std::nullopt;
    // Qualified because inside PlatformContext the bare name means the member function.
    auto table = engine::FromJsonText<platform::ConfigurationTable>(text);
    // A configuration without a token of its own uses the app id in its place, so later readers
    // need only look at appsflyer_sdk_token.
    if (table.appsflyer_sdk_token.empty()) table.appsflyer_sdk_token = table.appsflyer_appid;
    return table;
}

StoreType PlatformContext::StoreType() {
    const auto* const table = ConfigurationTable();
    return table ? table->storeType : platform::StoreType::None;
}

std::string PlatformContext::AppID() {
    const auto* const table = ConfigurationTable();
    // Keeps what follows the last dot: "com.example.puzzle" gives "puzzle". Without a dot, rfind
    // gives npos, and npos + 1 wraps to 0, so the whole bundle is returned.
    return table ? table->bundle.substr(table->bundle.rfind('.') + 1) : "";
}

}  // namespace platform
