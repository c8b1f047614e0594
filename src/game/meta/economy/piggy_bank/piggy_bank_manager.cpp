/*
 * Sets the rules for when the piggy bank is shown, filled, sold and announced, on top of the
 * stored figures. Cleared levels bring coins through AddCoin(), icon and popup then catch up in
 * that order, and Reset() starts the next filling. Changes made by play are uploaded here, since
 * the data class only stores them.
 */
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"

#include "engine/core/preferences.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/sync/data_sync_helper.h"

namespace game {

// Null while there is no catalogue, so callers must check.
ShopItem* PiggyBankManager::ShopItem() const {
    TillwardInstance* const catalogue = TillwardInstance::Instance();
    return catalogue ? catalogue->GetShopItemByID(ShopId) : nullptr;
}

bool PiggyBankManager::CanShow() const {
    return PlayerInfo::HighestClearedLevelIndex() >= AvailableLevel;
}

bool PiggyBankManager::CanCollect() const {
    return PlayerInfo::HighestClearedLevelIndex() > AvailableLevel;
}

PiggyBankManager::Status PiggyBankManager::GetStatus(ProgressType type) const {
    const int coins = GetCoinCount(type);
    // The fuller state is tested first: 1999 coins cannot buy, 2000 to 3999 can, and 4000 is full.
    if (coins >= FullCoin) return Status::Full;
    return coins >= CoinToStartBuy ? Status::CanBuy : Status::CannotBuy;
}

bool PiggyBankManager::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::PiggyBank);
}

void PiggyBankManager::AddCoin(int clearReward) {
    // Coins earned before both conditions hold are dropped and not made up for later.
    if (!CanCollect() || !HasEverOpened()) return;
    data.UpdateProgress(clearReward * 5);
    DataSyncHelper::UploadPiggyBankData();
}

void PiggyBankManager::Reset() {
    data.Reset();
    DataSyncHelper::UploadPiggyBankData();
}

void PiggyBankManager::WritePiggyCoin(int coin) {
    const engine::Preferences::Batch oneWrite;
    // Total goes first because the next two calls copy it. The icon's update also sets Delta to 0.
    data.SetCoin(ProgressType::Total, coin);
    data.UpdateIconProgress();
    data.UpdatePopupProgress();
}

bool PiggyBankManager::CanExposeFullPopup() const {
    // Reset() clears the flag, so each new filling can be announced once.
    return CanCollect() && !HasShowFullPopup() && TotalProgressStatus() == Status::Full;
}

void PiggyBankManager::OnShownOpenPopup() {
    data.SetHasShownOpenPopup(true);
    DataSyncHelper::UploadPiggyBankData();
}

void PiggyBankManager::OnExposeFullPopup() {
    data.SetHasShownFullPopup(true);
    DataSyncHelper::UploadPiggyBankData();
}

bool PiggyBankManager::LagsBehind(ProgressType shown, ProgressType ahead) const {
    // With 1500 shown and 1750 ahead there is something to animate. Equal figures, or a shown one
    // that is already full, give false.
    return CanCollect() && GetStatus(shown) != Status::Full && GetCoinCount(shown) < GetCoinCount(ahead);
}

}  // namespace game
