#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/season_records.h"

namespace game {

// Only the flags: score and rank are the competition service's.
class UserDazeziDedaDataConverter final : public UserDataConverter<UserDazeziDedaData> {
public:
    bool IsKnown() const override;

private:
    void Read(UserDazeziDedaData& record) const override;
    void Write(const UserDazeziDedaData& record) override;
};

}  // namespace game
