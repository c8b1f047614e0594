/*
 * Declares the records that keep the player's state in the timed events. Three of them collect
 * progress and share fields, which come from CollectEventMembers by way of
 * BaseUserCollectEventData; the daily spin and the picnic basket build on BaseTimedUserData
 * directly. Each record names its storage key in Kind and lists its fields in Members, and a new
 * field has to be added there to be part of the JSON.
 */
#pragma once

#include "game/board/match/booster_type.h"
#include "game/meta/sync/records/base_user_data.h"

#include <vector>

namespace game {

// What the three events have in common in which the player collects.
struct CollectEventMembers {
    void SharedMembers(engine::JsonFields& fields);

    int progress = 0;
    bool didCheckClearStatus = false;
    bool didReceivedCurrentReward = false;
    bool hasShownUnlockPopup = false;
    TimeStamp userEventStartTimeStamp;
    TimeStamp userEventDestTimeStamp;
    TimeStamp lastResetDateTimeStamp;
};

// Joins the timed record's behaviour with the shared fields. T is the record itself, as
// BaseTimedUserData expects, while CollectEventMembers stays a plain struct, so its field list
// needs no template and can live in the source file.
template <typename T>
struct BaseUserCollectEventData : BaseTimedUserData<T>, CollectEventMembers {
    // Of the three shared stamps only the start is named; the end and the last reset are not.
    std::vector<std::string_view> Readings() const override { return {"userEventStartTimeStamp"}; }
};

struct UserZazoviZarerData final : BaseUserCollectEventData<UserZazoviZarerData> {
    static constexpr const char* Kind = SyncKeys::ZazoviZarerKey;

    void Members(engine::JsonFields& fields) override;

    int index = 0;  // of the mission
    bool isShowEndPopup = false;
    bool hasEverOpened = false;
};

struct UserVuzezAriroData final : BaseUserCollectEventData<UserVuzezAriroData> {
    static constexpr const char* Kind = SyncKeys::VuzezAriroDataKey;

    void Members(engine::JsonFields& fields) override;

    int index = 0;  // of the step on the ladder
    bool hasShownInfoTutorial = false;
    bool hasShownPlayTutorial = false;
    // For example, 1, 0, -1 says that the first step's reward is claimed, the second's is waiting
    // and the third step isn't reached.
    std::vector<int> rewardStateList;  // by step: -1 not reached, 0 to be claimed, 1 claimed
    bool hasEverOpened = false;
    bool hasReservedReset = false;
};

struct UserZedoZarizData final : BaseUserCollectEventData<UserZedoZarizData> {
    static constexpr const char* Kind = SyncKeys::ZedoZarizDataKey;

    void Members(engine::JsonFields& fields) override;

    BoosterType lastFirstInGameBoosterType = BoosterType::NONE;
    BoosterType lastSecondInGameBoosterType = BoosterType::NONE;
    std::vector<int> receivedRewardSteps;
    bool hasEverOpened = false;
};

struct UserDailySpinData final : BaseTimedUserData<UserDailySpinData> {
    static constexpr const char* Kind = SyncKeys::DailySpinDataKey;

    void Members(engine::JsonFields& fields) override;
    // As in the collecting events, the start is named and the end isn't.
    std::vector<std::string_view> Readings() const override { return {"startTimeStamp"}; }

    int spinIndex = 0;  // the spins used today
    bool hasShownUnlockPopup = false;
    TimeStamp startTimeStamp;
    TimeStamp destTimeStamp;
    bool hasShownSpinPopupToday = false;
    bool hasEverOpened = false;
};

struct UserPicnicBasketData final : BaseTimedUserData<UserPicnicBasketData> {
    static constexpr const char* Kind = SyncKeys::PicnicBasketDataKey;

    void Members(engine::JsonFields& fields) override;

    bool hasShownPicnicBasketTutorial = false;
    int picnicBasketCount = 0;
};

}  // namespace game
