#pragma once

#include "game/meta/sync/records/base_user_data.h"
#include "game/meta/sync/records/premium_pass_user_data.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// The rush; empty while it can't be played.
struct UserDazeziDedaData final : BaseTimedUserData<UserDazeziDedaData> {
    static constexpr const char* Kind = SyncKeys::DazeziDedaDataKey;

    bool Equals(const UserDazeziDedaData& other) const override;
    void Members(engine::JsonFields& fields) override;

    std::optional<std::string> rankingId;
    int seasonNumber = 0;
    bool hasExposeAlarmPopup = false;
    bool hasExposeRankingStartPopup = false;
    bool hasExposeRankFinishedPopup = false;
    bool hasCheckedFinishedAndNeedToReset = false;
    bool hasEverOpened = false;
};

// What the race keeps of the player.
struct DevadOvizuUserData {
    enum class BubbleState { None, BeatsYou, LeadContinuously, AlmostThere };

    static constexpr const char* SaveKey = "DEVAD_OVIZU_USER_DATA";
    static constexpr int LaneCount = 5;

    // The stored one, with lists of the right lengths. A new one when there is none, or a damaged one.
    static DevadOvizuUserData Initialize();
    void Save() const;
    // Each saves. Neither brings back the bubble "Almost there!".
    void ResetWhenTableEnd();
    void ResetWhenSeasonEnd();

    void Fields(engine::JsonFields& fields);

    int playingSeasonNumber = 0;
    int joinCountInThisSeason = 0;
    int cachedRankIcon = 0;
    int lastTableRank = 0;
    std::vector<int> laneScores = std::vector<int>(LaneCount);
    int totalScoreSum = 0;
    bool isAlreadyAnimIcon = false;
    bool hasEverJoinedInThisSeason = false;
    bool hasExposeStartPopup = false;
    bool hasExposeTableEndPopup = false;
    bool hasEverShownPopupAnimInTable = false;
    std::vector<bool> hasEverShownSomeoneWinRankInBanner = std::vector<bool>(2);
    bool isClaimInLastTable = false;
    bool hasCheckedFinishedAndNeedToReset = false;
    bool hasShownIconBubbleWhenSomeoneBeatsYou = false;
    bool hasShownIconBubbleWhenYouAreRank1 = false;
    bool hasShownIconBubbleWhenAlmostThere = false;
    BubbleState cachedBubbleState = BubbleState::None;
};

struct UserDevadOvizuData final : BaseTimedUserData<UserDevadOvizuData> {
    static constexpr const char* Kind = SyncKeys::DevadOvizuDataKey;

    bool Equals(const UserDevadOvizuData& other) const override;
    void Members(engine::JsonFields& fields) override;

    int seasonNumber = 0;
    std::optional<DevadOvizuUserData> devadOvizuUserData;  // none while the race can't be played
    bool hasEverOpened = false;
};

struct UserPremiumPassData final : BaseTimedUserData<UserPremiumPassData> {
    static constexpr const char* Kind = SyncKeys::PremiumPassDataKey;

    bool Equals(const UserPremiumPassData& other) const override;
    void Members(engine::JsonFields& fields) override;

    std::optional<PremiumPassUserData> premiumPassUserData;
    bool hasEverOpened = false;
};

}  // namespace game
