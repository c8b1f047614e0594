#pragma once

#include "engine/core/moment.h"

#include <string>
#include <string_view>

namespace game {

enum class ContinueVideoStatus {
    CanShow,
    NotInitialized,
    BeforeUnlockLevel,
    IsPurchasedUser,  // never the answer
    ContinuedWithCoin,
    ContinuedWithVideo,
    PassThisTry,
    LastContinuedIn5Minute,
    BlockVideo,
};

// Decides whether a player who is out of moves is offered a video for more.
class ContinueVideoGuide {
public:
    // Levels count from 1 here, as the player sees them.
    static void OnLevelStartWithoutContinue(int levelNumber);
    static void OnEnterContinuePopup();
    // It was watched to the end.
    static void OnShowVideo();
    static void OnContinueWithCoin();
    static void OnContinueWithVideo();

    static ContinueVideoStatus CanShowVideo();
    static bool IsPassTryCount(int tryCount);
    // "continue_1_1"
    static std::string ChanceInfoZone();

    // The operators' switch, modulo 3: with 1 a video is always offered, with 2 never.
    static int RewardVideoItemCount();
    static engine::DateTime Now();
    static int ContinuePopupEnterCountOnThisPlay();
    static int ContinueCountWithVideoOnThisPlay();

    // Stored.
    static int CurrentLevel();
    // The plays of it that got as far as the popup.
    static int CurrentLevelContinueTryCount();
    static int LastLevelContinueWithCoin();
    static int LastLevelShownVideo();
    static engine::Moment LastTimeShownVideo();
};

}  // namespace game
