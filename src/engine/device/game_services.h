#pragma once

#include "engine/device/phone_service.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

enum class GameSignInStatus { Success, InternalError, Canceled };
constexpr std::string_view EnumNames(GameSignInStatus) {
    return "Success, InternalError, Canceled";
}

// How a screen of the game services has ended.
enum class GameUiStatus { Valid = 1, InternalError = -2, NotAuthorized = -3, UserClosedUI = -6 };
constexpr std::string_view EnumNames(GameUiStatus) {
    return "Valid = 1, InternalError = -2, NotAuthorized = -3, UserClosedUI = -6";
}

struct PlayerEvent {
    using Value = std::variant<int64_t, double, std::string, bool>;

    std::string name;
    std::map<std::string, Value> properties{};
};

// The store's profile of the player: achievements, and events for its statistics.
class GameServices : public PhoneService<GameServices> {
public:
    using SignInAnswer = std::function<void(GameSignInStatus)>;

    virtual void SignInSilently(SignInAnswer answer) = 0;
    virtual void SignInWithPrompt(SignInAnswer answer) = 0;
    virtual bool IsSignedIn() = 0;

    // At 100 percent the achievement unlocks. The answer says whether the progress was taken.
    virtual void ReportProgress(const std::string& id, double percent, std::function<void(bool)> answer) = 0;
    virtual void ShowAchievements(std::function<void(GameUiStatus)> answer) = 0;

    // Recorded events stay on the phone until an upload is asked for.
    virtual void RecordEvent(const PlayerEvent& event) = 0;
    virtual void RecordEvents(const std::vector<PlayerEvent>& events) = 0;
    virtual void RequestEventsUpload() = 0;
};

}  // namespace engine
