#pragma once

#include <string>
#include <vector>

namespace platform {

// Of the social network's SDK for ads. False, and logged, when the SDK fails.
class AdSettings {
public:
    static bool SetDataProcessingOptions(const std::vector<std::string>& options);
    static bool SetDataProcessingOptions(const std::vector<std::string>& options, int country, int state);
};

// Switches on Limited Data Use in the social network's SDK, once an installation.
class FacebookInitializer {
public:
    static constexpr const char* FacebookLduFlagEnabledKey = "QorviPlatform_FacebookLduFlagEnabled";

    // Waits in the background until someone has initialised the SDK.
    static void BeforeSceneLoad();
    // Tells the SDK that the game is in use, after initialising it if need be.
    static void Initialize();
};

}  // namespace platform
