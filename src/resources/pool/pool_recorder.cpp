/*
 * Turns pool events into profiles on disk, and a profile back into warm-up counts. PoolRecorder
 * keeps a timed history of running totals for each item, while PoolSimpleRecorder writes just a
 * lowest and a highest total; both put out a table and a summary through PoolRecordManager. On the
 * way back, the newest summary of the current day replaces the warm-up counts that Pool holds for
 * this run.
 */
#include "resources/pool/pool_recorder.h"

#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"
#include "resources/pool/pool.h"

#include <stdexcept>

#include <fmt/format.h>

namespace resources {

using engine::DateTime;
using foundation::Debugger;

std::filesystem::path PoolRecordManager::GetPath(std::string_view prefix, int index) {
    const std::string day = foundation::ToText(engine::Clock::Now(), "yyyyMMdd");
    // Index 0 leaves the number out, so the files of a day end in the bare date, then _1, then _2.
    const std::string number = index < 1 ? "" : "_" + std::to_string(index);
    return engine::DataFolder() / fmt::format("{}_{}{}.csv", prefix, day, number);
}

void PoolRecordManager::WriteRecord(std::string_view prefix, std::string_view content) {
    int index = 0;
    // The first free number is taken, so earlier profiles of the day are kept.
    while (std::filesystem::exists(GetPath(prefix, index)))
        ++index;
    if (const auto error = engine::ReplaceFile(GetPath(prefix, index), content))
        throw std::system_error(error);
}

void PoolRecordManager::WriteSummary(const std::vector<PoolSetting::WarmUpInfo>& infos) {
    WriteRecord(SummaryPrefix, engine::ToJsonText(infos, {.layout = engine::JsonLayout::Indented}));
}

std::vector<PoolSetting::WarmUpInfo> PoolRecordManager::ReadLatestSummary() {
    int index = 0;
    while (std::filesystem::exists(GetPath(SummaryPrefix, index)))
        ++index;
    Debugger::Assert(index > 0, "생성된 프로파일이 하나도 없습니다. 레코더를 먼저 실행해주세요.");
    // The loop stops at the first free number, and the newest file is the one before it: with the
    // bare file and _1 present, index is 2 and _1 is read. A gap in the numbers ends the search
    // there.
    const auto text = engine::ReadFile(GetPath(SummaryPrefix, index - 1));
    if (index == 0 || !text) throw std::runtime_error("there is no pool profile of today");
    return engine::FromJsonText<std::vector<PoolSetting::WarmUpInfo>>(*text);
}

void PoolRecordManager::ApplyLatestWarmUpInfo() {
    Pool::SetWarmUpInfosEditorOnly(ReadLatestSummary());
}

void PoolRecorder::Add(std::vector<Record>& records, int active, int inactive) {
    // Entries are totals, not changes: after 1 active and 2 inactive, handing one out adds the
    // entry 2 and 1, and giving it back 1 and 2.
    const Record last = records.empty() ? Record() : records.back();
    records.push_back({last.activeCount + active, last.inactiveCount + inactive, engine::Clock::Now()});
}

void PoolRecorder::OnInstantiate(const std::string& itemName, InstantiateReason) {
    Add(records[itemName], 0, 1);
}

void PoolRecorder::OnGetItem(const std::string& itemName) {
    const auto found = records.find(itemName);
    Debugger::Assert(found != records.end(), "item이 없습니다. " + itemName);
    if (found == records.end()) return;
    const bool isMade = !found->second.empty();
    Debugger::Assert(isMade, "OnInstantiate이 되지 않았습니다! " + itemName);
    if (!isMade) return;
    Debugger::Assert(found->second.back().inactiveCount > 0,
                     "IsPrepared 상태의 아이템이 없습니다! " + itemName);
    Add(found->second, 1, -1);
}

void PoolRecorder::OnAbandon(const std::string& itemName) {
    std::vector<Record>& changed = records[itemName];
    // For an unknown name the lookup leaves an empty history behind, which has no total to
    // subtract from. OnGetItem therefore tests for an empty history as well as for a missing one.
    if (!changed.empty()) Add(changed, -1, 1);
}

void PoolRecorder::OnClearPool() {
    for (auto& [name, changed] : records)
        changed.push_back({0, 0, engine::Clock::Now()});
}

void PoolRecorder::WriteProfile() {
    struct Row {
        const std::string* itemName;
        Record record;
    };
    std::vector<Row> rows;
    for (const auto& [name, history] : records) {
        for (const Record& record : history)
            rows.push_back({&name, record});
    }
    // The rows were gathered item by item and are merged by time here. A stable sort keeps events
    // of one item with equal times in the order they happened.
    std::ranges::stable_sort(rows, {}, [](const Row& row) { return row.record.date; });

    std::string text = "date,itemName,activeCount,inactiveCount\n";
    std::vector<PoolSetting::WarmUpInfo> infos;
    for (const auto& [name, record] : rows) {
        text += fmt::format("{},{},{},{}\n", foundation::ToText(record.date, "hh:mm:ss"), *name,
                            record.activeCount, record.inactiveCount);
        const int total = record.activeCount + record.inactiveCount;
        const auto known = std::ranges::find(infos, *name, &PoolSetting::WarmUpInfo::itemName);
        if (known == infos.end()) {
            infos.push_back({*name, total});
        } else {
            // The summary wants the peak: totals of 2, 3 and 0 give a count of 3. Handing out and
            // giving back shift copies between the two columns and leave the total alone.
            known->count = std::max(known->count, total);
        }
    }
    PoolRecordManager::WriteRecord("pool_deep_profile", text);
    PoolRecordManager::WriteSummary(infos);
}

void PoolSimpleRecorder::WriteProfile() {
    std::string text = "itemName,minTotal,maxTotal\n";
    std::vector<PoolSetting::WarmUpInfo> infos;
    for (const auto& [name, record] : records) {
        text += fmt::format("{},{},{}\n", name, record.min, record.max);
        // An item without copies needs no warm-up, so it appears in the table but not in the
        // summary.
        if (record.max > 0) infos.push_back({name, record.max});
    }
    PoolRecordManager::WriteRecord("pool_simple_profile", text);
    PoolRecordManager::WriteSummary(infos);
}

}  // namespace resources
