/*
 * Works out where a data set's file lies and fetches it through one replaceable loader. The public
 * loads differ in the file name they build and meet in LoadFromSet, which calls the loader under
 * Guard with both the bundle name and the path. The loader and the platform name are shared by the
 * whole program, so SetAssetLoader has to run before the loads that should use it.
 */
#include "game/board/progress/level_download_helper.h"

#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

struct LevelAssets : foundation::Singleton<LevelAssets> {
    // The default loader ignores the bundle name, because the path alone finds a file under the
    // resources folder.
    LevelDownloadHelper::AssetLoader load = [](const std::string&, const std::string& path) {
        return engine::ReadFile(engine::Resources::Root() / path);
    };
    std::string platform;
};

// The prefix keeps its case here, unlike in the bundle name: MASTER and LevelsDifficulty.txt give
// "Assets/Data/binary/MASTER/LevelsDifficulty.txt".
std::string PathInSet(const std::string& prefix, std::string_view item) {
    return fmt::format("Assets/Data/binary/{}/{}", prefix, item);
}

std::optional<std::string> LoadFromSet(const std::string& prefix, std::string_view item) {
    const std::string path = PathInSet(prefix, item);
    // The path doubles as the label for Guard, so a failure is tied to the file that caused it.
    return foundation::Guard(path, [&] {
        return LevelAssets::Instance().load(LevelDownloadHelper::GetDatasetBundleName(prefix), path);
    });
}

}  // namespace

void LevelDownloadHelper::SetAssetLoader(AssetLoader loader, std::string_view platform) {
    // The loader must hold a function, since calling an empty std::function throws.
    LevelAssets::Instance().load = std::move(loader);
    LevelAssets::Instance().platform = platform;
}

std::string LevelDownloadHelper::GetDatasetBundleName(const std::string& prefix) {
    std::string name = "dataset/" + prefix;
    // Lowers only the letters A to Z, whatever the locale, so "MASTER" becomes "dataset/master"
    // and digits or underscores stay.
    std::ranges::transform(name, name.begin(), [](char c) {
        return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    });
    return name;
}

std::optional<std::string> LevelDownloadHelper::LoadLevelTextAsset(const std::string& prefix,
                                                                   int oneBasedLevelIndex) {
    // The number in the file name counts from 1, so a caller with an index from 0 must add one:
    // index 11 is "12.bytes".
    return LoadFromSet(prefix, fmt::format("000_NORMAL/000_NORMAL/{}.bytes", oneBasedLevelIndex));
}

std::optional<std::string> LevelDownloadHelper::LoadLevelMask(const std::string& prefix,
                                                              int oneBasedLevelIndex) {
    return LoadFromSet(prefix, fmt::format("000_NORMAL/000_NORMAL/{}_mask.png", oneBasedLevelIndex));
}

std::optional<std::string> LevelDownloadHelper::LoadLevelsDifficulty(const std::string& prefix) {
    constexpr std::string_view table = "LevelsDifficulty.txt";
    foundation::Debugger::Verbose(fmt::format("LoadLevelsDifficulty: {}, {}, {}",
                                              LevelAssets::Instance().platform, PathInSet(prefix, table),
                                              GetDatasetBundleName(prefix)));
    return LoadFromSet(prefix, table);
}

std::optional<MaxLevelInfo> LevelDownloadHelper::LoadLevelInfo() {
    // Read from MASTER whichever set the player has, so the level count does not depend on the
    // draw.
    const std::optional<std::string> text = LoadFromSet(DataSetManager::MasterSetName, "MaxLevelInfo.asset");
    if (!text) return std::nullopt;
    // Parsing has its own Guard, apart from that of the load. The optional lets a failed parse,
    // such as a count below one, come back as nothing.
    return foundation::Guard("MaxLevelInfo.asset",
                             [&] { return std::optional(engine::FromJsonText<MaxLevelInfo>(*text)); });
}

}  // namespace game
