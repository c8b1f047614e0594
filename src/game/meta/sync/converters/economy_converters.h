#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/economy_records.h"

namespace game {

// Restores the counts of the items that the wallet has, and adds none.
class UserWalletDataConverter final : public UserDataConverter<UserWalletData> {
public:
    // Unlimited time travels as its timer.
    static bool CanSyncItem(const std::string& itemId) { return itemId.find("infinity") == itemId.npos; }

    bool IsReadyToSync() const override;

private:
    void Read(UserWalletData& record) const override;
    void Write(const UserWalletData& record) override;
};

class UserHeartDataConverter final : public UserDataConverter<UserHeartData> {
public:
    bool IsReadyToSync() const override;
    void ClearDataBeforeSaveToClient(const DataObjects&) override { InboxSystem::RemoveAll(); }

private:
    void Read(UserHeartData& record) const override;
    void Write(const UserHeartData& record) override;
};

class UserBoosterDataConverter final : public UserDataConverter<UserBoosterData> {
    void Read(UserBoosterData& record) const override;
    void Write(const UserBoosterData& record) override;
};

class UserDailyRewardDataConverter final : public UserDataConverter<UserDailyRewardData> {
    void Read(UserDailyRewardData& record) const override;
    void Write(const UserDailyRewardData& record) override;
};

class UserPiggyBankDataConverter final : public UserDataConverter<UserPiggyBankData> {
    void Read(UserPiggyBankData& record) const override;
    void Write(const UserPiggyBankData& record) override;
};

}  // namespace game
