#pragma once

#include "game/meta/economy/rewards/tillward_status.h"
#include "platform/analytics/common_log/chance_info_logger.h"
#include "platform/analytics/common_log/clear_info_data.h"
#include "platform/analytics/event_value.h"

#include <string>
#include <vector>

namespace board {
class GameController;
class PlayGameController;
}  // namespace board

namespace services::team {
struct Team;
}

namespace game {

class CustomPlayGameController;
enum class GameEndReason;
struct GameEndResult;
struct PlayPageParam;

enum class Earned { WithoutAd, ByAd };
// An instant item is given for the coming level alone, and is logged as "inst_" and its id.
enum class ItemUse { Stock, Instant };
enum class AlsoAssert { No, Yes };

// Turns the moments of the game into analytics records. Nothing that fails in here reaches the caller. Levels
// count from 0. Main thread only.
class LogHelper {
public:
    using Classification = platform::commonlog::Classification;
    using How = platform::commonlog::How;
    enum class ActionCampaign {
        SCENE_CHANGE,
        COMPLETE_TUTORIAL,
        COMPLETE_5_LEVEL,
        GET_FREE_COIN,
        GET_AD_REWARD
    };

    static constexpr const char* LifetimePlayTimeKey = "LIFETIME_PLAY_TIME_KEY";

    // Once, when the wallet is loaded and before anything is earned.
    static void Initialize();

    // -- an attempt at a level, one at a time. One that never ends is dropped by the next; one that was
    // killed in the background is sent by the next.
    static std::string GetStageName(int levelIndex, const board::GameController& controller);
    // When the level is loaded, and before it is marked as attempted. The solver's plays are not recorded.
    static void OnStartGame(const PlayPageParam& param, const board::PlayGameController& controller);
    static void OnContinueGame(int addedMoves);
    // The result is that of giving up now. The attempt goes on.
    static void OnApplicationPause(const GameEndResult& result, const board::PlayGameController& controller);
    static void OnEndGame(const GameEndResult& result, const CustomPlayGameController& controller);
    static platform::commonlog::ClearMissionInfos CreateMissionInfos(const board::GameController& controller);
    static platform::commonlog::WinInfo ToWinInfo(GameEndReason reason);

    // Notes it for the attempt's record.
    static void SendUseBoosterLog(const std::string& itemId);
    // How many of each booster, "0_2_0_0_1_0_0_0". OnEndGame starts the count anew.
    static std::string GetUseBoosterLog();

    // What is bought in between belongs to that level.
    static void OnEnterPopupRelatedLevel(int levelIndex, const board::GameController& controller);
    static void OnLeavePopupRelatedLevel();

    // -- milestones, each sent once per install
    static void SendLevelClearLog(int levelIndex);
    static std::string GetLevelClearLogKey(int levelIndex);
    // Adds to the play time of the install.
    static void Update(float elapsedSeconds);
    static void SendPlaytimeLog(int minutes);
    static std::string GetPlaytimeLogKey(int minutes);
    static void SendLoadingTime();

    // -- transactions. They tell what the player holds, so they follow the change of the wallet.
    static void SendEarnLog(const std::string& itemId, int count, const std::string& where,
                            Earned earned = Earned::WithoutAd, ItemUse use = ItemUse::Stock);
    static void SendUseLog(const std::string& itemId, int count, const std::string& where,
                           ItemUse use = ItemUse::Stock);
    static void SendInventoryLog(const std::string& itemId, int count, const std::string& where,
                                 TillwardStatus status);
    static void SendBuyWithCoins(const std::string& earnItemId, int earnCount, int price,
                                 const std::string& where);
    // Nothing for a shop item that the catalogue lacks.
    static void SendBuyIap(const std::string& iapId, const std::string& where);
    static void SendContinueLog(int moveCount, int tryCount, Earned earned);

    // -- offers, one at a time in each zone. Without an open one, choosing and ending do nothing.
    static void CreateChanceLoggerIfNotExist(const std::string& zone, How how);
    static void ChanceClassification(const std::string& zone, Classification classification,
                                     const std::string& action);
    static void EndChanceProcessIfExist(const std::string& zone, const std::string& chanceResult);
    static void RemoveChanceProcessIfExist(const std::string& zone) { EndChanceProcessIfExist(zone, ""); }

    // -- plain events
    static void SendLog(const std::string& log);
    static void SendCustomLog(const std::string& eventName, platform::EventValues values);
    // With how often it was sent on this install, to the two SDKs.
    static void SendEventLog(const std::string& eventName);
    static void SendAssertLog(const std::string& where, const std::string& message, AlsoAssert alsoAssert);
    // The extra is the other member whom the action concerns.
    static void SendTeamLog(const std::string& action, const services::team::Team& teamInfo,
                            const std::string& extra = "");
    // No campaign has the name of an event, so none is sent.
    static void SendActionEvent(ActionCampaign) {}
};

}  // namespace game
