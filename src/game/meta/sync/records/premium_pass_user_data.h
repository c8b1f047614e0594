#pragma once

#include <optional>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

// The look of a season.
enum class SeasonType { None };

// What the season pass keeps of the player.
struct PremiumPassUserData {
    static constexpr const char* SaveKey = "PREMIUM_PASS_USER_DATA";
    static constexpr const char* DamagedKeyPrefix = "PREMIUM_PASS_USER_DATA_damaged_";

    // The stored one. A text that can't be read is reported and kept aside, and gives a new record.
    static PremiumPassUserData Initialize();
    // All but the tutorial's mark.
    void Reset();
    void Save() const { Save(*this); }
    static void Save(const PremiumPassUserData& record);

    bool operator==(const PremiumPassUserData&) const = default;
    void Fields(engine::JsonFields& fields);

    // Both count from 1; 0 is none.
    int playingSeasonLocalNumber = 0;
    int playingPeriodNumber = 0;
    SeasonType playingSeasonType = SeasonType::None;
    bool hasReservedReset = false;  // the season's end was shown and paid
    int totalCount = 0;
    int deltaCount = 0;
    int iconCount = 0;
    int popupCount = 0;
    bool hasEverExposedStartPopup = false;
    bool hasEverSeenPurchaseFlow = false;
    bool isPremiumUser = false;
    bool isClaimFirstFreeReward = false;
    bool isClaimFirstPremiumReward = false;
    std::optional<std::vector<bool>> rewardClaimList;  // by step index
    bool hasEverSeenTutorial = false;
    std::optional<bool> hasPaidForNextSeason =
        false;  // none: an older build wrote it, which doesn't know of it
};

}  // namespace game
