/*
 * Carries the rich flag and the state of the offers between the game and the cloud's record,
 * clearing old marks before a restore.
 */
#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/economy_records.h"

namespace game {

class UserBundleDataConverter final : public UserDataConverter<UserBundleData> {
public:
    bool IsReadyToSync() const override;
    void ClearDataBeforeSaveToClient(const DataObjects& restored) override;

private:
    void Read(UserBundleData& record) const override;
    void Write(const UserBundleData& record) override;
};

}  // namespace game
