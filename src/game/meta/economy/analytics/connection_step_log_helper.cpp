/*
 * Turns the player's steps into names and sends each as a "connection_step" event. All the senders
 * meet in SendConnectionLog, which adds the clock time and a running number held in memory. Only
 * the mark that the terms were agreed to is kept in the preferences.
 */
#include "game/meta/economy/analytics/connection_step_log_helper.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* sentTermsKey = "DID_SEND_TOS_AGREE";

struct Funnel : foundation::Singleton<Funnel> {
    // Begins at 1 and isn't stored, so each run numbers its steps afresh.
    int connectionLogCount = 1;
};

}  // namespace

void ConnectionStepLogHelper::SendAgree() {
    if (SentTOSAgreeLog()) return;
    // Marked before the sending, so a second call sends nothing, whatever became of the first
    // event.
    SetSentTOSAgreeLog(true);
    SendConnectionLog("TOS_Agreed");
}

void ConnectionStepLogHelper::SendEnterLevel(int levelIndex) {
    constexpr int watchedLevels = 20;
    // Index 19 still sends "Enter_level_20", and index 20 sends nothing.
    if (levelIndex < watchedLevels) SendConnectionLog(fmt::format("Enter_level_{}", levelIndex + 1));
}

void ConnectionStepLogHelper::SendClearLevel(int levelIndex) {
    SendConnectionLog(fmt::format("Clear_Level_{}", levelIndex + 1));
}

void ConnectionStepLogHelper::SendPlaySceneTutorial(int levelIndex, int tutorialIndex) {
    SendConnectionLog(fmt::format("Tutorial_{}_{}", levelIndex + 1, tutorialIndex + 1));
}

void ConnectionStepLogHelper::SendMetaTutorial(int tutorialStep) {
    // The step goes into the name as it is, without the 1 that is added to indices.
    SendConnectionLog(fmt::format("Tutorial_Meta_{}", tutorialStep));
}

void ConnectionStepLogHelper::SendTeamTutorial(int tutorialStep) {
    SendConnectionLog(fmt::format("Tutorial_Team_{}", tutorialStep));
}

void ConnectionStepLogHelper::SendConnectionLog(const std::string& stepName) {
    const auto seconds = static_cast<float>(engine::FrameLoop::Current().ClockTime());
    // The number is taken before it is raised, so the first event carries 1.
    LogHelper::SendCustomLog("connection_step", {stepName, seconds, Funnel::Instance().connectionLogCount++});
}

bool ConnectionStepLogHelper::SentTOSAgreeLog() {
    return PrefsHelper::GetBool(sentTermsKey);
}

void ConnectionStepLogHelper::SetSentTOSAgreeLog(bool isSent) {
    PrefsHelper::SetBool(sentTermsKey, isSent);
}

}  // namespace game
