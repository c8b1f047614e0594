#pragma once

#include "game/board/progress/max_level_info.h"

#include <functional>
#include <optional>
#include <string>

namespace game {

// Knows where the files of a data set lie. Each load gives nothing when there is no such file, and reports a
// failure; the caller decides what stands in. `prefix` is a set's postfix.
class LevelDownloadHelper {
public:
    using AssetLoader =
        std::function<std::optional<std::string>(const std::string& bundleName, const std::string& path)>;
    // Every load goes through it. Until one is set, a path is that of a file among the game's resources. The
    // platform is the one whose files it gives, for the log.
    static void SetAssetLoader(AssetLoader loader, std::string_view platform = "");

    static std::string GetDatasetBundleName(const std::string& prefix);
    // In the binary form.
    static std::optional<std::string> LoadLevelTextAsset(const std::string& prefix, int oneBasedLevelIndex);
    // A PNG file.
    static std::optional<std::string> LoadLevelMask(const std::string& prefix, int oneBasedLevelIndex);
    static std::optional<std::string> LoadLevelsDifficulty(const std::string& prefix);
    static std::optional<MaxLevelInfo> LoadLevelInfo();
};

}  // namespace game
