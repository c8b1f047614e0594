/*
 * Moves the season pass record into and out of data sync, and is ready only once the pass has been
 * initialised.
 */
#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/season_records.h"

namespace game {

class UserPremiumPassDataConverter final : public UserDataConverter<UserPremiumPassData> {
public:
    bool IsReadyToSync() const override;

private:
    void Read(UserPremiumPassData& record) const override;
    void Write(const UserPremiumPassData& record) override;
};

}  // namespace game
