#pragma once

#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace resources {

// Which pools there are from the start, and how many copies are made ahead.
struct PoolSetting {
    static constexpr const char* AssetName = "QJPoolSetting";

    struct WarmUpInfo {
        std::string itemName;
        int count = 0;

        void Fields(engine::JsonFields& fields);
        bool operator==(const WarmUpInfo&) const = default;
    };

    std::vector<std::string> templates;
    std::vector<WarmUpInfo> warmUpInfos;  // the first is made first

    // Empty without the table.
    static PoolSetting Load();
    void Fields(engine::JsonFields& fields);
};

}  // namespace resources
