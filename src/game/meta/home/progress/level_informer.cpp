/*
 * Reads the player's progress and limits it to the levels that exist.
 */
#include "game/meta/home/progress/level_informer.h"

#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/play/level_data_loader.h"

#include <algorithm>

namespace game {

int LevelInformer::CurrentLevelIndex() {
    return PlayerInfo::HighestClearedLevelIndex();
}

bool LevelInformer::IsClearAllLevel() {
    return CurrentLevelIndex() >= LevelDataLoader::MaxLevel();
}

// With 100 levels, a progress of 40 gives index 40, while 100 or 130 gives 99; the outer max keeps
// the result from going below 0.
int LevelInformer::LevelIndexToPlayThisTime() {
    return std::max(0, std::min(CurrentLevelIndex(), LevelDataLoader::MaxLevel() - 1));
}

bool LevelInformer::HasShownClearLevel() {
    return PrefsHelper::GetBool(ShowClearLevelRecordKey);
}

void LevelInformer::SetHasShownClearLevel(bool isSet) {
    PrefsHelper::SetBool(ShowClearLevelRecordKey, isSet);
}

}  // namespace game
