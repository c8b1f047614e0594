#pragma once

#include "engine/core/tasks/task.h"

#include <string>

namespace platform {

// For testers: a link such as blast-deeplink://play?level=12&version=3 names a level that is not shipped, and
// this fetches it from the level service. What goes wrong is shown in an alert.
class DeepLinkLevelHelper {
public:
    static constexpr const char* CURRENT_VERSION_STRING = "current";
    static constexpr const char* LEVEL_KEY_STRING = "level";
    static constexpr const char* VERSION_KEY_STRING = "version";

    static engine::Task<> Initialize();

    static bool HasLevelParam();
    // These two take over what the link says, if it says it.
    static void SetVersion();
    static void SetLevel();
    // The shipped one, which needs no fetching.
    static bool IsCurrentVersion();
    static int Level();

    // The JSON of the level that was fetched last.
    static const std::string& LevelData();
    // Empty when nothing was fetched.
    static engine::Task<std::string> GetLevelDataFromServer();

    static void ShowAlert(const std::string& title, const std::string& message);
};

}  // namespace platform
