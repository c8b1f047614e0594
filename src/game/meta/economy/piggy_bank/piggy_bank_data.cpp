/*
 * Keeps the coin figures and the two popup flags in the preferences, with a key for each and no
 * copy in memory, so a getter sees what was stored last. A level's coins go to Delta and Total at
 * once, while Icon and Popup copy Total later, when they have shown it. Each setter saves by
 * itself, so methods that change several values mostly open a batch first.
 */
#include "game/meta/economy/piggy_bank/piggy_bank_data.h"

#include "engine/core/enum_names.h"
#include "engine/core/preferences.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/events/core/event_controller.h"

#include <algorithm>

namespace game {
namespace {

constexpr const char* hasShownOpenPopupKey = "HasShownOpenPopupKey";
constexpr const char* hasShownFullPopupKey = "HasShownFullPopupKey";

void StorePiggyValue(const std::string& key, int value) {
    PrefsHelper::SetInt(key, value);
    engine::Preferences::Current().Save();
}

}  // namespace

std::string PiggyBankData::CoinKey(ProgressType type) {
    return "PiggyBankData_" + engine::EnumName(type) + "_COIN_KEY";
}

int PiggyBankData::GetCoin(ProgressType type) const {
    // Delta has no upper bound: it tells what the level brought, even when the bank could not hold
    // it all.
    if (type == ProgressType::Delta) return PrefsHelper::GetInt(CoinKey(type));
    return EventController::GetIntInRange(CoinKey(type), 0, FullCoin);
}

void PiggyBankData::SetCoin(ProgressType type, int coin) {
    StorePiggyValue(CoinKey(type), type == ProgressType::Delta ? coin : std::clamp(coin, 0, FullCoin));
}

void PiggyBankData::UpdateProgress(int deltaCount) {
    const engine::Preferences::Batch oneWrite;
    SetCoin(ProgressType::Delta, deltaCount);
    // With 3900 in the bank and 300 coming, Delta is 300 and Total stops at 4000. The cap on the
    // addend keeps a huge delta from overflowing the sum before SetCoin() clamps it.
    SetCoin(ProgressType::Total, TotalCount() + std::min(deltaCount, FullCoin));
}

void PiggyBankData::UpdateIconProgress() {
    const engine::Preferences::Batch oneWrite;
    SetCoin(ProgressType::Icon, TotalCount());
    SetCoin(ProgressType::Delta, 0);
}

void PiggyBankData::Reset() {
    const engine::Preferences::Batch oneWrite;
    // Delta and the flag of the open popup are left as they are.
    for (const ProgressType type : {ProgressType::Total, ProgressType::Icon, ProgressType::Popup})
        SetCoin(type, 0);
    SetHasShownFullPopup(false);
}

void PiggyBankData::SetMaxForCheat() {
    // Total has to be full first, since the next call copies it to the icon.
    SetCoin(ProgressType::Total, FullCoin);
    UpdateIconProgress();
}

bool PiggyBankData::HasShownOpenPopup() const {
    return PrefsHelper::GetBool(hasShownOpenPopupKey);
}

void PiggyBankData::SetHasShownOpenPopup(bool hasShown) {
    StorePiggyValue(hasShownOpenPopupKey, hasShown);
}

bool PiggyBankData::HasShownFullPopup() const {
    return PrefsHelper::GetBool(hasShownFullPopupKey);
}

void PiggyBankData::SetHasShownFullPopup(bool hasShown) {
    StorePiggyValue(hasShownFullPopupKey, hasShown);
}

}  // namespace game
