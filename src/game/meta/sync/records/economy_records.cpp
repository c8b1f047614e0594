/*
 * Describes the player's economy records to the JSON layer and says which parts of each count when
 * two copies are compared. Members ties a JSON name to each field. Equals and PlayedPart then
 * narrow the record down: the first decides whether two copies agree, the second gives as text
 * what the player has gained or done. Both, like Readings, mostly pick fields by their JSON names,
 * so a name changed in Members has to change in those lists too. The booster timers are also
 * reached by BoosterType, through one table that the setter and the getter share.
 */
#include "game/meta/sync/records/economy_records.h"

#include "engine/core/json/json_record.h"

#include <algorithm>

namespace game {

void UserWalletData::Members(engine::JsonFields& fields) {
    fields("inventoryItems", inventoryItems);
    fields("lastPurchaseTime", lastPurchaseTime);
    fields("owedRewards", owedRewards, engine::JsonNulls::Omit);
    fields("receivedGoods", receivedGoods, engine::JsonNulls::Omit);
    // The check stands before the derived value because CoinCount() looks the coin up with at()
    // and needs the entry to exist.
    if (!inventoryItems.contains(ItemId::Coin)) fields.Fail("inventoryItems", "it has no \"coin\"");
    fields.Derived("CoinCount", CoinCount());
}

// Walks this wallet's items and looks each up in the other; an item missing there is skipped, and
// one that only the other has is never looked up. So coin 100 with heart 5 matches coin 100
// without hearts, but coin 100 against coin 90 doesn't. The purchase time must agree as well,
// while owedRewards and receivedGoods aren't compared.
bool UserWalletData::Equals(const UserWalletData& other) const {
    for (const auto& [id, count] : inventoryItems) {
        const auto theirs = other.inventoryItems.find(id);
        if (theirs != other.inventoryItems.end() &&
            !EqualValues(count, theirs->second, "inventory item : " + id))
            return false;
    }
    return EqualValues(lastPurchaseTime, other.lastPurchaseTime, "lastPurchaseTime");
}

// Strips a copy and returns its content, leaving the record itself as it was. With coin 0, heart
// 5, a second item at 0 and a third at 2, what stays is coin 0 and the third at 2.
std::string UserWalletData::PlayedPart() const {
    UserWalletData played = *this;
    // An empty list of debts has to give the same text as no list at all.
    if (owedRewards && owedRewards->empty()) played.owedRewards.reset();
    played.receivedGoods.reset();
    // The loop runs over this record's own map and erases from the copy's, so erasing can't upset
    // the iteration.
    for (const auto& [id, count] : inventoryItems) {
        // The coin stays even at zero, since Members rejects a wallet without one.
        if (id == ItemId::Heart || (count == 0 && id != ItemId::Coin)) played.inventoryItems.erase(id);
    }
    return played.Content();
}

void UserHeartData::Members(engine::JsonFields& fields) {
    fields("heartRefillStartTimerStamp", heartRefillStartTimerStamp);
    fields("heartRefillDestTimerStamp", heartRefillDestTimerStamp);
    fields("infiniteHeartStartTimerStamp", infiniteHeartStartTimerStamp);
    fields("infiniteHeartDestTimerStamp", infiniteHeartDestTimerStamp);
    fields("savedIndicesMailList", savedIndicesMailList);
    fields("mailItems", mailItems);
    fields("utcOffsetMinutes", utcOffsetMinutes, engine::JsonNulls::Omit);
    fields("timedGiftCount", timedGiftCount, engine::JsonNulls::Omit);
}

bool UserHeartData::Equals(const UserHeartData& other) const {
    return EqualIn(other, {"mailItems"});
}

std::vector<std::string_view> UserHeartData::Readings() const {
    return {"heartRefillStartTimerStamp", "infiniteHeartStartTimerStamp"};
}

// The gift count is named only when the record has one; otherwise the text is made from the mails
// alone. The timers themselves stay out of it.
std::string UserHeartData::PlayedPart() const {
    return timedGiftCount ? TextOf({"mailItems", "timedGiftCount"}) : TextOf({"mailItems"});
}

void UserBoosterData::Members(engine::JsonFields& fields) {
    fields("hasShownReadyBoosterTutorial", hasShownReadyBoosterTutorial);
    fields("infinityRocketTimeStarStamp", infinityRocketTimeStarStamp);
    fields("infinityRocketTimeDestStamp", infinityRocketTimeDestStamp);
    fields("infinityFireCrackerStartTimeStamp", infinityFireCrackerStartTimeStamp);
    fields("infinityFireCrackerDestTimeStamp", infinityFireCrackerDestTimeStamp);
    fields("infinityBombStartTimeStamp", infinityBombStartTimeStamp);
    fields("infinityBombDestTimeStamp", infinityBombDestTimeStamp);
    fields("infinityRainbowStartTimeStamp", infinityRainbowStartTimeStamp);
    fields("infinityRainbowDestTimeStamp", infinityRainbowDestTimeStamp);
    fields("utcOffsetMinutes", utcOffsetMinutes, engine::JsonNulls::Omit);
    fields("ingameBoosterFirstGets", ingameBoosterFirstGets);
}

// The first in-level boosters don't decide this comparison either; they count in PlayedPart.
bool UserBoosterData::Equals(const UserBoosterData& other) const {
    return EqualIn(other, {"hasShownReadyBoosterTutorial"});
}

// Names the start stamp of each of the four timers, not the ends. A further timer would need its
// place here, in Members and in the table of StampsOf.
std::vector<std::string_view> UserBoosterData::Readings() const {
    return {"infinityRocketTimeStarStamp", "infinityFireCrackerStartTimeStamp", "infinityBombStartTimeStamp",
            "infinityRainbowStartTimeStamp"};
}

std::string UserBoosterData::PlayedPart() const {
    return TextOf({"hasShownReadyBoosterTutorial", "ingameBoosterFirstGets"});
}

namespace {

// Ties a booster type to the two fields that hold its timer. They are pointers to members, so one
// constant table serves whichever record they are applied to.
struct BoosterStamps {
    BoosterType type;
    TimeStamp UserBoosterData::*start;
    TimeStamp UserBoosterData::*dest;
};

// Finds the row for a type, or null for a booster without a timer, which both callers check before
// use. The table is static, so the returned pointer stays valid.
const BoosterStamps* StampsOf(BoosterType type) {
    using Data = UserBoosterData;
    static constexpr BoosterStamps all[] = {
        {BoosterType::ROCKET, &Data::infinityRocketTimeStarStamp, &Data::infinityRocketTimeDestStamp},
        {BoosterType::FIRECRACKER, &Data::infinityFireCrackerStartTimeStamp,
         &Data::infinityFireCrackerDestTimeStamp},
        {BoosterType::BOMB, &Data::infinityBombStartTimeStamp, &Data::infinityBombDestTimeStamp},
        {BoosterType::RAINBOW, &Data::infinityRainbowStartTimeStamp, &Data::infinityRainbowDestTimeStamp},
    };
    const BoosterStamps* const found = std::ranges::find(all, type, &BoosterStamps::type);
    return found != std::end(all) ? found : nullptr;
}

}  // namespace

// Overwrites both stamps of the one timer and leaves the others and utcOffsetMinutes alone. A
// booster without a timer changes nothing. The two times are stored as given, without a check of
// their order.
void UserBoosterData::SetTimerStamp(BoosterType boosterType, engine::DateTime startTime,
                                    engine::DateTime endTime) {
    const BoosterStamps* const stamps = StampsOf(boosterType);
    if (!stamps) return;
    this->*stamps->start = startTime;
    this->*stamps->dest = endTime;
}

std::pair<engine::DateTime, engine::DateTime> UserBoosterData::GetTimeData(BoosterType boosterType) const {
    const BoosterStamps* const stamps = StampsOf(boosterType);
    if (!stamps) return {};
    const TimeStamp start = this->*stamps->start, dest = this->*stamps->dest;
    // A timer with only one of its stamps counts as none, so a caller never gets a start without
    // an end.
    if (!start || !dest) return {};
    return {start.Time(), dest.Time()};
}

void UserDailyRewardData::Members(engine::JsonFields& fields) {
    fields("dailyGiftIndex", dailyGiftIndex);
    fields("lastDateForRefreshTimeStamp", lastDateForRefreshTimeStamp);
    fields("lastGainGiftTimeStamp", lastGainGiftTimeStamp);
}

// A day's gift is the same on each of his phones, whatever the hour.
std::string UserDailyRewardData::PlayedPart() const {
    // If gift 3 is taken at 9:00 on one phone and at 18:00 on another, only lastGainGiftTimeStamp
    // differs. It is left out here, so both give the same text.
    return TextOf({"dailyGiftIndex", "lastDateForRefreshTimeStamp"});
}

void UserPiggyBankData::Members(engine::JsonFields& fields) {
    fields("coin", coin);
    fields("hasShownOpenPopup", hasShownOpenPopup);
    fields("hasShownFullPopup", hasShownFullPopup);
    fields("hasEverOpened", hasEverOpened);
}

// Only the saved coins count; the popup marks and hasEverOpened can differ without changing the
// text.
std::string UserPiggyBankData::PlayedPart() const {
    return TextOf({"coin"});
}

void UserBundleData::Members(engine::JsonFields& fields) {
    fields("isRich", isRich);
    fields("beginnerBuyCount", beginnerBuyCount);
    fields("beginnerHasShownPopup", beginnerHasShownPopup);
    fields("dguLastPopupShownTimeStamp", dguLastPopupShownTimeStamp);
    fields("dguHasPurchased", dguHasPurchased);
    fields("hardLevelHasPurchasedThisLevel", hardLevelHasPurchasedThisLevel);
    fields("hardLevelHasShownPopupThisLevel", hardLevelHasShownPopupThisLevel);
    fields("hardLevelLastBuyTimeStamp", hardLevelLastBuyTimeStamp);
    fields("hardLevelJustClosePopupTimeStamp", hardLevelJustClosePopupTimeStamp);
    fields("superHardLevelHasPurchasedThisLevel", superHardLevelHasPurchasedThisLevel);
    fields("superHardLevelHasShownPopupThisLevel", superHardLevelHasShownPopupThisLevel);
    fields("superHardLevelHasEverFailedThisLevel", superHardLevelHasEverFailedThisLevel);
    fields("superHardLevelLastBuyTimeStamp", superHardLevelLastBuyTimeStamp);
    fields("superHardLevelJustClosePopupTimeStamp", superHardLevelJustClosePopupTimeStamp);
    fields("luckyBundleOpenTimeStamp", luckyBundleOpenTimeStamp);
    fields("luckyBundleHasShowPopup", luckyBundleHasShowPopup);
    fields("luckyBundlePurchaseSuccess", luckyBundlePurchaseSuccess);
    // This offset belongs to luckyBundleOpenTimeStamp alone, not to the record's other stamps.
    fields("luckyBundleOpenUtcOffsetMinutes", luckyBundleOpenUtcOffsetMinutes, engine::JsonNulls::Omit);
}

}  // namespace game
