#include "resources/pool/pool_setting.h"

#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"

#include <nlohmann/json.hpp>

namespace resources {

void to_json(nlohmann::json& json, const PoolSetting::WarmUpInfo& info) {
    json = {{"itemName", info.itemName}, {"count", info.count}};
}

void from_json(const nlohmann::json& json, PoolSetting::WarmUpInfo& info) {
    info = {json.at("itemName"), json.at("count")};
}

PoolSetting PoolSetting::Load() {
    const auto text = engine::Resources::LoadText("QJPoolSetting");
    if (!text) return {};
    return foundation::Guard("PoolSetting.Load", [&] {
        const auto json = nlohmann::json::parse(*text);
        PoolSetting setting;
        setting.templates = json.value("templates", setting.templates);
        setting.warmUpInfos = json.value("warmUpInfos", setting.warmUpInfos);
        return setting;
    });
}

}  // namespace resources
