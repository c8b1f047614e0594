#include "game/play/level_data_loader.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/progress/player_info.h"

namespace game {
namespace {

struct LoadedMaxLevel : foundation::Singleton<LoadedMaxLevel> {
    std::optional<MaxLevelInfo> info;
};

}  // namespace

std::optional<std::string> LevelDataLoader::LoadBinaryAsset(int index, const std::string& dataPrefix) {
    const std::string prefix = dataPrefix.empty() ? DataSetManager::GetPostfix() : dataPrefix;
    if (auto level = LevelDownloadHelper::LoadLevelTextAsset(prefix, index + 1)) return level;
    return LevelDownloadHelper::LoadLevelTextAsset(DataSetManager::MasterSetName, index + 1);
}

const MaxLevelInfo* LevelDataLoader::MaxLevelInfo() {
    std::optional<game::MaxLevelInfo>& info = LoadedMaxLevel::Instance().info;
    if (info) return &*info;
    info = LevelDownloadHelper::LoadLevelInfo();
    if (!info) {
        foundation::Debugger::Error("MaxLevelInfo.asset of MASTER is missing or damaged");
        return nullptr;
    }
    if (PlayerInfo::HighestClearedLevelIndex() < info->RealMaxLevel()) info->SetMaxLevelToRealLevel();
    return &*info;
}

int LevelDataLoader::MaxLevel() {
    const game::MaxLevelInfo* const info = MaxLevelInfo();
    // Without the record the player may still try the level at hand.
    return info ? info->MaxLevelOfLastVersion() : PlayerInfo::HighestClearedLevelIndex() + 1;
}

}  // namespace game
