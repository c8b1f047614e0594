/*
 * Ties UserDevadOvizuData to the common converter, with Read and Write private, so that outside
 * callers go through the base class.
 */
#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/season_records.h"

namespace game {

class UserDevadOvizuDataConverter final : public UserDataConverter<UserDevadOvizuData> {
public:
    bool IsKnown() const override;

private:
    void Read(UserDevadOvizuData& record) const override;
    void Write(const UserDevadOvizuData& record) override;
};

}  // namespace game
