/*
 * Loads, resets and saves the season pass record as one JSON text under SaveKey in the
 * preferences. Fields is the single list of what that text holds. Neither loading nor saving lets
 * a std::exception from the conversion out: loading falls back to a new record, and saving reports
 * the error.
 */
#include "game/meta/sync/records/premium_pass_user_data.h"

#include "engine/core/json/json_record.h"
#include "foundation/settings/keep_aside.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"

#include <fmt/format.h>

namespace game {

// Nothing stored gives a new record without any report. The text is read as an optional, so a
// stored JSON null gives a new record too.
PremiumPassUserData PremiumPassUserData::Initialize() {
    const std::string text = PrefsHelper::GetString(SaveKey);
    if (text.empty()) return {};
    try {
        return engine::FromJsonText<std::optional<PremiumPassUserData>>(text, PrefsHelper::SerializerSettings)
            .value_or(PremiumPassUserData());
    } catch (const std::exception& error) {
        LogHelper::SendAssertLog("PremiumPassUserData.Initialize",
                                 fmt::format("Error {} on Convert from Json: {}", error.what(), text),
                                 AlsoAssert::Yes);
        // Support can still read a premium track from it.
        foundation::KeepAside(DamagedKeyPrefix, text);
        return {};
    }
}

// The mark is copied first because the assignment puts all fields back to their defaults.
// hasPaidForNextSeason thereby becomes false, not none.
void PremiumPassUserData::Reset() {
    const bool knowsTutorial = hasEverSeenTutorial;
    *this = {};
    hasEverSeenTutorial = knowsTutorial;
}

void PremiumPassUserData::Save(const PremiumPassUserData& record) {
    try {
        const std::string text = engine::ToJsonText(record, PrefsHelper::SerializerSettings);
        // The text is made in full before anything is stored, so a failed conversion or an empty
        // result leaves the earlier save in place.
        if (!text.empty()) PrefsHelper::SetString(SaveKey, text);
    } catch (const std::exception& error) {
        LogHelper::SendAssertLog("PremiumPassUserData.Save", fmt::format("Error {}", error.what()),
                                 AlsoAssert::Yes);
    }
}

void PremiumPassUserData::Fields(engine::JsonFields& fields) {
    fields("playingSeasonLocalNumber", playingSeasonLocalNumber);
    fields("playingPeriodNumber", playingPeriodNumber);
    fields("playingSeasonType", playingSeasonType);
    fields("hasReservedReset", hasReservedReset);
    fields("totalCount", totalCount);
    fields("deltaCount", deltaCount);
    fields("iconCount", iconCount);
    fields("popupCount", popupCount);
    fields("hasEverExposedStartPopup", hasEverExposedStartPopup);
    fields("hasEverSeenPurchaseFlow", hasEverSeenPurchaseFlow);
    fields("isPremiumUser", isPremiumUser);
    fields("isClaimFirstFreeReward", isClaimFirstFreeReward);
    fields("isClaimFirstPremiumReward", isClaimFirstPremiumReward);
    fields("rewardClaimList", rewardClaimList);
    fields("hasEverSeenTutorial", hasEverSeenTutorial);
    // The field starts as false, so without the reset a text that lacks it would look like a plain
    // "not paid" instead of none.
    if (fields("hasPaidForNextSeason", hasPaidForNextSeason, engine::JsonNulls::Omit) ==
        engine::JsonPresence::Absent)
        hasPaidForNextSeason.reset();
}

}  // namespace game
