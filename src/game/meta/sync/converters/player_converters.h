#pragma once

#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/player_records.h"

namespace game {

class UserPlayDataConverter final : public UserDataConverter<UserPlayData> {
    void Read(UserPlayData& record) const override;
    void Write(const UserPlayData& record) override;
};

class UserMetaDataConverter final : public UserDataConverter<UserMetaData> {
    void Read(UserMetaData& record) const override;
    void Write(const UserMetaData& record) override;
};

class UserRateDataConverter final : public UserDataConverter<UserRateData> {
    void Read(UserRateData& record) const override;
    void Write(const UserRateData& record) override;
};

class UserTeamDataConverter final : public UserDataConverter<UserTeamData> {
    void Read(UserTeamData& record) const override;
    void Write(const UserTeamData& record) override;
};

// An empty name never erases a stored one.
class UserNameDataConverter final : public UserDataConverter<UserNameData> {
    void Read(UserNameData& record) const override;
    void Write(const UserNameData& record) override;
};

}  // namespace game
