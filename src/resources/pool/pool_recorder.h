#pragma once

#include "engine/core/date_time.h"
#include "resources/pool/pool_event.h"
#include "resources/pool/pool_setting.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace resources {

// The files of the recorders, in the data folder: one for each profile, named by kind, day and number.
class PoolRecordManager {
public:
    static constexpr const char* SummaryPrefix = "pool_warmup_info";

    static std::filesystem::path GetPath(std::string_view prefix, int index);
    // To the day's next free number. Throws when it can't be written.
    static void WriteRecord(std::string_view prefix, std::string_view content);
    static void WriteSummary(const std::vector<PoolSetting::WarmUpInfo>& infos);
    // Today's last one. Throws when there is none.
    static std::vector<PoolSetting::WarmUpInfo> ReadLatestSummary();
    static void ApplyLatestWarmUpInfo();
    // For a desk's tools. A phone has no window to show a folder in.
    static void OpenRecordSavedFolder() {}
};

// Notes every change: how many copies of an item were in use and how many idle.
class PoolRecorder final : public IPoolEvent, public IPoolRecorder {
public:
    void OnInstantiate(const std::string& itemName, InstantiateReason reason) override;
    void OnGetItem(const std::string& itemName) override;
    void OnAbandon(const std::string& itemName) override;
    void OnClearPool() override;
    void WriteProfile() override;

private:
    struct Record {
        int activeCount = 0;
        int inactiveCount = 0;
        engine::DateTime date;
    };

    static void Add(std::vector<Record>& records, int active, int inactive);

    std::map<std::string, std::vector<Record>> records;
};

// Notes only how many copies of an item were in use at most.
class PoolSimpleRecorder final : public IPoolEvent, public IPoolRecorder {
public:
    void OnInstantiate(const std::string&, InstantiateReason) override {}
    void OnGetItem(const std::string& itemName) override {
        records[itemName].SetCount(records[itemName].count + 1);
    }
    void OnAbandon(const std::string& itemName) override {
        records[itemName].SetCount(records[itemName].count - 1);
    }
    void OnClearPool() override {}
    void WriteProfile() override;

private:
    struct Record {
        int count = 0;
        int max = 0;
        int min = 0;

        void SetCount(int newCount) {
            count = newCount;
            max = std::max(max, count);
            min = std::min(min, count);
        }
    };

    std::map<std::string, Record> records;
};

}  // namespace resources
