/*
 * Reads the number of levels from JSON and keeps a remembered number in the preferences, which
 * SetMaxLevelToRealLevel brings up to the real one.
 */
#include "game/board/progress/max_level_info.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"

#include <algorithm>

namespace game {

static constexpr const char* maxLevelOfLastVersionKey = "MaxLevelOfLastVersion";

void MaxLevelInfo::Fields(engine::JsonFields& fields) {
    fields.Required("LevelCount", levelCount);
    if (fields.IsReading() && levelCount < 1) fields.Fail("LevelCount", "expected at least one level");
}

int MaxLevelInfo::MaxLevelOfLastVersion() const {
    const engine::Preferences& preferences = engine::Preferences::Current();
    // With 500 levels and nothing stored, this stores and returns 500; after growth to 600 it
    // still returns 500 until the count is set again.
    if (!preferences.HasKey(maxLevelOfLastVersionKey)) SetMaxLevelToRealLevel();
    return std::max(preferences.GetInt(maxLevelOfLastVersionKey), 0);
}

void MaxLevelInfo::SetMaxLevelToRealLevel() const {
    engine::Preferences::Current().SetInt(maxLevelOfLastVersionKey, RealMaxLevel());
    engine::Preferences::Current().Save();
}

}  // namespace game
