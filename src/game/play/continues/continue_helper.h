#pragma once

#include "engine/core/tasks/task.h"
#include "game/board/boosters/booster_index.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace game {

// The player's answer to an offer, and what "ContinuePopup" closes with.
enum class ContinueResult : int32_t { NotUse = 0, UseWithAd = 1, UseWithCoin = 2, UseWithIap = 3 };

// One step of the offers in a play: each costs more, and brings more.
struct ContinueInfo {
    int retryCount;
    std::vector<BoosterIndex> boosterIndices;
    int cost;  // in coins
};

// Stands for the moves in an offer's rewards. Drawers pass it by.
class ContinueDummyRewardInfo : public DummyRewardInfo {};

// The rules by which a player who is out of moves may go on. An offer runs from OnEnterContinuePopup over any
// ShowAd to OnLeaveContinuePopup, which counts it; only then is its answer handed to ContinueGame.
class ContinueHelper {
public:
    static constexpr int DefaultAddMove = 5;
    // The values of TotalContinueCount at which the moves grow.
    static constexpr std::array LevelRetryCountClassificationList{5, 9, 13, 17};
    // What the first, second and third video of an offer earn.
    static constexpr std::array AddMoveOnWatchAdsList{2, 1, 2};

    // -- the course of a play

    // Retries too. Levels count from 0.
    static void OnStartGame(int levelIndex);
    static void OnEnterContinuePopup();
    // Whether it was watched, and so counts.
    static engine::Task<bool> ShowAd();
    // Opens or ends the logs of the second and third video's offers.
    static void SetAllAdChanceInfoAtContinueAdRewardPopup(bool isOffered);
    static void OnLeaveContinuePopup();
    // Takes the price and hands moves and bonus pieces to the running play. False when that does not go on:
    // nothing is taken then.
    static bool ContinueGame(ContinueResult result);
    static void OnClearThisLevel() { SetTotalContinueCount(1); }

    // -- counters

    // The offers since the last clear, whatever their answers. Stored.
    static int TotalContinueCount();
    static void SetTotalContinueCount(int count);
    // Of the next offer in this play, from 1.
    static int ContinueStep();
    static int WatchAdCount();

    // -- the last offer that was opened

    // None before the first one, where the two below throw.
    static const ContinueInfo* CurrentContinueInfo();
    static int CurrentContinueCost();
    // The placeholder for the moves, then the bonus pieces.
    static std::vector<RewardInfo> CurrentRewardInfo();

    static int DeltaAddMove();
    static int CurrentAddMove() { return DefaultAddMove + DeltaAddMove(); }
    static bool CanGiveMoreExtraMoveAnim() { return DeltaAddMove() > 0; }

    static bool CanShowAdButton();
    static int CurrentAddMoveByWatchingAds() { return MovesOfVideos(WatchAdCount()); }
    static int TotalAddMoveByWatchingAds() { return MovesOfVideos(VideoCount); }
    static bool IsWatchAllAd() { return WatchAdCount() >= VideoCount; }

    // Its zones in the logs: "continue_1_coin", "continue_1_2".
    static std::string GetCoinWhere();
    static std::string GetAdWhere();
    static std::string GetAdWhere(int videoNumber);

private:
    static constexpr int VideoCount = AddMoveOnWatchAdsList.size();

    static int MovesOfVideos(int count);
    static bool Apply(ContinueResult result);
    static void PayWithCoins();
};

}  // namespace game
