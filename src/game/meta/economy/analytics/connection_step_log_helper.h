#pragma once

#include <string>

namespace game {

// The funnel: tells each step that the player reaches, with the seconds since the start and its number in
// this run, so that we see where players leave. Indices count from 0; the steps' names count from 1.
class ConnectionStepLogHelper {
public:
    static void SendSessionStart() { SendConnectionLog("session_start"); }
    // Once per install.
    static void SendAgree();
    static void SendLoadComplete() { SendConnectionLog("LoadCompleteTime"); }
    static void SendEnterMainScene() { SendConnectionLog("Enter_Main"); }
    static void SendEnterShop() { SendConnectionLog("Enter_Shop"); }
    // Only for the first twenty.
    static void SendEnterLevel(int levelIndex);
    static void SendClearLevel(int levelIndex);
    static void SendPlaySceneTutorial(int levelIndex, int tutorialIndex);
    static void SendMetaTutorial(int tutorialStep);
    static void SendTeamTutorial(int tutorialStep);
    static void SendConnectionLog(const std::string& stepName);

    static bool SentTOSAgreeLog();
    static void SetSentTOSAgreeLog(bool isSent);
};

}  // namespace game
