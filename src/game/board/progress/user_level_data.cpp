/*
 * Stores the counts of each level as a JSON text under a preferences key of its own and pools the
 * loaded records. UserLevelDataContainer::Get loads a level at the first request and hands out a
 * reference to the pooled record. Changes made through it reach the preferences only when
 * UserLevelData::Save is called.
 */
#include "game/board/progress/user_level_data.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

namespace game {
namespace {

struct ContextPool : foundation::Singleton<ContextPool> {
    std::map<int, UserLevelData> records;
};

}  // namespace

std::string UserLevelData::GetKey(int level) {
    return fmt::format("USER_LEVEL_DATA_CONTEXT_KEY_{}", level);
}

UserLevelData UserLevelData::Load(int level) {
    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string key = GetKey(level), text = preferences.GetString(key);
    UserLevelData data;
    try {
        if (!text.empty()) data = engine::FromJsonText<UserLevelData>(text);
    } catch (const engine::JsonError& error) {
        foundation::QorviLogger::LogWarning(
            fmt::format("{0} is damaged and now kept as {0}_DAMAGED: {1}", key, error.what()));
        // Moves the text aside before the next Save writes fresh counts under the original key.
        // The record itself still has its defaults, since the assignment never took place.
        preferences.SetString(key + "_DAMAGED", text);
        preferences.DeleteKey(key);
    }
    // Whatever was stored, they are counted on, and summed over all levels.
    constexpr int mostCounted = 1000;
    for (int* const count : {&data.starCount, &data.failCount, &data.straightFailCount})
        *count = std::clamp(*count, 0, mostCounted);
    // The key decides: with the text's own number, saving could overwrite another level.
    data.levelOneBasedIndex = level;
    return data;
}

void UserLevelData::Save(const UserLevelData& data) {
    // The key comes from the record, so its number must be the one that Load put there; a record
    // built by hand would land under whatever number it holds.
    engine::Preferences::Current().SetString(GetKey(data.levelOneBasedIndex), engine::ToJsonText(data));
    engine::Preferences::Current().Save();
}

void UserLevelData::Fields(engine::JsonFields& fields) {
    fields("levelOneBasedIndex", levelOneBasedIndex);
    fields("StarCount", starCount);
    fields("FailCount", failCount);
    fields("StraightFailCount", straightFailCount);
}

UserLevelData& UserLevelDataContainer::Get(int level) {
    auto& records = ContextPool::Instance().records;
    // Loads only once for each level. References stay valid while other levels are added, because
    // std::map does not move its elements.
    if (!records.contains(level)) records.emplace(level, UserLevelData::Load(level));
    return records[level];
}

void UserLevelDataContainer::ClearPool() {
    // Ends every reference that Get has handed out and drops changes not yet saved; the next Get
    // reads the preferences again.
    ContextPool::Instance().records.clear();
}

}  // namespace game
