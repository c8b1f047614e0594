/*
 * Leads one attempt from start to finish and covers for the game being killed in between. The
 * start fills the onStart part, opens a session and registers for pauses; the finish fills
 * onFinish, sends the record, closes the session and unregisters. A pause stores what is known so
 * far, and the return from it deletes that copy. Whatever copy is still there when a logger is
 * made gets sent then.
 */
#include "platform/analytics/common_log/clear_info_logger.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/common_log/tillward_logger.h"

#include <algorithm>

namespace platform::commonlog {
namespace {

float GameSeconds() {
    return static_cast<float>(engine::FrameLoop::Current().Time());
}

}  // namespace

void ClearInfoLogger::SendSavedLog() {
    if (!ClearInfoDataSerializer::HasSavedLog()) return;
    foundation::Debugger::Verbose("SendSavedLog Start");
    const std::optional<ClearInfoData> saved = ClearInfoDataSerializer::LoadSavedLog();
    // Removed before sending, and also when loading failed, so that a record does not go out twice
    // and a damaged one is not tried again at the next start.
    ClearInfoDataSerializer::RemoveSavedLog();
    if (saved) {
        saved->SendLog();
    } else {
        foundation::Debugger::Warning("SendSavedLog: Cannot Load!!!");
    }
}

void ClearInfoLogger::StartProcessWith(int previousStar, bool isFirstTry, int givenMove,
                                       ClearMissionInfos missions) {
    phase = ClearTimeStamp::PLAYING;
    // Each start gets a new identifier, so a retry of the same level counts as another session.
    TillwardStage::SetSession(engine::NewGuid());
    clearInfoData.onStart = {previousStar, isFirstTry, givenMove, std::move(missions), GameSeconds()};
    CommonLogEventSender::Register(*this);
}

void ClearInfoLogger::FinishProcessWith(WinInfo winInfo, int currentStar, int leftMove,
                                        ClearMissionInfos missions, int endScore) {
    phase = ClearTimeStamp::FINISHING;
    clearInfoData.onFinish = {winInfo, currentStar, leftMove, std::move(missions), endScore, GameSeconds()};
    clearInfoData.SendLog();
    // Set after sending, so IsProcessing stays true while the record goes out.
    phase = ClearTimeStamp::DONE;
    TillwardStage::SetSession("");
    CommonLogEventSender::Unregister(*this);
}

void ClearInfoLogger::PauseProcessWith(int currentStar, int leftMove, ClearMissionInfos missions, int score) {
    // With 3 moves left the attempt counts as given up, with 0 as failed.
    PauseProcessWith(leftMove > 0 ? WinInfo::CANCEL : WinInfo::FAIL, currentStar, leftMove,
                     std::move(missions), score);
}

void ClearInfoLogger::PauseProcessWith(WinInfo winInfo, int currentStar, int leftMove,
                                       ClearMissionInfos missions, int score) {
    clearInfoData.onFinish = {winInfo, currentStar, leftMove, std::move(missions), score, GameSeconds()};
    SaveForPause();
}

void ClearInfoLogger::OnApplicationPause(bool paused) {
    // The game has survived the pause, so the copy must go; otherwise the next logger would send
    // this attempt as well.
    if (!paused) return ClearInfoDataSerializer::RemoveSavedLog();
    // Keeps the finish that PauseProcessWith may have filled in with real stars, moves and score.
    // Without one, only the result and the time are known.
    if (!clearInfoData.onFinish)
        clearInfoData.onFinish = {.winInfo = WinInfo::CANCEL, .playEnd = GameSeconds()};
    SaveForPause();
}

void ClearInfoLogger::SaveForPause() {
    if (!clearInfoData.main.stageName) clearInfoData.main.stageName = TillwardStage::StageName();
    ClearInfoDataSerializer::SaveLog(clearInfoData);
}

void ClearInfoLogger::SetNarrowness(float narrowness) {
    clearInfoData.main.narrowness = foundation::Format("{0:0.00}", narrowness);
}

void ClearInfoLogger::SendNarrowness(WinInfo winInfo, float narrowness) {
    // Also keeps the value in the attempt, so the later record of the whole attempt carries it
    // too.
    SetNarrowness(narrowness);
    clearInfoData.SendNarrownessLog(winInfo);
}

void ClearInfoLogger::AddInventoryItem(std::string itemId) {
    auto& items = clearInfoData.main.inventoryItems;
    if (std::ranges::find(items, itemId) == items.end()) items.push_back(std::move(itemId));
}

}  // namespace platform::commonlog
