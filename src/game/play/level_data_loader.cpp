/*
 * Fetches levels and the record of the highest level, and reports what cannot be had. The level
 * functions share LoadBinaryAsset, which tries the wanted data set and then the master set.
 * GetLevelData goes on to build a playable controller from the bytes, while the page functions
 * only pass them along. The level record is read on demand and then kept for the run.
 */
#include "game/play/level_data_loader.h"

#include "board/level/binary/record_serialization_manager.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/play/play_page.h"
#include "ui/page/page_manager.h"

#include <fmt/format.h>

namespace game {
namespace {

// Keeps the record between calls. It stays empty until a load succeeds.
struct LoadedMaxLevel : foundation::Singleton<LoadedMaxLevel> {
    std::optional<MaxLevelInfo> info;
};

}  // namespace

std::optional<std::string> LevelDataLoader::LoadBinaryAsset(int index, const std::string& dataPrefix) {
    // No prefix means the data set that the player is on.
    const std::string prefix = dataPrefix.empty() ? DataSetManager::GetPostfix() : dataPrefix;
    // Indices count from 0 but the assets from 1: index 0 asks for level 1. The fallback below
    // uses the same number.
    if (auto level = LevelDownloadHelper::LoadLevelTextAsset(prefix, index + 1)) return level;
    return LevelDownloadHelper::LoadLevelTextAsset(DataSetManager::MasterSetName, index + 1);
}

std::optional<std::string> LevelDataLoader::LoadLevel(int index, const std::string& dataPrefix) {
    // The test applies only when there is a current page; with none, the level is loaded.
    if (const ui::IPageHandler* const page = ui::PageManager::CurrentPage()) {
        const std::string name = page->GetName();
        if (name != "MainPage" && name != "PlayPage" && name != "MetaPage") {
            foundation::Debugger::Assert(false, name + " is not valid !!");
            return {};
        }
    }
    return LoadBinaryAsset(index, dataPrefix);
}

std::optional<PlayPageParam> LevelDataLoader::LoadLevelAndGetPlayPageParam(int index) {
    std::optional<std::string> level = LoadBinaryAsset(index);
    // The missing level is reported here, and the test below still returns an empty result so that
    // no page starts without bytes.
    foundation::Debugger::Assert(level.has_value(), "Error : Wrong with loading level asset");
    if (!level) return {};
    return PlayPageParam{.levelIndex = index, .levelBytes = std::move(*level)};
}

std::unique_ptr<CustomPlayGameController> LevelDataLoader::GetLevelData(int levelIndex,
                                                                        const std::string& dataPrefix) {
    const std::optional<std::string> level = LoadBinaryAsset(levelIndex, dataPrefix);
    if (!level) return nullptr;
    auto play = std::make_unique<CustomPlayGameController>(std::make_shared<const CustomGameInitializer>(),
                                                           board::PlayGameController::Options{}, levelIndex);
    // The difficulty depends on how often this very level was failed and on the count of picnic
    // baskets. It is worked out before the level is read into the play.
    play->CalculateDynamicDifficulty(FailCount::Get(levelIndex),
                                     PicnicBasketManager::Instance().PicnicBasketCount());
    const auto loaded = board::RecordSerializationManager::Load(*play, *level);
    // A level that loads only in part is of no use: the play is destroyed on return, and the
    // caller gets null.
    if (!loaded.HasError()) return play;
    foundation::Debugger::Error(fmt::format("level {}: {}", levelIndex + 1, loaded.message));
    return nullptr;
}

const MaxLevelInfo* LevelDataLoader::MaxLevelInfo() {
    // A reference into the singleton, so that the assignment below is what later calls find. After
    // a failed load it is still empty, and the next call tries and reports again.
    std::optional<game::MaxLevelInfo>& info = LoadedMaxLevel::Instance().info;
    if (info) return &*info;
    info = LevelDownloadHelper::LoadLevelInfo();
    if (!info) {
        foundation::Debugger::Error("MaxLevelInfo.asset of MASTER is missing or damaged");
        return nullptr;
    }
    // Done once, right after reading, so levels cleared later in the run don't change it. With a
    // real maximum of 100, a player at index 99 still has level 100 before him and gets the real
    // number; at index 100 the record stays as it was read.
    if (PlayerInfo::HighestClearedLevelIndex() < info->RealMaxLevel()) info->SetMaxLevelToRealLevel();
    return &*info;
}

int LevelDataLoader::MaxLevel() {
    const game::MaxLevelInfo* const info = MaxLevelInfo();
    // Without the record the player may still try the level at hand.
    return info ? info->MaxLevelOfLastVersion() : PlayerInfo::HighestClearedLevelIndex() + 1;
}

}  // namespace game
