#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// The game's door to support: the help desk, or a mail where the phone can't run that. Main thread only.
class Help {
public:
    // Chooses the way for the run. Until then the others do nothing.
    static void BeforeSceneLoad();

    static void ShowHelp();
    static void ShowContact();
    // Goes with every later request.
    static void SetCustomMetaData(const std::string& key, const std::string& value);

    struct Utility {
        // The first number in the system's description of itself.
        static std::optional<int> GetAndroidMainVersion();
        static std::optional<int> TryParseInt(std::string_view text);
    };
};

}  // namespace platform
