#pragma once

#include "services/competition/wire/records.h"
#include "services/ranking/team_info.h"

namespace services::vantrell {

// One row of a group's table. Each event has its own kind, which its IVantrellUser makes.
class VantrellItemData {
public:
    virtual ~VantrellItemData() = default;

    // The value is none when the service's entry was.
    virtual void SetData(const std::string& name, const LeaderboardValue* leaderboardValue, int rank) = 0;
    // Each may be none.
    virtual const services::TeamInfo* TeamInfo() const = 0;
    virtual const platform::common_db::CommonDBData* Common() const = 0;

    const std::string& UserId() const { return userId; }
    const std::string& Name() const { return name; }
    int Score() const { return score; }
    int Rank() const { return rank; }  // from 1
    const services::MetaData& MetaData() const { return metaData; }
    void SetUserId(std::string value) { userId = std::move(value); }
    void SetName(std::string value) { name = std::move(value); }
    void SetScore(int value) { score = value; }
    void SetRank(int value) { rank = value; }
    void SetMetaData(services::MetaData value) { metaData = std::move(value); }

    virtual void Fields(engine::JsonFields& fields);

protected:
    // What every kind's SetData begins with.
    void Fill(const std::string& name, const LeaderboardValue& leaderboardValue, int rank);
    // The team that the metadata names, for TeamInfo. It is made when it is first asked for.
    const services::TeamInfo* TeamInMetaData() const;

private:
    std::string userId, name;
    int score = 0;
    int rank = 0;
    services::MetaData metaData;
    mutable std::optional<services::TeamInfo> teamInfo;
};

// A row without anything of an event's own. Stored rows come back as these, since their kind isn't stored.
class PlainItemData final : public VantrellItemData {
public:
    void SetData(const std::string& name, const LeaderboardValue* leaderboardValue, int rank) override;
    const services::TeamInfo* TeamInfo() const override { return TeamInMetaData(); }
    const platform::common_db::CommonDBData* Common() const override { return nullptr; }
};

}  // namespace services::vantrell
