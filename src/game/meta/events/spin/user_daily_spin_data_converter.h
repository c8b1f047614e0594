/*
 * Carries the daily spin between manager and sync record; both overrides are private, to be called
 * through the base.
 */
#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/event_records.h"

namespace game {

class UserDailySpinDataConverter final : public UserDataConverter<UserDailySpinData> {
    void Read(UserDailySpinData& record) const override;
    void Write(const UserDailySpinData& record) override;
};

}  // namespace game
