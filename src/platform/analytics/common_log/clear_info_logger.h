#pragma once

#include "platform/analytics/common_log/clear_info_data.h"
#include "platform/analytics/common_log/common_log_event_sender.h"

namespace platform::commonlog {

enum class ClearTimeStamp { PENDING, PLAYING, FINISHING, DONE };

// Records one attempt at a level and sends it at its end. During a pause the attempt lies in the preferences;
// if the game is killed then, the next logger sends it when it is made.
class ClearInfoLogger final : public ICommonLogger {
public:
    ClearInfoLogger() { SendSavedLog(); }

    // Also begins the session that the transactions and offers of this attempt carry.
    void StartProcessWith(int previousStar, bool isFirstTry, int givenMove, ClearMissionInfos missions);
    // TillwardStage tells the level now.
    [[deprecated]] void StartProcessWith(int previousStar, bool isFirstTry, int givenMove,
                                         ClearMissionInfos missions, const std::string& /*levelInfo*/) {
        StartProcessWith(previousStar, isFirstTry, givenMove, std::move(missions));
    }
    void FinishProcessWith(WinInfo winInfo, int currentStar, int leftMove, ClearMissionInfos missions,
                           int endScore);
    // Saves the attempt as it would be sent if it ended here: given up, or failed when no move is left.
    void PauseProcessWith(int currentStar, int leftMove, ClearMissionInfos missions, int score);
    void PauseProcessWith(WinInfo winInfo, int currentStar, int leftMove, ClearMissionInfos missions,
                          int score);
    void OnApplicationPause(bool paused) override;

    void SetFailReason(std::string reason) { clearInfoData.main.failReason = std::move(reason); }
    void SetDynamicDifficulty(std::string difficulty) {
        clearInfoData.main.dynamicDifficulty = std::move(difficulty);
    }
    void SetAssetBundleVersion(std::string version) {
        clearInfoData.main.assetBundleVersion = std::move(version);
    }
    void SetCustom(std::string custom) { clearInfoData.main.customData = std::move(custom); }
    void SetNarrowness(float narrowness);
    void SendNarrowness(WinInfo winInfo, float narrowness);
    void AddUsedItem(std::string itemId) { clearInfoData.main.usedItems.push_back(std::move(itemId)); }
    // Each is listed once, with the count that the player holds when the record is sent.
    void AddInventoryItem(std::string itemId);
    void OnEarnMoveCount(int count) { clearInfoData.main.earnMoveCount += count; }
    void OnContinue() { ++clearInfoData.main.continueCount; }

    ClearTimeStamp CurrentPhaseOn() const { return phase; }
    bool IsProcessing() const { return phase != ClearTimeStamp::DONE; }

private:
    static void SendSavedLog();
    void SaveForPause();

    ClearInfoData clearInfoData;
    ClearTimeStamp phase = ClearTimeStamp::PENDING;
};

}  // namespace platform::commonlog
