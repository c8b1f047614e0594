/*
 * Ties the season records to their JSON names and decides when two copies of one agree. Two of the
 * records wrap an optional inner record, and their Equals goes in steps: first whether both have
 * the inner one, then chosen fields of it, then chosen fields of the outer. The inner records are
 * turned into JSON for this, so the names in those lists must match the ones given in their field
 * lists.
 */
#include "game/meta/sync/records/season_records.h"

#include "engine/core/json/json_record.h"

#include <algorithm>
#include <limits>

namespace game {

void UserDazeziDedaData::Members(engine::JsonFields& fields) {
    fields("rankingId", rankingId);
    fields("seasonNumber", seasonNumber);
    fields("hasExposeAlarmPopup", hasExposeAlarmPopup);
    fields("hasExposeRankingStartPopup", hasExposeRankingStartPopup);
    fields("hasExposeRankFinishedPopup", hasExposeRankFinishedPopup);
    fields("hasCheckedFinishedAndNeedToReset", hasCheckedFinishedAndNeedToReset);
    fields("hasEverOpened", hasEverOpened);
}

// Ranking and season are checked first, so the comparison of the whole records runs only when both
// belong to the same ranking and season.
bool UserDazeziDedaData::Equals(const UserDazeziDedaData& other) const {
    return rankingId == other.rankingId && seasonNumber == other.seasonNumber && EqualInAll(other);
}

// After the listing, the two counts are cut to half of the int range: with 32 bits a stored
// 2147483647 becomes 1073741823, and adding one can't overflow. Smaller values, negative ones
// included, pass unchanged.
void DevadOvizuUserData::Fields(engine::JsonFields& fields) {
    fields("playingSeasonNumber", playingSeasonNumber);
    fields("joinCountInThisSeason", joinCountInThisSeason);
    fields("cachedRankIcon", cachedRankIcon);
    fields("lastTableRank", lastTableRank);
    fields("laneScores", laneScores);
    fields("totalScoreSum", totalScoreSum);
    fields("isAlreadyAnimIcon", isAlreadyAnimIcon);
    fields("hasEverJoinedInThisSeason", hasEverJoinedInThisSeason);
    fields("hasExposeStartPopup", hasExposeStartPopup);
    fields("hasExposeTableEndPopup", hasExposeTableEndPopup);
    fields("hasEverShownPopupAnimInTable", hasEverShownPopupAnimInTable);
    fields("hasEverShownSomeoneWinRankInBanner", hasEverShownSomeoneWinRankInBanner);
    fields("isClaimInLastTable", isClaimInLastTable);
    fields("hasCheckedFinishedAndNeedToReset", hasCheckedFinishedAndNeedToReset);
    fields("hasShownIconBubbleWhenSomeoneBeatsYou", hasShownIconBubbleWhenSomeoneBeatsYou);
    fields("hasShownIconBubbleWhenYouAreRank1", hasShownIconBubbleWhenYouAreRank1);
    fields("hasShownIconBubbleWhenAlmostThere", hasShownIconBubbleWhenAlmostThere);
    fields("cachedBubbleState", cachedBubbleState);
    // Whatever was read, one more can be counted.
    for (int* const count : {&joinCountInThisSeason, &totalScoreSum})
        *count = std::min(*count, std::numeric_limits<int>::max() / 2);
}

void UserDevadOvizuData::Members(engine::JsonFields& fields) {
    fields("seasonNumber", seasonNumber);
    fields("devadOvizuUserData", devadOvizuUserData);
    fields("hasEverOpened", hasEverOpened);
}

bool UserDevadOvizuData::Equals(const UserDevadOvizuData& other) const {
    // Two records without inner data are equal and one against none is not; in both cases
    // seasonNumber and hasEverOpened aren't looked at.
    if (!devadOvizuUserData || !other.devadOvizuUserData)
        return !devadOvizuUserData && !other.devadOvizuUserData;
    // Ranks and scores don't count here. Copies with 3 and 4 joins differ, but with the same joins
    // and marks a totalScoreSum of 50 against 80 is still equal.
    return seasonNumber == other.seasonNumber &&
           EqualIn(engine::ToJson(devadOvizuUserData), engine::ToJson(other.devadOvizuUserData),
                   {"joinCountInThisSeason", "hasEverJoinedInThisSeason", "hasExposeStartPopup"}) &&
           EqualIn(other, {"hasEverOpened"});
}

void UserPremiumPassData::Members(engine::JsonFields& fields) {
    fields("premiumPassUserData", premiumPassUserData);
    fields("hasEverOpened", hasEverOpened);
}

bool UserPremiumPassData::Equals(const UserPremiumPassData& other) const {
    if (!premiumPassUserData || !other.premiumPassUserData)
        return !premiumPassUserData && !other.premiumPassUserData;
    // A field added to PremiumPassUserData isn't compared until it is named here too. totalCount
    // is in the list, while deltaCount, iconCount and popupCount aren't: 40 against 50 in the
    // total makes the copies differ, the same gap in popupCount doesn't.
    return EqualIn(
               engine::ToJson(premiumPassUserData), engine::ToJson(other.premiumPassUserData),
               {"playingSeasonLocalNumber", "playingPeriodNumber", "playingSeasonType", "hasReservedReset",
                "totalCount", "hasEverExposedStartPopup", "hasEverSeenPurchaseFlow", "isPremiumUser",
                "isClaimFirstFreeReward", "isClaimFirstPremiumReward", "rewardClaimList"}) &&
           EqualIn(other, {"hasEverOpened"});
}

}  // namespace game
