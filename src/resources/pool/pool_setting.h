#pragma once

#include <string>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace resources {

// Which pools there are from the start, and how many copies are made ahead: the table "QJPoolSetting".
struct PoolSetting {
    struct WarmUpInfo {
        std::string itemName;
        int count = 0;

        bool operator==(const WarmUpInfo&) const = default;
    };

    std::vector<std::string> templates;
    std::vector<WarmUpInfo> warmUpInfos;  // the first is made first

    // Empty without the table.
    static PoolSetting Load();
};

void to_json(nlohmann::json& json, const PoolSetting::WarmUpInfo& info);
void from_json(const nlohmann::json& json, PoolSetting::WarmUpInfo& info);

}  // namespace resources
