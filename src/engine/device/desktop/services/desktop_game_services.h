#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/game_services.h"

namespace engine {

class Preferences;
class SystemScreens;

// Knows the game's ten achievements and remembers their progress. Signing in needs the network, and the
// silent way also a player who has not signed out.
class DesktopGameServices final : public GameServices, public StandIn {
public:
    DesktopGameServices(SystemScreens& screens, Preferences& storage) : screens(screens), storage(storage) {}

    void SignInSilently(SignInAnswer answer) override;
    void SignInWithPrompt(SignInAnswer answer) override;
    bool IsSignedIn() override { return isSignedIn; }
    void ReportProgress(const std::string& id, double percent, std::function<void(bool)> answer) override;
    void ShowAchievements(std::function<void(GameUiStatus)> answer) override;
    void RecordEvent(const PlayerEvent& event) override;
    void RecordEvents(const std::vector<PlayerEvent>& events) override;
    void RequestEventsUpload() override;

    // As the player does in the store's app.
    void SignOut();
    // Of this run.
    const std::vector<PlayerEvent>& UploadedEvents() const { return uploaded; }

private:
    void SignIn(const SignInAnswer& answer);
    float ProgressOf(const std::string& id) const;

    SystemScreens& screens;
    Preferences& storage;
    bool isSignedIn = false;
    std::vector<PlayerEvent> recorded, uploaded;
};

}  // namespace engine
